using System.Numerics;
using System.Runtime.CompilerServices;

namespace Starveil.Jewels;

public enum Finish { METAL = 0, PEARL = 1, CLOTH = 2 }

/// <summary>How a stone looks: colour, refraction, colour split, and how much of the plain colour is mixed into the traced light.</summary>
public readonly record struct StoneLook(Vector3 Tint, float Bend = 1.75f, float Fire = 0.03f, float Body = 0.15f, float EdgeWidth = 0,
    int Bounces = 5);

/// <summary>Draws stones, metal, pearls and cloth with the shared light. Call while a render texture is being drawn.</summary>
public sealed class JewelRenderer
{
    /// <summary>What metal reflects of the salon, the room of most screens.</summary>
    public static readonly (Vector3 Above, Vector3 Below) Salon = (new(1.02f, 0.97f, 0.97f), new(1.0f, 0.7f, 0.9f));

    private static readonly ConditionalWeakTable<Stage, JewelRenderer> Shared = [];

    private readonly Dictionary<GemCut, Mesh> m_Cuts = [];
    private readonly Material m_Gem = new(new Shader("gem_vertex", "studio", "gem")), m_GemShadow = new(new Shader("gem_vertex", "shadow"));
    private readonly Material m_Metal = new(new Shader("mesh_vertex", "studio", "metal")),
        m_MetalShadow = new(new Shader("mesh_vertex", "shadow"));
    private readonly ShadowMap m_Shadows;
    private bool m_IsCasting;

    public JewelRenderer(Stage stage)
    {
        m_Shadows = new ShadowMap(stage);
        SetRoom(Salon.Above, Salon.Below);
    }

    /// <summary>The one that all views of jewels share, because its shaders take a while to compile.</summary>
    public static JewelRenderer Of(Stage stage) => Shared.GetValue(stage, stage => new JewelRenderer(stage));

    public void SetRoom(Vector3 above, Vector3 below) => m_Metal.Set("above", above).Set("below", below);

    /// <summary>What is drawn until <see cref="EndShadows"/> throws shadows on whatever is drawn afterwards. Not inside a render texture.</summary>
    public void BeginShadows(Vector3 centre, float radius)
    {
        m_IsCasting = true;
        m_Shadows.Begin(centre, radius);
    }

    public void EndShadows()
    {
        m_Shadows.End();
        m_IsCasting = false;
        m_Shadows.FallOn(m_Metal);
    }

    /// <summary>0 draws things as they are, above 0 as see-through dreams of themselves.</summary>
    public void SetDream(float visible, bool onlyDepth = false)
    {
        foreach (var material in (ReadOnlySpan<Material>)[m_Gem, m_Metal])
        {
            material.Set("dream", visible);
            material.Blending = visible > 0 ? Blending.PREMULTIPLIED : Blending.ALPHA;
            material.IsVisible = !onlyDepth;
        }
    }

    /// <summary>Equal stones, drawn in one call.</summary>
    public void Stones(GemCut cut, StoneLook look, ReadOnlySpan<Matrix4x4> places)
    {
        if (!m_Cuts.TryGetValue(cut, out var mesh)) m_Cuts[cut] = mesh = cut.BuildMesh();
        m_Gem.Set("planes", cut.Planes).Set("planeCount", cut.Planes.Length).Set("bounces", look.Bounces).Set("tint", look.Tint)
            .Set("bend", look.Bend).Set("fire", look.Fire).Set("body", look.Body).Set("edgeWidth", look.EdgeWidth);
        mesh.Draw(m_IsCasting ? m_GemShadow : m_Gem, places);
    }

    /// <param name="share">How much of the mesh, from its beginning.</param>
    public void Solid(Mesh mesh, Finish finish, Vector3 tint, float depth, Matrix4x4 place, float share = 1)
    {
        m_Metal.Set("kind", (int)finish).Set("tint", tint).Set("depth", depth);
        mesh.Draw(m_IsCasting ? m_MetalShadow : m_Metal, place, share);
    }
}
