/*
 * Runs two particle elements, slow dust and short glints, at nearly the same height, and lets
 * touches pass through. Each enabling starts both and advances them at once, so the air is already
 * filled when first seen.
 */
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>Particles in the air around the jewel: dust in the light of the lamp, and now and then a glint.</summary>
public sealed class HomeLights : Element
{
    /// <summary>
    /// Starts and ends at 0, so glints grow from nothing and shrink away, largest at 35% of their
    /// life.
    /// </summary>
    private static readonly AnimationCurve Twinkle = AnimationCurve.Through((0, 0), (0.35f, 1), (0.5f, 0.8f), (1, 0));

    private static readonly ParticleStyle Dust = new()
    {
        Rate = 2.2f,
        Limit = 24,
        Life = new(6, 10),
        Size = new(7, 18),
        Speed = new(8, 26),
        Direction = new(60, 120),
        Area = new(300, 300),
        Glows = true,
        Colors = [Palette.GoldLight.Fade(0), Palette.GoldLight.Fade(0.75), Palette.Candle.Fade(0.5), Palette.Candle.Fade(0)],
    };

    private static readonly ParticleStyle Glints = new()
    {
        Pictures = [LightPictures.Glint],
        Rate = 3.2f,
        Limit = 16,
        Life = new(1.6f, 3.2f),
        Size = new(18, 58),
        Area = new(300, 270),
        Growth = Twinkle,
        Colors = [Palette.GoldLight, SKColors.White],
    };

    private readonly ParticleElement m_Dust = new(Dust), m_Glints = new(Glints);

    public HomeLights()
    {
        BlocksTouches = false;
        Children = [Around(m_Dust, 700), Around(m_Glints, 690)];
    }

    protected override void OnEnabled()
    {
        // Forty steps of 0.2 make 8 seconds: longer than any glint lives (at most 3.2) and within
        // the 6 to 10 of dust, of which about 17 appear, below the limit of 24.
        foreach (var air in new[] { m_Dust, m_Glints })
        {
            air.Particles.Play();
            // Starts as if the particles had been there for a while.
            for (var i = 0; i < 40; i++) air.Particles.Update(0.2f, World!.Random);
        }
    }

    private static Element Around(ParticleElement air, float middle)
    {
        (air.Anchors, air.Position) = (Anchors.Top, new(0, middle));
        return air;
    }
}
