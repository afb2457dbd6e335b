using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>Shows the likes of the player's gallery and the progress towards the next reward.</summary>
public sealed class LikesButton : PressableButton
{
    private readonly Label m_Text = new()
    {
        Style = TypeScale.Number with { Size = 42 },
        Color = Palette.Ivory,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly ProgressBar m_Slider = new() { Height = 24, Tone = Palette.Prize };
    private readonly Badge m_Exclamation = new() { Text = "!", Anchors = Anchors.TopRight, Position = new(-14, 10), Active = false };

    public LikesButton() =>
        Children = [new Column { AlignY = Align.CENTER, Margin = new Edges(Space.M, 0), Gap = 6, Children = [m_Text, m_Slider] }, m_Exclamation];

    public string Text { get => m_Text.Text; set => m_Text.Text = value; }

    /// <summary>The progress from the last reward to the next; null if there are no more rewards.</summary>
    public float? Progress
    {
        set
        {
            m_Slider.Active = value != null;
            m_Slider.Value = value ?? 0;
        }
    }

    /// <summary>Whether a reward can be claimed.</summary>
    public bool HasNews { set => m_Exclamation.Active = value; }

    public override string? ShownText => m_Text.ShownText;

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, 44);
}
