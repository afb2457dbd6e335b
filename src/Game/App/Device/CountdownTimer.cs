using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Counts down to a moment: tells its owner every second, and once when the moment has come. It reads the clock, so neither a slow frame nor
/// a night on the shelf puts it out. Whoever owns one stops it before they go.
/// </summary>
public sealed class CountdownTimer
{
    /// <summary>What is said when the moment has come.</summary>
    public enum CountdownEndState { ENDED, COMPLETED }

    private DateTimeOffset m_EndTime = DateTimeOffset.MinValue;
    private Action? m_OnEnd;
    private Action? m_OnTick;
    private CountdownEndState m_EndState;
    private bool m_IsRunning;

    private bool HasEnded => m_EndTime <= GameClock.UtcNow;

    /// <summary>Starts the countdown, or gives a running one another goal. The first tick comes within a second.</summary>
    public void Setup(DateTimeOffset endTime, Action? onEnd, Action? onTick, CountdownEndState endState)
    {
        (m_EndTime, m_OnEnd, m_OnTick, m_EndState) = (endTime, onEnd, onTick, endState);
        Start();
    }

    public void Start()
    {
        if (m_IsRunning) return;
        m_IsRunning = true;
        if (PersistentManagers.Instance is { } managers) managers.m_OnTimerEvent += Tick;
    }

    public void Stop()
    {
        if (!m_IsRunning) return;
        m_IsRunning = false;
        if (PersistentManagers.Instance is { } managers) managers.m_OnTimerEvent -= Tick;
    }

    /// <summary>The time left, and after the end what is said then. Empty when there is no end.</summary>
    public string GetRemainingText() => HasEnded ? GetEndText() : TextFormatter.FormatTimeLeft(m_EndTime) ?? "";

    public string GetEndText() => (m_EndState == CountdownEndState.COMPLETED ? LocalizedTexts.Completed : LocalizedTexts.Finished).ToUpperInvariant();

    private void Tick()
    {
        m_OnTick?.Invoke();
        if (!HasEnded) return;
        // First, because the owner may begin the next countdown at the end of this one.
        Stop();
        m_OnEnd?.Invoke();
    }
}
