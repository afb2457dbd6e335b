using Starveil.App;

namespace Starveil.Ui;

/// <summary>A label that counts down to a moment and then tells that it has come. It rests while nobody can see it.</summary>
public sealed class TimerHandler : Label
{
    public enum TimerStyle { DEFAULT, GREEN }

    private readonly CountdownTimer m_Countdown = new();
    private TimerStyle m_Style;
    private bool m_IsOver;

    /// <summary>A clock stands before the time.</summary>
    public bool m_ShowClock { get; set; } = true;

    /// <param name="onEnd">Run once; when the moment comes while the label is hidden, after it is shown again.</param>
    /// <param name="style">How it looks when it is completed.</param>
    public void Setup(DateTimeOffset endTime, Action? onEnd, TimerStyle style, CountdownTimer.CountdownEndState endState)
    {
        (m_Style, m_IsOver) = (style, false);
        m_Countdown.Setup(endTime, End, RefreshText, endState);
        if (!IsActive) m_Countdown.Stop();
        RefreshText();

        void End()
        {
            m_IsOver = true;
            onEnd?.Invoke();
        }
    }

    /// <summary>Ends the countdown before its time.</summary>
    public void SetupAsCompleted()
    {
        m_Countdown.Stop();
        m_IsOver = true;
        Text = (m_Style == TimerStyle.GREEN ? "<color=#11AF63>" : "") + m_Countdown.GetEndText();
    }

    /// <summary>Any other text, until the next second of a countdown.</summary>
    public void SetText(string text) => Text = text;

    public void RefreshText() => Text = (m_ShowClock ? $"{TextFormatter.TIMER_ICON} " : "") + m_Countdown.GetRemainingText();

    protected override void OnEnabled()
    {
        if (m_IsOver) return;
        m_Countdown.Start();
        RefreshText();
    }

    protected override void OnDisabled() => m_Countdown.Stop();
}
