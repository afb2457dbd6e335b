using SkiaSharp;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>Lets the player skip what is running. The first touch anywhere, or any key, shows a hint; the second one skips.</summary>
public sealed class ClickAgainToSkipHandler : Label
{
    private const float Faintest = 0.25f;

    private Action? m_OnSkip;
    private float m_HalfPeriod;
    private float m_Timer;
    private bool m_IsArmed;
    private bool m_WasHeld;

    public ClickAgainToSkipHandler()
    {
        (Active, BlocksTouches, Anchors) = (false, false, Anchors.Point(0.5f, 1780 / Canvas.HEIGHT));
        (Style, Color, Finish, MaxWidth) = (TypeScale.Heading, Palette.Ivory, TextFinish.Edge(Palette.Night), 900);
    }

    /// <summary>From now on the player can skip, once.</summary>
    /// <param name="halfPeriod">Seconds that the hint takes to fade out. Coming back takes as long again.</param>
    public void Setup(string hint, Action onSkip, float halfPeriod)
    {
        (Text, m_OnSkip, m_HalfPeriod) = (hint, onSkip, halfPeriod);
        (m_Timer, m_IsArmed, Alpha) = (0, false, 0);
        // A finger that is still down from before does not count.
        m_WasHeld = true;
        Active = true;
    }

    public void Disable() => Active = false;

    protected override void OnUpdate()
    {
        var isHeld = World!.Input.IsAnythingHeld;
        var isPressed = isHeld && !m_WasHeld;
        m_WasHeld = isHeld;
        if (isPressed)
        {
            PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(AudioManager.SoundEffectId.BUTTON_CLICK);
            if (m_IsArmed)
            {
                Disable();
                m_OnSkip?.Invoke();
                return;
            }
            m_IsArmed = true;
        }
        if (!m_IsArmed) return;
        var way = m_Timer / m_HalfPeriod;
        Alpha = 1 - (1 - Faintest) * (way < 1 ? way : 2 - way);
        m_Timer = (m_Timer + World.Clock.DeltaTime) % (2 * m_HalfPeriod);
    }
}
