/*
 * Holds the look of the golden booster gauge: its particle styles, its child elements and its
 * painting. Paint reads only the state that the progress logic keeps: m_Slider for the length of
 * the fill, m_MaxCount for the marks and m_IsCharged for the glow. Setting m_Slider or m_IsCharged
 * goes through Repaint, while the text changes only when ShowCount is called after a new count.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

public sealed partial class FeedbackIconsHandler
{
    private static readonly ParticleStyle Load = new()
    {
        Burst = 12,
        Size = new(10, 30),
        Speed = new(60, 260),
        Drag = 0.9f,
        Life = new(0.3f, 0.7f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    /// <summary>Sparks from the whole length of the gauge, when it becomes full.</summary>
    private static readonly ParticleStyle LoadedFull = Load with { Burst = 30, Area = new(320, 22) };

    /// <summary>
    /// Has a Rate where the other two styles have a Burst: it keeps running from the moment the
    /// count is full until it is stopped.
    /// </summary>
    private static readonly ParticleStyle Full = new()
    {
        Rate = 9,
        Size = new(8, 22),
        Speed = new(10, 50),
        Life = new(0.5f, 1),
        Area = new(320, 22),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), SKColors.White, Palette.GoldLight.WithAlpha(0)],
    };

    private readonly Label m_RemainingAmount = new()
    {
        Style = TypeScale.Label with { Size = 32 },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Ink),
    };

    private readonly ParticleElement m_LoadParticles = new(Load) { Anchors = Anchors.MiddleRight }, m_FullParticle = new(Full);
    private readonly ParticleElement m_LoadedFullAddedEffect = new(LoadedFull);

    private ChildList Parts => [m_RemainingAmount, m_FullParticle, m_LoadedFullAddedEffect, m_LoadParticles];

    /// <summary>The golden booster at the end of the gauge, in canvas coordinates.</summary>
    public Vector2 GoldenBoosterPosition => ToCanvas(new Vector2(Size.X, Size.Y / 2));

    /// <summary>
    /// The order matters: halo and frame first, then the fill and marks inside a clip, and last the
    /// glow and the rocket, which reach beyond the gauge and so must come after Restore.
    /// </summary>
    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var radius = area.Height / 2;
        if (m_IsCharged) canvas.Halo(area, radius);
        canvas.Round(area, radius, Palette.Night, Palette.Plum);
        canvas.Outline(area, radius, 3.5f, Palette.GoldLight, Palette.GoldDeep);

        var inside = SKRect.Inflate(area, -7, -7);
        // The clip rounds the ends of the fill, so everything inside can be drawn as plain
        // rectangles. The canvas keeps the clip after the shape is disposed, until the Restore
        // below.
        using (var shape = new SKRoundRect(inside, inside.Height / 2))
        {
            canvas.Save();
            canvas.ClipRoundRect(shape, antialias: true);
        }
        // Follows the animated m_Slider and not the count, so the fill can lag behind the text.
        var filled = inside with { Right = inside.Left + inside.Width * m_Slider };
        canvas.Round(filled, 0, Palette.Prize.Light, Palette.Prize.Base, m_IsCharged ? Palette.Gold : Palette.GoldShade);
        canvas.Round(filled with { Top = inside.Top + 4, Bottom = inside.Top + 13 }, 0, SKColors.White.Fade(0.4));
        // Marks stand only between steps: a maximum of 5 gives four, at 1/5 to 4/5 of the width,
        // and a maximum of 1 gives none. A charged gauge hides them.
        for (var i = 1; i < m_MaxCount && !m_IsCharged; i++)
        {
            var x = inside.Left + inside.Width * i / m_MaxCount;
            // Marks that the fill has already passed get the gold tone.
            var color = x < filled.Right ? Palette.GoldDeep.Fade(0.7) : Palette.Mauve.Fade(0.6);
            canvas.Round(new SKRect(x - 2, inside.Top, x + 2, inside.Bottom), 0, color);
        }
        canvas.Restore();

        if (m_IsCharged) canvas.Glow(area.Right, area.MidY, 100, Palette.GoldLight.Fade(0.9));
        PieceAtlas.Current.Draw(canvas, Sprite.GOLDEN_ROCKET, area.Right - 2, area.MidY, m_IsCharged ? 132 : 112, -35);
    }

    private void ShowCount() => m_RemainingAmount.Text = $"{m_Count}/{m_MaxCount}";

    /// <summary>
    /// Clear also removes the sparks still in flight, so none carry over when SetupProgression
    /// resets the gauge.
    /// </summary>
    private void StopParticles()
    {
        foreach (var element in (ReadOnlySpan<ParticleElement>)[m_LoadParticles, m_FullParticle, m_LoadedFullAddedEffect])
        {
            element.Particles.Stop();
            element.Particles.Clear();
        }
    }
}
