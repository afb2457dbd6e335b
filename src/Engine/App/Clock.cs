namespace Starveil.Engine;

/// <summary>The only source of time: game time, real time and the calendar. A host advances it frame by frame; tests do so by hand.</summary>
public sealed class Clock
{
    /// <summary>Seconds of game time that one fixed step covers.</summary>
    public const float FIXED_STEP = 1f / 60f;

    // After a hitch the game continues from where it was instead of jumping ahead. This also limits the fixed steps in one frame.
    private const double LongestFrame = 0.1;

    // The same length in double precision, so that rounding errors do not add up over thousands of steps.
    private const double FixedStep = 1.0 / 60;

    private readonly TimeProvider? m_Calendar;
    private DateTimeOffset m_StartedAt;
    private double m_FixedDebt;

    /// <summary>A clock whose calendar starts at a given moment and advances only with <see cref="RealTime"/>.</summary>
    public Clock(DateTimeOffset startedAt) => m_StartedAt = startedAt;

    /// <summary>A clock that reads the calendar from the system.</summary>
    public Clock(TimeProvider calendar) => m_Calendar = calendar;

    /// <summary>Seconds of game time that the current frame covers, or <see cref="FIXED_STEP"/> inside a fixed step.</summary>
    public float DeltaTime => InFixedStep ? FIXED_STEP : FrameDelta;

    /// <summary>Real seconds that the current frame covers, whatever the time scale.</summary>
    public float RealDeltaTime { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Real seconds since the start, as of this frame.</summary>
    public double RealTime { get; private set; }

    /// <summary>How fast game time runs compared with real time: 0 is stopped, 1 is normal.</summary>
    public float TimeScale
    {
        get;
        set
        {
            if (!(value >= 0) || !float.IsFinite(value)) throw new ArgumentOutOfRangeException(nameof(value), value, "Time runs forward.");
            field = value;
        }
    } = 1;

    /// <summary>Frames since the start; the first one is 1.</summary>
    public long FrameCount { get; private set; }

    /// <summary>Fixed steps since the start; the first one is 1.</summary>
    public long FixedStepCount { get; private set; }

    public DateTimeOffset UtcNow => m_Calendar?.GetUtcNow() ?? m_StartedAt.AddSeconds(RealTime);

    internal float FrameDelta { get; private set; }
    internal bool InFixedStep { get; private set; }

    /// <summary>Changes the date of a clock that does not follow the system, as if the player had changed the date of the device.</summary>
    public void SetUtcNow(DateTimeOffset now)
    {
        if (m_Calendar != null) throw new InvalidOperationException("This clock follows the system clock and cannot be set.");
        m_StartedAt = now.AddSeconds(-RealTime);
    }

    internal void BeginFrame(double realSeconds)
    {
        var real = Math.Max(realSeconds, 0);
        var game = Math.Min(real, LongestFrame) * TimeScale;
        FrameCount++;
        RealDeltaTime = (float)real;
        RealTime += real;
        FrameDelta = (float)game;
        Time += game;
        m_FixedDebt += game;
    }

    /// <summary>Enters the next fixed step if one is due; otherwise returns false.</summary>
    internal bool BeginFixedStep()
    {
        // The tolerance keeps rounding from postponing a step that is due.
        if (m_FixedDebt + 1e-6 < FixedStep) return false;
        m_FixedDebt -= FixedStep;
        FixedStepCount++;
        return InFixedStep = true;
    }

    internal void EndFixedStep() => InFixedStep = false;
}
