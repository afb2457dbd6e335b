/*
 * Describes gem cuts as sets of planes and derives meshes and girdles from them. Named returns one
 * shared instance per name; on first use Make picks an outline and facet azimuths, Ring turns
 * these into tilted planes, and the constructor samples the girdle from the finished planes.
 * BuildMesh clips a square in each plane by the others, while Radius only reads the samples.
 * Because instances are shared, callers must not alter the planes.
 */
using System.Collections.Concurrent;
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>
/// A cut stone: the space inside its facet planes (normal, distance). The mesh and the ray tracing in gem.glsl use the same planes. The table faces
/// +z; the outline has a radius of about 1.
/// </summary>
public sealed class GemCut
{
    /// <summary>
    /// Edge is half the height of the upright girdle: in Brilliant and Steps the crown starts at z
    /// = 0.05 and the pavilion at z = -0.05.
    /// </summary>
    private const float Deg = MathF.PI / 180, Edge = 0.05f;
    private static readonly ConcurrentDictionary<string, GemCut> Cuts = [];

    /// <summary>The distance from the centre to the outline's tangent in a direction. This describes any convex outline.</summary>
    private delegate float Outline(Vector2 direction);

    private readonly float[] m_Girdle;

    private GemCut(IEnumerable<Vector4> planes)
    {
        Planes = planes.ToArray();
        m_Girdle = Girdle();
    }

    /// <summary>
    /// A point p is inside if normal · p &lt;= W holds for every plane; Clip and Girdle depend on
    /// this sign.
    /// </summary>
    public Vector4[] Planes { get; }

    /// <summary>The planes with x >= 0. All cuts are symmetrical, so the others are mirror images of these.</summary>
    public Vector4[] RightPlanes => field ??= Array.FindAll(Planes, plane => plane.X > -1e-4f);

    public static GemCut Named(string name) => Cuts.GetOrAdd(name, Make);

    /// <summary>
    /// Azimuths are degrees from +x. A list needs 180 - a for each a, as 6 and 174 in PEAR, or
    /// RightPlanes would miss facets. SMALL has no upright facets and makes do with 25 planes,
    /// where ROUND has 49.
    /// </summary>
    private static GemCut Make(string name) => name switch
    {
        "ROUND" or "DIAMOND" => Brilliant(_ => 1, Even(8, 0)),
        "SMALL" => new([new Vector4(0, 0, 1, 0.30f), .. Ring(_ => 1, Even(8, 0), 36, 0, 0), .. Ring(_ => 1, Even(8, 22.5f), -39, 0, 0),
            .. Ring(_ => 1, Even(8, 0), -44, 0, 0)]),
        "OVAL" => Brilliant(d => MathF.Sqrt(d.X * d.X * 0.58f + d.Y * d.Y), Even(12, 0)),
        "PEAR" => Brilliant(Tear(0.62f, 1), [-90, -58, -26, 6, 34, 146, 174, 206, 238]),
        "DROP" => Brilliant(Tear(0.50f, 1), [-90, -58, -26, 6, 30, 150, 174, 206, 238]),
        "TEAR" => Brilliant(Tear(0.78f, 1.08f), [-90, -58, -26, 6, 30, 46, 134, 150, 174, 206, 238]),
        "MARQUISE" => Brilliant(Marquise(0.46f), [0, 32, -32, 180, 148, 212, 58, 122, -58, -122]),
        "TRILLION" => Brilliant(Polygon(3, 90, 1.12f, 0.24f), [-90, -64, -116, 30, 56, 4, 150, 124, 176]),
        "LOZENGE" => Brilliant(Polygon(4, 90, 1.18f, 0.10f), [45, 135, 225, 315, 0, 90, 180, 270]),
        "HEXAGON" => Brilliant(Polygon(6, 0, 1.04f, 0.06f), Even(6, 30)),
        "PRINCESS" => Brilliant(Box(0.86f, 0.86f, 0.03f), [0, 90, 180, 270, 22, -22, 68, 112, 158, 202, 248, 292]),
        "CUSHION" => Brilliant(Box(0.80f, 0.90f, 0.42f), Even(12, 0)),
        "RADIANT" => Brilliant(Cropped(0.72f, 1, 0.22f), Even(8, 0)),
        "EMERALD" => Steps(Cropped(0.72f, 1, 0.22f)),
        "ASSCHER" => Steps(Cropped(0.90f, 0.90f, 0.30f)),
        "BAGUETTE" => Steps(Cropped(0.42f, 1, 0.05f)),
        _ => throw new InvalidOperationException($"uses the unknown cut {name}"),
    };

