using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>An image that 3D passes draw into. Canvases show it without a copy.</summary>
public sealed class RenderTexture(Stage stage, int width, int height) : IDisposable
{
    /// <summary>How many pixels are drawn per pixel shown, along each axis, so that edges are smooth.</summary>
    public const int OVERSAMPLING = 2;

    private RenderTexture2D m_Target = Raylib.LoadRenderTexture(width, height);
    private SKImage? m_Image;

    public int Width => m_Target.Texture.Width;
    public int Height => m_Target.Texture.Height;

    /// <summary>What was drawn last; valid until the size changes.</summary>
    public SKImage Image => m_Image ??= stage.Wrap(m_Target);

    internal uint TextureId => m_Target.Texture.Id;

    /// <summary>Changes the size, which clears the texture. Does nothing if it already has that size.</summary>
    public void Resize(int width, int height)
    {
        if (width == Width && height == Height) return;
        Release();
        m_Target = Raylib.LoadRenderTexture(width, height);
    }

    /// <summary>Begins to draw the 3D world. Meshes are drawn into this texture until <see cref="End"/>.</summary>
    public void Begin(View view, SKColor ground = default) =>
        stage.EnterWorld(m_Target, view, new Color(ground.Red, ground.Green, ground.Blue, ground.Alpha));

    public void End() => stage.LeaveWorld();

    public void Dispose() => Release();

    private void Release()
    {
        m_Image?.Dispose();
        m_Image = null;
        Raylib.UnloadRenderTexture(m_Target);
    }
}
