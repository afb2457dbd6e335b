using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The window and the one OpenGL context shared by the 3D engine and the 2D canvas.</summary>
public sealed class Stage : IDisposable
{
    private const uint Rgba8 = 0x8058, Texture2D = 0x0DE1;
    private readonly GRContext m_Context;

    public Stage(int width, int height, string title)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(width, height, title);
        m_Context = GRContext.CreateGl(GRGlInterface.Create());
        var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        Screen = SKSurface.Create(m_Context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        HandBack();
    }

    /// <summary>The canvas of the window.</summary>
    public SKSurface Screen { get; }

    public SKSurface Offscreen(int width, int height)
    {
        m_Context.ResetContext();
        var surface = SKSurface.Create(m_Context, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        HandBack();
        return surface;
    }

    /// <summary>Draws 2D and hands the OpenGL state back to the 3D engine.</summary>
    public void Paint(SKSurface surface, Action<SKCanvas> draw)
    {
        Rlgl.DrawRenderBatchActive();
        m_Context.ResetContext();
        draw(surface.Canvas);
        surface.Flush();
        m_Context.Flush();
        HandBack();
    }

    /// <summary>Puts the OpenGL state back to what the 3D engine expects.</summary>
    private static void HandBack()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableScissorTest();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Additive);      // a change of mode forces the blend function to be set again
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Copies a surface into ordinary memory.</summary>
    public SKImage Read(SKSurface surface)
    {
        m_Context.ResetContext();
        using var image = surface.Snapshot();
        var copy = image.ToRasterImage(true);
        HandBack();
        return copy;
    }

    /// <summary>A 3D render texture as an image for the canvas; valid while the texture lives. Not to be called while painting.</summary>
    public SKImage Wrap(RenderTexture2D texture)
    {
        using var backend = new GRBackendTexture(texture.Texture.Width, texture.Texture.Height, false, new GRGlTextureInfo(Texture2D, texture.Texture.Id, Rgba8));
        m_Context.ResetContext();
        var image = SKImage.FromTexture(m_Context, backend, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        HandBack();
        return image;
    }

    /// <summary>Moves a picture into the memory of the graphics card, where it is drawn without being looked at again.</summary>
    public SKImage Upload(SKImage image)
    {
        m_Context.ResetContext();
        var texture = image.ToTextureImage(m_Context, mipmapped: false);
        HandBack();
        return texture;
    }

    public void Dispose()
    {
        Screen.Dispose();
        m_Context.Dispose();
        Raylib.CloseWindow();
    }
}
