/*
 * Defines, as shared data, how each booster effect looks; nothing here plays one. Five private
 * factories each build one kind of particle style: a flash, an expanding ring, glints, sparks or
 * smoke. The public fields stack these styles as layers of an EffectStyle, varying size, colour
 * and life, and some layers replace single properties through a with expression. The fields are
 * filled once, when the class is initialised, so palette colours are read then, and every user of
 * an effect gets the same instance. Changing a factory therefore alters each effect that calls it,
 * except where a with expression overrides the property.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;
using static Starveil.LevelVisuals.ParticlesQualityHandler.ParticleQualityLevel;

namespace Starveil.LevelVisuals;

/// <summary>The effects of boosters that go off, alone or fused. Lengths are in cells, times in seconds.</summary>
public static class BoosterEffects
{
    /// <summary>The drag that lets the sparks of a blast come to rest in the air.</summary>
    private const float Resistance = 0.97f;

    /// <summary>A rocket leaves.</summary>
    public static readonly EffectStyle Launch = new(
        new EffectLayer(Flash(2.4f, Palette.GoldLight, 0.2f)),
        new EffectLayer(Sparks(8, 1, 4, Palette.Gold), GoneAt: MID));

    /// <summary>
    /// The smaller counterpart of HugeBlast: a flash of 5.5 instead of 12, 30 sparks instead of 70,
    /// a single ring, and half the Cost. Smoke is the one layer with a GoneAt level, so the flash,
    /// ring and sparks carry the effect when it is absent.
    /// </summary>
    public static readonly EffectStyle Blast = new(
        new EffectLayer(Smoke(10, 1.8f), GoneAt: LOW),
        new EffectLayer(Flash(5.5f, Palette.GoldLight, 0.3f)),
        new EffectLayer(Wave(6.4f, Palette.GoldLight, 0.36f)),
        new EffectLayer(Sparks(30, 4, 15, Palette.Gold)))
    { Cost = 4 };

    /// <summary>Two fused bombs explode.</summary>
    public static readonly EffectStyle HugeBlast = new(
        new EffectLayer(Smoke(18, 3.5f), GoneAt: MID),
        new EffectLayer(Flash(12, Palette.Gold, 0.4f)),
        new EffectLayer(Wave(15, Palette.GoldLight, 0.45f)),
        new EffectLayer(Wave(11, Palette.Craft.Base, 0.6f), GoneAt: LOW),
        new EffectLayer(Sparks(70, 6, 34, Palette.Gold)))
    { Cost = 8 };

    /// <summary>Fused rockets leave in all directions.</summary>
    public static readonly EffectStyle CrossFlash = new(
        new EffectLayer(Flash(3.6f, Palette.GoldLight, 0.25f)),
        new EffectLayer(Glints(1, 9, Palette.GoldLight, 0.3f)),
        new EffectLayer(Sparks(36, 3, 16, Palette.Craft.Light), GoneAt: MID))
    { Cost = 4 };

    /// <summary>Light converges on a fusion that is charging.</summary>
    public static readonly EffectStyle Gathering = new(
        new EffectLayer(Wave(4.5f, Palette.GoldLight, 0.3f) with { Growth = AnimationCurve.Through((0, 1), (1, 0.1f)) }));

    /// <summary>A swarm of drones takes off.</summary>
    public static readonly EffectStyle Swarm = new(
        new EffectLayer(Wave(5, Palette.Calm.Light, 0.4f)),
        new EffectLayer(Flash(3.4f, Palette.Calm.Light, 0.25f)),
        new EffectLayer(Sparks(36, 2, 13, Palette.Calm.Light), GoneAt: MID))
    { Cost = 4 };

    /// <summary>A drone strikes.</summary>
    public static readonly EffectStyle Impact = new(
        new EffectLayer(Wave(2.6f, Palette.Calm.Light, 0.28f)),
        new EffectLayer(Flash(2, SKColors.White, 0.2f)),
        new EffectLayer(Sparks(12, 2, 7, Palette.Calm.Light), GoneAt: MID))
    { Cost = 2 };

    /// <summary>A disco bursts once it has cleared its colour.</summary>
    public static readonly EffectStyle Glitter = new(
        new EffectLayer(Flash(3.4f, Palette.Calm.Light, 0.25f)),
        new EffectLayer(Wave(4.4f, Palette.Info.Light, 0.36f)),
        new EffectLayer(Glints(14, 1, SKColors.White, 0.5f) with
        {
            Size = new(0.3f, 0.9f),
            Speed = new(2, 8),
            Drag = Resistance,
            Life = new(0.3f, 0.7f),
        }, GoneAt: MID))
    { Cost = 3 };

    /// <summary>Two fused discos explode.</summary>
    public static readonly EffectStyle DiscoBlast = new(
        new EffectLayer(Flash(14, Palette.Calm.Light, 0.4f)),
        new EffectLayer(Wave(18, Palette.Craft.Light, 0.5f)),
        new EffectLayer(Wave(15, Palette.Prize.Light, 0.6f), GoneAt: LOW),
        new EffectLayer(Wave(12, Palette.Info.Light, 0.7f), GoneAt: MID),
        new EffectLayer(Glints(26, 2.2f, SKColors.White, 0.7f) with { Area = new Vector2(5), Size = new(0.8f, 2.4f), Life = new(0.3f, 0.9f) }))
    { Cost = 8 };

    /// <summary>
    /// One particle that swells and fades in place of a moving burst. Growth scales the size, so
    /// 5.5 cells start at 3.3, reach 5.5 after a quarter of the life and end at 6.05.
    /// </summary>
    private static ParticleStyle Flash(float size, SKColor color, float life) => new()
    {
        Burst = 1,
        Limit = 32,
        Life = life,
        Size = size,
        Growth = AnimationCurve.Through((0, 0.6f), (0.25f, 1), (1, 1.1f)),
        Glows = true,
        Colors = [SKColors.White.Fade(0.75), color.Fade(0.5), color.Fade(0)],
    };

    /// <summary>
    /// The ring covers most of its growth early, then slows while it fades. With size 6.4 and life
    /// 0.36 it starts at 0.64 cells, is 4.16 wide after about 0.13 s and ends at 6.4. Gathering
    /// replaces Growth to run the ring inwards, from 4.5 cells down to 0.45.
    /// </summary>
    private static ParticleStyle Wave(float size, SKColor color, float life) => new()
    {
        Pictures = [LightPictures.Ring],
        Burst = 1,
        Limit = 32,
        Life = life,
        Size = size,
        Growth = AnimationCurve.Through((0, 0.1f), (0.35f, 0.65f), (1, 1)),
        Glows = true,
        Colors = [color, color.Fade(0.8), color.Fade(0)],
    };

    /// <summary>
    /// Size and life passed here take effect only in CrossFlash, because Glitter and DiscoBlast
    /// override both with ranges. Limit is fixed rather than tied to count: 64 covers four bursts
    /// of 14, but only two of 26. Listing the colour twice holds it before the fade.
    /// </summary>
    private static ParticleStyle Glints(int count, float size, SKColor color, float life) => new()
    {
        Pictures = [LightPictures.Glint],
        Burst = count,
        Limit = 64,
        Life = life,
        Size = size,
        Growth = AnimationCurve.Through((0, 0.2f), (0.3f, 1), (1, 0.3f)),
        Glows = true,
        Colors = [color, color, color.Fade(0)],
    };

    /// <summary>
    /// Limit grows with count, leaving room for four full bursts at once. Speed and life bound the
    /// reach: at 15 cells a second for 0.75 s a spark would go 11.25 cells without drag, so the
    /// drag keeps it well inside that.
    /// </summary>
    private static ParticleStyle Sparks(int count, float slowest, float fastest, SKColor color) => new()
    {
        Burst = count,
        Limit = 4 * count,
        Life = new(0.3f, 0.75f),
        Size = new(0.14f, 0.46f),
        Speed = new(slowest, fastest),
        Drag = Resistance,
        Area = new Vector2(0.3f),
        Glows = true,
        Colors = [SKColors.White, color, color.WithAlpha(0)],
    };

    /// <summary>
    /// Slow puffs, spread by area rather than by speed: even without drag, 2 cells a second for 0.9
    /// s is 1.8 cells. Unlike the other styles it does not set Glows, and it starts at less than
    /// half opacity, so it stays a dim backdrop to the light.
    /// </summary>
    private static ParticleStyle Smoke(int count, float area) => new()
    {
        Burst = count,
        Limit = 4 * count,
        Life = new(0.45f, 0.9f),
        Size = new(0.9f, 1.9f),
        Speed = new(0.5f, 2),
        Drag = 0.8f,
        Area = new Vector2(area),
        Growth = AnimationCurve.Through((0, 0.5f), (1, 1.3f)),
        Colors = [Palette.Mauve.Fade(0.45), Palette.Mauve.Fade(0)],
    };
}
