/*
 * Holds the parts of a goal panel and the animation for a reached goal. The constructor takes
 * Parts as its children and then builds the animation, which plays the sound and swells the check
 * mark. ShakeCurve peaks at 0.4 of the 0.35 seconds, so the mark is largest after 0.14 seconds and
 * then returns to its size.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

public sealed partial class CollectionGoalPanel
{
    private const float IconSize = 104, MarkSize = 54;

    private static readonly ParticleStyle Glints = new()
    {
        Burst = 9,
        Size = new(10, 26),
        Speed = new(90, 260),
        Drag = 0.9f,
        Life = new(0.3f, 0.6f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly PictureElement m_Icon = new() { Width = IconSize, Height = IconSize, Anchors = Anchors.Middle, Position = new(0, -28) };

    private readonly Label m_AmountLeftLabel = new()
    {
        Style = TypeScale.Heading with { Size = 44 },
        Color = Palette.Ink,
        Anchors = Anchors.Middle,
        Position = new(0, 58),
    };

    /// <summary>
    /// Both marks sit at the same spot as the amount label. CheckGoalCompleted leaves exactly one
    /// of the three active.
    /// </summary>
    private readonly Mark m_CompletedPanel = new(Icons.Check, Palette.Go), m_FailedPanel = new(Icons.Cross, Palette.Off);
    /// <summary>
    /// Shares the icon's position, so the glints burst from its centre.
    /// </summary>
    private readonly ParticleElement m_OnGoalUpdated = new(Glints) { Anchors = Anchors.Middle, Position = new(0, -28) };

    /// <summary>
    /// Makes a new list on each read, but of the same elements; the constructor reads it once.
    /// </summary>
    private ChildList Parts => [m_Icon, m_AmountLeftLabel, m_CompletedPanel, m_FailedPanel, m_OnGoalUpdated];

    /// <summary>Builds the animation in which the check mark pops up.</summary>
    private Sequence BuildAchievedAnimation() => new Sequence(this)
        .AppendCall(PlayGoalCompletedAudio)
        .Append(m_CompletedPanel.ScaleTo(1.5f, 0.35f).With(ShakeCurve));

    /// <summary>A round sign under the icon.</summary>
    private sealed class Mark : Element
    {
        private readonly SKPath m_Glyph;
        private readonly Tone m_Tone;

        public Mark(SKPath glyph, Tone tone)
        {
            (m_Glyph, m_Tone) = (glyph, tone);
            (Width, Height, Anchors, Position) = (MarkSize, MarkSize, Anchors.Middle, new Vector2(0, 58));
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // Half the width as radius turns the square of 54 into a circle.
            canvas.Round(area, area.Width / 2, m_Tone.Light, m_Tone.Base);
            canvas.Icon(m_Glyph, area.MidX, area.MidY, area.Width * 0.66f, SKColors.White);
        }
    }
}