    /// <summary>The distance from the centre to the girdle in a direction, with slightly rounded corners.</summary>
    public float Radius(float angle)
    {
        // Takes radians of either sign: -π/2 gives (-0.25 + 1) * 128 = 96. Positive angles land in
        // a second turn, which the remainders below undo.
        var at = (angle / MathF.Tau % 1 + 1) * m_Girdle.Length;
        return float.Lerp(m_Girdle[(int)at % m_Girdle.Length], m_Girdle[((int)at + 1) % m_Girdle.Length], at % 1);
    }

    private float[] Girdle()
    {
        // Follows 128 rays from the centre at z = 0; the nearest facet ahead sets the radius. The
        // limit skips the table and facets that face away, which would divide by zero or give
        // negative distances.
        var sharp = Enumerable.Range(0, 128).Select(i => Direction(i * 360f / 128))
            .Select(d => Planes.Where(p => p.X * d.X + p.Y * d.Y > 1e-4f).Min(p => p.W / (p.X * d.X + p.Y * d.Y))).ToArray();
        // Averages four neighbours on either side, about 11° each way. Adding 128 keeps the index
        // from becoming negative.
        return [.. sharp.Select((_, i) => Enumerable.Range(-4, 9).Average(k => sharp[(i + k + 128) % 128]))];
    }

    public Mesh BuildMesh()
    {
        var builder = new MeshBuilder();
        foreach (var plane in Planes)
        {
            var n = new Vector3(plane.X, plane.Y, plane.Z);
            // The second axis must not be parallel to n: the table's normal is +z, and its cross
            // product with UnitZ would be zero.
            var side = Vector3.Normalize(Vector3.Cross(n, MathF.Abs(n.Z) < 0.9f ? Vector3.UnitZ : Vector3.UnitX));
            var up = Vector3.Cross(n, side);
            var centre = n * plane.W;
            // The square reaches far beyond the stone, so the final edges come from other planes.
            // Its corners run counter-clockwise seen from outside, and Clip keeps that order.
            List<Vector3> face = [centre - side * 4 - up * 4, centre + side * 4 - up * 4, centre + side * 4 + up * 4,
                centre - side * 4 + up * 4];
            foreach (var other in Planes)
                if (other != plane) face = Clip(face, other);
            builder.Polygon(face, n);
        }
        return builder.Upload();
    }

    /// <summary>
    /// Round acts like a circle around each corner, so Polygon and Box first pull their corners in
    /// by it: HEXAGON has corners at 0.98 and still reaches 0.98 + 0.06 = 1.04.
    /// </summary>
    private static Outline Corners(Vector2[] corners, float round) => d => corners.Max(c => Vector2.Dot(c, d)) + round;
    private static Outline Polygon(int corners, float first, float radius, float round) =>
        Corners([.. Enumerable.Range(0, corners).Select(i => Direction(first + 360f * i / corners) * (radius - round))], round);
    private static Outline Box(float w, float h, float round) => Corners([new(w - round, h - round), new(w - round, round - h),
        new(round - w, h - round), new(round - w, round - h)], round);
    private static Outline Cropped(float w, float h, float crop) =>
        Corners([new(w, h - crop), new(w, crop - h), new(-w, h - crop), new(-w, crop - h), new(w - crop, h), new(w - crop, -h),
            new(crop - w, h), new(crop - w, -h)], 0);

    /// <summary>Water drop: a circle with a point on top.</summary>
    private static Outline Tear(float w, float h) => d => MathF.Max(w + (w - h) * d.Y, d.Y * h);

    /// <summary>Two arcs that meet in points.</summary>
    private static Outline Marquise(float w)
    {
        // The arc of radius r passes through (w, 0) and the points (0, ±1). For w = 0.46, r is
        // about 1.32 and half about 49°.
        float r = (1 + w * w) / (2 * w), half = MathF.Asin(1 / r);
        return Corners([.. Enumerable.Range(-8, 17).Select(i => MathF.SinCos(half * i / 8))
            .SelectMany(a => new Vector2[] { new(r * a.Cos - r + w, r * a.Sin), new(r - w - r * a.Cos, r * a.Sin) })], 0);
    }

