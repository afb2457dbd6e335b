/*
 * Shows one task as a card with its description and a progress bar, and with a check sign and
 * another background once it is done. Setup works out the whole display from progress and target,
 * and can be called again on the same slot. Icon and Tone have to be set before it, since it reads
 * them for the text's margin and the bar's colour.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>One task and its progress.</summary>
public sealed class DailyTaskSlotHandler : Element
{
    public const float HEIGHT = 206;

    private const float Corner = 36, RoomForSign = 110;

    private readonly Label m_TextTaskDescription = new()
    {
        Style = TypeScale.Body,
        Color = Palette.Ink,
        AlignX = Align.START,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 2,
        Height = 62,
    };
    private readonly ProgressBar m_TaskSlider = new() { Height = 52 };
    private readonly Sign m_ContainerDone = new(Icons.Check, Palette.Go, 92) { Anchors = Anchors.MiddleRight, Pivot = new(1, 0.5f) };

    private readonly Column m_Content = new() { Justify = Justify.BETWEEN };

    public DailyTaskSlotHandler()
    {
        (Height, Padding) = (HEIGHT, Space.M);
        m_Content.Children = [m_TextTaskDescription, m_TaskSlider];
        Children = [m_Content, m_ContainerDone];
    }

    /// <summary>The icon of what has to be collected, on the left. The text beside it may take two lines.</summary>
    public Element? Icon
    {
        get;
        init
        {
            field = value;
            // An init accessor runs after the constructor, so the sizes below replace the
            // constructor's: 252 for the card and 108 for the text. Null keeps the smaller ones.
            if (value == null) return;
            (value.Anchors, value.Pivot) = (Anchors.MiddleLeft, new(0, 0.5f));
            (Height, m_TextTaskDescription.Height) = (HEIGHT + 46, 62 + 46);
            Add(value);
        }
    }

    /// <summary>The colour of the bar until the task is done.</summary>
    public Tone Tone { get; set; } = Palette.Info;

    private bool IsDone { get; set => Repaint(ref field, value); }

    /// <param name="description">The text, which may have a placeholder for the target.</param>
    public void Setup(string description, int progress, int target)
    {
        IsDone = progress >= target;
        m_TextTaskDescription.Text = Texts.Fill(description, target);
        // Without an icon the sum is null, which becomes a left margin of 0. A done task also
        // gives up 110 on the right for the sign.
        m_Content.Margin = new Edges(Icon?.Width + Space.S ?? 0, 0, IsDone ? RoomForSign : 0, 0);
        // A target of 0 shows a full bar instead of dividing by zero; 3 of 4 gives 0.75.
        m_TaskSlider.Value = target > 0 ? progress / (float)target : 1;
        (m_TaskSlider.Tone, m_TaskSlider.Text) = IsDone ? (Palette.Go, null) : (Tone, $"{progress}/{target}");
        m_ContainerDone.Active = IsDone;
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area, Corner);
        if (!IsDone) return;
        canvas.Round(area, Corner, Palette.Go.Light.Fade(0.14), Palette.Go.Light.Fade(0.34));
        canvas.Outline(area, Corner, 5, Palette.Go.Light, Palette.Go.Base);
    }
}
