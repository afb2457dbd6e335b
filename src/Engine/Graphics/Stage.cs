using System.Diagnostics;
using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The window and the one OpenGL context that the 3D world and the 2D canvas share.</summary>
public sealed class Stage : IDisposable
{
    private const uint Rgba8 = 0x8058, Texture2D = 0x0DE1;

    /// <summary>How much the graphics card may cache beyond what is on the screen: this many pictures of the window's size, within limits.</summary>
    private const int PicturesKept = 48;

    private const long LeastCache = 64 << 20, MostCache = 256 << 20;

    /// <summary>
    /// How many shader programs canvases keep. Home needs 60, and an hour of everything almost 200. Dropped programs are compiled again when needed.
    /// </summary>
    private const int ProgramsKept = 128;

    private const double SecondsToResize = 0.01;

    private readonly GRContext m_Context;
    private SKSurface m_Screen;
    private SKSurface? m_Painted;
    private long m_EnteredWorld;

    /// <param name="cover">Returns the picture that is shown as soon as the window is open.</param>
    public Stage(int width, int height, string title, Func<SKImage>? cover = null)
    {
        OpenWindow(width, height, title);
        if (cover != null) Show(cover());
        m_Context = GRContext.CreateGl(GRGlInterface.Create(), new GRContextOptions { RuntimeProgramCacheSize = ProgramsKept })
            ?? throw new SetupException("The graphics driver has no OpenGL version that the game can use. "
                + "Update the driver, or install Mesa (package libgl1-mesa-dri).");
        m_Screen = CreateScreen();
        HandBack();
    }

    /// <summary>The window's size in pixels.</summary>
    public SKSizeI Size { get; private set; }

    /// <summary>Pixels of the window for one unit of the logical screen.</summary>
    public float PixelsPerUnit => MathF.Max(MathF.Min(Size.Width / Canvas.WIDTH, Size.Height / Canvas.HEIGHT), 0.01f);

    /// <summary>How long drawing the 3D world has taken since this was last reset.</summary>
    internal TimeSpan WorldTime { get; set; }

