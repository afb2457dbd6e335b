using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Asks the player whether to save a choice that is only a preview, before it is lost.</summary>
public sealed class UnsavedChangesPrompt : Element
{
    private readonly Label m_Title = new() { Style = TypeScale.Title with { Size = 60 }, Color = Palette.Ink, Overflow = TextOverflow.SHRINK };
    private readonly Label m_Subtitle = new() { Color = Palette.InkSoft };
    private readonly Button m_Discard = new() { Name = "Discard", Tone = Palette.Calm, Grow = 1, Height = 150 },
        m_Save = new() { Name = "Save", Grow = 1, Height = 150 };

    public UnsavedChangesPrompt()
    {
        (Active, Solid) = (false, true);
        Children =
        [
            new Artwork(canvas => canvas.Dim()) { Solid = true },
            new Panel
            {
                Anchors = Anchors.Middle,
                Width = 880,
                Padding = new Edges(60, Space.L),
                Children =
                [
                    new Column { Gap = Space.L, Children = [m_Title, m_Subtitle, new Row { Gap = Space.S, Children = [m_Discard, m_Save] }] },
                ],
            },
        ];
    }

    /// <param name="save">The text of the button that saves.</param>
    public void Ask(string title, string subtitle, string save, Action onSave, Action onDiscard)
    {
        (m_Title.Text, m_Subtitle.Text, m_Save.Text, m_Discard.Text) = (title, subtitle, save, JewelTexts.Discard);
        m_Save.OnClick = () => Answer(onSave);
        m_Discard.OnClick = () => Answer(onDiscard);
        Active = true;
        this.FadeTo(1, 0.16f).From(0f).Play();
    }

    /// <summary>Closes the prompt first, because the answer may open it again.</summary>
    private void Answer(Action answer)
    {
        Active = false;
        answer();
    }
}
