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

    /// <summary>Returns how tall an animal is in the air. All are painted larger there than on the ground.</summary>
    public static float Tall(Easel e, Figure figure, float tall) =>
        tall * (figure.Height < 18 ? e.Between(1.1f, 1.9f) : e.Between(1.7f, 2.2f) * (figure.Height > 60 ? 0.85f : 1));

    /// <summary>Finds and reserves a free place in the air for a large animal. Returns null if there is none.</summary>
    public static SKPoint? Air(Easel e, float half, float tall)
    {
        foreach (var (dx, dy) in airs)
        {
            float x = Easel.Inside(540 + dx * e.Side + e.Between(-16, 16), half), y = dy + e.Between(-16, 16);
            var area = Taken.Area(x, y, half, tall);
            if (e.Taken.Share(area) > 0.08f) continue;
            e.Taken.Add(area);
            return new(x, y);
        }
        return null;
    }

    /// <summary>Returns a place for one animal of a swarm.</summary>
    public static SKPoint Swarm(Easel e, int nth) =>
        new(Math.Clamp(e.Foot.X + (nth % 2 == 0 ? -1 : 1) * e.Between(150, 460), 60, Easel.WIDTH - 60), e.Between(760, 1440));

    public static void Fly(Easel e, Figure figure, Named animal, SKPoint at, float tall)
    {
        e.Depth = 0.1f;
        e.Rimmed(() => figure.Draw(e, at.X, at.Y, tall, at.X > e.Foot.X, animal.Color));
        e.Depth = 0.03f;
    }

    public static void Swim(Easel e, Figure figure, Named animal, int nth, float x, float y, float tall)
    {
        e.Shine(x, y + 4, tall * 0.6f, e.Light.Shade.Fade(0.5f), SKBlendMode.SrcOver, 0.2f);
        e.Rimmed(() => figure.Draw(e, x, y, tall, nth % 2 == 1, animal.Color));
        for (var i = 0; i < 5; i++)         // its wake
        {
            var half = tall * (0.3f + i * 0.09f);
            var wave = Paths.Open(x - half, y + 3 + i * 7, x, y + 7 + i * 9, x + half, y + 3 + i * 7);
            e.Line(wave, 3, e.Light.Low.Blend(SKColors.White, 0.3f).Fade(0.6f - i * 0.1f));
        }
    }

    /// <summary>Whales only rise a little out of the water; smaller animals leap.</summary>
    public static void Leap(Easel e, Figure figure, Named animal, float x, float y, float tall)
    {
        var isLarge = figure.Height > 60;
        var left = x > e.Foot.X;
        e.Depth = 0.1f;
        e.Canvas.Save();
        if (isLarge) e.Canvas.ClipRect(new SKRect(0, 0, Easel.WIDTH, y + 6));
        void Paint() => figure.Draw(e, 0, tall * (isLarge ? 0.3f : 0.1f), tall, left, animal.Color);
        e.Rimmed(() => e.At(x, y, 1, Paint, turn: (left ? 1 : -1) * (isLarge ? 7 : 15)), 2.5f);
        e.Canvas.Restore();
        var foam = e.Light.Low.Blend(SKColors.White, 0.5f).Fade(0.4f);
        e.Scatter(Brushes.Kind.Puff, 18, _ =>
            (x + e.Between(-0.9f, 0.9f) * tall, y + 8 + e.Between(-6, 8), tall * e.Between(0.08f, 0.22f), e.Between(0, 6), foam));
        e.Depth = 0.05f;
    }
}
