/*
 * Paints the loading pictures, the progress bar and the icon straight onto a canvas, in fixed
 * coordinates for an area 1080 wide and 1920 high; only the icon uses its own scale. The scenes
 * are built from back to front, so the order of the calls decides what covers what. Boot goes from
 * the sky through the houses and steps to the workshop, and the smaller helpers each draw one
 * object from an anchor point and a size. The bar and the glint at its tip are separate, and
 * PlaceOfTip links them by turning a progress value into a horizontal position.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The pictures that cover a change of scene, and the bar that tells how far it is.</summary>
public static class LoadingArt
{
    private static readonly SKRect Whole = new(0, 0, 1080, 1920), Slider = new(180, 1732, 900, 1790);

    /// <summary>The start of the game: Lantern Steps at night, and the veil above.</summary>
    public static void Boot(SKCanvas canvas)
    {
        // A room with this scene has to exist. Without a match, Find gives null and the next line
        // fails when it reads the colors.
        var sky = Room.All.Find(room => room.Scene == "veil")!;
        canvas.Round(Whole, 0, sky.Top, sky.Top, sky.Horizon, Palette.Velvet, Palette.Night);
        RoomScenes.Find("veil")(canvas, sky, 1080);
        Town(canvas, sky.Horizon);
        Steps(canvas);
        // Comes after the steps on purpose: the sill of the house reaches from 1120 to 1136 and
        // hides the first step, which ends at about 1131.
        Workshop(canvas, 540, 1128);
        canvas.Round(new SKRect(0, 1500, 1080, 1920), 0, Palette.Night.Fade(0), Palette.Night.Fade(0.9));
        canvas.GoldText("Starveil", 540, 300, TypeScale.Display with { Size = 210 });
    }

    /// <summary>Into the menus for the first time: everybody is there already.</summary>
    public static void Welcome(SKCanvas canvas)
    {
        canvas.Salon(floor: 1290, light: 760);
        canvas.Glow(540, 900, 760, Palette.Candle.Fade(0.45));
        Person(canvas, "CORVIN_PLOTTING", 262, 1500, 980);
        Person(canvas, "MARIBEL", 836, 1540, 980);
        // This shade and the next one meet at 1490 with the same opacity, so no edge shows. They
        // dim the lower part of the two figures behind, and must come before the two in front, who
        // would otherwise be darkened as well.
        canvas.Round(new SKRect(0, 1250, 1080, 1490), 0, Palette.Night.Fade(0), Palette.Night.Fade(0.97));
        canvas.Round(new SKRect(0, 1490, 1080, 1920), 0, Palette.Night.Fade(0.97));
        Person(canvas, "ONDINE", 500, 1660, 1120);
        Person(canvas, "TASSEL", 232, 1706, 540);
        canvas.Round(new SKRect(0, 1440, 1080, 1920), 0, Palette.Night.Fade(0), Palette.Night.Fade(0.96), Palette.Night);
        canvas.GoldText("Starveil", 540, 200, TypeScale.Display with { Size = 190 });
    }

    /// <summary>What waits for the player, in front of the place where he plays next: a full tray, and somebody who hopes for the topazes.</summary>
    public static void Tray(SKCanvas canvas, PieceAtlas atlas)
    {
        // No background is painted here, so whatever the canvas already holds stays visible around
        // the figure and the tray.
        canvas.Glow(540, 900, 760, Palette.Candle.Fade(0.35));
        Person(canvas, "TASSEL", 560, 1440, 900);

        // The tray: stones heaped up from the back to the front.
        canvas.Round(new SKRect(0, 1400, 1080, 1920), 0, Palette.Night.Fade(0), Palette.Night.Fade(0.95), Palette.Night);
        // The radius of 142 is half the height of 284, which makes the ends of the tray round. The
        // inner area is 18 smaller on each side and so is its radius, 124, which keeps the golden
        // rim equally wide in the curves.
        var tray = new SKRect(70, 1346, 1010, 1630);
        canvas.Shadow(tray, 142, 26, 30, 0.8);
        canvas.Round(tray, 142, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        canvas.Round(SKRect.Inflate(tray, -18, -18), 124, Palette.Craft.Deep, Palette.Craft.Base);
        (Sprite, float, float, float, float)[] stones =
        [
            (Sprite.TOPAZ, 250, 1410, 196, -14), (Sprite.AMETHYST, 420, 1384, 200, 8), (Sprite.DIAMOND, 590, 1376, 196, 0),
            (Sprite.EMERALD, 740, 1392, 206, 14), (Sprite.SAPPHIRE, 868, 1420, 206, 18),
            (Sprite.EMERALD, 192, 1520, 222, -20), (Sprite.RUBY, 356, 1500, 234, 6), (Sprite.SAPPHIRE, 520, 1510, 226, -8),
            (Sprite.DIAMOND, 680, 1514, 218, 0), (Sprite.RUBY, 884, 1530, 214, -12), (Sprite.TOPAZ, 786, 1536, 216, 10),
        ];
        // The list order is the painting order: a stone covers those listed before it, so the
        // front row has to stay behind the back row in the list.
        foreach (var (stone, x, y, size, turn) in stones) atlas.Draw(canvas, stone, x, y, size, turn);
        canvas.Glints(new SKRect(120, 1280, 960, 1560), 14, 3);
    }

    /// <summary>The bar that tells how far the loading is, from 0 to 1.</summary>
    public static void Bar(SKCanvas canvas, float amount)
    {
        // A radius of half the height gives the bar round ends. The amount is passed on as it is,
        // without being limited to the range from 0 to 1.
        canvas.Shadow(Slider, Slider.Height / 2, 8, 14, 0.8);
        canvas.Progress(Slider, amount, Palette.Prize);
    }

    /// <summary>The glint at the tip of the bar, for a tip on the left edge of the screen.</summary>
    public static void TipOfBar(SKCanvas canvas)
    {
        canvas.Glow(0, Slider.MidY, 90, Palette.GoldLight.Fade(0.8));
        Star(canvas, 0, Slider.MidY, 50, SKColors.White, Palette.GoldLight);
    }

    /// <summary>
    /// The x at which the glint belongs, to be used as a horizontal shift because TipOfBar draws
    /// around x = 0. An amount of 0 gives 166, 0.5 gives 520 and 1 gives 874, which is 26 short of
    /// the right end of the bar. Values outside 0 to 1 are not limited.
    /// </summary>
    public static float PlaceOfTip(float amount) => Slider.Left - 14 + (Slider.Width - 12) * amount;

    /// <summary>The program's picture on the desktop: the star on velvet.</summary>
    public static SKImage Icon(int size)
    {
        // The size must be positive, or there is no surface to draw on. The caller owns the
        // returned image, which outlives this surface.
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        var canvas = surface.Canvas;
        // From here on the icon is 100 units wide at any size. The division must be in floating
        // point: a size of 32 gives 0.32, where whole numbers would give 0.
        canvas.Scale(size / 100f);
        canvas.Round(new SKRect(2, 2, 98, 98), 24, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        canvas.Round(new SKRect(7, 7, 93, 93), 19, Palette.Velvet, Palette.Plum, Palette.Night);
        canvas.Glow(50, 50, 48, Palette.Candle.Fade(0.6));
        Star(canvas, 50, 50, 44, SKColors.White, Palette.GoldLight, Palette.Gold);
        return surface.Snapshot();
    }

    /// <summary>A star with four long points, the mark of the veil.</summary>
    public static void Star(SKCanvas canvas, float x, float y, float radius, params SKColor[] colors)
    {
        using var star = new SKPathBuilder();
        star.MoveTo(x, y - radius);
        // Goes clockwise from the top point, a quarter turn at a time, and the fourth curve ends
        // where the first began. The control point lies halfway between two points, only 0.13 of
        // the radius from the center, which pulls the sides inwards. For radius 50 that is 6.5.
        // Cosines are subtracted because y grows downwards.
        for (var i = 1; i <= 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            var (inSin, inCos) = MathF.SinCos((i - 0.5f) * MathF.PI / 2);
            star.QuadTo(x + inSin * radius * 0.13f, y - inCos * radius * 0.13f, x + sin * radius, y - cos * radius);
        }
        using var path = star.Detach();
        using var paint = Surfaces.Vertical(path.Bounds, colors);
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// Draws a figure whose feet stand at the given y. It is moved left by 9/22 of its height, so x
    /// is its middle if it is 9/11 as wide as high. The pose must be a key of Cast.Poses.
    /// </summary>
    private static void Person(SKCanvas canvas, string pose, float x, float foot, float height)
    {
        canvas.Save();
        // Move before scaling, so that the offset counts in units of the picture and not of the
        // figure.
        canvas.Translate(x - height * 9 / 22, foot - height);
        canvas.Scale(height / Figure.HEIGHT);
        Figure.Draw(canvas, Cast.Poses[pose]);
        canvas.Restore();
    }

    // Rows of houses up the hill, darker towards the viewer; the steps leave a gap in the middle.
    private static void Town(SKCanvas canvas, SKColor air)
    {
        // The fixed seed gives the same town at each call. The houses share this generator, so one
        // more or one fewer random number changes the houses drawn after it.
        var random = new Random(11);
        for (var row = 0; row < 6; row++)
        {
            var near = row / 5f;
            // From the back row to the front, the foot sinks from 1150 to 2120, below the picture,
            // the size grows from 104 to 234 and the gap from 70 to 332. The gap widens with the
            // steps, which are drawn over the town later.
            float foot = 1150 + row * row * 30 + row * 44, size = 104 + near * 130, gap = 70 + near * 262;
            var wall = Colors.Blend(Colors.Blend(air, Palette.Velvet, 0.5f), Palette.Night, 0.1f + near * 0.62f);
            for (var side = -1; side <= 1; side += 2)
            {
                // Counts outwards from the middle, past the edge of the picture at 540, so that no
                // row ends in view. The last term of the height makes the outer houses taller.
                for (var x = gap + size * 0.6f; x < 680; x += size * 1.06f)
                    House(canvas, random, 540 + side * x, foot, size, size * (1.0f + 0.8f * random.NextSingle()) + x * 0.12f, wall);
            }
        }
    }

    private static void House(SKCanvas canvas, Random random, float x, float foot, float width, float height, SKColor wall)
    {
        float half = width / 2, eaves = foot - height, ridge = eaves - width * (0.42f + 0.22f * random.NextSingle()), thick = width * 0.075f;
        var roof = Colors.Blend(wall, Palette.Calm.Base, 0.45f);
        // About half of the houses get a chimney. It is painted before the front and the roof,
        // which cover its lower end.
        if (random.NextSingle() < 0.5f) canvas.Round(SKRect.Create(x + half * 0.36f, ridge - width * 0.06f, width * 0.13f, width * 0.4f), 3, roof, wall);
        // The walls reach down to 1920 instead of the foot, so no sky shows below a house. Nearer
        // rows then cover the surplus.
        using (var paint = Surfaces.Vertical(new SKRect(0, ridge, 0, foot + 90), Colors.Blend(wall, Palette.Rose, 0.16f), wall, Colors.Blend(wall, Palette.Night, 0.7f)))
        using (var path = Polygon(new(x - half, 1920), new(x - half, eaves), new(x, ridge), new(x + half, eaves), new(x + half, 1920))) canvas.DrawPath(path, paint);
        for (var side = -1; side <= 1; side += 2)       // the moonlit half of the roof lies on the left
        {
            var end = x + side * (half + thick);
            // A band twice as thick as thick, from the ridge to a point beyond the wall. Its outer
            // end is centered 0.7 of that measure below the eaves, so the roof overhangs.
            using var slope = Polygon(new(x, ridge - thick), new(x, ridge + thick), new(end, eaves + thick * 1.7f), new(end, eaves - thick * 0.3f));
            using var paint = new SKPaint { IsAntialias = true, Color = side < 0 ? Colors.Blend(roof, Palette.Calm.Light, 0.35f) : roof };
            canvas.DrawPath(slope, paint);
        }
        float pane = width * 0.17f;
        for (var y = eaves + pane * 0.7f; y < foot + pane; y += pane * 2.4f)
        {
            for (var column = -1; column <= 1; column += 2)
            {
                var window = SKRect.Create(x + column * width * 0.2f - pane / 2, y, pane, pane * 1.45f);
                // About 42 in 100 windows are lit. Each window takes one number either way, so the
                // height of a house affects how the following ones turn out.
                if (random.NextSingle() < 0.42f)
                {
                    canvas.Glow(window.MidX, window.MidY, pane * 1.9f, Palette.Candle.Fade(0.42));
                    canvas.Round(window, pane * 0.16f, Palette.GoldLight, Palette.Gold);
                }
                else
                {
                    canvas.Round(window, pane * 0.16f, Palette.Night.Fade(0.42));
                }

                canvas.Round(SKRect.Create(window.MidX - pane * 0.05f, window.Top, pane * 0.1f, window.Height), 0, wall);
            }
        }
    }

    /// <summary>
    /// The caller owns the path and has to dispose it. Detach hands it over, so it survives the end
    /// of the builder.
    /// </summary>
    private static SKPath Polygon(params SKPoint[] corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners);
        return builder.Detach();
    }

    // Lantern Steps: each step a little wider and lower than the one before, with a lamp on every third.
    private static void Steps(SKCanvas canvas)
    {
        const int count = 22;
        for (var i = 0; i < count; i++)
        {
            float near = i / (float)count, next = (i + 1) / (float)count;
            // The exponent squeezes the far steps together: the first is about 9 high, the last
            // about 54 and partly below the picture. Each bottom is the next top, and the 2 added
            // to it below makes neighbors overlap without a seam.
            float top = 1120 + 830 * MathF.Pow(near, 1.45f), bottom = 1120 + 830 * MathF.Pow(next, 1.45f), half = 46 + 250 * near;
            var tread = new SKRect(540 - half, top, 540 + half, bottom + 2);
            canvas.Round(tread, 2, Colors.Blend(Palette.Mauve, Palette.Candle, 0.35f), Palette.Velvet, Palette.Plum);
            canvas.Round(tread with { Bottom = top + 2 + near * 5 }, 2, Palette.GoldLight.Fade(0.55));
            if (i % 3 == 1) for (var side = -1; side <= 1; side += 2) Lamp(canvas, 540 + side * (half + 16 + near * 24), top + 10, 60 + 190 * near);
        }
    }

    /// <summary>
    /// The measures are shares of the height, so that lamps shrink with distance. At height 100,
    /// the light is 18 wide and reaches from 14 above the head to 10 below it, over the top of the
    /// post.
    /// </summary>
    private static void Lamp(SKCanvas canvas, float x, float foot, float height)
    {
        var head = foot - height;
        canvas.Glow(x, head, height * 0.8f, Palette.Candle.Fade(0.55));
        canvas.Round(SKRect.Create(x - height * 0.025f, head, height * 0.05f, height), 2, Palette.GoldDeep, Palette.Night);
        canvas.Round(SKRect.Create(x - height * 0.09f, head - height * 0.14f, height * 0.18f, height * 0.24f), height * 0.05f, SKColors.White, Palette.Prize.Light, Palette.Gold);
        canvas.Round(SKRect.Create(x - height * 0.12f, head - height * 0.17f, height * 0.24f, height * 0.05f), 3, Palette.GoldDeep, Palette.Bronze);
    }

    /// <summary>The house at the top of the steps: the one with its lights on.</summary>
    private static void Workshop(SKCanvas canvas, float x, float foot)
    {
        const float half = 168, height = 176, gable = 176;
        var eaves = foot - height;
        canvas.Glow(x, eaves + 40, 470, Palette.Candle.Fade(0.75));
        using (var wall = Surfaces.Vertical(new SKRect(0, eaves - gable, 0, foot), Palette.Mauve, Palette.Velvet, Palette.Plum))
        using (var front = Polygon(new(x - half, foot), new(x - half, eaves), new(x, eaves - gable), new(x + half, eaves), new(x + half, foot))) canvas.DrawPath(front, wall);
        using (var roof = Surfaces.Vertical(new SKRect(0, eaves - gable, 0, eaves), Palette.GoldLight, Palette.GoldShade))
        using (var edge = Polygon(new(x, eaves - gable - 22), new(x + half + 34, eaves + 14), new(x + half + 20, eaves + 30),
            new(x, eaves - gable + 8), new(x - half - 20, eaves + 30), new(x - half - 34, eaves + 14)))
        {
            canvas.DrawPath(edge, roof);
        }

        Star(canvas, x, eaves - 54, 52, SKColors.White, Palette.Gold);
        Arch(canvas, x - 106, eaves + 42, 70, 92);
        // The middle arch is the door: 30 below the eaves and 30 shorter than the wall, it ends
        // exactly at the foot. The side windows end 42 above it.
        Arch(canvas, x, eaves + 30, 82, height - 30);
        Arch(canvas, x + 106, eaves + 42, 70, 92);
        canvas.Round(SKRect.Create(x - half - 14, foot - 8, 2 * half + 28, 16), 4, Palette.GoldLight, Palette.GoldDeep);
    }

    private static void Arch(SKCanvas canvas, float x, float top, float width, float height)
    {
        var area = SKRect.Create(x - width / 2, top, width, height);
        canvas.Glow(x, area.MidY, width * 1.3f, Palette.GoldLight.Fade(0.55));
        canvas.Save();
        canvas.ClipRect(area);
        // The shape is extended downwards by its width, and the clip cuts that part off. Only the
        // top stays round, while the sides run straight to the bottom. The glow comes before the
        // clip, because it has to spread beyond the opening.
        canvas.Round(area with { Bottom = area.Bottom + width }, width / 2, SKColors.White, Palette.Prize.Light, Palette.Gold, Palette.GoldShade);
        canvas.Round(SKRect.Create(x - 2.5f, top, 5, height), 0, Palette.GoldDeep);
        canvas.Round(SKRect.Create(area.Left, top + width * 0.55f, width, 5), 0, Palette.GoldDeep);
        canvas.Outline(area with { Bottom = area.Bottom + width }, width / 2, 6, Palette.GoldDeep, Palette.Bronze);
        canvas.Restore();
    }
}