    /// <summary>The canvas of the window. It is replaced when the window's size changes.</summary>
    public SKSurface Screen
    {
        get
        {
            var now = new SKSizeI(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            // On some desktops a minimised window has no size, and nothing can be drawn in it.
            if (now != Size && now is { Width: > 0, Height: > 0 })
            {
                m_Screen.Dispose();
                m_Context.ResetContext();
                m_Screen = CreateScreen();
                HandBack();
            }
            return m_Screen;
        }
    }

    /// <summary>Sets the program's icon on the desktop, a small square picture.</summary>
    public static void SetIcon(SKImage icon)
    {
        using var pixels = Copy(icon);
        Raylib.SetWindowIcon(Describe(pixels));
    }

    public SKSurface Offscreen(int width, int height)
    {
        m_Context.ResetContext();
        var surface = SKSurface.Create(m_Context, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (m_Painted == null) HandBack();
        return surface;
    }

    /// <summary>Draws in 2D and then restores the OpenGL state for the 3D engine.</summary>
    public void Paint(SKSurface surface, Action<SKCanvas> draw)
    {
        var outer = m_Painted;
        if (outer == null) Rlgl.DrawRenderBatchActive();
        m_Context.ResetContext();
        m_Painted = surface;
        draw(surface.Canvas);
        surface.Flush();
        m_Context.Flush();
        m_Painted = outer;
        if (outer == null) HandBack();
    }

    /// <summary>Waits until the graphics card has drawn everything so far.</summary>
    internal void WaitForCard() => m_Context.Submit(synchronous: true);

    /// <summary>Copies a surface into main memory.</summary>
    public SKImage Read(SKSurface surface)
    {
        // Not from a snapshot: until the surface changes, all its snapshots are one object, which may still be in use elsewhere.
        var area = surface.Canvas.DeviceClipBounds;
        using var pixels = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        m_Context.ResetContext();
        surface.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        HandBack();
        return SKImage.FromBitmap(pixels);
    }

    public void Dispose()
    {
        m_Screen.Dispose();
        m_Context.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>Returns a 3D render texture as an image for canvases, without a copy. It is valid as long as the texture exists.</summary>
    internal SKImage Wrap(RenderTexture2D texture)
    {
        using var backend = new GRBackendTexture(texture.Texture.Width, texture.Texture.Height, false,
            new GRGlTextureInfo(Texture2D, texture.Texture.Id, Rgba8));
        m_Context.ResetContext();
        var image = SKImage.FromTexture(m_Context, backend, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        if (m_Painted == null) HandBack();
        return image;
    }

    /// <summary>Begins to draw the 3D world into a texture, as seen in a view. If a canvas is being painted, that is interrupted.</summary>
    internal void EnterWorld(RenderTexture2D target, View view, Color ground)
    {
        m_EnteredWorld = Stopwatch.GetTimestamp();
        if (m_Painted != null)
        {
            m_Painted.Flush();
            m_Context.Flush();
            HandBack();
        }
        Raylib.BeginTextureMode(target);
        // The last material of the pass before may have been invisible, and then nothing would be cleared.
        Rlgl.ColorMask(true, true, true, true);
        Raylib.ClearBackground(ground);
        Rlgl.SetMatrixModelView(Matrix4x4.Transpose(view.ToEye));
        Rlgl.SetMatrixProjection(Matrix4x4.Transpose(view.Lens(target.Texture.Width / (float)target.Texture.Height)));
        Rlgl.EnableDepthTest();
        Shader.Eye = view.Eye;
    }

    internal void LeaveWorld()
    {
        Rlgl.DisableDepthTest();
        Raylib.EndTextureMode();
        if (m_Painted != null) m_Context.ResetContext();
        WorldTime += Stopwatch.GetElapsedTime(m_EnteredWorld);
    }

    /// <summary>
    /// Shows a picture of the logical screen in the window. The window library draws it, because canvases need much longer for their first strokes.
    /// </summary>
    private static void Show(SKImage picture)
    {
        using var pixels = Copy(picture);
        var texture = Raylib.LoadTextureFromImage(Describe(pixels));
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        var window = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var size = new Vector2(Canvas.WIDTH, Canvas.HEIGHT) * MathF.Min(window.X / Canvas.WIDTH, window.Y / Canvas.HEIGHT);
        Raylib.ClearBackground(Color.Black);
        Raylib.DrawTexturePro(texture, new(0, 0, texture.Width, texture.Height), new((window - size) / 2, size), Vector2.Zero, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
        Raylib.UnloadTexture(texture);
    }

    private static SKBitmap Copy(SKImage picture)
    {
        var pixels = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        picture.ReadPixels(pixels.Info, pixels.GetPixels());
        return pixels;
    }

    private static unsafe Image Describe(SKBitmap pixels) => new()
    {
        Data = (void*)pixels.GetPixels(),
        Width = pixels.Width,
        Height = pixels.Height,
        Mipmaps = 1,
        Format = PixelFormat.UncompressedR8G8B8A8,
    };

    private static void OpenWindow(int width, int height, string title)
    {
        using var display = OperatingSystem.IsLinux() ? new LinuxDisplay() : null;
        GraphicsLog.Open();
        // Without the last flag, the library stops the program while the window is minimised.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        GraphicsLog.IsOpeningWindow = true;
        Raylib.InitWindow(width, height, title);
        GraphicsLog.IsOpeningWindow = false;
        Raylib.SetExitKey(KeyboardKey.Null);
        FitToMonitor(width, height);
    }

    /// <summary>Shrinks a window that is higher than the monitor, and leaves room for the desktop's bars.</summary>
    private static void FitToMonitor(int width, int height)
    {
        var monitor = Raylib.GetCurrentMonitor();
        var room = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        if (room.Y <= 0 || height <= room.Y) return;
        var size = new Vector2(width, height) * (0.9f * room.Y / height);
        var corner = Raylib.GetMonitorPosition(monitor) + (room - size) / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        // The new size is only known once the window system has confirmed it, and the graphics card follows with the next frame.
        Raylib.WaitTime(SecondsToResize);
        Raylib.PollInputEvents();
        Raylib.ClearBackground(Color.Black);
        Raylib.SwapScreenBuffer();
    }

    private SKSurface CreateScreen()
    {
        Size = new SKSizeI(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        m_Context.SetResourceCacheLimit(Math.Clamp(PicturesKept * 4L * Size.Width * Size.Height, LeastCache, MostCache));
        using var target = new GRBackendRenderTarget(Size.Width, Size.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(m_Context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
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
}
