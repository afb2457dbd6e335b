/*
 * Shows what a character says during a lesson, in a box with the figure at its left. The same
 * element serves every text: Show sets place, wording and pose anew and fades the box in, while
 * Hide switches it off at once. TopOf turns the step's setting into the top margin.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Tutorials;

/// <summary>A box in which a character explains something in one or two sentences. It takes no touches.</summary>
public sealed class TutorialTextHandler : Element
{
    private const float SecondsIn = 0.2f, BoxHeight = 248, BesideFigure = 350, AtEdge = 32, Above = 22, Below = 26;

    /// <summary>The space for a text beside a character.</summary>
    public static readonly Vector2 Room = new(Canvas.WIDTH - 2 * Space.MARGIN - BesideFigure - AtEdge, BoxHeight - Above - Below);

    /// <summary>
    /// Taller than the box: aligned to its lower edge with a margin of 7, the figure rises 330 + 7
    /// - 248 = 89 above the top.
    /// </summary>
    private readonly SpeakingFigure m_Image = new()
    {
        Width = 290,
        Height = 330,
        AlignX = Align.START,
        AlignY = Align.END,
        Margin = new(12, 0, 0, 7),
    };
    private readonly Label m_Text = new()
    {
        Style = TypeScale.Body with { Size = 48 },
        Color = Palette.Ink,
        Overflow = TextOverflow.SHRINK,
    };

    public TutorialTextHandler()
    {
        (Height, AlignY, BlocksTouches, Active) = (BoxHeight, Align.START, false, false);
        Children = [m_Image, m_Text];
    }

    /// <summary>Shows a text. Words in colour tags without a colour are emphasised.</summary>
    public void Show(TutorialStep.TextConfiguration place, string text, TutorialStep.DialogueImage picture)
    {
        Margin = new Edges(Space.MARGIN, TopOf(place), Space.MARGIN, 0);
        // Only the bare tag matches, so a tag that names its own colour keeps it.
        m_Text.Text = text.Replace("<color>", "<color=#FFC600>");
        m_Text.Margin = new Edges(picture == TutorialStep.DialogueImage.NONE ? AtEdge : BesideFigure, Above, AtEdge, Below);
        m_Image.Pose = $"{picture}";
        Active = true;
        this.FadeTo(1, SecondsIn).From(0).Play();
    }

    public void Hide() => Active = false;

    /// <summary>
    /// HIDE would share the last case with BOTTOM_2, but TutorialManager.Speak returns before it
    /// calls Show for that value.
    /// </summary>
    private static float TopOf(TutorialStep.TextConfiguration place) => place switch
    {
        TutorialStep.TextConfiguration.TOP => 110,
        TutorialStep.TextConfiguration.CENTER => 836,
        TutorialStep.TextConfiguration.BOTTOM => 1130,
        _ => 1636,
    };

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Panel(area, 54);
        canvas.Glow(area.Left + 150, area.MidY, 150, Palette.Candle.Fade(0.5));
    }
}
