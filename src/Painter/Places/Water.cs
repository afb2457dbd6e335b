/*
 * Paints water scenes in layers from far to near: land first, then the water, then what floats on
 * it or drifts over it. Surface makes its reflection from a snapshot of the canvas, so whatever it
 * is to mirror must be painted before the call, and whatever comes later gets no reflection from
 * it. OpenSea, Harbour, Lake and Ice all follow this order. Fall and Wet stand apart: one builds a
 * cliff with falling strokes, the other lays a faint, blurred mirror image of what is painted so
 * far over the ground.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Lands that are behind water, and the water itself.</summary>
internal static class Water
{
    public static void OpenSea(Easel e)
    {
        e.Depth = 0.82f;
        // Even seeds alone get land on the horizon. It is set 10 below the water line at Horizon -
        // 86, so that the water covers its lower edge.
        if ((e.Seed & 1) == 0) Land.Range(e, e.Horizon - 76, 190, 2.4f, 6, 0.6f);
        Surface(e, e.Horizon - 86, 1);
        e.Mist(e.Horizon - 82, 60, 0.4f);
    }

    public static void Harbour(Easel e)
    {
        e.Depth = 0.76f;
        Land.Range(e, e.Horizon - 110, 220, 2f, 6, 0.9f);
        for (var row = 0; row < 2; row++)
        {
            e.Depth = 0.62f - row * 0.14f;
            for (var x = -20f; x < 1120; x += 62 + row * 14)
            {
                // Row 0 is unbroken. Row 1, nearer and with larger houses, leaves out those within
                // 90 of x = 540, which opens a gap in the middle.
                if (MathF.Abs(x - 540) > 150 - row * 60 || row == 0)
                    Town.House(e, x, e.Horizon - 112 + row * 14, 60 + row * 16, e.Between(50, 120) + row * 16);
            }
        }
        Surface(e, e.Horizon - 96, 0.6f);
        e.Depth = 0.36f;
        for (var i = 0; i < 3; i++)
        {
            // One ship goes left, one right, and the last, which is the lowest and largest,
            // between the left one and the middle.
            float x = i == 0 ? e.Between(60, 190) : i == 1 ? e.Between(890, 1020) : e.Between(250, 330);
            Ships.Tall(e, x, e.Horizon - 40 + i * 12, 300 + i * 40, i % 2 == 0);
        }
        e.Mist(e.Horizon - 40, 110, 0.3f);
    }

    public static void Lake(Easel e)
    {
        e.Depth = 0.72f;
        Land.Range(e, e.Horizon - 110, 560, 2.2f, 3, 0.62f);
        e.Mist(e.Horizon - 110, 200, 0.4f);
        e.Depth = 0.48f;
        Land.Wood(e, e.Horizon - 96, 10, 130, 26);
        Surface(e, e.Horizon - 100, 0.35f);
        e.Mist(e.Horizon - 96, 56, 0.4f);
    }

    public static void Ice(Easel e)
    {
        e.Depth = 0.74f;
        // Set before the range is painted, and it stays set on the easel after this method
        // returns.
        e.Snowy = true;
        Land.Range(e, e.Horizon - 90, 420, 3, 3, 0);
        Surface(e, e.Horizon - 92, 0.4f);
        e.Depth = 0.42f;
        for (var i = 0; i < 5; i++)
        {
            // Centres lie 240 apart from 80 to 1040, each moved by up to 60, and odd ones sit 36
            // lower. With w = 100 a block is 200 wide and 90 to 170 high.
            float x = 80 + i * 240 + e.Between(-60, 60), w = e.Between(60, 130), y = e.Horizon - 60 + i % 2 * 36, h = w * e.Between(0.9f, 1.7f);
            e.Solid(
                Paths.Poly(
                    x - w, y, x - w * 0.8f, y - h * 0.5f, x - w * 0.2f, y - h,
                    x + w * 0.3f, y - h * 0.8f, x + w * 0.8f, y - h * 0.3f, x + w, y),
                Hex(0xC8E4F8));
            // The bright face shares its two upper corners with the block above; change both
            // shapes together.
            e.Fill(Paths.Poly(x - w * 0.2f, y - h, x + w * 0.3f, y - h * 0.8f, x + w * 0.1f, y, x - w * 0.3f, y), e.Lit(Hex(0xFFFFFF)).Fade(0.5f));
        }
        e.Mist(e.Horizon - 30, 100, 0.34f);
    }

    /// <summary>A waterfall over a cliff beside the entrance.</summary>
    public static void Fall(Easel e)
    {
        e.Depth = 0.3f;
        // The cliff takes the side away from e.Side: with e.Side = 1 the water falls at x = 150,
        // otherwise at 930.
        float side = -e.Side, x = 540 + side * 390, top = 520, foot = e.Horizon + 50;
        var rock = Hex(0x76688E);
        e.Solid(
            Paths.Smooth(
                x - 330, foot + 30, x - 290, foot - 260, x - 190, top + 40, x - 40, top - 20,
                x + 120, top - 40, x + 260, top + 20, x + 400, foot - 200, x + 400, foot + 30),
            rock);
        foreach (var (dx, dy, r) in new[]
        {
            (-150f, 0f, 210f), (170f, 0f, 240f), (-140f, -190f, 170f), (160f, -200f, 200f),
            (-120f, -370f, 130f), (150f, -390f, 160f), (0f, -300f, 130f), (0f, -130f, 150f),
        })
            Besides.Boulder(e, x + dx, foot + dy, r, rock);
        e.Scatter(Brushes.Kind.Stroke, 190, _ =>
        {
            // The fall widens on its way: at down = 0 strokes stay within 34 of x, at down = 1
            // within 68. The angle near a quarter turn sets them upright.
            float down = e.Random.NextSingle(), y = top + 60 + down * (foot - top - 60), wide = 34 + down * 34;
            return (
                x + e.Between(-1, 1) * wide, y, e.Between(60, 150), MathF.PI / 2 + e.Between(-0.05f, 0.05f),
                (e.Chance(0.7f) ? SKColors.White.Blend(e.Light.Sun, 0.3f).Blend(e.Light.Haze, 0.2f) : e.Light.Middle).Fade(0.6f));
        });
        e.Scatter(Brushes.Kind.Puff, 40, _ => (
            x + e.Between(-130, 130), foot + e.Between(-70, 26), e.Between(60, 150),
            e.Between(0, 6), SKColors.White.Blend(e.Light.Haze, 0.35f).Fade(0.3f)));
    }

    /// <summary>Wet stones, which reflect the lights.</summary>
    public static void Wet(Easel e)
    {
        var line = e.Foot.Y + 40;
        using var above = e.Snapshot();
        var canvas = e.Canvas;
        // The layer keeps the mirror image apart from the picture, so that the fade below erases
        // only the reflection; its paint then merges it at half strength.
        using (var layer = new SKPaint { Color = SKColors.White.Fade(0.5f) }) canvas.SaveLayer(new SKRect(0, line, Easel.WIDTH, Easel.HEIGHT), layer);
        canvas.Save();
        canvas.Translate(0, line * 2);
        canvas.Scale(1, -1);
        using (var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3, 17) })
            canvas.DrawImage(above, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), blur);
        // Undoes the flip alone. The fade is given in upright coordinates and must still fall
        // inside the layer.
        canvas.Restore();
        // DstIn keeps the reflection by the alpha of the gradient: all of it at the line, 0.7 of
        // it 310 below, and 0.15 from 620 below onwards.
        using (var fade = new SKPaint
        {
            BlendMode = SKBlendMode.DstIn,
            Shader = SKShader.CreateLinearGradient(
                new(0, line), new(0, line + 620), [SKColors.White, SKColors.White.Fade(0.7f), SKColors.White.Fade(0.15f)], SKShaderTileMode.Clamp),
        })
            canvas.DrawRect(0, line, Easel.WIDTH, Easel.HEIGHT, fade);
        canvas.Restore();
    }

    /// <summary>Water from a line down to the viewer. It reflects everything above the line, broken by waves.</summary>
    public static void Surface(Easel e, float line, float waves, bool clear = false)
    {
        using var above = e.Snapshot();
        var canvas = e.Canvas;
        canvas.Save();
        // Without this clip, the part of the snapshot below the line would land upside down above
        // it.
        canvas.ClipRect(new SKRect(0, line, Easel.WIDTH, Easel.HEIGHT));
        // Together with the flip this maps y to 2 * line - y, so a point 100 above the line
        // appears 100 below it.
        canvas.Translate(0, line * 2);
        canvas.Scale(1, -1);
        canvas.DrawImage(above, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
        canvas.Restore();
        var deep = e.Light.Top.Blend(Hex(0x1C5C78).In(e.Light.Day), 0.5f);
        e.Down(
            Paths.Box(0, line, Easel.WIDTH, Easel.HEIGHT),
            e.Light.Haze.Fade(clear ? 0.1f : 0.35f), deep.Fade(clear ? 0.2f : 0.45f),
            deep.Fade(clear ? 0.5f : 0.88f), deep.Fade(clear ? 0.85f : 1));
        var strokes = new Dabs(Brushes.Kind.Stroke);
        for (var i = 0; i < (clear ? 420 : 900); i++)
        {
            // The power crowds the strokes towards the line, where they are small, which gives
            // distance. A random 0.5 becomes 0.35: the stroke lies about 279 below the line with
            // size 100.
            float near = MathF.Pow(e.Random.NextSingle(), 1.5f), y = line + 3 + near * 780, x = e.Between(-40, 1120), size = 26 + near * 210;
            var crest = e.Chance(0.4f);
            var color = crest ? e.Light.Low.Blend(e.Light.Sun, 0.3f).Fade(0.14f + waves * 0.14f) : deep.Blend(e.Light.Shade, 0.3f).Fade(0.3f);
            strokes.Add(e.Random, x, y, size, e.Between(-0.05f, 0.05f) * (1 + waves), color);
        }
        for (var i = 0; i < (clear ? 90 : 230); i++)       // the road of light below the sun
        {
            // The same crowding, but centred on the light's x and widening towards the viewer,
            // from 26 to 176 on either side, while the strokes fade from 0.75 to 0.3.
            float near = MathF.Pow(e.Random.NextSingle(), 1.3f), y = line + 2 + near * 560, wide = 26 + near * 150;
            strokes.Add(
                e.Random, e.Light.At.X + e.Between(-1, 1) * wide, y, 22 + near * 90,
                e.Between(-0.04f, 0.04f), e.Light.Sun.Fade(0.75f * (1 - near * 0.6f)));
        }
        strokes.Draw(canvas);
        e.Flood(Paths.Box(0, line, Easel.WIDTH, Easel.HEIGHT));
    }
}
