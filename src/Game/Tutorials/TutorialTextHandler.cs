using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Tutorials;

/// <summary>A character explains something in one or two sentences. It takes no touches.</summary>
public sealed class TutorialTextHandler : Element
{
    private const float SecondsIn = 0.2f;

    private readonly SpeakingFigure m_Image = new() { Width = 290, Height = 330, AlignX = Align.START, AlignY = Align.END, Margin = new(12, 0, 0, 7) };
    private readonly Label m_Text = new()
    {
        Style = TypeScale.Body with { Size = 48 },
        Color = Palette.Ink,
        Overflow = TextOverflow.SHRINK,
        Margin = new Edges(350, 22, 32, 26),
    };

    public TutorialTextHandler()
    {
        (Height, BlocksTouches, Active) = (248, false, false);
        Children = [m_Image, m_Text];
    }

    public void Show(string text, TutorialStep.DialogueImage picture)
    {
        m_Text.Text = text;
        m_Image.Pose = $"{picture}";
        Active = true;
        this.FadeTo(1, SecondsIn).From(0).Play();
    }

    public void Hide() => Active = false;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Panel(area, 54);
        canvas.Glow(area.Left + 150, area.MidY, 150, Palette.Candle.Fade(0.5));
    }
}