    /// <summary>
    /// All tiers share eight azimuths, so facets above one another meet in level edges. The slopes
    /// flatten away from the girdle.
    /// </summary>
    private static GemCut Steps(Outline outline)
    {
        var around = Even(8, 0);
        return new(
        [
            new Vector4(0, 0, 1, 0.30f),
            .. Ring(outline, around, 62, 0, Edge), .. Ring(outline, around, 40, 0.08f, Edge + 0.13f),
            .. Ring(outline, around, 24, 0.20f, Edge + 0.21f),
            .. Ring(outline, around, 90, 0, 0),
            .. Ring(outline, around, -62, 0, -Edge), .. Ring(outline, around, -47, 0.18f, -Edge - 0.28f),
            .. Ring(outline, around, -36, 0.42f, -Edge - 0.50f),
        ]);
    }

    private static GemCut Brilliant(Outline outline, float[] mains) =>
        new(Crown(outline, mains, 37, 0.28f).Concat(Pavilion(outline, mains, 42)));

    private static IEnumerable<Vector4> Crown(Outline outline, float[] mains, float slope, float table) =>
        [new Vector4(0, 0, 1, Edge + table), .. Ring(outline, mains, slope, 0, Edge),
            .. Ring(outline, Between(mains), slope - 13, 0.27f, Edge + table * 0.62f)];

    /// <summary>
    /// In ROUND the facets between the mains meet at z = -(0.05 + 0.98 * tan 42°), about -0.93. The
    /// mains would only meet at about -1.02, so the former make the tip.
    /// </summary>
    private static IEnumerable<Vector4> Pavilion(Outline outline, float[] mains, float slope) =>
    [
        .. Ring(outline, mains, 90, 0, 0), .. Ring(outline, Between(mains), 90, 0, 0),
        .. Ring(outline, Between(mains), -slope, 0.02f, -Edge), .. Ring(outline, mains, -slope - 2, 0, -Edge),
    ];

    /// <summary>
    /// One facet for each azimuth, tilted by the slope against the table. It passes through the outline, shrunk by the inset, at height z.
    /// </summary>
    private static IEnumerable<Vector4> Ring(Outline outline, float[] azimuths, float slope, float inset, float z)
    {
        // A positive slope faces up, a negative one down, and 90 stands upright.
        float sin = MathF.Sin(MathF.Abs(slope) * Deg), cos = MathF.Cos(slope * Deg) * MathF.Sign(slope);
        return azimuths.Select(Direction).Select(d => new Vector4(d.X * sin, d.Y * sin, cos, sin * outline(d) * (1 - inset) + cos * z));
    }

    private static Vector2 Direction(float degrees) => new(MathF.Cos(degrees * Deg), MathF.Sin(degrees * Deg));

    private static float[] Even(int count, float first) => [.. Enumerable.Range(0, count).Select(i => first + 360f * i / count)];

    private static float[] Between(float[] azimuths)
    {
        // The last azimuth pairs with the first one a turn later. In PEAR, 34 and 146 give 90, the
        // facet at the point, and 334 and 6 give 350.
        var sorted = azimuths.Select(a => (a + 360) % 360).Order().ToArray();
        return [.. sorted.Select((a, i) => (a + (i + 1 < sorted.Length ? sorted[i + 1] : sorted[0] + 360)) / 2)];
    }

    private static List<Vector3> Clip(List<Vector3> face, Vector4 plane)
    {
        // A corner on the plane is kept just once, since the product is then 0 and adds no
        // crossing. The result is empty if the whole face lies outside.
        var kept = new List<Vector3>();
        for (var i = 0; i < face.Count; i++)
        {
            Vector3 a = face[i], b = face[(i + 1) % face.Count];
            float da = Side(a), db = Side(b);
            if (da <= 0) kept.Add(a);
            if (da * db < 0) kept.Add(Vector3.Lerp(a, b, da / (da - db)));
        }
        return kept;

        float Side(Vector3 p) => plane.X * p.X + plane.Y * p.Y + plane.Z * p.Z - plane.W;
    }
}
