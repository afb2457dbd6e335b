using System.Numerics;
using Raylib_cs;

namespace Starveil.LevelVisuals;

/// <summary>One distance-field model of content/shaders/sculptures, drawn over the whole current render texture.</summary>
public sealed class Sculpture : IDisposable
{
    private readonly Shader m_Shader;
    private readonly Mesh m_Quad;
    private Material m_Material = Raylib.LoadMaterialDefault();

    /// <param name="span">How many cells the picture covers.</param>
    /// <param name="seamless">Straight view, for models that continue in the next cell.</param>
    public Sculpture(string name, float span, bool golden = false, bool seamless = false)
    {
        m_Shader = m_Material.Shader = ShaderLibrary.Load("quad_vertex", "studio", "sculpture", "sculptures/" + name);
        ShaderLibrary.Set(m_Shader, "span", span);
        ShaderLibrary.Set(m_Shader, "golden", golden ? 1f : 0f);
        ShaderLibrary.Set(m_Shader, "seamless", seamless ? 1f : 0f);
        var builder = new MeshBuilder();
        builder.Polygon([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], Vector3.UnitZ);
        m_Quad = builder.Upload();
    }

    public void Draw(float turn)
    {
        ShaderLibrary.Set(m_Shader, "turn", turn);
        Rlgl.DisableColorBlend();
        Raylib.DrawMesh(m_Quad, m_Material, Matrix4x4.Identity);
        Rlgl.EnableColorBlend();
    }

    public void Dispose()
    {
        Raylib.UnloadMesh(m_Quad);
        Raylib.UnloadShader(m_Shader);
    }
}
