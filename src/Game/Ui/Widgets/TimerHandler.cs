using Starveil.App;

namespace Starveil.Ui;

/// <summary>A label that counts down to a moment and then calls back. The countdown pauses while the label is hidden.</summary>
public sealed class TimerHandler : Label
{
    public enum TimerStyle { DEFAULT, GREEN }

    private readonly CountdownTimer m_Countdown = new();
    private TimerStyle m_Style;
    private bool m_IsOver;

    /// <summary>Whether there is a clock before the time.</summary>
    public bool m_ShowClock { get; set; } = true;

    /// <param name="onEnd">Called once, at the end of the countdown. If the label is hidden then, called after it is shown again.</param>
    /// <param name="style">How the label looks when it is completed.</param>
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

    /// <summary>Ends the countdown early, and shows the text for the end.</summary>
    public void SetupAsCompleted()
    {
        m_Countdown.Stop();
        m_IsOver = true;
        Text = (m_Style == TimerStyle.GREEN ? "<color=#11AF63>" : "") + m_Countdown.GetEndText();
    }

    /// <summary>Shows any other text, until the next second of a countdown.</summary>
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
