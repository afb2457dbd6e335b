using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Counts down to a moment. Calls back every second, and once when the moment has come. It reads the clock, so slow frames or a night in sleep mode
/// do not affect it. The owner must stop it before going away.
/// </summary>
public sealed class CountdownTimer
{
    /// <summary>The word that is shown when the countdown is over.</summary>
    public enum CountdownEndState { ENDED, COMPLETED }

    private DateTimeOffset m_EndTime = DateTimeOffset.MinValue;
    private Action? m_OnEnd;
    private Action? m_OnTick;
    private CountdownEndState m_EndState;
    private bool m_IsRunning;

    private bool HasEnded => m_EndTime <= GameClock.UtcNow;

    /// <summary>Starts the countdown, or gives a running one a new end time. The first tick comes within a second.</summary>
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

    /// <summary>The time left, or the end text when the countdown is over. Empty if there is no end time.</summary>
    public string GetRemainingText() => HasEnded ? GetEndText() : TextFormatter.FormatTimeLeft(m_EndTime) ?? "";

    public string GetEndText() => (m_EndState == CountdownEndState.COMPLETED ? LocalizedTexts.Completed : LocalizedTexts.Finished).ToUpperInvariant();

    private void Tick()
    {
        m_OnTick?.Invoke();
        if (!HasEnded) return;
        // Stop first, because the callback may start the next countdown.
        Stop();
        m_OnEnd?.Invoke();
    }
}
