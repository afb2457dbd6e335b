using System.Numerics;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>Collects smooth surfaces and uploads them as one indexed mesh.</summary>
public sealed class MeshBuilder
{
    private readonly List<Vector3> m_Positions = [], m_Normals = [];
    private readonly List<ushort> m_Corners = [];

    /// <summary>The transformation for the surfaces that are added next.</summary>
    public Matrix4x4 Pose = Matrix4x4.Identity;

    /// <summary>Deforms the surfaces after <see cref="Pose"/> has been applied: takes and returns a position and a normal.</summary>
    public Func<Vector3, Vector3, (Vector3, Vector3)>? Bend;

    public IReadOnlyList<Vector3> Positions => m_Positions;
    public bool IsEmpty => m_Corners.Count == 0;

    /// <summary>A flat convex face.</summary>
    public void Polygon(IReadOnlyList<Vector3> face, Vector3 normal)
    {
        var first = m_Positions.Count;
        foreach (var corner in face) Add(corner, normal);
        for (var i = 2; i < face.Count; i++) Triangle(first, first + i - 1, first + i);
    }

    /// <summary>A flat quad. Its normal is computed from the corners and points away from the given inside.</summary>
    public void Facet(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 inside)
    {
        var normal = Vector3.Normalize(Vector3.Cross(c - a, d - b));
        if (Vector3.Dot(normal, a + b + c + d - 4 * inside) < 0) normal = -normal;
        Polygon([a, b, c, d], normal);
    }

    /// <summary>
    /// A smooth surface through rows of points, each row closed to a loop. Its outside is where (direction within a row) ×
    /// (direction from row to row) points.
    /// </summary>
    public void Skin(Vector3[][] rows, bool closed = false)
    {
        int n = rows.Length, sides = rows[0].Length;
        var first = new int[n, sides];
        for (var i = 0; i < n; i++)
            for (var k = 0; k < sides; k++) first[i, k] = Add(rows[i][k], Normal(i, k));
        for (var i = 0; i < (closed ? n : n - 1); i++)
            for (var k = 0; k < sides; k++)
            {
                int j = (i + 1) % n, m = (k + 1) % sides;
                Triangle(first[i, k], first[i, m], first[j, m]);
                Triangle(first[i, k], first[j, m], first[j, k]);
            }

        Vector3 Normal(int i, int k)
        {
            var around = rows[i][(k + 1) % sides] - rows[i][(k + sides - 1) % sides];
            if (around.LengthSquared() < 1e-12f)      // a row that is a single point faces along the axis
            {
                var other = rows[i == 0 ? 1 : i - 1];
                return Vector3.Normalize(Vector3.Cross(other[sides / 4] - other[0], other[sides / 2] - other[0])) * (i == 0 ? -1 : 1);
            }
            var along = rows[closed ? (i + 1) % n : Math.Min(i + 1, n - 1)][k] - rows[closed ? (i + n - 1) % n : Math.Max(i - 1, 0)][k];
            var normal = Vector3.Cross(around, along);
            return normal.LengthSquared() > 1e-16f ? Vector3.Normalize(normal) : Vector3.UnitZ;
        }
    }

    /// <summary>A smooth tube along a path. Up should be perpendicular to the start of the path; flatten scales the tube in that direction.</summary>
    public void Tube(IReadOnlyList<Vector3> path, Func<float, float> radius, bool closed, Vector3 up, float flatten = 1, int sides = 10)
    {
        var count = path.Count;
        var side = Vector3.Zero;
        var rows = new Vector3[count][];
        for (var i = 0; i < count; i++)
        {
            var forward = Vector3.Normalize(path[closed ? (i + 1) % count : Math.Min(i + 1, count - 1)]
                - path[closed ? (i + count - 1) % count : Math.Max(i - 1, 0)]);
            var level = Vector3.Cross(forward, up);
            if (level.LengthSquared() > 0.02f) side = Vector3.Normalize(level) * (Vector3.Dot(level, side) < 0 && i > 0 ? -1 : 1);
            else if (side == Vector3.Zero) side = Vector3.Normalize(Vector3.Cross(forward,
                MathF.Abs(forward.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY));
            side = Vector3.Normalize(side - forward * Vector3.Dot(side, forward));
            var (top, r, at) = (Vector3.Cross(forward, side), radius(i / (float)(closed ? count : count - 1)), path[i]);
            var across = side;
            rows[i] = [.. Enumerable.Range(0, sides).Select(k => MathF.SinCos(MathF.Tau * k / sides))
                .Select(a => at + across * (a.Cos * r) + top * (a.Sin * r * flatten))];
        }
        Skin(rows, closed);
    }

    /// <summary>A solid of revolution around the z axis. The profile runs from the bottom up, as (radius, height).</summary>
    public void Lathe(IEnumerable<Vector2> profile, int sides = 40, float depth = 1) =>
        Skin([.. profile.Select(p => Enumerable.Range(0, sides).Select(k => MathF.SinCos(MathF.Tau * k / sides))
            .Select(a => new Vector3(p.X * a.Cos, p.X * a.Sin * depth, p.Y)).ToArray())]);

    public void Ball(Vector3 centre, float radius, int rows = 8)
    {
        var points = Enumerable.Range(0, rows + 1).Select(i => MathF.SinCos(MathF.PI * i / rows - MathF.PI / 2))
            .Select(v => Enumerable.Range(0, rows * 2).Select(k => MathF.SinCos(MathF.PI * k / rows))
                .Select(h => centre + new Vector3(v.Cos * h.Cos, v.Cos * h.Sin, v.Sin) * radius).ToArray());
        Skin([.. points]);
    }

    public unsafe Mesh Upload()
    {
        var mesh = new Raylib_cs.Mesh(m_Positions.Count, m_Corners.Count / 3);
        mesh.AllocVertices();
        mesh.AllocNormals();
        mesh.AllocIndices();
        for (var i = 0; i < m_Positions.Count; i++)
        {
            ((Vector3*)mesh.Vertices)[i] = m_Positions[i];
            ((Vector3*)mesh.Normals)[i] = m_Normals[i];
        }
        for (var i = 0; i < m_Corners.Count; i++) mesh.Indices[i] = m_Corners[i];
        Raylib.UploadMesh(ref mesh, false);
        return new Mesh(mesh);
    }

    private int Add(Vector3 position, Vector3 normal)
    {
        position = Vector3.Transform(position, Pose);
        normal = Vector3.Normalize(Vector3.TransformNormal(normal, Pose));
        if (Bend != null) (position, normal) = Bend(position, normal);
        m_Positions.Add(position);
        m_Normals.Add(normal);
        return m_Positions.Count <= ushort.MaxValue
            ? m_Positions.Count - 1
            : throw new InvalidOperationException("has more than 65,535 vertices; move some of it to another step");
    }

    /// <summary>Adds a triangle, with its front on the side of its normals. Leaves out triangles without area.</summary>
    private void Triangle(int a, int b, int c)
    {
        var front = Vector3.Cross(m_Positions[b] - m_Positions[a], m_Positions[c] - m_Positions[a]);
        if (front.LengthSquared() < 1e-18f) return;
        m_Corners.AddRange(Vector3.Dot(front, m_Normals[a] + m_Normals[b] + m_Normals[c]) > 0
            ? [(ushort)a, (ushort)b, (ushort)c]
            : [(ushort)a, (ushort)c, (ushort)b]);
    }
}
