using System.Buffers;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>A body's surface in the memory of the graphics card. <see cref="MeshBuilder"/> makes them.</summary>
public sealed class Mesh : IDisposable
{
    private static readonly Lazy<Raylib_cs.Material> Plain = new(Raylib.LoadMaterialDefault);

    private Raylib_cs.Mesh m_Mesh;

    internal Mesh(Raylib_cs.Mesh mesh) => m_Mesh = mesh;

    public int CountOfTriangles => m_Mesh.TriangleCount;

    /// <summary>Draws the mesh into the render texture that is being drawn.</summary>
    /// <param name="share">The share of the triangles to draw, beginning with the first.</param>
    public void Draw(Material material, Matrix4x4 place, float share = 1)
    {
        var part = m_Mesh;
        part.TriangleCount = (int)(part.TriangleCount * share);
        material.Apply();
        Raylib.DrawMesh(part, Look(material), Matrix4x4.Transpose(place));
    }

    /// <summary>Draws many copies in one call. The material's shader must support that.</summary>
    public void Draw(Material material, ReadOnlySpan<Matrix4x4> places)
    {
        if (places.IsEmpty) return;
        var columns = ArrayPool<Matrix4x4>.Shared.Rent(places.Length);
        for (var i = 0; i < places.Length; i++) columns[i] = Matrix4x4.Transpose(places[i]);
        material.Apply();
        Raylib.DrawMeshInstanced(m_Mesh, Look(material), columns, places.Length);
        ArrayPool<Matrix4x4>.Shared.Return(columns);
    }

    public void Dispose() => Raylib.UnloadMesh(m_Mesh);

    private static Raylib_cs.Material Look(Material material) => Plain.Value with { Shader = material.Shader.Program };
}
