/*
 * Paints the wall scenes with sky, weather and water, which the Scenes table finds by name like
 * the indoor ones. Rows of roofs, hills and firs go from far to near, so that later ones cover
 * earlier ones. Aside, Fir and Gable place or build the shapes that repeat. The seeds are
 * constants or the room's Id, so the random draws, taken in the same order, repeat the picture.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Sky, weather and water.</summary>
public static partial class RoomScenes
{
    /// <summary>Roofs in slow rain, and the lights behind it.</summary>
    private static void Rain(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(5);
        for (var row = 0; row < 3; row++)
        {
            // Nearer rows are sharper: the blur falls from 12 to 9 and 6.
            using var roof = Blurred(room.Horizon.Blend(room.Top, 0.3f + 0.25f * row), 12 - row * 3);
            // Roofs are 340 wide and 200 to 289 apart, so they join into an unbroken row; the next
            // row starts 120 lower.
            for (var x = 10f; x < 1190; x += 200 + random.Next(90)) Gable(canvas, roof, x, floor - 330 + row * 120 + random.Next(60), 170, floor);
        }
        Lights(canvas, random, 16, new SKRect(0, floor - 300, 1080, floor - 20), room.Lamp, 26);
        using var drop = new SKPaint { IsAntialias = true, StrokeWidth = 3, Color = SKColors.White.Fade(0.16) };
        for (var i = 0; i < 130; i++)
        {
            float x = random.Next(-40, 1100), y = random.Next((int)floor);
            canvas.DrawLine(x, y, x - 9, y + 60 + random.Next(60), drop);
        }
    }

    /// <summary>Hills and firs under fresh snow.</summary>
    private static void Snow(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(2);
        canvas.Glow(room.Light.X, room.Light.Y, 900, room.Lamp.Fade(0.8));
        for (var row = 0; row < 3; row++)
        {
            using var hill = Blurred(room.Top.Blend(SKColors.White, 0.25f + 0.3f * row), 14);
            // The centre lies 40 below the floor line, so the crests stand 260, 170 and 80 above
            // it and the far hills can show behind the near ones.
            canvas.DrawOval(random.Next(100, 980), floor + 40, 760, 300 - row * 90, hill);
            using var fir = Blurred(room.Top.Blend(Palette.Info.Deep, 0.35f - 0.1f * row), 8);
            // A row's firs are painted before the next hill, which may cover their feet. Aside
            // plants them left of 320 or right of 759, away from the jewel.
            for (var i = 0; i < 6; i++) Fir(canvas, fir, Aside(random), floor - 70 + row * 24, 210 + random.Next(190));
        }
        Lights(canvas, random, 120, new SKRect(0, 0, 1080, floor), SKColors.White, 13);
    }

    /// <summary>The slit of an observatory, with a map of stars.</summary>
    private static void Dome(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(12);
        canvas.Glow(room.Light.X, room.Light.Y, 620, room.Lamp.Fade(0.6));
        Lights(canvas, random, 110, new SKRect(0, 0, 1080, floor - 120), SKColors.White, 7);
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3, Color = room.Lamp.Fade(0.4) };
        for (var radius = 190; radius < 1000; radius += 170) canvas.DrawCircle(540, floor - 420, radius, line);
        for (var figure = 0; figure < 5; figure++)
        {
            // Next needs an upper bound no lower than the first, so floor must be at least 540.
            var star = new SKPoint(random.Next(120, 960), random.Next(120, (int)floor - 420));
            for (var i = 0; i < 4; i++)
            {
                var next = new SKPoint(star.X + random.Next(-150, 150), star.Y + random.Next(-120, 120));
                canvas.DrawLine(star, next, line);
                canvas.Glow(star.X, star.Y, 16, SKColors.White);
                // The next stroke starts where this one ended, which joins the four into one
                // figure.
                star = next;
            }
        }
        // The shell comes last, since it covers the stars and circles outside the slit.
        using var rib = Blurred(room.Top.Blend(SKColors.Black, 0.35f), 6);
        for (var side = -1; side <= 1; side += 2)
        {
            using var shell = new SKPathBuilder();
            shell.MoveTo(540 + side * 600, 0);
            // The slit is 660 wide at the top and 940 at the floor. The outer side, 600 from the
            // middle, lies beyond the canvas edge at 540.
            shell.LineTo(540 + side * 330, 0);
            shell.QuadTo(540 + side * 400, floor * 0.5f, 540 + side * 470, floor);
            shell.LineTo(540 + side * 600, floor);
            using var path = shell.Detach();
            canvas.DrawPath(path, rib);
        }
    }

    /// <summary>Under water: light from above, weeds and bubbles.</summary>
    private static void Sea(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(room.Id);
        canvas.Glow(room.Light.X, -60, 1000, room.Lamp.Fade(0.85), 0.8f);
        canvas.Rays(room.Light.X, -200, 1500, room.Lamp.Fade(0.5), 22);
        for (var i = 0; i < 26; i++)
        {
            float x = Aside(random), height = 140 + random.Next(420), sway = random.Next(-70, 70);
            using var weed = Blurred(room.Horizon.Blend(room.Top, 0.45f + random.NextSingle() * 0.4f), 7);
            (weed.Style, weed.StrokeWidth, weed.StrokeCap) = (SKPaintStyle.Stroke, 16 + random.Next(14), SKStrokeCap.Round);
            using var stem = new SKPathBuilder();
            stem.MoveTo(x, floor);
            // The control points pull to opposite sides and bend the weed into an S; a sway of 50
            // ends 30 beside the root.
            stem.CubicTo(x + sway, floor - height * 0.3f, x - sway, floor - height * 0.7f, x + sway * 0.6f, floor - height);
            using var path = stem.Detach();
            canvas.DrawPath(path, weed);
        }
        using var rim = Blurred(SKColors.White.Fade(0.5), 1.5f);
        (rim.Style, rim.StrokeWidth) = (SKPaintStyle.Stroke, 4);
        for (var i = 0; i < 34; i++) canvas.DrawCircle(random.Next(1080), random.Next((int)floor), 6 + random.Next(22), rim);
    }

    /// <summary>Somewhere to the left or the right of the jewel.</summary>
    private static float Aside(Random random) => random.Next(2) == 0 ? random.Next(-20, 320) : random.Next(760, 1100);

    private static void Fir(SKCanvas canvas, SKPaint paint, float x, float foot, float height)
    {
        for (var tier = 0; tier < 3; tier++)
        {
            // A tier is 0.44 of the height tall and starts 0.24 below the one before, so they
            // overlap. At height 300 they end 132, 204 and 276 below the tip, the last 24 above
            // foot.
            float top = foot - height + tier * height * 0.24f, half = height * (0.15f + 0.07f * tier);
            using var branches = new SKPathBuilder();
            branches.AddPoly([new(x, top), new(x + half, top + height * 0.44f), new(x - half, top + height * 0.44f)]);
            using var path = branches.Detach();
            canvas.DrawPath(path, paint);
        }
    }

    private static void Gable(SKCanvas canvas, SKPaint paint, float x, float top, float half, float bottom)
    {
        using var gable = new SKPathBuilder();
        // The roof falls by 0.6 of its half width: 102 for the 170 that Rain passes.
        var eaves = top + half * 0.6f;
        gable.AddPoly([new(x - half, bottom), new(x - half, eaves), new(x, top), new(x + half, eaves), new(x + half, bottom)]);
        using var path = gable.Detach();
        canvas.DrawPath(path, paint);
    }
}
