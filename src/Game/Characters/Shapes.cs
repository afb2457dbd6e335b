/*
 * Builds the paths that clothes, limbs and ornaments are painted from, either from SVG text or
 * from points and radii. Methods that return a path hand over a new one, which the caller must
 * dispose, and leave the paths they were given untouched. Strokes and Bend both read a path
 * through Walk and write a new one. PathText lets interpolated strings go into Svg without the
 * computer's number format getting in.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Starveil.Characters;

/// <summary>Builds the outlines characters are made of.</summary>
internal static class Shapes
{
    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data);
    /// <summary>
    /// C# prefers this overload for an interpolated string with numbers in it, so 0.5 is never
    /// written as 0,5, which SVG would read as two numbers.
    /// </summary>
    public static SKPath Svg(PathText data) => Svg(data.ToString());
    public static string Text(PathText data) => data.ToString();

    public static SKPath Oval(float x, float y, float radiusX, float radiusY)
    {
        using var path = new SKPathBuilder();
        path.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY));
        return path.Detach();
    }

    /// <summary>A four-pointed glint.</summary>
    public static SKPath Star(float x, float y, float size) => Svg(
        $"M{x} {y - size}L{x + size * 0.2f} {y - size * 0.2f}L{x + size} {y}L{x + size * 0.2f} {y + size * 0.2f}L{x} {y + size}L{x - size * 0.2f} {y + size * 0.2f}L{x - size} {y}L{x - size * 0.2f} {y - size * 0.2f}Z");

    /// <summary>A smooth band through (x, y, radius) triples with round ends: fingers, locks, tails.</summary>
    public static SKPath Band(params ReadOnlySpan<float> knots)
    {
        const int steps = 9;
        // At least two triples are needed, since one alone leaves the spine empty.
        var count = knots.Length / 3;
        var spine = new List<(SKPoint At, float Radius)>();
        for (var i = 0; i < count - 1; i++)
        {
            // Each span leaves out its end, which the next one supplies as its start; only the
            // last adds it. Three knots give 9 + 10 = 19 points.
            for (var step = 0; step < steps + (i == count - 2 ? 1 : 0); step++)
            {
                var t = step / (float)steps;
                float Along(ReadOnlySpan<float> k, int part)
                {
                    // A Catmull-Rom curve, which passes through each knot: t = 0 gives b and t = 1
                    // would give c. At the ends the missing neighbour is replaced by the end knot
                    // itself. The span is a parameter because a local function cannot capture it.
                    float a = k[Math.Max(i - 1, 0) * 3 + part], b = k[i * 3 + part], c = k[(i + 1) * 3 + part], d = k[Math.Min(i + 2, count - 1) * 3 + part];
                    return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
                }
                // The curve can overshoot between knots, so the radius is held at 0.3 or more and
                // never turns negative.
                spine.Add((new(Along(knots, 0), Along(knots, 1)), MathF.Max(0.3f, Along(knots, 2))));
            }
        }

        var outline = new List<SKPoint>();
        void Side(int from, int to)
        {
            var direction = Math.Sign(to - from);
            for (var i = from; i != to + direction; i += direction)
            {
                SKPoint before = spine[Math.Clamp(i - direction, 0, spine.Count - 1)].At, after = spine[Math.Clamp(i + direction, 0, spine.Count - 1)].At;
                // A quarter turn from the heading. Going right, the outline runs along the top; at
                // the end the nine cap points sweep half a circle to the bottom, where the way
                // back begins.
                var angle = MathF.Atan2(after.Y - before.Y, after.X - before.X) - MathF.PI / 2;
                var turns = i == to ? 8 : 0;      // the round end
                for (var k = 0; k <= turns; k++)
                    outline.Add(spine[i].At + Polar(angle + k * MathF.PI / 8, spine[i].Radius));
            }
        }
        Side(0, spine.Count - 1);
        Side(spine.Count - 1, 0);
        using var path = new SKPathBuilder();
        path.AddPoly(outline.ToArray(), true);
        using var raw = path.Detach();
        raw.FillType = SKPathFillType.Winding;
        // Simplify removes the overlaps of tight bends, which Winding counts as inside. The
        // fallback is a copy because raw is disposed on return.
        return raw.Simplify() ?? new SKPath(raw);
    }

    public static SKPath Join(params ReadOnlySpan<SKPath> parts)
    {
        // Starts from a copy, so the caller still owns every part, and only the unions in between
        // are disposed. At least one part is required.
        var whole = new SKPath(parts[0]);
        foreach (var part in parts[1..])
        {
            var next = whole.Op(part, SKPathOp.Union);
            whole.Dispose();
            whole = next;
        }
        return whole;
    }

    /// <summary>Pen strokes along the curves of a path, pointed at both ends.</summary>
    public static SKPath Strokes(SKPath curves, float width)
    {
        using var path = new SKPathBuilder();
        Walk(curves, (verb, p) =>
        {
            // Only cubic curves become strokes; lines and quadratics are skipped, so folds and
            // seams must be written with C.
            if (verb != SKPathVerb.Cubic) return;
            var along = p[3] - p[0];
            var length = MathF.Max(1, MathF.Sqrt(along.X * along.X + along.Y * along.Y));
            // Moving both control points of a cubic shifts its middle by three quarters as much:
            // 0.75 * 0.66 is about half the width on each side. The ends stay put and so become
            // points.
            var side = new SKPoint(-along.Y / length * width * 0.66f, along.X / length * width * 0.66f);
            path.MoveTo(p[0]);
            path.CubicTo(p[1] + side, p[2] + side, p[3]);
            path.CubicTo(p[2] - side, p[1] - side, p[0]);
            path.Close();
        });
        return path.Detach();
    }

    /// <summary>Moves every point of a path.</summary>
    public static SKPath Bend(SKPath path, Func<SKPoint, SKPoint> move)
    {
        using var bent = new SKPathBuilder();
        Walk(path, (verb, p) =>
        {
            switch (verb)
            {
                case SKPathVerb.Move: bent.MoveTo(move(p[0])); break;
                case SKPathVerb.Line: bent.LineTo(move(p[1])); break;
                // A conic's weight is not carried over, so the arcs of an oval become plain
                // quadratics through the moved points.
                case SKPathVerb.Quad or SKPathVerb.Conic: bent.QuadTo(move(p[1]), move(p[2])); break;
                case SKPathVerb.Cubic: bent.CubicTo(move(p[1]), move(p[2]), move(p[3])); break;
                case SKPathVerb.Close: bent.Close(); break;
            }
        });
        return bent.Detach();
    }

    /// <summary>
    /// The angle is in radians and y grows downwards, so a quarter turn points down.
    /// </summary>
    public static SKPoint Polar(float angle, float length) => new(MathF.Cos(angle) * length, MathF.Sin(angle) * length);

    private static void Walk(SKPath path, Action<SKPathVerb, SKPoint[]> visit)
    {
        using var iterator = path.CreateRawIterator();
        // One array is reused for every step, so a visitor must take what it needs before it
        // returns. For lines and curves the first entry is where the previous step ended.
        var points = new SKPoint[4];
        while (iterator.Next(points) is var verb and not SKPathVerb.Done) visit(verb, points);
    }
}

/// <summary>Path data with numbers in it, written with a decimal point on every computer.</summary>
[InterpolatedStringHandler]
internal ref struct PathText(int literals, int numbers)
{
    private DefaultInterpolatedStringHandler m_Text = new(literals, numbers, CultureInfo.InvariantCulture);

    public void AppendLiteral(string part) => m_Text.AppendLiteral(part);
    public void AppendFormatted<T>(T value) => m_Text.AppendFormatted(value);
    /// <summary>
    /// This also empties the handler, so the text can be read only once.
    /// </summary>
    public override string ToString() => m_Text.ToStringAndClear();
}
