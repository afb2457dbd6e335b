/*
 * Paints the path from the door to the viewer. Path picks a colour for the ground and hands over
 * to Way, which fills the soft outline and then adds either a flight of steps or worn slabs. WayAt
 * is the common measure for these, giving centre and half width at a height, so whatever must lie
 * on the path or keep clear of it should ask there. Way stores its width on the easel before the
 * first question, because WayAt reads it. Carpet stands apart and follows a curve of its own.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The way that leads to the door: worn slabs, a flight of steps or a carpet.</summary>
internal static partial class Grounds
{
    /// <summary>The way to the door on a ground that a composition has shaped.</summary>
    public static void Path(Easel e) => Way(e, e.Snowy ? Hex(0xC9CFEA) : e.Soil == Soil.Sand ? e.Earth.Lift(0.3f) : Hex(0xDDBE9E), 1);

    /// <summary>Returns the middle of the way at this height of the picture, and half the width of the way there.</summary>
    public static (float X, float Half) WayAt(Easel e, float y)
    {
        // A trail set by the composition replaces the whole calculation, so Bend and WayWidth have
        // no effect then.
        if (e.Trail is { } trail) return trail(y);
        // The clamp also keeps the fractional powers below from getting a negative base, which
        // would give NaN above the door.
        var near = Math.Clamp(e.Near(y), 0, 1);
        // The sine makes an S: the bend changes sides at near of about 0.63. At near = 0 the way
        // is centred on the door and half a door wide to each side; at near = 1 its middle is 540
        // - 206 * Bend, and 185 * WayWidth + 30 has been added to the half width.
        var bend = MathF.Sin(MathF.Pow(near, 0.72f) * 4.4f) * (46 + 170 * near) * e.Bend;
        return (e.Foot.X + (540 - e.Foot.X) * near * near + bend, e.DoorWidth * 0.5f + 185 * MathF.Pow(near, 1.6f) * e.WayWidth + 30 * near);
    }

    /// <summary>
    /// length is how far the way runs below the door, cut off at y = 1935. A length under 900 makes
    /// a short way that fades out and gets neither steps nor slabs.
    /// </summary>
    private static void Way(Easel e, SKColor own, float width, float length = 999)
    {
        // Must come before the first WayAt call. It remains set, so later callers measure the same
        // way.
        e.WayWidth = width;
        List<float> left = [], right = [];
        var end = MathF.Min(1935, e.Foot.Y + length);
        for (var y = e.Foot.Y; y <= end; y += 16)
        {
            var (x, half) = WayAt(e, y);
            // The wobble grows fivefold by 640 below the door. The right edge takes 0.6 of it, so
            // the width varies as well as the position.
            var rough = 12 * Noise.Rough(y * 0.03f, e.Seed + 71, 3) * (1 + (y - e.Foot.Y) / 160);
            left.AddRange([x - half + rough, y]);
            // Pairs go in at the front, so the right edge runs upwards and joins the end of the
            // left one; appending them would make the outline cross itself.
            right.InsertRange(0, [x + half + rough * 0.6f, y]);
        }
        using var way = Paths.Poly([.. left, .. right]);
        using (var soft = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5),
            Shader = SKShader.CreateLinearGradient(
                new(0, e.Foot.Y), new(0, end),
                [
                    e.Lit(own).Blend(Hex(0xFFC67E), 0.34f * e.Light.Lamps), e.Seen(own),
                    e.Shaded(own).Blend(e.Seen(own), 0.3f).Fade(length < 900 ? 0 : 0.92f)
                ],
                [0, 0.35f, 1], SKShaderTileMode.Clamp),
        })
            e.Canvas.DrawPath(way, soft);
        if (e.Stairs && length > 900 && e.Soil is not Soil.Sand) Flight(e, own);
        else Slabs(e, own, way, end, length < 900);
    }

    /// <summary>Worn stones in the way, with the light of the door on their edges.</summary>
    private static void Slabs(Easel e, SKColor own, SKPath way, float end, bool fading) => e.Within(new SKPath(way), () =>
    {
        e.Scatter(Brushes.Kind.Stroke, 150, _ =>
        {
            float near = e.Random.NextSingle(), y = e.Foot.Y + near * (end - e.Foot.Y);
            var (x, half) = WayAt(e, y);
            return (x + e.Between(-1, 1) * half, y, 30 + near * 110, e.Between(-0.16f, 0.16f), e.Broken(own).Fade(0.26f * (fading ? 1 - near : 1)));
        });
        if (e.Soil is Soil.Sand or Soil.Snow or Soil.Cloud or Soil.Sea || e.Snowy || fading) return;
        for (var y = e.Foot.Y + 8f; y < end;)
        {
            var near = e.Near(y);
            var (middle, half) = WayAt(e, y);
            float high = 9 + near * 50, wide = high * 2.2f;
            // Steps are at least 1.05 wide while a stone spans at most 1.04, so neighbours keep
            // apart. About three in ten are left out, as gaps in the worn paving.
            for (var x = middle - half + e.Between(0, wide); x < middle + half; x += wide * e.Between(1.05f, 1.5f))
            {
                if (e.Chance(0.3f)) continue;
                float w = wide * e.Between(0.36f, 0.52f), h = high * 0.42f;
                var stone = own.Lift(e.Between(-0.1f, 0.12f)).Blend(Hex(0xB8A0B4), 0.35f);
                e.Fill(
                    Paths.Smooth(
                        x - w, y + h * 0.4f, x - w * 0.7f, y - h * 0.5f, x + w * 0.5f, y - h * 0.6f,
                        x + w, y + h * 0.2f, x + w * 0.4f, y + h, x - w * 0.6f, y + h * 0.9f),
                    e.Shaded(stone).Fade(0.75f));
                // The lighter face sits a little higher and is slightly smaller than the dark
                // shape beneath, which leaves a shaded rim at its foot.
                e.Fill(
                    Paths.Smooth(
                        x - w * 0.94f, y + h * 0.2f, x - w * 0.66f, y - h * 0.6f, x + w * 0.5f, y - h * 0.7f,
                        x + w * 0.94f, y, x + w * 0.4f, y + h * 0.66f, x - w * 0.6f, y + h * 0.6f),
                    e.Seen(stone).Blend(e.Lit(stone), 0.6f - near * 0.3f).Blend(Hex(0xFFC080), 0.28f * e.Light.Lamps * (1 - near)).Fade(0.85f));
            }
            y += high;
        }
    });

    /// <summary>A long flight of steps up to the door.</summary>
    private static void Flight(Easel e, SKColor own)
    {
        var stone = e.Snowy ? Hex(0xE6EAFB) : own.Blend(Doorway.Stone, 0.5f);
        List<(float Y, float High)> steps = [];
        for (var y = e.Foot.Y + 30; y < 1930;)
        {
            // Steps deepen towards the viewer, from about 15 beside the door to 67 at near = 1.
            var high = 15 + e.Near(y) * 52;
            steps.Add((y, high));
            y += high;
        }
        // Drawn from the door downwards: a riser reaches 1.1 high, past the start of the next
        // step, whose tread then covers the overlap.
        foreach (var (y, high) in steps)
        {
            var near = e.Near(y);
            var (x, half) = WayAt(e, y);
            // Slightly wider than the way, so the steps cover its blurred edges.
            half *= 1.08f;
            var warm = e.Seen(stone).Blend(e.Lit(stone), 0.55f).Blend(Hex(0xFFC080), (0.42f - near * 0.42f) * e.Light.Lamps);
            e.Fill(
                Paths.Smooth(
                    x - half, y + high * 0.5f, x - half * 0.96f, y, x, y - high * 0.1f,
                    x + half * 0.96f, y, x + half, y + high * 0.5f, x, y + high * 0.56f),
                warm);
            e.Down(
                Paths.Poly(
                    x - half, y + high * 0.44f, x, y + high * 0.52f, x + half, y + high * 0.44f,
                    x + half * 0.99f, y + high * 1.1f, x - half * 0.99f, y + high * 1.1f),
                e.Seen(stone).Blend(warm, 0.3f), e.Seen(stone).Blend(e.Shaded(stone), 0.62f));
            if (e.Chance(0.5f)) e.Hem(x + (e.Chance(0.5f) ? -1 : 1) * half, y + high, 60 + near * 90, 0.6f + near);
        }
    }

    /// <summary>A carpet from the door to the viewer.</summary>
    private static void Carpet(Easel e)
    {
        var own = e.Accent ?? Hex(0xA8243E);
        List<float> left = [], right = [], innerLeft = [], innerRight = [];
        for (var y = e.Foot.Y; y <= 1940; y += 40)
        {
            float near = e.Near(y);
            // The carpet goes just half the way towards the middle of the picture and sways
            // gently, without regard to Trail or WayWidth.
            float x = e.Foot.X + (540 - e.Foot.X) * near * 0.5f + 26 * MathF.Sin(near * 5) * e.Bend * near;
            float half = e.DoorWidth * 0.42f + 150 * near;
            left.AddRange([x - half, y]);
            right.InsertRange(0, [x + half, y]);
            innerLeft.AddRange([x - half * 0.86f, y]);
            // Unlike right, this list is appended from the top down, because it becomes an open
            // line rather than part of a closed outline.
            innerRight.AddRange([x + half * 0.86f, y]);
        }
        using var carpet = Paths.Poly([.. left, .. right]);
        // Shifts the canvas for the shadow alone. The second Translate must undo it exactly, or
        // everything drawn afterwards would sit 7 too low.
        e.Canvas.Translate(0, 7);
        e.Fill(new SKPath(carpet), e.Light.Shade.Fade(0.4f));
        e.Canvas.Translate(0, -7);
        e.Down(new SKPath(carpet), e.Lit(own).Blend(Hex(0xFFB070), 0.3f * e.Light.Lamps), e.Seen(own), e.Shaded(own).Blend(e.Seen(own), 0.5f));
        e.Within(new SKPath(carpet), () => e.Scatter(Brushes.Kind.Stroke, 170, _ =>
        {
            float near = e.Random.NextSingle(), y = e.Foot.Y + near * 640;
            return (e.Foot.X + e.Between(-1, 1) * (70 + 200 * near), y, 40 + near * 100, e.Between(-0.1f, 0.1f), e.Broken(own).Fade(0.25f));
        }));
        foreach (var edge in new[] { innerLeft, innerRight }) e.Line(Paths.Open([.. edge]), 7, e.Seen(Hex(0xF1C066)).Fade(0.85f));
    }
}
