namespace Starveil.Engine;

/// <summary>
/// Runs a world without a window, for tests: the frames are the same, but the clock advances only on request. Faults that a window would only
/// report are thrown, unless there is a listener on <see cref="World.Faults"/>.
/// </summary>
public sealed partial class HeadlessHost : IDisposable
{
    private const double FrameTime = 1.0 / 60;

    private Exception? m_Fault;

    public HeadlessHost(int seed = 1)
    {
        Clock = new Clock(new DateTimeOffset(2025, 1, 1, 12, 0, 0, TimeSpan.Zero));
        World = new World(Clock, seed, Desktop);
        World.Faults.Fallback = (message, cause) => m_Fault ??= new InvalidOperationException(message, cause);
    }

    public Clock Clock { get; }
    public SilentDesktop Desktop { get; } = new();
    public World World { get; }
    public SceneObject Root => World.Root;

    /// <summary>Runs a number of frames, by default of a sixtieth of a second each.</summary>
    public void RunFrames(int count = 1, double seconds = FrameTime)
    {
        for (var i = 0; i < count; i++)
        {
            World.Frame(seconds);
            ThrowFault();
        }
    }

    /// <summary>Runs as many frames as fit into this time.</summary>
    public void Advance(double seconds) => RunFrames((int)Math.Round(seconds / FrameTime));

    /// <summary>Runs frames until a condition is true; throws if that takes longer than the given time.</summary>
    public void RunUntil(Func<bool> condition, double atMostSeconds = 30)
    {
        for (var left = atMostSeconds; !condition(); left -= FrameTime)
        {
            if (left < 0) throw new TimeoutException($"The condition was not met within {atMostSeconds} seconds.");
            RunFrames();
        }
    }

    public void Dispose() => World.Dispose();

    private void ThrowFault()
    {
        var fault = m_Fault;
        m_Fault = null;
        if (fault != null) throw fault;
    }
}
