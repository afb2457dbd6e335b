using Starveil.App;

namespace Starveil.Ui;

/// <summary>What every tap on something that does something sounds and feels like. The player's settings decide whether they notice.</summary>
public static class ClickFeedback
{
    public static void Give()
    {
        // A widget can be looked at without the rest of the program.
        if (PersistentManagers.Instance is not { } managers) return;
        managers.m_AudioManager.PlaySoundEffect(AudioManager.SoundEffectId.BUTTON_CLICK);
        VibrationManager.PlayButtonClickVibration();
    }
}
