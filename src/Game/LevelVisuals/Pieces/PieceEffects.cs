/*
 * Builds the styles of the particle effects that pieces use when they light up, break, chip or
 * steam. Private recipes (shards, sparks, flash, dust, draught, pulled cloth) each return a fresh
 * ParticleStyle, which an effect adjusts with a "with" expression and wraps in one or more layers.
 * Effects that never vary are static fields, built once and shared, while those that depend on a
 * sprite or colour are methods that build a new style at each call. Nothing is emitted here: piece
 * animations and break steps refer to the styles.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;
using static Starveil.LevelVisuals.ParticlesQualityHandler.ParticleQualityLevel;
using Key = Starveil.Engine.AnimationCurve.Key;

namespace Starveil.LevelVisuals;

/// <summary>The particle effects of pieces. Lengths are in cells, times in seconds.</summary>
public static class PieceEffects
{
    /// <summary>The most particles of one kind at a time, enough for a whole board of breaking pieces.</summary>
    private const int Crowd = 640;

    /// <summary>
    /// Scales a shard from full size at birth to 0.3 of it at the end of its life. Static fields
    /// are initialised from top to bottom, so a field whose initialiser calls Shards has to stand
    /// below this one, or it would get a null curve.
    /// </summary>
    private static readonly AnimationCurve Shrinking = new(new Key(0, 1), new Key(1, 0.3f, -1));

    /// <summary>Stays on a gem that a disco has chosen.</summary>
    public static readonly EffectStyle Chosen = new(new EffectLayer(new ParticleStyle
    {
        Burst = 3,
        Rate = 9,
        Limit = 16,
        Life = new(0.3f, 0.6f),
        Size = new(0.18f, 0.42f),
        Area = new(0.38f, 0.38f),
        Glows = true,
        Carried = true,
        Colors = [SKColors.White.WithAlpha(0), SKColors.White, Palette.GoldLight.WithAlpha(0)],
    }))
    { Follows = true };

    /// <summary>Sparks fly where metal scrapes over metal.</summary>
    public static readonly EffectStyle Friction = new(
        new EffectLayer(Sparks(0, 1, 3, Palette.GoldLight) with { Rate = 26, Pull = new(0, -6), Limit = 32 }))
    { Follows = true };

    /// <summary>
    /// One flash with ten sparks at 1.5 to 4 cells a second. Only the sparks have a GoneAt level,
    /// so the flash does not depend on the particle quality.
    /// </summary>
    public static readonly EffectStyle Reveal = new(
        new EffectLayer(Flash(1.7f, Palette.GoldLight)),
        new EffectLayer(Sparks(10, 1.5f, 4, Palette.GoldLight), GoneAt: MID))
    { Cost = 2 };

    /// <summary>
    /// Built like Reveal, but with a wider flash and 22 faster sparks, hence the higher cost.
    /// Neither layer has a GoneAt level, so this effect stays whole where Reveal may lose its
    /// sparks.
    /// </summary>
    public static readonly EffectStyle GoldenReveal = new(
        new EffectLayer(Flash(2.2f, Palette.Gold)),
        new EffectLayer(Sparks(22, 1.5f, 5.5f, Palette.Gold)))
    { Cost = 3 };

    /// <summary>
    /// Turns the slow cloud of Dust into a blast: 10 puffs instead of 4, at 2 to 5 cells a second
    /// instead of at most 1.1, and smaller. Drag, area, growth and limit still come from Dust. The
    /// single layer has a GoneAt level, so nothing else remains of the effect once that layer is
    /// dropped.
    /// </summary>
    public static readonly EffectStyle Gust = new(
        new EffectLayer(Dust(Palette.Ivory) with { Burst = 10, Speed = new(2, 5), Size = new(0.3f, 0.7f) }, GoneAt: LOW));

    /// <summary>The wind from a bottle runs along its row, to both sides.</summary>
    public static readonly EffectStyle Wind = new(new EffectLayer(Draught(0)), new EffectLayer(Draught(180))) { Cost = 2 };

    /// <summary>A cloth is pulled out from under a gem.</summary>
    public static readonly EffectStyle UpperCloth = Pulled(Velvet.PaintCell(quilted: true)), LowerCloth = Pulled(Velvet.PaintCell(quilted: false));

    /// <summary>
    /// The directions lie within 30 degrees of 90, the vertical, as 0 and 180 run along a row in
    /// Wind. A life of up to 1.2 seconds, twice that of plain Dust, lets the puffs drift further
    /// before they fade.
    /// </summary>
    public static readonly EffectStyle Steam = new(
        new EffectLayer(Dust(SKColors.White) with { Burst = 7, Direction = new(60, 120), Speed = new(0.6f, 2.2f), Life = new(0.6f, 1.2f) }));

    /// <summary>A gem lights up before it bursts.</summary>
    public static EffectStyle Shine(SKColor color) => new(new EffectLayer(Flash(1.7f, color.Blend(SKColors.White, 0.3f)), GoneAt: LOW)) { Cost = 0 };

    /// <summary>Gems burst into small pictures of themselves, which are taken for splinters.</summary>
    public static EffectStyle Splinters(Sprite gem, SKColor color) => new(
        new EffectLayer(Shards(8, SKColors.White) with
        {
            Life = new(0.35f, 0.6f),
            Size = new(0.18f, 0.36f),
            Speed = new(2, 5),
            Area = new(0.28f, 0.28f),
        }, gem),
        new EffectLayer(Sparks(5, 1.5f, 5, color), GoneAt: MID));

    /// <summary>Blockers break into shards of their material.</summary>
    /// <param name="inside">What was inside, a few of which fly out.</param>
    public static EffectStyle Material(Sprite shard, SKColor tint, SKColor dust, Sprite? inside = null)
    {
        // The shards have no GoneAt level, so a break stays visible when the cloud and the
        // contents are dropped. The contents start from white instead of the tint, which belongs
        // to the blocker's material, and are larger and faster than the shards so that they stand
        // out. Without contents there are just the two layers.
        var (shards, cloud) = (new EffectLayer(Shards(8, tint), shard), new EffectLayer(Dust(dust), GoneAt: LOW));
        return inside is { } thing
            ? new(shards, cloud, new EffectLayer(Shards(3, SKColors.White) with { Size = new(0.34f, 0.5f), Speed = new(3, 6) }, thing, LOW))
            : new(shards, cloud);
    }

    /// <summary>Like <see cref="Material"/>, but less of it, for a hit that does not break the piece.</summary>
    public static EffectStyle Chips(Sprite shard, SKColor tint, SKColor dust) =>
        new(new EffectLayer(Shards(3, tint), shard), new EffectLayer(Dust(dust) with { Burst = 2 }, GoneAt: MID));

    /// <summary>A cloud of perfume.</summary>
    public static EffectStyle Scent(Piece.COLOR color) =>
        new(new EffectLayer(Dust(ColorOf(color)) with { Burst = 10, Direction = new(50, 130), Life = new(0.5f, 1.3f) }));

    /// <summary>
    /// Purple has no case of its own and gets white, like every colour not listed, so the effects
    /// of the diamond and of the purple gift are white. A new colour also ends up white until it is
    /// added here.
    /// </summary>
    public static SKColor ColorOf(Piece.COLOR color) => color switch
    {
        Piece.COLOR.RED => Palette.Craft.Light,
        Piece.COLOR.BLUE => Palette.Info.Base,
        Piece.COLOR.GREEN => Palette.Go.Light,
        Piece.COLOR.YELLOW => Palette.Prize.Base,
        _ => SKColors.White,
    };

    /// <summary>
    /// A single particle carries the whole cloth picture. It starts at 0.96 of its size, swells to
    /// 1.05 after a fifth of its life (0.09 of 0.45 seconds), then shrinks to 0.3. White is listed
    /// twice before the transparent end, so that the cloth does not begin to fade at once. The
    /// limit is 640 / 4 = 160 cloths.
    /// </summary>
    private static EffectStyle Pulled(SpritePicture cloth) => new(new EffectLayer(new ParticleStyle
    {
        Pictures = [cloth],
        Burst = 1,
        Limit = Crowd / 4,
        Life = 0.45f,
        Speed = new(2.2f, 3.2f),
        Direction = new(50, 130),
        Spin = new(-160, 160),
        Growth = AnimationCurve.Through((0, 0.96f), (0.2f, 1.05f), (1, 0.3f)),
        Colors = [SKColors.White, SKColors.White, SKColors.White.WithAlpha(0)],
    }));

    /// <summary>
    /// Has no picture of its own: the caller passes a sprite to the EffectLayer. Shards leave
    /// upwards in a wide fan, from 10 to 170 degrees, and the negative vertical pull brings them
    /// down. At 8 shards a piece, the limit of 640 is reached by 80 pieces breaking together.
    /// </summary>
    private static ParticleStyle Shards(int count, SKColor color) => new()
    {
        Burst = count,
        Limit = Crowd,
        Life = new(0.45f, 0.75f),
        Size = new(0.16f, 0.36f),
        Speed = new(1.6f, 4.2f),
        Direction = new(10, 170),
        Angle = new(0, 360),
        Spin = new(-420, 420),
        Area = new(0.2f, 0.2f),
        Pull = new(0, -13),
        Growth = Shrinking,
        Colors = [color, color, color.WithAlpha(0)],
    };

    /// <summary>
    /// Each spark starts white, takes on the colour and then fades out. A count of 0 gives no
    /// burst, for styles that emit at a steady rate instead, as Friction does with its Rate of 26.
    /// </summary>
    private static ParticleStyle Sparks(int count, float slowest, float fastest, SKColor color) => new()
    {
        Burst = count,
        Limit = Crowd,
        Life = new(0.25f, 0.6f),
        Size = new(0.1f, 0.34f),
        Speed = new(slowest, fastest),
        Drag = 0.95f,
        Area = new(0.15f, 0.15f),
        Glows = true,
        Colors = [SKColors.White, color, color.WithAlpha(0)],
    };

    /// <summary>
    /// One glowing particle without speed or area, so it stays in place. It opens at half its size,
    /// is full after 0.3 of its life (about 0.08 seconds) and still grows while it fades: a size of
    /// 1.7 runs from 0.85 through 1.7 to about 1.96.
    /// </summary>
    private static ParticleStyle Flash(float size, SKColor color) => new()
    {
        Burst = 1,
        Limit = Crowd / 4,
        Life = 0.28f,
        Size = size,
        Growth = AnimationCurve.Through((0, 0.5f), (0.3f, 1), (1, 1.15f)),
        Glows = true,
        Colors = [color.Fade(0.6), color.Fade(0)],
    };

    /// <summary>
    /// The direction varies by only 2 degrees either way, which keeps the stream within its row: 0
    /// gives -2 to 2, and 180 gives 178 to 182. The wide range of speeds, 3 to 22, strings the
    /// particles out along the row instead of moving them as one front.
    /// </summary>
    private static ParticleStyle Draught(float direction) => Dust(SKColors.White) with
    {
        Burst = 22,
        Life = new(0.4f, 0.7f),
        Size = new(0.3f, 0.8f),
        Speed = new(3, 22),
        Direction = new(direction - 2, direction + 2),
        Colors = [SKColors.White.WithAlpha(210), SKColors.White.WithAlpha(0)],
    };

    /// <summary>
    /// The base of every cloud here. A change to a value reaches each effect that does not override
    /// it: Steam, for example, sets its own speed and life but keeps this size, drag and growth.
    /// Puffs grow from 0.5 to 1.3 of their size while their alpha falls from 150 to 0; WithAlpha
    /// replaces any alpha that the given colour had.
    /// </summary>
    private static ParticleStyle Dust(SKColor color) => new()
    {
        Burst = 4,
        Limit = Crowd / 2,
        Life = new(0.3f, 0.6f),
        Size = new(0.5f, 0.9f),
        Speed = new(0.3f, 1.1f),
        Drag = 0.8f,
        Area = new(0.25f, 0.25f),
        Growth = AnimationCurve.Through((0, 0.5f), (1, 1.3f)),
        Colors = [color.WithAlpha(150), color.WithAlpha(0)],
    };
}
