using Starveil.Audio;
using static Starveil.App.AudioManager;

namespace Starveil.App;

/// <summary>Plays effects for code that has no reference to the <see cref="AudioManager"/>.</summary>
public static class AudioShortcuts
{
    private static AudioManager Manager => PersistentManagers.Instance.m_AudioManager;

    public static void PlaySoundEffect(SoundEffectId id) => Manager.PlaySoundEffect(id);
    public static void PlaySoundEffect(SoundClip? clip) => Manager.PlaySoundEffect(clip, 0.5f);
    public static LoopedSoundHandle PlaySoundEffectLooped(SoundEffectId id) => Manager.PlaySoundEffectLooped(id);

    /// <summary>Also for whoever cleans up when the program has ended, and all sounds with it.</summary>
    public static void StopSoundEffectLooped(LoopedSoundHandle handle) => PersistentManagers.Instance?.m_AudioManager.StopSoundEffectLooped(handle);
}
