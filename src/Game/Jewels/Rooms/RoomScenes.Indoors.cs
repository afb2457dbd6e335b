/*
 * Paints the wall scenes of indoor rooms, with the helpers Clouds and Lamp. The Scenes table picks
 * a method by name, and RoomPainter calls it while it records the wall, so what is drawn here also
 * appears in the reflection. Later shapes cover earlier ones, which makes the order of calls the
 * depth. Where things are scattered, Random is seeded with a constant or the room's Id, so a
 * repaint gives the same picture; one more or one less draw shifts the values after it.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Rooms of the house and of its neighbours.</summary>
public static partial class RoomScenes
{
    /// <summary>Folds of cloth that fall straight down, lit by the lamp.</summary>
    private static void Drapes(SKCanvas canvas, Room room, float floor)
    {
        // Ten strips, starting at -40 to 1022, touch without a gap; each begins and ends in the
        // same colour, so no seam shows.
        for (var x = -40f; x < 1080; x += 118)
        {
            SKColor[] folds = [room.Top.Fade(0.75), room.Horizon.Blend(SKColors.White, 0.12f).Fade(0.55), room.Top.Fade(0.75)];
            using var cloth = new SKPaint { Shader = SKShader.CreateLinearGradient(new(x, 0), new(x + 118, 0), folds, SKShaderTileMode.Clamp) };
            canvas.DrawRect(x, 0, 118, floor, cloth);
        }
        canvas.Glow(room.Light.X, room.Light.Y, 760, room.Lamp.Fade(0.6));
    }

    /// <summary>A sheet of paper that bends up behind the jewel.</summary>
    private static void Paper(SKCanvas canvas, Room room, float floor)
    {
        canvas.Glow(room.Light.X, room.Light.Y, 900, room.Lamp.Fade(0.9));
        // Fades from nothing into the floor's colour, which softens the line where wall and floor
        // meet.
        canvas.Round(new SKRect(0, floor - 260, 1080, floor), 0, room.Horizon.Fade(0), room.Floor.Fade(0.5));
    }

    /// <summary>Shelves full of things, with a lamp hanging before them.</summary>
    private static void Shelves(SKCanvas canvas, Room room, float floor)
    {
        // Seeded by Id, so two rooms with this scene can hold different things.
        var random = new Random(room.Id);
        canvas.Glow(room.Light.X, room.Light.Y + 160, 760, room.Lamp.Fade(0.6));
        // With floor 1000 the shelves lie at 890, 680, 470 and 260. The distance of 210 leaves
        // room for the tallest thing, 145.
        for (var shelf = floor - 110; shelf > 120; shelf -= 210)
        {
            using var dark = Blurred(room.Horizon.Blend(room.Top, 0.72f), 7);
            canvas.DrawRect(0, shelf, 1080, 22, dark);
            // The step of 62 to 121 is drawn after the thing itself; widths go up to 79, so
            // neighbours may overlap.
            for (var x = -20f; x < 1080; x += 62 + random.Next(60))
            {
                float width = 34 + random.Next(46), height = 50 + random.Next(96);
                // A round thing also rests on the shelf, as its centre lies one radius above it.
                if (random.Next(3) == 0) canvas.DrawOval(x + width / 2, shelf - width / 2, width / 2, width / 2, dark);
                else canvas.DrawRoundRect(x, shelf - height, width, height, width * 0.3f, width * 0.3f, dark);
                if (random.Next(4) == 0) canvas.Glow(x + width / 2, shelf - height * 0.6f, 18, room.Lamp.Fade(0.7));
            }
        }
        Lamp(canvas, room, room.Light.X, room.Light.Y);
    }

    /// <summary>Brick arches one behind the other, and candles at their feet.</summary>
    private static void Cellar(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(11);
        canvas.Glow(540, floor - 60, 700, room.Lamp.Fade(0.65), 0.9f);
        for (var depth = 0; depth < 3; depth++)
        {
            // Gives half widths of 250 to 346, 380 to 476 and 510 to 606, so 34 stay free between
            // the arches.
            var (inner, outer) = (250 + depth * 130, 250 + depth * 130 + 96);
            // Even-odd filling paints the ring between the two nested shapes and keeps the inside
            // open.
            using var arch = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
            // The corner radius is half the width, so the top is a half circle around a centre 380
            // above the floor.
            arch.AddRoundRect(new SKRect(540 - outer, floor - 380 - outer, 540 + outer, floor + 400), outer, outer);
            arch.AddRoundRect(new SKRect(540 - inner, floor - 380 - inner, 540 + inner, floor + 400), inner, inner);
            using var path = arch.Detach();
            using var brick = Blurred(room.Horizon.Blend(room.Top, 0.45f + 0.22f * depth), 6);
            canvas.DrawPath(path, brick);
        }
        for (var i = 0; i < 12; i++)
        {
            // Alternates between 60 to 329 and 750 to 1019, which leaves the middle to the jewel.
            var x = i % 2 == 0 ? random.Next(60, 330) : random.Next(750, 1020);
            var y = floor - 16 - random.Next(120);
            using var wax = Blurred(room.Lamp.Blend(room.Horizon, 0.4f), 4);
            canvas.DrawRect(x - 8, y, 16, floor - y, wax);
            canvas.Glow(x, y - 16, 74, room.Lamp.Fade(0.75));
            canvas.Glow(x, y - 14, 20, Palette.GoldLight);
        }
    }

    /// <summary>The great dial of a tower clock from behind, with the sun coming through.</summary>
    private static void Clock(SKCanvas canvas, Room room, float floor)
    {
        const float radius = 400;
        var middle = new SKPoint(540, floor - 500);
        SKColor[] shine = [room.Lamp.Fade(0.95), room.Lamp.Fade(0.55), room.Horizon.Fade(0.5)];
        using (var glass = Surfaces.Radial(middle.X, middle.Y, radius, shine, [0, 0.6f, 1])) canvas.DrawCircle(middle, radius, glass);
        using var iron = Blurred(room.Top.Blend(SKColors.Black, 0.2f), 4);
        (iron.Style, iron.StrokeWidth) = (SKPaintStyle.Stroke, 26);
        canvas.DrawCircle(middle, radius, iron);
        iron.StrokeWidth = 9;
        canvas.DrawCircle(middle, radius * 0.68f, iron);
        for (var hour = 0; hour < 12; hour++)
        {
            // Hour 0 points up because cos is negated, as y grows downwards; hour 3 gives (400,
            // 0), so the hours run clockwise.
            var (sin, cos) = MathF.SinCos(hour * MathF.Tau / 12);
            var way = new SKPoint(sin * radius, -cos * radius);
            iron.StrokeWidth = hour % 3 == 0 ? 24 : 12;
            // The marks reach from 296 to 372, between the inner ring at 272 and the rim at 400.
            canvas.DrawLine(middle.X + way.X * 0.74f, middle.Y + way.Y * 0.74f, middle.X + way.X * 0.93f, middle.Y + way.Y * 0.93f, iron);
        }
        iron.StrokeWidth = 18;
        canvas.DrawLine(middle.X, middle.Y, middle.X + 196, middle.Y + 6, iron);
        canvas.DrawLine(middle.X, middle.Y, middle.X + 300, middle.Y + 66, iron);
        canvas.Rays(room.Light.X, -150, 1500, room.Lamp.Fade(0.3), 16);
    }

    /// <summary>One hard light from above in a dark panelled room, and smoke in it.</summary>
    private static void Spot(SKCanvas canvas, Room room, float floor)
    {
        using (var wood = Blurred(room.Top.Fade(0.8), 3))
        {
            wood.Style = SKPaintStyle.Stroke;
            wood.StrokeWidth = 12;
            // Panels 215 wide at a step of 255 leave 40 between them; the last begins at 1050 and
            // runs off the canvas.
            for (var x = 30f; x < 1080; x += 255) canvas.DrawRoundRect(x, 190, 215, floor - 250, 14, 14, wood);
        }
        using var cone = new SKPathBuilder();
        cone.AddPoly([new(room.Light.X - 50, 0), new(room.Light.X + 50, 0), new(room.Light.X + 430, floor), new(room.Light.X - 430, floor)]);
        using var path = cone.Detach();
        using var beam = Surfaces.Vertical(new SKRect(0, 0, 0, floor), room.Lamp.Fade(0.5), room.Lamp.Fade(0.08));
        beam.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 30);
        canvas.DrawPath(path, beam);
        var random = new Random(9);
        Clouds(canvas, random, 16, new SKRect(200, 200, 880, floor), SKColors.White.Fade(0.05));
    }

    /// <summary>A round window with the weather of the season in it.</summary>
    private static void Porthole(SKCanvas canvas, Room room, float floor)
    {
        const float radius = 380;
        var (random, y) = (new Random(7), floor - 480);
        using (var pane = new SKPathBuilder())
        {
            pane.AddCircle(540, y, radius);
            using var window = pane.Detach();
            canvas.Save();
            // Clouds spread past their centres, so the clip keeps them in the pane. It must be
            // lifted before the frame is drawn, or the outer half of the brass would be cut off.
            canvas.ClipPath(window, antialias: true);
            canvas.Round(new SKRect(0, y - radius, 1080, y + radius), 0, room.Horizon.Blend(room.Top, 0.4f), room.Lamp);
            Clouds(canvas, random, 26, new SKRect(160, y - 230, 920, y + 190), SKColors.White.Fade(0.22));
            canvas.Restore();
        }
        using var brass = Blurred(Palette.GoldShade, 3);
        (brass.Style, brass.StrokeWidth) = (SKPaintStyle.Stroke, 34);
        canvas.DrawCircle(540, y, radius, brass);
        (brass.Color, brass.StrokeWidth) = (Palette.GoldLight.Fade(0.7), 7);
        // A highlight within the band from 363 to 397 that the broad stroke covered.
        canvas.DrawCircle(540, y, radius + 6, brass);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            canvas.Glow(540 + sin * radius, y + cos * radius, 15, Palette.GoldLight);
        }
    }

    /// <summary>Steel drawers up to the ceiling, some of them sealed with wax.</summary>
    private static void Vault(SKCanvas canvas, Room room, float floor)
    {
        var random = new Random(3);
        canvas.Glow(540, 120, 900, room.Lamp.Fade(0.5));
        // Runs on past 0 so that a row cut off by the ceiling can fill the space there. Drawers of
        // 200 by 138 at steps of 212 and 150 leave joints of 12.
        for (var y = floor - 150; y > -150; y -= 150)
        {
            for (var x = 15f; x < 1080; x += 212)
            {
                var drawer = SKRect.Create(x, y, 200, 138);
                using (var steel = Surfaces.Vertical(drawer, room.Horizon.Blend(SKColors.White, 0.12f), room.Floor))
                {
                    steel.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
                    canvas.DrawRoundRect(drawer, 10, 10, steel);
                }
                // 62 + 76 + 62 makes 200, so the handle sits in the middle.
                canvas.Round(SKRect.Create(x + 62, y + 56, 76, 14), 7, room.Top.Fade(0.75));
                if (random.Next(3) == 0) canvas.Glow(x + 100, y + 100, 30, Palette.Craft.Base);
            }
        }
    }

    private static void Clouds(SKCanvas canvas, Random random, int count, SKRect area, SKColor color)
    {
        for (var i = 0; i < count; i++)
        {
            var (x, y) = (area.Left + area.Width * random.NextSingle(), area.Top + area.Height * random.NextSingle());
            canvas.Glow(x, y, 90 + random.Next(130), color, 0.4f);
        }
    }

    private static void Lamp(SKCanvas canvas, Room room, float x, float y)
    {
        using var shade = Blurred(room.Top.Blend(SKColors.Black, 0.3f), 4);
        // The cord ends 12 below the top of the shade, so no gap shows between them.
        canvas.DrawRect(x - 3, 0, 6, y - 50, shade);
        using var hat = new SKPathBuilder();
        hat.AddPoly([new(x - 22, y - 62), new(x + 22, y - 62), new(x + 96, y + 6), new(x - 96, y + 6)]);
        using var path = hat.Detach();
        canvas.DrawPath(path, shade);
        canvas.Glow(x, y + 16, 190, room.Lamp.Fade(0.8));
        canvas.Glow(x, y + 12, 46, Palette.GoldLight);
    }
}
