using System.Diagnostics;
using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Runs a world in a window: passes on the player's input, runs the frames and draws the layers. The logical screen keeps its shape and is
/// as large as the window allows.
/// </summary>
public sealed partial class WindowHost : IDisposable
{
    // Waiting for the graphics card takes time, so the drawing time is measured only once in this many frames.
    private const int MeasuredFrames = 8;

    /// <summary>Frames a second while something loads. More would take time from the threads that load.</summary>
    private const int LoadingRate = 120;

    /// <summary>
    /// Frames a second while the window is minimised. Nothing is drawn then, but notifications must appear, and the player may start the game again
    /// or close the window.
    /// </summary>
    private const int MinimisedRate = 20;

    // The window may move to another screen, but the system is slow to report the refresh rate, so it is asked only once in this many frames.
    private const int FramesBetweenScreens = 300;

    private readonly Stage m_Stage;
    private readonly Action<SKCanvas> m_Draw;
    private readonly SoundDevice? m_Speaker;
    private readonly Stopwatch m_SinceFrame = new(), m_SinceShown = new();
    private readonly FramePacer m_Pacer = new();
    private Frame? m_Frame;
    private bool m_HasFocus = true;
    private bool m_IsPaused;

    /// <param name="cover">Returns the picture that fills the logical screen until the first frame.</param>
    public WindowHost(string title, int width = 540, int height = 960, Func<SKImage>? cover = null)
    {
        m_Stage = new Stage(width, height, title, cover);
        CoveredAt = DateTime.Now;
        if (OperatingSystem.IsWindows()) WindowsTaps.Watch();
        m_Draw = Draw;
        World = new World(new Clock(TimeProvider.System), desktop: new WindowDesktop()) { Stage = m_Stage };
        m_Speaker = SoundDevice.Open(World.Sound);
    }

    public World World { get; }
    public Stage Stage => m_Stage;

    /// <summary>The colour of the window around the logical screen.</summary>
    public SKColor Surroundings { get; set; } = SKColors.Black;

    /// <summary>When the window had opened and showed its cover.</summary>
    public DateTime CoveredAt { get; }

    /// <summary>How long the last frame took.</summary>
    public FrameTimes Times { get; private set; }

    /// <summary>Runs frames until the player or the game closes the window.</summary>
    public void Run()
    {
        while (!World.IsClosing) RunFrame();
    }

    /// <summary>Runs one frame and shows it.</summary>
    public void RunFrame()
    {
        if (Raylib.WindowShouldClose()) World.Close();
        ReadInput();
        TellState();
        FollowDisplay();

        var seconds = m_SinceFrame.IsRunning ? m_SinceFrame.Elapsed.TotalSeconds : 0;
        m_SinceFrame.Restart();
        World.Frame(m_Pacer.Even(seconds));
        if (m_IsPaused)
        {
            EndFrame();
            return;
        }

        var updated = m_SinceFrame.Elapsed;
        Raylib.BeginDrawing();
        m_Stage.WorldTime = TimeSpan.Zero;
        m_Stage.Paint(m_Stage.Screen, m_Draw);
        var isMeasured = World.Clock.FrameCount % MeasuredFrames == 0;
        if (isMeasured) m_Stage.WaitForCard();
        var drawn = m_SinceFrame.Elapsed;
        World.Display.DrawTime = isMeasured ? drawn - updated : null;
        ShowFrame();
        Times = new(updated, m_Stage.WorldTime, drawn - updated - m_Stage.WorldTime, m_SinceFrame.Elapsed - drawn);
    }

    /// <summary>Brings the window to the front, if the desktop allows that.</summary>
    public static void ComeToFront()
    {
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    /// <summary>Returns the picture that was last drawn in the window.</summary>
    public SKImage Capture() => m_Stage.Read(m_Stage.Screen);

    public void Dispose()
    {
        World.Dispose();
        m_Speaker?.Dispose();
        if (OperatingSystem.IsWindows()) WindowsNotification.RemoveIcon();
        m_Stage.Dispose();
    }

    private void Draw(SKCanvas canvas)
    {
        var scale = m_Stage.PixelsPerUnit;
        if (m_Frame == null || m_Frame.Canvas != canvas || m_Frame.PixelsPerUnit != scale) m_Frame = new Frame(canvas, m_Stage, scale);

        canvas.Clear(Surroundings);
        canvas.Save();
        canvas.Translate(Corner.X, Corner.Y);
        canvas.Scale(scale);
        canvas.ClipRect(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT));
        World.Layers.Draw(m_Frame);
        canvas.Restore();
    }

    /// <summary>The top left corner of the logical screen in the window, on a whole pixel.</summary>
    private Vector2 Corner => Vector2.Round(
        (new Vector2(m_Stage.Size.Width, m_Stage.Size.Height) - new Vector2(Canvas.WIDTH, Canvas.HEIGHT) * m_Stage.PixelsPerUnit) / 2);

    private void FollowDisplay()
    {
        if (World.Clock.FrameCount % FramesBetweenScreens == 0) World.Display.RefreshRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());
    }

    /// <summary>
    /// Does what the window library does at the end of a frame, but without the library's own F12 key, which would save
    /// screenshots to the working directory.
    /// </summary>
    private void ShowFrame()
    {
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
        EndFrame();
    }

    /// <summary>Waits until the next frame is due and fetches the player's input for it.</summary>
    private void EndFrame()
    {
        var rate = World.Display.IsLoading ? LoadingRate : m_IsPaused ? MinimisedRate : World.Display.FrameRate;
        var rest = 1.0 / rate - m_SinceShown.Elapsed.TotalSeconds;
        if (rest > 0 && rate > 0) Raylib.WaitTime(rest);
        m_SinceShown.Restart();
        Raylib.PollInputEvents();
    }

    private void TellState()
    {
        if (m_HasFocus != Raylib.IsWindowFocused()) World.TellFocus(m_HasFocus = !m_HasFocus);
        World.Device.Notifications.ShowDue(isPlayerHere: m_HasFocus);
        if (m_IsPaused != Raylib.IsWindowMinimized()) World.TellPause(m_IsPaused = !m_IsPaused);
    }
}

/// <summary>How long each part of a frame took: updating the world, drawing it in 3D, drawing the canvases, and waiting until it was shown.</summary>
public readonly record struct FrameTimes(TimeSpan Update, TimeSpan World, TimeSpan Canvas, TimeSpan Showing)
{
    /// <summary>The time that the frame spent working, without the wait until it was shown.</summary>
    public TimeSpan Work => Update + World + Canvas;
}
