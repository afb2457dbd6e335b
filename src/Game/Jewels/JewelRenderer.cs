using System.Numerics;
using Raylib_cs;

namespace Starveil.Jewels;

public enum Finish { METAL = 0, PEARL = 1, CLOTH = 2 }

/// <summary>How a stone looks: colour, refraction, colour split, and how much of the plain colour is mixed into the traced light.</summary>
public readonly record struct StoneLook(Vector3 Tint, float Bend = 1.75f, float Fire = 0.03f, float Body = 0.15f, float EdgeWidth = 0, int Bounces = 5);

/// <summary>Draws stones, metal, pearls and cloth with the shared light. Call between BeginMode3D and EndMode3D.</summary>
public sealed class JewelRenderer
{
    private readonly Dictionary<GemCut, Mesh> m_Cuts = [];
    private readonly Shader m_GemShader = ShaderLibrary.LoadInstanced("gem_vertex", "studio", "gem"), m_MetalShader = ShaderLibrary.Load("mesh_vertex", "studio", "metal");
    private readonly Shader m_GemShadow = ShaderLibrary.LoadInstanced("gem_vertex", "shadow"), m_MetalShadow = ShaderLibrary.Load("mesh_vertex", "shadow");
    private readonly ShadowMap m_Shadows = new();
    private Material m_GemMaterial = Raylib.LoadMaterialDefault(), m_MetalMaterial = Raylib.LoadMaterialDefault();

    public JewelRenderer()
    {
        (m_GemMaterial.Shader, m_MetalMaterial.Shader) = (m_GemShader, m_MetalShader);
        SetRoom(Salon.Above, Salon.Below);
        Rlgl.SetClipPlanes(1, 60);
    }

    /// <summary>What metal reflects of the salon, the room of most screens.</summary>
    public static readonly (Vector3 Above, Vector3 Below) Salon = (new(1.02f, 0.97f, 0.97f), new(1.0f, 0.7f, 0.9f));

    public void SetRoom(Vector3 above, Vector3 below)
    {
        ShaderLibrary.Set(m_MetalShader, "above", above);
        ShaderLibrary.Set(m_MetalShader, "below", below);
    }

    /// <summary>Works out the shadows that the drawn things throw on each other. Call before BeginMode3D.</summary>
    public void CastShadows(Vector3 centre, float radius, Action draw)
    {
        (m_GemMaterial.Shader, m_MetalMaterial.Shader) = (m_GemShadow, m_MetalShadow);
        m_Shadows.Cast(centre, radius, draw);
        (m_GemMaterial.Shader, m_MetalMaterial.Shader) = (m_GemShader, m_MetalShader);
        m_Shadows.Use(m_MetalShader);
    }

    public void SetEye(Vector3 eye)
    {
        ShaderLibrary.Set(m_GemShader, "eye", eye);
        ShaderLibrary.Set(m_MetalShader, "eye", eye);
    }

    /// <summary>0 draws things as they are, above 0 as see-through dreams of themselves.</summary>
    public void SetDream(float visible)
    {
        ShaderLibrary.Set(m_GemShader, "dream", visible);
        ShaderLibrary.Set(m_MetalShader, "dream", visible);
    }

    /// <summary>Equal stones, drawn in one call.</summary>
    public void Stones(GemCut cut, StoneLook look, IEnumerable<Matrix4x4> places)
    {
        if (!m_Cuts.TryGetValue(cut, out var mesh)) m_Cuts[cut] = mesh = cut.BuildMesh();
        ShaderLibrary.Set(m_GemShader, "planes", cut.Planes);
        ShaderLibrary.Set(m_GemShader, "planeCount", cut.Planes.Length);
        ShaderLibrary.Set(m_GemShader, "bounces", look.Bounces);
        ShaderLibrary.Set(m_GemShader, "tint", look.Tint);
        ShaderLibrary.Set(m_GemShader, "bend", look.Bend);
        ShaderLibrary.Set(m_GemShader, "fire", look.Fire);
        ShaderLibrary.Set(m_GemShader, "body", look.Body);
        ShaderLibrary.Set(m_GemShader, "edgeWidth", look.EdgeWidth);
        Matrix4x4[] columns = [.. places.Select(Matrix4x4.Transpose)];
        Raylib.DrawMeshInstanced(mesh, m_GemMaterial, columns, columns.Length);
    }

    public void Solid(Mesh mesh, Finish finish, Vector3 tint, float depth, Matrix4x4 place)
    {
        ShaderLibrary.Set(m_MetalShader, "kind", (int)finish);
        ShaderLibrary.Set(m_MetalShader, "tint", tint);
        ShaderLibrary.Set(m_MetalShader, "depth", depth);
        Raylib.DrawMesh(mesh, m_MetalMaterial, Matrix4x4.Transpose(place));
    }
}
