using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Animals that fly, swim or leap around the entrance.</summary>
internal static class Moving
{
    // Places around a building. The first ones are on the emptier side.
    private static readonly (float X, float Y)[] airs =
    [
        (320, 560), (-330, 450), (375, 860), (-400, 760), (430, 1080), (-440, 1000), (-150, 250), (160, 290), (-440, 220), (440, 300),
    ];

    /// <summary>Large animals keep to their own place in the air, small ones swarm.</summary>
    public static void Fly(Easel e, Figure figure, Named animal, int nth, int slot, float tall)
    {
        var isSmall = figure.Height < 18;
        var size = tall * (isSmall ? e.Between(1.1f, 1.9f) : e.Between(1.7f, 2.2f) * (figure.Height > 60 ? 0.85f : 1));
        var (slotX, slotY) = airs[slot % airs.Length];
        float side = isSmall ? nth % 2 == 0 ? -1 : 1 : MathF.Sign(slotX) * e.Side, room = isSmall ? 60 : size * 1.1f;
        float x = isSmall ? e.Foot.X + side * e.Between(150, 460) : 540 + slotX * e.Side + e.Between(-16, 16);
        float y = isSmall ? e.Between(760, 1440) : slotY + e.Between(-16, 16);
        e.Depth = 0.1f;
        e.Rimmed(() => figure.Draw(e, Math.Clamp(x, room, Easel.WIDTH - room), y, size, side > 0, animal.Color));
        e.Depth = 0.03f;
    }

    public static void Swim(Easel e, Figure figure, Named animal, int nth, float tall, float line)
    {
        float x = nth % 2 == 0 ? 220 + nth * 40 : 880 - nth * 40, y = line + nth * 52;
        e.Shine(x, y + 4, tall * 0.6f, e.Light.Shade.Fade(0.5f), SKBlendMode.SrcOver, 0.2f);
        e.Rimmed(() => figure.Draw(e, x, y, tall, nth % 2 == 1, animal.Color));
        for (var i = 0; i < 5; i++)         // its wake
        {
            var half = tall * (0.3f + i * 0.09f);
            var wave = Shapes.Open(x - half, y + 3 + i * 7, x, y + 7 + i * 9, x + half, y + 3 + i * 7);
            e.Line(wave, 3, e.Light.Low.Mix(SKColors.White, 0.3f).Fade(0.6f - i * 0.1f));
        }
    }

    /// <summary>Whales only rise a little out of the water; smaller animals leap.</summary>
    public static void Leap(Easel e, Figure figure, Named animal, int nth)
    {
        var isLarge = figure.Height > 60;
        float tall = isLarge ? 215 : 165 - nth * 12, room = tall * 1.1f, away = isLarge ? 390 : 400;
        // The first ones leap on the emptier side, where the light is on the water.
        var side = nth % 3 == 2 ? -e.Side : e.Side;
        var x = Math.Clamp(e.Foot.X + side * away, room, Easel.WIDTH - room) - (nth % 3 == 1 ? side * 150 : 0);
        var y = (e.Pool ? e.Foot.Y + 190 : e.Horizon) + (isLarge ? 66 : 30 + nth * 44);
        var left = x > e.Foot.X;
        e.Depth = 0.16f;
        e.Canvas.Save();
        if (isLarge) e.Canvas.ClipRect(new SKRect(0, 0, Easel.WIDTH, y + 6));
        void Paint() => figure.Draw(e, 0, tall * (isLarge ? 0.3f : 0.1f), tall, left, animal.Color);
        e.Rimmed(() => e.At(x, y, 1, Paint, turn: (left ? 1 : -1) * (isLarge ? 7 : 15)), 2.5f);
        e.Canvas.Restore();
        var foam = e.Light.Low.Mix(SKColors.White, 0.5f).Fade(0.4f);
        e.Scatter(Brushes.Kind.Puff, 18, _ =>
            (x + e.Between(-0.9f, 0.9f) * tall, y + 8 + e.Between(-6, 8), e.Between(16, 44), e.Between(0, 6), foam));
        e.Depth = 0.05f;
    }
}
