using static Starveil.Audio.AudioManager;

namespace Starveil.Audio;

/// <summary>Plays effects for code that has no reference to the <see cref="AudioManager"/>.</summary>
public static class AudioShortcuts
{
    private static AudioManager Manager => PersistentManagers.Instance.m_AudioManager;

    public static void PlaySoundEffect(SoundEffectId id) => Manager.PlaySoundEffect(id);
    public static void PlaySoundEffect(SoundClip? clip) => Manager.PlaySoundEffect(clip, 0.5f);
    public static LoopedSoundHandle PlaySoundEffectLooped(SoundEffectId id) => Manager.PlaySoundEffectLooped(id);

    /// <summary>Safe to call during clean-up after the program has ended, when all sounds have stopped anyway.</summary>
    public static void StopSoundEffectLooped(LoopedSoundHandle handle) => PersistentManagers.Instance?.m_AudioManager.StopSoundEffectLooped(handle);
}
