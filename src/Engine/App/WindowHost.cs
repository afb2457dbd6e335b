using System.Diagnostics;
using Raylib_cs;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Drives a world in a window: hands over what the player does, runs the frames and draws the layers. The logical screen fills the window
/// as far as its shape allows.
/// </summary>
public sealed partial class WindowHost : IDisposable
{
    // Waiting for the graphics card costs a little, so it is measured in one frame out of these.
    private const int MeasuredFrames = 8;

    // The window may move to another screen, but asking for its rate takes the system a while.
    private const int FramesBetweenScreens = 300;

    private readonly Stage m_Stage;
    private readonly Action<SKCanvas> m_Draw;
    private readonly SoundDevice? m_Speaker;
    private readonly Stopwatch m_SinceFrame = new(), m_SinceShown = new();
    private readonly FramePacer m_Pacer = new();
    private Frame? m_Frame;
    private bool m_HasFocus = true;
    private bool m_IsPaused;

    public WindowHost(string title, int width = 540, int height = 960)
    {
        m_Stage = new Stage(width, height, title);
        m_Draw = Draw;
        World = new World(new Clock(TimeProvider.System), desktop: new WindowDesktop()) { Stage = m_Stage };
        m_Speaker = SoundDevice.Open(World.Sound);
    }

    public World World { get; }
    public Stage Stage => m_Stage;

    /// <summary>What fills the window beside the logical screen.</summary>
    public SKColor Surroundings { get; set; } = SKColors.Black;

    /// <summary>What the last frame took.</summary>
    public FrameTimes Times { get; private set; }

    /// <summary>Runs until the player closes the window or the program does.</summary>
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

    /// <summary>Brings the window before all others, as far as the desktop allows it.</summary>
    public static void ComeToFront()
    {
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    /// <summary>The picture in the window, as it was last drawn.</summary>
    public SKImage Capture() => m_Stage.Read(m_Stage.Screen);

    public void Dispose()
    {
        World.Dispose();
        m_Speaker?.Dispose();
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

    /// <summary>Where the logical screen begins in the window, in pixels.</summary>
    private Vector2 Corner =>
        (new Vector2(m_Stage.Size.Width, m_Stage.Size.Height) - new Vector2(Canvas.WIDTH, Canvas.HEIGHT) * m_Stage.PixelsPerUnit) / 2;

    private void FollowDisplay()
    {
        if (World.Clock.FrameCount % FramesBetweenScreens == 0) World.Display.RefreshRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());
    }

    /// <summary>
    /// Does what ends a frame in the window library, except that the library has a key of its own there: F12 would write pictures into the folder
    /// that the program was started in.
    /// </summary>
    private void ShowFrame()
    {
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
        var rest = 1.0 / World.Display.FrameRate - m_SinceShown.Elapsed.TotalSeconds;
        if (rest > 0 && World.Display.FrameRate > 0) Raylib.WaitTime(rest);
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

/// <summary>
/// The parts of a frame: moving the world on, drawing what is solid, drawing the canvas with everything flat, and waiting until the graphics
/// card has shown it.
/// </summary>
public readonly record struct FrameTimes(TimeSpan Update, TimeSpan World, TimeSpan Canvas, TimeSpan Showing)
{
    /// <summary>All but the waiting.</summary>
    public TimeSpan Work => Update + World + Canvas;
}
