using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture that 3D passes draw into. The canvas shows it as an image, without a copy.</summary>
public sealed class RenderTexture(Stage stage, int width, int height) : IDisposable
{
    /// <summary>Pixels to draw for every pixel that is shown, in one direction, so that edges become smooth.</summary>
    public const int OVERSAMPLING = 2;

    private RenderTexture2D m_Target = Raylib.LoadRenderTexture(width, height);
    private SKImage? m_Image;

    public int Width => m_Target.Texture.Width;
    public int Height => m_Target.Texture.Height;

    /// <summary>What was drawn last; valid until the size changes.</summary>
    public SKImage Image => m_Image ??= stage.Wrap(m_Target);

    internal uint TextureId => m_Target.Texture.Id;

    /// <summary>Gives it another size, which empties it. Nothing happens when it has that size already.</summary>
    public void Resize(int width, int height)
    {
        if (width == Width && height == Height) return;
        Release();
        m_Target = Raylib.LoadRenderTexture(width, height);
    }

    /// <summary>Begins a picture of the 3D world. Meshes drawn until <see cref="End"/> land in it.</summary>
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
