using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>One distance-field model of content/shaders/sculptures, drawn over the whole current render texture.</summary>
public sealed class Sculpture : IDisposable
{
    private readonly Material m_Material;
    private readonly Mesh m_Quad;

    /// <param name="span">How many cells the picture covers.</param>
    /// <param name="seamless">Whether to look at the model from straight ahead, for models that continue in the next cell.</param>
    public Sculpture(string name, float span, bool golden = false, bool seamless = false)
    {
        m_Material = new Material(new Shader("quad_vertex", "studio", "sculpture", "sculptures/" + name)) { Blending = Blending.OPAQUE };
        m_Material.Set("span", span).Set("golden", golden ? 1f : 0f).Set("seamless", seamless ? 1f : 0f);
        var builder = new MeshBuilder();
        builder.Polygon([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], Vector3.UnitZ);
        m_Quad = builder.Upload();
    }

    public void Draw(float turn)
    {
        m_Material.Set("turn", turn);
        m_Quad.Draw(m_Material, Matrix4x4.Identity);
    }

    public void Dispose()
    {
        m_Quad.Dispose();
        m_Material.Shader.Dispose();
    }
}
