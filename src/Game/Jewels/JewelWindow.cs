using System.Numerics;
using SkiaSharp;

namespace Starveil.Jewels;

/// <summary>A window into the 3D world: draws jewels into a texture of twice the size that the interface shows as an image.</summary>
public sealed class JewelWindow(Stage stage, JewelRenderer renderer, int width, int height) : IDisposable
{
    private readonly RenderTexture m_Texture = new(stage, width * RenderTexture.OVERSAMPLING, height * RenderTexture.OVERSAMPLING);

    public SKImage Render(View from, params (JewelModel Jewel, Matrix4x4 Pose)[] scene) => Render(from, true, scene);

    /// <summary>Shadows stay valid as long as nothing moves, so a second view of the same scene need not cast them again.</summary>
    public SKImage Render(View from, bool shadows, params (JewelModel Jewel, Matrix4x4 Pose)[] scene)
    {
        if (shadows) renderer.CastShadows(from.Target, MathF.Max(from.Size, 1) * 1.8f, () => Made(scene));
        m_Texture.Begin(from);
        Made(scene);
        if (scene.Any(s => s.Jewel.Parts.Any(IsDreamt))) Dream(scene);
        m_Texture.End();
        return m_Texture.Image;
    }

    public void Dispose() => m_Texture.Dispose();

    private void Made((JewelModel Jewel, Matrix4x4 Pose)[] scene)
    {
        foreach (var (jewel, pose) in scene)
            foreach (var part in jewel.Parts.Where(p => p.Showing == Showing.MADE)) Draw(part, part.Grown, part.Pose * pose);
    }

    /// <summary>Depth first, colour second: of a dream only the nearest surface shows.</summary>
    private void Dream((JewelModel Jewel, Matrix4x4 Pose)[] scene)
    {
        foreach (var onlyDepth in new[] { true, false })
        {
            renderer.SetDream(0.85f, onlyDepth);
            foreach (var (jewel, pose) in scene)
                foreach (var part in jewel.Parts.Where(IsDreamt)) Draw(part, 1, part.Pose * pose);
        }
        renderer.SetDream(0);
    }

    private static bool IsDreamt(JewelPart part) => part.Showing == Showing.DREAM || part.Showing == Showing.MADE && part.Grown < 1;

    private void Draw(JewelPart part, float grown, Matrix4x4 pose)
    {
        var look = part.Look;
        if (part.Solid is { } mesh)
        {
            var finish = look.Substance switch { Substance.PEARLS => Finish.PEARL, Substance.CLOTH => Finish.CLOTH, _ => Finish.METAL };
            renderer.Solid(mesh, finish, look.Tint, look.Depth, pose, grown);
        }
        foreach (var stones in part.Stones)
        {
            Matrix4x4[] places = [.. Arrived(stones.Places, grown).Select(place => place * pose)];
            renderer.Stones(stones.Cut, new(look.Tint, look.Bend, look.Fire, Body: 0.12f, Bounces: 4), places);
        }
    }

    /// <summary>Stones come one after another, each from a little in front of its setting.</summary>
    private static IEnumerable<Matrix4x4> Arrived(Matrix4x4[] places, float grown)
    {
        const float together = 3, height = 0.5f;
        for (var i = 0; i < places.Length; i++)
        {
            var way = 1 - Math.Clamp((grown * (places.Length - 1 + together) - i) / together, 0, 1);
            var face = Vector3.Normalize(new(places[i].M31, places[i].M32, places[i].M33));
            if (way < 1) yield return places[i] * Matrix4x4.CreateTranslation(face * height * way * way);
        }
    }
}
