using Starveil.App;

namespace Starveil.Ui;

/// <summary>The sound and the vibration of every tap that does something. The player's settings can switch them off.</summary>
public static class ClickFeedback
{
    public static void Give()
    {
        // Widgets can be shown without the rest of the program.
        if (PersistentManagers.Instance is not { } managers) return;
        managers.m_AudioManager.PlaySoundEffect(AudioManager.SoundEffectId.BUTTON_CLICK);
        VibrationManager.PlayButtonClickVibration();
    }
}
