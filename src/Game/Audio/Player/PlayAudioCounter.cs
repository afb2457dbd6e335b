using static Starveil.Audio.AudioManager;

namespace Starveil.Audio;

/// <summary>Keeps one looped effect running as long as any of several users needs it.</summary>
public sealed class PlayAudioCounter : Component
{
    private int m_Users;
    private LoopedSoundHandle m_Handle;

    public SoundEffectId m_SoundEffectType { get; init; }

    public void PlayAudio()
    {
        m_Users++;
        if (m_Users <= 1) m_Handle = AudioShortcuts.PlaySoundEffectLooped(m_SoundEffectType);
    }

    public void StopAudio()
    {
        m_Users--;
        if (m_Users > 0) return;
        AudioShortcuts.StopSoundEffectLooped(m_Handle);
        m_Users = 0;
    }
}
