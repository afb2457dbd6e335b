namespace Starveil.App;

/// <summary>
/// Adapts the cost of rendering to the device while the screen is settled: 30 or 60 frames a second, depending on how long drawing takes, and a
/// coarser or finer 3D world, depending on the frame rate that is really reached.
/// </summary>
public sealed class PerformanceManager : Singleton<PerformanceManager>
{
    /// <param name="Target">Frames a second to aim at.</param>
    /// <param name="Demotion">Below this frame rate, the 3D world becomes coarser.</param>
    /// <param name="Promotion">Above this frame rate, the 3D world becomes finer again.</param>
    private sealed record Profile(int Target, int Demotion, int Promotion);

    private static readonly Profile Low = new(30, 25, 28), High = new(60, 45, 55);

    // Milliseconds. Drawing that would be fast enough for 120 frames a second earns 60; drawing that is too slow for 60 falls back to 30.
    private const double EarnsHigh = 1000.0 / 120, LosesHigh = 1000.0 / 60;

    private const float SmallestScale = 0.5f, ScaleStep = 0.05f;

    // Seconds.
    private const float MeasuringWindow = 0.5f, TimeToChangeProfile = 1, TimeToPromote = 5, TimeToDemote = 0.75f, Cooldown = 1;

    private Profile m_Profile = Low;
    private bool m_HasFocus = true;

    // The current measuring window.
    private int m_FrameCount;
    private float m_MeasureTime;
    private int m_DrawCount;
    private double m_DrawSum;

    private double? m_AverageDrawTime;
    private float m_ProfileTimer;
    private float m_PromoteTimer;
    private float m_DemoteTimer;
    private float m_Cooldown;

    /// <summary>Raised with the new scale.</summary>
    public event Action<float>? OnResolutionScaleChanged;

    /// <summary>The frame rate, averaged over the last half second.</summary>
    public float CurrentSmoothedFps { get; private set; }

    /// <summary>The resolution of the 3D world, where 1 is the full one.</summary>
    public float CurrentResolutionScale { get; private set; } = 1;

    // Input is off while something loads or changes.
    private bool ShouldAdapt => m_HasFocus && !GameUtils.IsInputDisabled();

    public int GetCurrentTargetFramerate() => m_Profile.Target;

    /// <summary>Whether drawing times are available, for the developers' display.</summary>
    public string FrameTimmingsEnabled() => m_AverageDrawTime == null ? "Unsupported" : "Supported";

    /// <summary>Raises the event with the present scale, for effects that have just been created.</summary>
    public void TriggerResolutionChangeUpdate() => OnResolutionScaleChanged?.Invoke(CurrentResolutionScale);

    public void ResetQuality() => SetResolutionScale(1);

    protected override void OnStart()
    {
        SwitchTo(Low);
        ResetQuality();
    }

    protected override void OnAppFocus(bool hasFocus) => m_HasFocus = hasFocus;

    protected override void OnUpdate()
    {
        if (!ShouldAdapt) return;
        Measure();
        AdaptFrameRate();
        AdaptResolutionScale();
    }

    private void Measure()
    {
        m_FrameCount++;
        m_MeasureTime += World.Clock.RealDeltaTime;
        if (World.Display.DrawTime is { } time)
        {
            m_DrawCount++;
            m_DrawSum += time.TotalMilliseconds;
        }
        if (m_MeasureTime < MeasuringWindow) return;

        CurrentSmoothedFps = m_FrameCount / m_MeasureTime;
        if (m_DrawCount > 0) m_AverageDrawTime = m_DrawSum / m_DrawCount;
        (m_FrameCount, m_MeasureTime, m_DrawCount, m_DrawSum) = (0, 0, 0, 0);
    }

    private void AdaptFrameRate()
    {
        if (m_Cooldown > 0) return;
        var wantsChange = m_Profile == Low ? m_AverageDrawTime < EarnsHigh : m_AverageDrawTime > LosesHigh;
        m_ProfileTimer = wantsChange ? m_ProfileTimer + World.Clock.RealDeltaTime : 0;
        if (m_ProfileTimer >= TimeToChangeProfile) SwitchTo(m_Profile == Low ? High : Low);
    }

    private void AdaptResolutionScale()
    {
        var seconds = World.Clock.DeltaTime;
        if (m_Cooldown > 0)
        {
            m_Cooldown -= seconds;
            return;
        }
        if (CurrentSmoothedFps <= 0) return;

        // A slow screen shows fewer frames than the profile aims at, however fast the device is.
        var rate = CurrentSmoothedFps * m_Profile.Target / World.Display.FrameRate;
        m_DemoteTimer = rate < m_Profile.Demotion ? m_DemoteTimer + seconds : 0;
        m_PromoteTimer = rate > m_Profile.Promotion ? m_PromoteTimer + seconds : 0;
        if (m_DemoteTimer >= TimeToDemote) ChangeScale(-ScaleStep);
        else if (m_PromoteTimer >= TimeToPromote) ChangeScale(ScaleStep);
    }

    private void ChangeScale(float step)
    {
        m_PromoteTimer = m_DemoteTimer = 0;
        // Rounded, so that steps down and up again give the same values.
        var scale = MathF.Round(Math.Clamp(CurrentResolutionScale + step, SmallestScale, 1), 2);
        if (scale == CurrentResolutionScale) return;
        SetResolutionScale(scale);
        m_Cooldown = Cooldown;
    }

    private void SetResolutionScale(float scale)
    {
        CurrentResolutionScale = scale;
        OnResolutionScaleChanged?.Invoke(scale);
    }

    private void SwitchTo(Profile profile)
    {
        Log.Info($"[PerformanceManager] Switching to {profile.Target} frames a second.");
        m_Profile = profile;
        var screen = World.Display.RefreshRate;
        World.Display.FrameRate = screen > Low.Target ? Math.Min(screen, profile.Target) : profile.Target;
        m_ProfileTimer = m_PromoteTimer = m_DemoteTimer = 0;
        m_Cooldown = Cooldown;
    }
}
