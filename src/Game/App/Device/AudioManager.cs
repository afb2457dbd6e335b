using Starveil.Audio;

namespace Starveil.App;

/// <summary>Plays every sound of the game: one music at a time, and effects by their names.</summary>
public sealed partial class AudioManager : Manager
{
    protected override string TimeLabel => "01_AudioManager";

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public void PlaySoundEffect(SoundEffectId id) { }
    public void PlaySoundEffect(SoundClip? clip, float volume) { }

    /// <summary>Plays a sound over and over until it is stopped by its handle.</summary>
    public LoopedSoundHandle PlaySoundEffectLooped(SoundEffectId id) => new(-1);
    public LoopedSoundHandle PlaySoundEffectLooped(SoundClip? clip, float volume) => new(-1);
    public void StopSoundEffectLooped(LoopedSoundHandle handle) { }

    /// <summary>Plays a sound over and over for some seconds. It fades out over the last part of them, given as a fraction.</summary>
    public void PlaySoundEffectWithDuration(SoundEffectId id, float duration, float fadeOut) { }
    public void PlaySoundEffectWithDuration(SoundClip? clip, float duration, float volume, float fadeOut) { }

    /// <summary>Plays a sound unless one with the same key was played less than so many seconds ago.</summary>
    public void PlaySoundEffectWithCooldown(SoundEffectId id, int cooldownKey, float cooldown) { }
    public void PlaySoundEffectWithCooldown(SoundClip? clip, int cooldownKey, float cooldown, float volume) { }

    public void PlayBackgroundMusic(BackgroundMusicId id, float fadeTime) { }
    public void StopBackgroundMusic(float fadeTime) { }

    public void FreeAllAudioSources() { }

    public void EnableMusic(bool on) { }
    public void EnableSFX(bool on) { }
}
