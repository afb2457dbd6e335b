namespace Starveil.Audio;

/// <summary>Sound effects. They play on a pool of sources, and effects with the same volume and pitch share a source.</summary>
public sealed partial class AudioManager
{
    private const int SoundEffectAudioSourcesCount = 16;

    /// <summary>Seconds that a shared source is kept after its last sound, because more sounds like it are likely.</summary>
    private const double SharedSourceStays = 20;

    private readonly Dictionary<SoundEffectId, SoundEffectDefinition> m_SoundEffects = [];
    private readonly Stack<SoundSource> m_FreeSources = [];
    private readonly List<SoundSource> m_ActiveSources = [];
    private readonly Dictionary<SoundSource, SourceReleaseTime> m_ReleaseTimes = [];
    private readonly List<(LoopedSoundHandle Handle, SoundSource Source)> m_LoopedSources = [];
    private readonly Dictionary<int, double> m_CooldownTimes = [];
    private int m_LastLoopedHandle;

    /// <summary>The effects that can be played by id. Read once, at the start.</summary>
    public IReadOnlyList<SoundEffectDefinition> m_SoundEffectDatabase { get; set; } =
        [.. SoundBook.Effects.Select(effect => new SoundEffectDefinition(effect.Id, effect))];

    public void PlaySoundEffect(SoundEffectId id)
    {
        if (m_SoundEffects.TryGetValue(id, out var effect)) PlaySoundEffect(effect.clip, effect.volume);
    }

    public void PlaySoundEffect(SoundClip? clip, float volume)
    {
        if (Next(clip) is not { } samples) return;
        var pitch = (float)(0.975 + Math.Round(World.Random.NextDouble() * 0.05, 3));
        var source = AcquireAudioSource(volume, looped: false, pitch);
        source.Volume = volume;
        source.Pitch = pitch;
        source.PlayOneShot(samples);
        StartRoutine(ReleaseWhenFinished(source, samples.Seconds));
    }

    /// <summary>Plays a sound over and over until it is stopped by its handle.</summary>
    public LoopedSoundHandle PlaySoundEffectLooped(SoundEffectId id) =>
        m_SoundEffects.TryGetValue(id, out var effect) ? PlaySoundEffectLooped(effect.clip, effect.volume) : new(-1);

    public LoopedSoundHandle PlaySoundEffectLooped(SoundClip? clip, float volume)
    {
        if (Next(clip) is not { } samples) return new(-1);
        var handle = new LoopedSoundHandle(++m_LastLoopedHandle);
        m_LoopedSources.Add((handle, PlayLoop(samples, volume)));
        return handle;
    }

    public void StopSoundEffectLooped(LoopedSoundHandle handle)
    {
        var index = m_LoopedSources.FindIndex(loop => loop.Handle == handle);
        if (index < 0)
        {
            LogMessage($"No Looped Sound Effect found with id = {handle.Id}. Perhaps it has already been stopped by someone else?");
            return;
        }
        var source = m_LoopedSources[index].Source;
        m_LoopedSources.RemoveAt(index);
        ReleaseAudioSource(source);
    }

    /// <summary>Loops a sound for the given seconds. The fade-out at the end is a fraction of that time.</summary>
    public void PlaySoundEffectWithDuration(SoundEffectId id, float duration, float fadeOut)
    {
        if (m_SoundEffects.TryGetValue(id, out var effect)) PlaySoundEffectWithDuration(effect.clip, duration, effect.volume, fadeOut);
    }

    public void PlaySoundEffectWithDuration(SoundClip? clip, float duration, float volume, float fadeOut)
    {
        if (duration <= 0)
        {
            PlaySoundEffect(clip, volume);
            return;
        }
        if (Next(clip) is not { } samples) return;
        var fade = Math.Clamp(fadeOut, 0, 1) * duration;
        StartRoutine(FadeOutAndRelease(PlayLoop(samples, volume), duration - fade, fade));
    }

