/*
 * Maps a scene's name to the method that paints it, and holds four of the scenes with the helpers
 * Lights and Blurred. RoomPainter asks Find for the method and runs it on the recording of the
 * wall, with floor as the height where the wall ends. The order of drawing is the depth. A scene
 * that scatters things creates its own seeded Random and passes it to the helpers, so the order of
 * draws decides where things land.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>What is seen behind a jewel. Everything is out of focus, so that the jewel stays the sharpest thing.</summary>
public static partial class RoomScenes
{
    /// <summary>
    /// A new scene needs a method with this signature and an entry here. Keys are matched exactly,
    /// including upper and lower case.
    /// </summary>
    private static readonly Dictionary<string, Action<SKCanvas, Room, float>> Scenes = new()
    {
        ["harbour"] = Harbour,
        ["curtain"] = Curtain,
        ["panes"] = Panes,
        ["veil"] = Veil,
        ["drapes"] = Drapes,
        ["paper"] = Paper,
        ["shelves"] = Shelves,
        ["cellar"] = Cellar,
        ["clock"] = Clock,
        ["spot"] = Spot,
        ["porthole"] = Porthole,
        ["vault"] = Vault,
        ["rain"] = Rain,
        ["snow"] = Snow,
        ["dome"] = Dome,
        ["sea"] = Sea,
    };

    public static Action<SKCanvas, Room, float> Find(string name) => Scenes.TryGetValue(name, out var scene) ? scene
        : throw new ArgumentException($"There is no scene {name}");

    private static void Harbour(SKCanvas canvas, Room room, float floor)
    {
        var (random, sea) = (new Random(6), floor - 170);
        canvas.Glow(room.Light.X, room.Light.Y, 620, room.Lamp.Fade(0.75), 0.7f);
        canvas.Glow(room.Light.X, sea - 40, 90, Palette.GoldLight);
        using var dark = Blurred(Colors.Blend(room.Top, room.Horizon, 0.20f), 5);
        // Steps of 46 to 95 stay under the width of 96, so the skyline has no gaps. The blocks
        // reach below the waterline, where the water painted later covers them.
        for (var x = -20f; x < 1080; x += 46 + random.Next(50)) canvas.DrawRect(x, sea - 30 - random.Next(80), 96, 200, dark);
        for (var i = 0; i < 7; i++)
        {
            float x = 40 + i * 165 + random.Next(60), height = 190 + random.Next(200), half = height * 0.30f;
            using var rig = new SKPathBuilder();       // mast, stays and a furled sail
            rig.AddPoly([new(x - 4, sea), new(x - half, sea - 36), new(x - 2, sea - height), new(x + half * 0.8f, sea - 36), new(x + 4, sea),
                new(x + half * 0.8f - 8, sea - 44), new(x + 4, sea - height + 14), new(x + 4, sea)]);
            using var path = rig.Detach();
            canvas.DrawPath(path, dark);
        }
        canvas.Round(new SKRect(0, sea, 1080, floor), 0, room.Horizon, room.Floor);
        for (var i = 0; i < 60; i++)
        {
            // The power crowds the glints towards the horizon: a draw of 0.5 gives 0.33, so y lies
            // 57 below sea and not 84.
            var y = sea + 4 + 160 * MathF.Pow(random.NextSingle(), 1.6f);
            // The path of light widens towards the viewer, from about 174 at sea + 4 to 718 at sea
            // + 164.
            var x = room.Light.X + (random.NextSingle() - 0.5f) * (160 + (y - sea) * 3.4f);
            canvas.Glow(x, y, 26 + (y - sea) * 0.35f, room.Lamp.Fade(0.6), 0.10f);
        }
        Lights(canvas, random, 26, new SKRect(0, sea - 90, 1080, sea - 8), Palette.Prize.Light, 12);
    }

    private static void Curtain(SKCanvas canvas, Room room, float floor)
    {
        canvas.Glow(540, floor, 760, room.Lamp.Fade(0.55), 0.9f);
        for (var side = -1; side <= 1; side += 2)
        {
            for (var i = 0; i < 7; i++)
            {
                // Folds are 66 wide at a step of 58, so they overlap by 8, and the innermost pair
                // leaves 392 open at the floor. drape pulls the tops towards the middle, by 120 at
                // i = 0 but only about 2.4 at i = 6, so the outer folds hang almost straight.
                float inner = 540 + side * (196 + i * 58), outer = inner + side * 66, drape = 120 * MathF.Pow(1 - i / 7f, 2);
                using var fold = new SKPathBuilder();
                fold.MoveTo(inner - side * drape, 0);
                fold.QuadTo(inner + side * 10, floor * 0.55f, inner, floor);
                fold.LineTo(outer, floor);
                fold.QuadTo(outer + side * 10, floor * 0.55f, outer - side * drape, 0);
                using var path = fold.Detach();
                using var cloth = new SKPaint { IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) };
                SKColor[] folds = [room.Top, room.Horizon, Colors.Blend(room.Horizon, Palette.Candle, 0.25f), room.Floor, room.Top];
                cloth.Shader = SKShader.CreateLinearGradient(new(inner, 0), new(outer, 0), folds, [0, 0.35f, 0.5f, 0.75f, 1],
                    SKShaderTileMode.Clamp);
                canvas.DrawPath(path, cloth);
            }
        }

        canvas.Round(new SKRect(0, 0, 1080, 300), 0, Palette.Night.Fade(0.75), Palette.Night.Fade(0));
        for (var x = 90; x < 1080; x += 100)
        {
            canvas.Glow(x, floor - 6, 120, Palette.Candle.Fade(0.55));
            canvas.Glow(x, floor - 8, 26, Palette.GoldLight);
        }
    }

    private static void Panes(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(4);
        canvas.Glow(room.Light.X, room.Light.Y, 900, room.Lamp.Fade(0.85));
        foreach (var (layer, blur) in new[] { (0.15f, 16f), (0.45f, 9f) })
        {
            using var leaf = Blurred(Colors.Blend(room.Horizon, room.Top, layer + 0.2f).WithAlpha(190), blur);
            for (var i = 0; i < 46; i++)
            {
                var x = random.Next(1080);
                // Runs from 0 in the middle to 1 at the sides. Squared below, it lets leaves rise
                // up to 160 in the middle, 315 halfway and 780 at the edge, which keeps a hollow
                // for the jewel.
                var edge = MathF.Abs(x - 540) / 540f;
                canvas.Save();
                // Moves the origin to the leaf, so that it turns around its own centre; Restore
                // undoes this for the next one.
                canvas.Translate(x, floor - random.NextSingle() * (160 + 620 * edge * edge));
                canvas.RotateDegrees(random.Next(-70, 70));
                canvas.DrawOval(0, 0, 18 + random.Next(16), 70 + random.Next(60), leaf);
                canvas.Restore();
            }
        }
        using var iron = Blurred(Colors.Blend(room.Top, SKColors.Black, 0.2f), 2.5f);
        iron.Style = SKPaintStyle.Stroke;
        for (var x = 0; x <= 1080; x += 180)
        {
            iron.StrokeWidth = x % 540 == 0 ? 14 : 8;
            canvas.DrawLine(x, 300, x, floor, iron);
        }
        iron.StrokeWidth = 8;
        foreach (var y in new[] { 300, 560, 820 }) canvas.DrawLine(0, y, 1080, y, iron);
        // The upper half of a circle centred at y = 300, where the uprights end. An arch spans
        // 540, the distance between two thick bars.
        for (var x = -1; x < 2; x++) canvas.DrawArc(SKRect.Create(x * 540 + 0, 30, 540, 540), 180, 180, false, iron);
        canvas.Rays(room.Light.X, room.Light.Y - 200, 1300, room.Lamp.Fade(0.22), 16);
    }

    private static void Veil(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(8);
        Lights(canvas, random, 90, new SKRect(0, 0, 1080, floor * 0.7f), SKColors.White, 5);
        (Tone Foot, Tone Top, float Y)[] ribbons = [(Palette.Calm, Palette.Info, 470), (Palette.Go, Palette.Calm, 560),
            (Palette.Prize, Palette.Craft, 660)];
        // Plus adds up the light where strips or ribbons overlap, where normal blending would
        // cover what lies beneath.
        using var light = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Plus,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6)
        };
        for (var r = 0; r < ribbons.Length; r++)
        {
            for (var x = -20; x < 1100; x += 9)
            {
                var (low, high, y) = (ribbons[r].Foot.Light, ribbons[r].Top.Base, ribbons[r].Y);
                // A long wave of 70 carries a short one of 22; r shifts both, so the ribbons do
                // not run parallel.
                var foot = y + 70 * MathF.Sin(x * 0.0052f + r * 1.9f) + 22 * MathF.Sin(x * 0.017f + r);
                var height = 210 + 90 * MathF.Sin(x * 0.011f + r * 2.3f);
                // Built anew for each strip, because the gradient must fit that strip's own foot
                // and height.
                light.Shader = SKShader.CreateLinearGradient(new(0, foot - height), new(0, foot),
                    [high.WithAlpha(0), high.Fade(0.16), low.Fade(0.42)], SKShaderTileMode.Clamp);
                // The width swings between 5 and 13 around the step of 9, so strips overlap in
                // some places and leave gaps in others, like rays.
                canvas.DrawRect(x, foot - height, 9 + 4 * MathF.Sin(x * 0.05f), height, light);
            }
        }

        using var roof = Blurred(Colors.Blend(room.Top, SKColors.Black, 0.35f), 4);
        for (var x = -60f; x < 1080; x += 120 + random.Next(60))
        {
            float half = 80 + random.Next(50), top = floor - 130 - random.Next(90);
            using var gable = new SKPathBuilder();
            gable.AddPoly([new(x - half, floor), new(x - half, top + 60), new(x, top), new(x + half, top + 60), new(x + half, floor)]);
            using var path = gable.Detach();
            canvas.DrawPath(path, roof);
        }
        Lights(canvas, random, 16, new SKRect(0, floor - 110, 1080, floor - 20), room.Lamp, 13);
    }

    /// <summary>
    /// Takes four draws per light: x, y, a factor of 0.5 to 1.5 on size, and a strength of 0.4 to
    /// 1. Another count therefore shifts what the same Random gives to later drawing.
    /// </summary>
    private static void Lights(SKCanvas canvas, Random random, int count, SKRect area, SKColor color, float size)
    {
        for (var i = 0; i < count; i++)
            canvas.Glow(area.Left + area.Width * random.NextSingle(), area.Top + area.Height * random.NextSingle(),
                size * (0.5f + random.NextSingle()), color.Fade(0.4 + 0.6 * random.NextDouble()));
    }

    /// <summary>
    /// The paint is new on each call and belongs to the caller, who disposes of it and may change
    /// its style or stroke.
    /// </summary>
    private static SKPaint Blurred(SKColor color, float blur) => new()
    {
        Color = color,
        IsAntialias = true,
        MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)
    };
}
