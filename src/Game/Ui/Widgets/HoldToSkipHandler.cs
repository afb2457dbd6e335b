using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// Lets the player skip what is running: they hold a finger anywhere, the mouse or a key until the ring is full. A touch that is too short shows a
/// hint.
/// </summary>
public sealed class HoldToSkipHandler : Element
{
    private const float RingRadius = 44;

    private Action? m_OnSkip;
    private float m_HoldDuration;
    private float m_HoldTimer;
    private float m_TextFadeDuration;
    private float m_TextFadeTimer;
    private bool m_IsHolding;

    public HoldToSkipHandler()
    {
        (Active, BlocksTouches, Padding) = (false, false, new Edges(0, 2 * RingRadius + Space.M, 0, 0));
        Add(m_HoldToSkipText);
    }

    public Label m_HoldToSkipText { get; } = new() { Style = TypeScale.Body, Color = SKColors.White };

    /// <summary>From now on the player can skip, once.</summary>
    public void Setup(Action onSkip, float holdDuration, float textFadeDuration)
    {
        (m_OnSkip, m_HoldDuration, m_TextFadeDuration) = (onSkip, holdDuration, textFadeDuration);
        ResetProgress();
        Active = true;
    }

    public void ResetProgress()
    {
        (m_HoldTimer, m_TextFadeTimer, m_IsHolding) = (0, 0, false);
        (m_HoldToSkipText.Alpha, m_HoldToSkipText.Active) = (1, false);
        Repaint();
    }

    public void Disable() => Active = false;

    protected override void OnUpdate()
    {
        var isHeld = World!.Input.IsAnythingHeld;
        if (isHeld != m_IsHolding)
        {
            ResetProgress();
            (m_HoldToSkipText.Active, m_IsHolding) = (true, isHeld);
        }
        if (isHeld) Hold();
        else if (m_TextFadeTimer < m_TextFadeDuration)
        {
            m_TextFadeTimer += World.Clock.DeltaTime;
            m_HoldToSkipText.Alpha = Math.Max(1 - m_TextFadeTimer / m_TextFadeDuration, 0);
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // In the first half of its cycle, the spinner is a ring that fills.
        if (m_IsHolding)
            canvas.Spinner(area.MidX, area.Top + RingRadius + Space.S, RingRadius, Math.Min(m_HoldTimer / m_HoldDuration, 1) / 2, SKColors.White);
    }

    private void Hold()
    {
        m_HoldTimer += World!.Clock.DeltaTime;
        Repaint();
        if (m_HoldTimer < m_HoldDuration) return;
        // First, because the callback may lead to something that can be skipped as well.
        Disable();
        m_OnSkip?.Invoke();
    }
}