    /// <summary>Plays a sound unless one with the same key was played within the cooldown, in seconds.</summary>
    public void PlaySoundEffectWithCooldown(SoundEffectId id, int cooldownKey, float cooldown)
    {
        if (m_SoundEffects.TryGetValue(id, out var effect)) PlaySoundEffectWithCooldown(effect.clip, cooldownKey, cooldown, effect.volume);
    }

    public void PlaySoundEffectWithCooldown(SoundClip? clip, int cooldownKey, float cooldown, float volume)
    {
        var now = World.Clock.Time;
        if (m_CooldownTimes.TryGetValue(cooldownKey, out var last) && (float)(now - last) < cooldown) return;
        m_CooldownTimes[cooldownKey] = now;
        PlaySoundEffect(clip, volume);
    }

    /// <summary>Stops all effects at once, as well as any fade in progress.</summary>
    public void FreeAllAudioSources()
    {
        // A change of music that is interrupted here can be requested again.
        if (m_MusicFade is { IsDone: false }) m_RequestedMusic = BackgroundMusicId.NONE;
        StopRoutines();
        foreach (var source in m_ActiveSources)
        {
            ResetAudioSource(source);
            m_FreeSources.Push(source);
        }
        m_ActiveSources.Clear();
        m_ReleaseTimes.Clear();
        m_LoopedSources.Clear();
    }

    private void StartEffects()
    {
        for (var i = 1; i < SoundEffectAudioSourcesCount; i++) m_FreeSources.Push(new SoundSource(World.Sound, m_EffectsGroup));
        foreach (var effect in m_SoundEffectDatabase) m_SoundEffects.Add(effect.type, effect);
    }

    private ISamples? Next(SoundClip? clip) => clip == null ? null : Library?.Next(clip, World.Clock.Time);

    private SoundSource AcquireAudioSource(float volume, bool looped, float pitch)
    {
        if (!looped)
        {
            foreach (var playing in m_ReleaseTimes.Keys)
            {
                if (playing.Volume == volume && playing.Pitch == pitch) return playing;
            }
        }
        if (!m_FreeSources.TryPop(out var source)) source = new SoundSource(World.Sound, m_EffectsGroup);
        m_ActiveSources.Add(source);
        return source;
    }

    private SoundSource PlayLoop(ISamples samples, float volume)
    {
        var source = AcquireAudioSource(volume, looped: true, pitch: 1);
        source.Clip = samples;
        source.Volume = volume;
        source.Pitch = 1;
        source.Loop = true;
        source.Play();
        return source;
    }

    private IEnumerator ReleaseWhenFinished(SoundSource source, double seconds)
    {
        var end = World.Clock.UtcNow.AddSeconds(seconds);
        if (m_ReleaseTimes.TryGetValue(source, out var shared))
        {
            // The routine that played the first sound on this source waits longer, then releases it.
            end = end.AddSeconds(SharedSourceStays);
            if (shared.Time < end) shared.Time = end;
            yield break;
        }
        var release = m_ReleaseTimes[source] = new SourceReleaseTime { Time = end };
        while (release.Time > World.Clock.UtcNow) yield return null;
        ReleaseAudioSource(source);
    }

    private IEnumerator FadeOutAndRelease(SoundSource source, float hold, float fade)
    {
        yield return Wait.Seconds(hold);
        yield return AudioFadeUtility.FadeVolume(source, fade, 0);
        ReleaseAudioSource(source);
    }

    private void ReleaseAudioSource(SoundSource source)
    {
        ResetAudioSource(source);
        m_ActiveSources.Remove(source);
        m_FreeSources.Push(source);
        m_ReleaseTimes.Remove(source);
    }

    private static void ResetAudioSource(SoundSource source, bool loopOff = true)
    {
        source.Stop();
        source.Volume = Volume;
        if (loopOff) source.Loop = false;
        source.Clip = null;
    }

    private sealed class SourceReleaseTime
    {
        public DateTimeOffset Time { get; set; }
    }
}
