using System.Numerics;
using SkiaSharp;

namespace Starveil.Jewels;

/// <summary>A window into the 3D world: draws jewels into a texture that the interface shows as an image.</summary>
/// <param name="width">In pixels as they are shown; unless told otherwise, there are twice as many in the texture.</param>
public sealed class JewelWindow(Stage stage, int width, int height) : IDisposable
{
    /// <summary>So many are in the air at a time.</summary>
    private const float StonesTogether = 3;

    private readonly JewelRenderer m_Renderer = JewelRenderer.Of(stage);
    private readonly RenderTexture m_Texture = new(stage, width * RenderTexture.OVERSAMPLING, height * RenderTexture.OVERSAMPLING);
    private Matrix4x4[] m_Places = new Matrix4x4[64];

    /// <summary>How often light is followed from facet to facet inside a stone. Fewer are faster and enough for what moves.</summary>
    public int Bounces { get; set; } = 4;

    /// <summary>Colours that polished metal picks up from the room.</summary>
    public (Vector3 Above, Vector3 Below) Surroundings { get; set; } = JewelRenderer.Salon;

    /// <summary>Pixels of the texture. What was rendered before is lost when it changes.</summary>
    public void Resize(int width, int height) => m_Texture.Resize(width, height);

    public SKImage Render(View from, params ReadOnlySpan<(JewelModel Jewel, Matrix4x4 Pose)> scene) => Render(from, true, scene);

    /// <summary>Shadows stay valid as long as nothing moves, so a second view of the same scene need not cast them again.</summary>
    public SKImage Render(View from, bool shadows, params ReadOnlySpan<(JewelModel Jewel, Matrix4x4 Pose)> scene)
    {
        m_Renderer.SetRoom(Surroundings.Above, Surroundings.Below);
        if (shadows)
        {
            m_Renderer.BeginShadows(from.Target, MathF.Max(from.Size, 1) * 1.8f);
            Made(scene);
            m_Renderer.EndShadows();
        }
        m_Texture.Begin(from);
        Made(scene);
        Dream(scene);
        m_Texture.End();
        return m_Texture.Image;
    }

    public void Dispose() => m_Texture.Dispose();

    private static bool IsDreamt(JewelPart part) => part.Showing == Showing.DREAM || part.Showing == Showing.MADE && part.Grown < 1;

    private static bool HoldsDreams(ReadOnlySpan<(JewelModel Jewel, Matrix4x4 Pose)> scene)
    {
        foreach (var (jewel, _) in scene)
            foreach (var part in jewel.Parts)
                if (IsDreamt(part)) return true;
        return false;
    }

    private void Made(ReadOnlySpan<(JewelModel Jewel, Matrix4x4 Pose)> scene)
    {
        foreach (var (jewel, pose) in scene)
            foreach (var part in jewel.Parts)
                if (part.Showing == Showing.MADE) Draw(part, part.Grown, pose);
    }

    /// <summary>Depth first, colour second: of a dream only the nearest surface shows.</summary>
    private void Dream(ReadOnlySpan<(JewelModel Jewel, Matrix4x4 Pose)> scene)
    {
        if (!HoldsDreams(scene)) return;
        foreach (var onlyDepth in (ReadOnlySpan<bool>)[true, false])
        {
            m_Renderer.SetDream(0.85f, onlyDepth);
            foreach (var (jewel, pose) in scene)
                foreach (var part in jewel.Parts)
                    if (IsDreamt(part)) Draw(part, 1, pose);
        }
        m_Renderer.SetDream(0);
    }

    private void Draw(JewelPart part, float grown, Matrix4x4 pose)
    {
        var look = part.Look;
        if (part.Solid is { } mesh)
        {
            var finish = look.Substance switch { Substance.PEARLS => Finish.PEARL, Substance.CLOTH => Finish.CLOTH, _ => Finish.METAL };
            m_Renderer.Solid(mesh, finish, look.Tint, look.Depth, pose, grown);
        }
        foreach (var stones in part.Stones)
        {
            if (m_Places.Length < stones.Places.Length) m_Places = new Matrix4x4[stones.Places.Length];
            var count = Arrive(stones.Places, grown, pose);
            m_Renderer.Stones(stones.Cut, new(look.Tint, look.Bend, look.Fire, Body: 0.12f, Bounces: Bounces), m_Places.AsSpan(0, count));
        }
    }

    /// <summary>How much of a part is grown when one of its stones comes to rest.</summary>
    public static float LandingOf(int stone, int count) => (stone + StonesTogether) / (count - 1 + StonesTogether);

    /// <summary>Stones come one after another, each from a little in front of its setting. Returns how many are on their way or there.</summary>
    private int Arrive(Matrix4x4[] places, float grown, in Matrix4x4 pose)
    {
        const float height = 0.5f;
        var count = 0;
        for (var i = 0; i < places.Length; i++)
        {
            var way = Math.Clamp((LandingOf(i, places.Length) - grown) * (places.Length - 1 + StonesTogether) / StonesTogether, 0, 1);
            if (way >= 1) continue;
            var face = Vector3.Normalize(new(places[i].M31, places[i].M32, places[i].M33));
            m_Places[count++] = places[i] * Matrix4x4.CreateTranslation(face * height * way * way) * pose;
        }
        return count;
    }
}
