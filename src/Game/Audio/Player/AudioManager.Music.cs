using Starveil.Audio.Music;

namespace Starveil.Audio;

/// <summary>The music: one track at a time, which fades into the next.</summary>
public sealed partial class AudioManager
{
    private readonly Dictionary<BackgroundMusicId, BackgroundMusicDefinition> m_BackgroundMusic = [];
    private SoundSource m_BackgroundMusicAudioSource = null!;
    private Routine? m_MusicFade;

    /// <summary>The music that is playing or fading in.</summary>
    private BackgroundMusicId m_RequestedMusic;

    /// <summary>The volume of the music when nothing fades.</summary>
    private float m_MusicVolume = Volume;

    /// <summary>The music that can be played by id. Read once, at the start.</summary>
    public IReadOnlyList<BackgroundMusicDefinition> m_BackgroundMusicDatabase { get; set; } =
        [new(BackgroundMusicId.MENU, MenuMusic.Song), new(BackgroundMusicId.GAMEPLAY, GameplayMusic.Song)];

    /// <summary>Changes the music and stops all effects. Does nothing if that music is already playing or fading in.</summary>
    public void PlayBackgroundMusic(BackgroundMusicId id, float fadeTime)
    {
        if (id == m_RequestedMusic || !m_BackgroundMusic.TryGetValue(id, out var music)) return;
        FreeAllAudioSources();
        m_RequestedMusic = id;
        m_MusicFade = StartRoutine(CrossFadeMusic(music, fadeTime));
    }

    public void StopBackgroundMusic(float fadeTime)
    {
        m_MusicFade?.Stop();
        m_RequestedMusic = BackgroundMusicId.NONE;
        if (fadeTime > 0)
        {
            m_MusicFade = StartRoutine(AudioFadeUtility.FadeVolume(m_BackgroundMusicAudioSource, fadeTime, 0));
            return;
        }
        ResetAudioSource(m_BackgroundMusicAudioSource, loopOff: false);
        m_MusicVolume = Volume;
    }

    private void StartMusic()
    {
        m_BackgroundMusicAudioSource = new SoundSource(World.Sound, m_MusicGroup) { Loop = true, Volume = Volume };
        foreach (var music in m_BackgroundMusicDatabase) m_BackgroundMusic.Add(music.type, music);
    }

    private IEnumerator CrossFadeMusic(BackgroundMusicDefinition music, float fadeTime)
    {
        var source = m_BackgroundMusicAudioSource;
        // If the player turns back at once, the source still plays this track and only has to fade in again.
        if (!source.IsPlaying || source.Clip != Next(music.clip))
        {
            if (fadeTime > 0) yield return AudioFadeUtility.FadeVolume(source, fadeTime / 2, 0);
            source.Stop();
            yield return Wait.Until(() => Library.IsReady(music.clip));
            source.Clip = Next(music.clip);
            source.Volume = 0;
            source.Play();
        }
        if (fadeTime <= 0)
        {
            source.Volume = m_MusicVolume;
            yield break;
        }
        m_MusicVolume = music.volume;
        yield return AudioFadeUtility.FadeVolume(source, fadeTime / 2, music.volume);
    }
}
