/*
 * Paints grounds that meet water, each public method being a separate choice for one picture. They
 * work from back to front: the base surface first, then the land or sea that overlaps it, then
 * edges, foam and the way. Outlines are flat lists of x, y pairs closed into polygons. WayAt ties
 * them to the path to the door, and the values they set on the easel, such as Depth, Bend and
 * WayWidth, stay there for whatever is drawn next.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Grounds by the water.</summary>
internal static partial class Grounds
{
    /// <summary>Sand with the sea running up on the side of the light.</summary>
    public static void Beach(Easel e)
    {
        Sand(e);
        float side = e.Side, top = e.Horizon + 20, deep = 1930 - top;
        // Gives the natural shoreline. At the top it lies 60 short of the middle; at y = 1930 it
        // is about 559 beyond it on the side of the light, before the noise, so the sand widens
        // towards the viewer. y must not be less than top, since a negative base with a fractional
        // power gives NaN.
        float Line(float y)
        {
            var near = (y - top) / deep;
            return 540 + side * (-60 + 560 * MathF.Pow(near, 0.62f) + 90 * MathF.Sin(near * 7) * near + 14 * Noise.Rough(y / 50, e.Seed + 9, 2));
        }
        // The sea must not cover the door or the way to it.
        float Clear(float y)
        {
            // Above the door's foot the way is measured as at the foot. The margin beyond its edge
            // is 1.7 door widths, plus up to 90 near the viewer. WayAt reads Bend, WayWidth and
            // Trail as they stand now, so changing them later moves the way but not this shore.
            var (way, half) = WayAt(e, MathF.Max(y, e.Foot.Y));
            return side > 0
                ? MathF.Max(Line(y), way + half + 90 * (y - top) / deep + e.DoorWidth * 1.7f)
                : MathF.Min(Line(y), way - half - 90 * (y - top) / deep - e.DoorWidth * 1.7f);
        }
        // Three outlines from the same rows: shore is the water's edge, foam lies 4 to 18 out to
        // sea, and wet 10 to 80 up the sand.
        List<float> shore = [], foam = [], wet = [];
        for (var y = top; y <= 1940; y += 18)
        {
            var near = (y - top) / deep;
            shore.AddRange([Clear(y), y]);
            foam.AddRange([Clear(y) + side * (4 + 14 * near), y]);
            wet.AddRange([Clear(y) - side * (10 + 70 * near), y]);
        }
        // Closes the outlines off to the side, bottom corner first. The rows run downwards, so the
        // reverse order would make the polygon cross itself.
        float[] rest = [540 + side * 700, 1940, 540 + side * 700, top];
        e.Fill(Paths.Poly([.. wet, .. rest]), e.Shaded(e.Earth).Blend(e.Light.Low, 0.25f).Fade(0.55f));
        // The using disposes this path at the end of the method; the calls below are handed copies
        // of it.
        using var water = Paths.Poly([.. shore, .. rest]);
        SKColor sea = Hex(0x2E9AA8).In(e.Light.Day).Blend(e.Light.Middle, 0.25f), shallow = Hex(0x8EDCD0).In(e.Light.Day).Blend(e.Light.Low, 0.35f);
        e.Down(new SKPath(water), e.Light.Low.Blend(sea, 0.45f), sea, shallow, shallow);
        e.Within(new SKPath(water), () => e.Scatter(Brushes.Kind.Stroke, 420, _ =>
        {
            // The power draws the strokes towards the horizon: a random 0.5 becomes about 0.41.
            float near = MathF.Pow(e.Random.NextSingle(), 1.3f), y = top + near * deep, x = 540 + side * e.Between(-100, 620);
            return (
                x, y, 30 + near * 170, e.Between(-0.08f, 0.08f) + side * near * 0.25f,
                (e.Chance(0.4f) ? SKColors.White.Blend(e.Light.Sun, 0.4f).Fade(0.3f) : sea.Lift(-0.2f).Fade(0.3f)));
        }));
        for (var row = 0; row < 3; row++)        // lines of foam, one behind the other
        {
            var froth = new Dabs(Brushes.Kind.Puff);
            // foam holds x at even places and y at odd ones, hence the step of 2.
            for (var i = 0; i + 1 < foam.Count; i += 2)
            {
                var near = (foam[i + 1] - top) / deep;
                // Leaves the shore close to the horizon without foam.
                if (near < 0.05f) continue;
                for (var j = 0; j < 2; j++)
                {
                    // Each row lies further out by 20 to 110, with smaller dabs, and its opacity
                    // drops from 0.62 to 0.44 to 0.26.
                    froth.Add(
                        e.Random, foam[i] + side * row * (20 + 90 * near) + e.Between(-8, 8) * (1 + near * 2),
                        foam[i + 1] + e.Between(-8, 8), 16 + near * (54 - row * 12), e.Between(0, 6),
                        SKColors.White.Blend(e.Light.Low, 0.25f).Fade(0.62f - row * 0.18f));
                }
            }
            froth.Draw(e.Canvas);
        }
        e.Flood(Paths.Poly([.. foam, .. rest]));
        for (var i = 0; i < 7; i++)
        {
            // Finds lie on the dry side, at least 60 from the water's edge, and near scales them
            // with distance. Numbers 0, 3 and 6 are starfish; the other four are shells in two
            // colours.
            float y = e.Foot.Y + 120 + i * (e.Reach - 160) / 7, near = (y - top) / deep, x = Clear(y) - side * (60 + e.Between(0, 130) * near);
            if (i % 3 == 0) Figure.All["starfish"].Draw(e, x, y, 24 + 44 * near, false);
            else
            {
                e.Solid(
                    Paths.Smooth(x - 16 * near, y, x - 10 * near, y - 18 * near, x + 10 * near, y - 18 * near, x + 16 * near, y, x, y + 5 * near),
                    Hex(i % 2 == 0 ? 0xF6D8CCu : 0xE8B0B8u));
            }
        }
    }

    public static void Quay(Easel e)
    {
        e.Depth = 0.1f;
        Pavement(e, e.Horizon + 74);
    }

    /// <summary>Paving stones from an edge to the viewer's feet.</summary>
    private static void Pavement(Easel e, float edge)
    {
        e.Down(Paths.Box(-10, edge, 1090, 1940), e.Lit(Hex(0xB09AA4)), e.Seen(Hex(0xA08C98)), e.Shaded(Hex(0x7E6C84)));
        Stones(e, edge - e.Horizon);
        e.Down(Paths.Box(-10, edge, 1090, edge + 17), e.Lit(Hex(0xD8C2BE)), e.Seen(Hex(0x9A8694)));
    }

    public static void Headland(Easel e)
    {
        // The sea is laid over the whole width first; the rock painted afterwards cuts its shape
        // out of it.
        Water.Surface(e, e.Horizon + 8, 1);
        e.Depth = 0.12f;
        var (x, y) = (e.Foot.X, e.Foot.Y);
        var rock = e.Snowy ? Hex(0xD9DDF2) : Hex(0x7C6A86);
        List<float> shore = [x - 470, 1940, x - 500, y + 180];
        for (var i = 0; i <= 24; i++)
        {
            var t = i / 24f * 2 - 1;
            // Both the fall and the noise vanish at t = 0, so the rock is level at y - 14 where
            // the door stands. At t = 0.5 the edge is near y + 11, and at either end near y + 136,
            // before the noise.
            shore.AddRange([x + t * 470, y - 14 + MathF.Pow(MathF.Abs(t), 2.6f) * 150 + 16 * Noise.Rough(i * 0.7f, e.Seed + 5, 3) * MathF.Abs(t)]);
        }
        shore.AddRange([x + 520, y + 230, x + 700, 1940]);
        var land = Paths.Poly([.. shore]);
        e.Down(new SKPath(land), e.Lit(rock), e.Seen(rock), e.Shaded(rock), e.Shaded(rock.Lift(-0.3f)));
        e.Within(land, () =>
        {
            e.Scatter(Brushes.Kind.Stroke, 420, _ =>
            {
                float bx = x + e.Between(-560, 600), near = e.Random.NextSingle(), by = y + near * 640;
                // The strokes tilt in opposite directions left and right of the door, so the rock
                // seems to fall away on both sides.
                return (
                    bx, by, 40 + near * 130, (bx < x ? -0.7f : 0.7f) * e.Between(0.2f, 1),
                    e.Broken(rock, 0.45f, -0.15f).Fade(0.42f));
            });
            if (!e.Snowy) for (var i = 0; i < 26; i++) GrassAt(e, x + e.Between(-380, 380), y + e.Between(-6, 90), 46);
        });
        Way(e, Hex(0xC9AFA8), 0.8f);
        var foam = new Dabs(Brushes.Kind.Puff);
        // Two trails of foam start near the ends of the rock's upper edge, 455 out and 140 down,
        // and follow its sides to 525 and 330. They are drawn after the rock to soften the line
        // where it meets the sea.
        for (var side = -1; side <= 1; side += 2)
            for (var i = 0; i < 26; i++)
            {
                var t = i / 25f;
                foam.Add(
                    e.Random, x + side * (455 + t * 70 + e.Between(-14, 26)), y + 140 + t * 190 + e.Between(-12, 12),
                    e.Between(30, 90), e.Between(0, 6), e.Light.Low.Blend(SKColors.White, 0.5f).Fade(0.3f));
            }
        foam.Draw(e.Canvas);
    }

    public static void Shore(Easel e)
    {
        e.Depth = 0.14f;
        Water.Surface(e, e.Horizon + 6, 0.35f);
        var y = e.Foot.Y - 22;
        // The ground is highest around the door: the square adds nothing at e.Foot.X and lowers
        // the edge by 60 at 540 to either side.
        float Top(float x) => y + 26 * Noise.Rough(x / 300, e.Seed + 4, 3) + MathF.Pow((x - e.Foot.X) / 540, 2) * 60;
        e.Down(Easel.Below(Top, 20), e.Lit(e.Earth), e.Seen(e.Earth), e.Shaded(e.Earth));
        Way(e, Hex(0xD8B08C), 0.95f);
        Tufts(e);
    }

    /// <summary>Still water in front of the entrance, which is reflected in it. Stones or planks lead across.</summary>
    public static void Mirror(Easel e, bool jetty, bool way = true)
    {
        e.Depth = 0.04f;
        // The waterline lies 24 below the door's foot with a jetty, but 58 without one, which
        // leaves a strip of bank for the tufts along it.
        var line = e.Foot.Y + (jetty ? 24 : 58);
        Water.Surface(e, line, jetty ? 0.5f : 0.2f, clear: true);
        if (!jetty)
            for (var x = -20f; x < 1100; x += 90) e.Hem(x + e.Between(-20, 20), line + e.Between(-8, 6), 120, 0.8f);
        // Without a way the picture ends here, so the near bank and the quay are left out as well.
        if (!way) return;
        // Straightens the crossing. It must come before WayAt is asked, and it multiplies the
        // value on the easel, so a second call would straighten it again.
        e.Bend *= 0.6f;
        // The loop has no step of its own: each branch has to move y on by the size of what it
        // drew, a plank's high or 0.92 of a stone's radius.
        for (var y = line + 26; y < 1930;)
        {
            var near = e.Near(y);
            var (x, half) = WayAt(e, y);
            var high = 12 + near * 54;
            if (jetty)
            {
                var plank = Hex(0x9A6E58).Lift(e.Between(-0.1f, 0.1f));
                // Posts come at random, on about one plank in five, and before the plank, which
                // then covers their inner half.
                if (e.Chance(0.22f))
                {
                    for (var side = -1; side <= 1; side += 2)
                    {
                        e.Turned(
                            Paths.Box(x + side * half - high * 0.2f, y - high * 1.3f, x + side * half + high * 0.2f, y + high * 2, 3),
                            plank.Lift(-0.2f));
                    }
                }
                e.Fill(Paths.Box(x - half, y + high * 0.2f, x + half, y + high * 1.1f, 3), e.Shaded(plank.Lift(-0.3f)));
                e.Fill(
                    Paths.Box(x - half, y, x + half, y + high * 0.86f, 3),
                    e.Seen(plank).Blend(e.Lit(plank), 0.4f).Blend(Hex(0xFFB870), (0.36f - near * 0.36f) * e.Light.Lamps));
                y += high;
                continue;
            }
            // Stepping stones fall left or right of the middle by 0.3 of their radius, like
            // alternate footsteps but in random order.
            float r = 30 + near * 92, at = x + (e.Chance(0.5f) ? -1 : 1) * r * 0.3f;
            var stone = e.Snowy ? Hex(0xE6EAFB) : Hex(0xA694A8);
            e.Fill(Paths.Oval(at, y + r * 0.26f, r * 1.16f, r * 0.34f), e.Light.Shade.Fade(0.42f));
            e.Fill(
                Paths.Smooth(at - r, y, at - r * 0.8f, y + r * 0.26f, at, y + r * 0.36f, at + r * 0.84f, y + r * 0.24f, at + r, y, at, y - r * 0.1f),
                e.Shaded(stone));
            e.Fill(
                Paths.Smooth(
                    at - r, y, at - r * 0.6f, y - r * 0.2f, at + r * 0.5f, y - r * 0.22f,
                    at + r, y, at + r * 0.3f, y + r * 0.18f, at - r * 0.6f, y + r * 0.17f),
                e.Seen(stone).Blend(e.Lit(stone), 0.6f).Blend(Hex(0xFFB870), (0.3f - near * 0.3f) * e.Light.Lamps));
            y += r * 0.92f;
        }
        if (jetty)
        {
            // Painted after the planks, so it covers their near end from 1640 down.
            if (e.Soil == Soil.Stone) Pavement(e, 1640);        // the quay from which the jetty sets out
            return;
        }
        for (var side = -1; side <= 1; side += 2)      // the near bank
        {
            // Two corners of earth reach in to 210 from the middle at the bottom, which leaves a
            // gap where the stones come ashore.
            e.Solid(
                Paths.Smooth(540 + side * 620, 1700, 540 + side * 430, 1760, 540 + side * 300, 1860, 540 + side * 210, 1960, 540 + side * 700, 1960),
                e.Earth.Lift(-0.2f));
            e.Hem(540 + side * 440, 1790, 260, 1.7f);
        }
    }
}
