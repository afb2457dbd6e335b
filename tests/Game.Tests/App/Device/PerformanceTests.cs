/*
 * Checks how the performance manager chooses the frame rate and the resolution scale from the
 * timing of simulated frames. Run feeds it frames of a given length and drawing time, and the
 * tests read Display.FrameRate and the scale changes collected in m_Scales. The constructor
 * releases the input block, because the manager changes neither value while the player cannot
 * play.
 */
using Starveil.Menus;

namespace Starveil.Game.Tests.App.Device;

public sealed class PerformanceTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly PerformanceManager m_Performance = new();
    private readonly List<float> m_Scales = [];

    public PerformanceTests()
    {
        m_Performance.OnResolutionScaleChanged += m_Scales.Add;
        m_App.Managers.Owner.AddComponent(m_Performance);
        GameUtils.BlockInput(false);
        m_App.Host.RunFrames();
        // Drops changes from the first frames, so that m_Scales holds only what a test causes.
        m_Scales.Clear();
    }

    private Display Display => m_App.Host.World.Display;

    public void Dispose() => m_App.Dispose();

    [Theory]
    [InlineData(60, 60)]
    [InlineData(50, 50)]
    [InlineData(144, 60)]
    [InlineData(30, 60)]
    [InlineData(0, 60)]
    public void TheFrameRateAdaptsToTheRenderingTime(int refreshRate, int expected)
    {
        Display.RefreshRate = refreshRate;
        Assert.Equal(30, Display.FrameRate);
        m_App.Host.Advance(10);
        Assert.Equal(30, Display.FrameRate);

        // A frame at 60 per second has about 16.7 ms. Drawing in 5 ms raises the rate, 12 ms keeps
        // it, and 20 ms no longer fits and brings it back to 30. A display of 144 Hz is capped at
        // 60, and 30 or 0 Hz count as 60.
        Run(seconds: 10, drawing: 5);
        Assert.Equal(expected, Display.FrameRate);
        Run(seconds: 10, drawing: 12);
        Assert.Equal(expected, Display.FrameRate);
        Run(seconds: 10, drawing: 20);
        Assert.Equal(30, Display.FrameRate);
    }

    [Fact]
    public void TheResolutionDropsWhileFramesAreLateAndRecovers()
    {
        // From 1 down to the floor of 0.5 takes ten steps of 0.05. The list keeps them in order,
        // so a skipped or repeated step fails.
        Run(seconds: 60, drawing: 12, framesPerSecond: 20);
        Assert.Equal([0.95f, 0.9f, 0.85f, 0.8f, 0.75f, 0.7f, 0.65f, 0.6f, 0.55f, 0.5f], m_Scales);
        m_Scales.Clear();
        Run(seconds: 120, drawing: 12, framesPerSecond: 30);
        Assert.Equal([0.55f, 0.6f, 0.65f, 0.7f, 0.75f, 0.8f, 0.85f, 0.9f, 0.95f, 1], m_Scales);
        Assert.Equal(1, m_Performance.CurrentResolutionScale);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(50)]
    [InlineData(40)]
    public void TheResolutionRecoversFromAHitchAtEveryRefreshRate(int refreshRate)
    {
        Display.RefreshRate = refreshRate;
        Run(seconds: 10, drawing: 5, refreshRate);
        // Two seconds of late frames cost a single step, which the normal frames then win back.
        Run(seconds: 2, drawing: 5, framesPerSecond: 15);
        Run(seconds: 20, drawing: 5, refreshRate);
        Assert.Equal([0.95f, 1], m_Scales);
    }

    [Fact]
    public void ALevelStartsWithTheFullResolution()
    {
        m_App.StartWithSave(player => player.m_Level = 6);
        Run(seconds: 10, drawing: 12, framesPerSecond: 20);
        // The scale must have dropped first, or the last check would prove nothing.
        Assert.InRange(m_Performance.CurrentResolutionScale, 0.5f, 0.9f);
        GameMenusManager.Instance.StartLevel();
        m_App.WaitFor(() => GameMenusManager.Instance.IsInGameplay);
        Assert.Equal(1, m_Performance.CurrentResolutionScale);
    }

    [Fact]
    public void FrameRateAndResolutionStayWhileThePlayerCannotPlay()
    {
        GameUtils.BlockInput(true);
        Run(seconds: 20, drawing: 5, framesPerSecond: 20);
        GameUtils.BlockInput(false);
        // Input is free again here, so the lost focus alone has to stop the manager.
        m_App.Host.World.TellFocus(false);
        Run(seconds: 20, drawing: 5, framesPerSecond: 20);
        Assert.Equal((30, 0), (Display.FrameRate, m_Scales.Count));
    }

    private void Run(double seconds, double drawing, int framesPerSecond = 60)
    {
        for (var frame = 0; frame < seconds * framesPerSecond; frame++)
        {
            // Only every eighth frame carries a drawing time: 10 seconds at 60 frames give 600
            // frames with 75 measurements.
            Display.DrawTime = frame % 8 == 0 ? TimeSpan.FromMilliseconds(drawing) : null;
            m_App.Host.World.Frame(1.0 / framesPerSecond);
        }
    }
}
