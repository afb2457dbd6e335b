using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>Darkens the screen for a moment, so that something can change unseen.</summary>
public sealed partial class GameMenusManager
{
    private const int FadeOrder = 790;

    private readonly Canvas m_Fade = new()
    {
        Name = "Fade",
        Order = FadeOrder,
        Active = false,
        Children = [new Artwork(canvas => canvas.Dim(1)) { Solid = true }],
    };

    /// <summary>Runs a routine while the screen is dark, and then enables the player's input.</summary>
    /// <param name="duringFade">Receives the progress of the darkening: 1 when it is complete, and possibly a little more.</param>
    /// <param name="duration">Seconds that the darkening takes. The brightening takes as long again.</param>
    public IEnumerator PerformFade(IEnumerator? onBlackScreen, Action<float>? duringFade, float duration)
    {
        try
        {
            m_Fade.Alpha = 0;
            m_Fade.Active = true;
            for (var seconds = 0f; seconds < duration;)
            {
                yield return null;
                seconds += World.Clock.DeltaTime;
                m_Fade.Alpha = Math.Min(seconds / duration, 1);
                duringFade?.Invoke(seconds / duration);
            }
            yield return onBlackScreen;
            for (var seconds = 0f; seconds < duration;)
            {
                yield return null;
                seconds += World.Clock.DeltaTime;
                m_Fade.Alpha = Math.Max(1 - seconds / duration, 0);
            }
        }
        finally
        {
            if (!m_Fade.IsDestroyed) m_Fade.Active = false;
            GameUtils.BlockInput(false);
        }
    }

    /// <summary>Calls an action while the screen is dark, and keeps it dark for some time.</summary>
    public IEnumerator PerformFade(Action? onBlackScreen, Action<float>? duringFade, float duration, float waitTime)
    {
        return PerformFade(Act(), duringFade, duration);

        IEnumerator Act()
        {
            onBlackScreen?.Invoke();
            yield return Wait.Seconds(waitTime);
        }
    }
}
