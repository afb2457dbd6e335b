/*
 * Plays effects and music through the audio manager and measures the rendered output instead of
 * listening to calls. The clips have constant levels, with effects on the left channel and music
 * on the right, so one sample pair tells which sounds are playing and how loud. Tests advance the
 * host to let sounds run, then call Hear, which renders a further block itself. Where a sound was
 * just stopped or its volume changed, a first block is thrown away and the next one is judged.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager;

namespace Starveil.Game.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    private const SoundEffectId Short = SoundEffectId.GAMEPLAY_ROCKET, Other = SoundEffectId.GAMEPLAY_BOMB;

    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    private readonly AudioManager m_Audio;

    public AudioTests()
    {
        m_Audio = m_App.Managers.m_AudioManager;
        m_Audio.m_LogginEnabled = true;
        // The levels 0.25 and 0.125 differ, so a sum tells which effects are playing. Each clip
        // lasts one second, which the waiting times in the tests rely on.
        m_Audio.m_SoundEffectDatabase = [new(Short, new Level("short", 1, 0.25f)), new(Other, new Level("other", 1, 0.125f))];
        // The last argument is the volume that a fade leads to. Menu music is then heard at 0.5 *
        // 0.8 * 2 = 0.8, and gameplay music at 0.25 * 0.8 * 2 = 0.4.
        m_Audio.m_BackgroundMusicDatabase =
        [
            new(BackgroundMusicId.MENU, new Level("menu", 1, 0, 0.5f), 0.8f),
            new(BackgroundMusicId.GAMEPLAY, new Level("gameplay", 1, 0, 0.25f), 0.8f),
        ];
        m_App.Host.RunFrames();
        // The library gets the clips before a test plays them, so that sounds can be measured
        // right away.
        m_Audio.Library.Prepare(
            [.. m_Audio.m_SoundEffectDatabase.Select(effect => effect.clip), .. m_Audio.m_BackgroundMusicDatabase.Select(music => music.clip)]);
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    /// <summary>A sound of a steady level: effects on the left, music on the right.</summary>
    private sealed class Level(string name, double seconds, float left, float right = 0) : SoundClip(name)
    {
        public override Stereo Render(int step, int variant)
        {
            var sound = new Stereo(Units.Samples(seconds));
            Array.Fill(sound.Left, left);
            Array.Fill(sound.Right, right);
            return sound;
        }
    }

    /// <summary>
    /// Returns the volume that can be heard now, relative to that of the original sounds, which are played at half volume into a louder group.
    /// </summary>
    private (float Effects, float Music) Hear()
    {
        // Left and right samples alternate, so this is a block of 1024 pairs and the last two
        // values are its latest left and right sample. Each call moves the sounds on by one block.
        var stereo = new float[2048];
        m_App.Host.World.Sound.Render(stereo);
        return (MathF.Round(stereo[^2], 2), MathF.Round(stereo[^1], 2));
    }

    [Fact]
    public void EffectsPlayOnceByTheirIdsAndUnknownOnesAreSilent()
    {
        m_Audio.PlaySoundEffect(SoundEffectId.NONE);
        m_Audio.PlaySoundEffect(SoundEffectId.BUTTON_CLICK);
        m_Audio.PlaySoundEffect(clip: null, 0.5f);
        // Nothing was started, which the handle tells by its id of -1. Real loops count from 1.
        Assert.Equal(-1, m_Audio.PlaySoundEffectLooped(SoundEffectId.NONE).Id);
        Assert.Equal(0, Hear().Effects);

        m_Audio.PlaySoundEffect(Short);
        m_Audio.PlaySoundEffect(Other);
        // The sum is 0.375, and the tolerance of 0.011 accepts it rounded either way, to 0.37 or
        // 0.38.
        Assert.Equal(0.37f, Hear().Effects, 0.011f);
        m_App.Host.Advance(1.1);
        Assert.Equal(0, Hear().Effects);
        Assert.Empty(m_Errors.ToString());
    }

    [Fact]
    public void ALoopPlaysUntilItsHandleStopsIt()
    {
        var first = m_Audio.PlaySoundEffectLooped(Short);
        var second = m_Audio.PlaySoundEffectLooped(Other);
        Assert.Equal((1, 2), (first.Id, second.Id));
        // Thirty times the length of the clips, so only looping can keep them audible.
        m_App.Host.Advance(30);
        Assert.Equal(0.37f, Hear().Effects, 0.011f);

        m_Audio.StopSoundEffectLooped(first);
        Hear();
        Assert.Equal(0.12f, Hear().Effects, 0.011f);
        Assert.Empty(m_Errors.ToString());
        // The handle is used up, so stopping it again only logs an error and leaves the second
        // loop playing.
        m_Audio.StopSoundEffectLooped(first);
        Assert.Contains("No Looped Sound Effect found with id = 1.", m_Errors.ToString());
        Assert.Equal(0.12f, Hear().Effects, 0.011f);
    }

    [Fact]
    public void ASharedLoopPlaysUntilItsLastUserStopsIt()
    {
        var counter = m_App.Host.Root.AddComponent(new PlayAudioCounter { m_SoundEffectType = Short });
        // Stopping before the first play logs an error but does not upset the count: the two plays
        // below still need two stops.
        counter.StopAudio();
        Assert.Contains("id = 0", m_Errors.ToString());
        counter.PlayAudio();
        counter.PlayAudio();
        counter.StopAudio();
        // Two users are heard at 0.25 and not 0.5, since they share one loop.
        Assert.Equal(0.25f, Hear().Effects);
        counter.StopAudio();
        Hear();
        Assert.Equal(0, Hear().Effects);
    }

    [Fact]
    public void AnimationsPlaySoundsByName()
    {
        var handler = m_App.Host.Root.AddComponent(
            new AudioHandler { m_AudioPairings = [new("clasp", m_Audio.m_SoundEffectDatabase[0].clip), new("empty", null)] });
        handler.PlaySound("clasp");
        Assert.Equal(0.25f, Hear().Effects, 0.011f);
        // A pairing without a clip logs its name, and neither it nor an empty name adds a sound,
        // so the level stays at 0.25.
        handler.PlayJewelSound("empty");
        handler.PlayJewelSound("");
        Assert.Equal(0.25f, Hear().Effects, 0.011f);
        Assert.Contains("Audio clip not found empty", m_Errors.ToString());
    }

    /// <summary>
    /// The fade is a share of the duration, limited to 0 to 1. With 4 and 0.5 it runs from second 2
    /// to 4, so at 3 half of 0.25 is left. A share of 1.5 counts as 1: after 1 of 4 seconds, 0.75 *
    /// 0.25 = 0.19 is left. With -1 there is no fade, and a duration of 0 plays the clip once,
    /// unfaded.
    /// </summary>
    [Theory]
    [InlineData(4, 0.5f, 3, 0.12f)]
    [InlineData(4, 1.5f, 1, 0.19f)]
    [InlineData(4, -1, 3.9, 0.25f)]
    [InlineData(0, 0.5f, 0.5, 0.25f)]
    public void ATimedEffectFadesOutOverItsLastPart(float duration, float fadeOut, double after, float heard)
    {
        m_Audio.PlaySoundEffectWithDuration(Short, duration, fadeOut);
        m_App.Host.Advance(after);
        Assert.Equal(heard, Hear().Effects, 0.011f);
        // Moves to 0.1 seconds past the end. For a duration of 0 the end is that of the one-second
        // clip, hence the minimum of 1.1.
        m_App.Host.Advance(Math.Max(duration, 1.1) - after + 0.1);
        Hear();
        Assert.Equal(0, Hear().Effects);
    }

    [Fact]
    public void SoundsWithTheSameKeyShareACooldown()
    {
        Play(key: 1);
        Play(key: 1);
        Assert.Equal(0.25f, Hear().Effects, 0.011f);
        Play(key: 2);
        Assert.Equal(0.5f, Hear().Effects, 0.011f);
        // The cooldown of 0.2 seconds still holds after 11 frames and is over after 12, which fits
        // 60 frames per second. Earlier sounds are still playing, so each accepted one adds 0.25.
        m_App.Host.RunFrames(11);
        Play(key: 1);
        Assert.Equal(0.5f, Hear().Effects, 0.011f);
        m_App.Host.RunFrames();
        Play(key: 1);
        Assert.Equal(0.75f, Hear().Effects, 0.011f);

        void Play(int key) => m_Audio.PlaySoundEffectWithCooldown(Short, key, 0.2f);
    }

    [Fact]
    public void NewMusicFadesInAfterTheOldAndStopsLoopedEffects()
    {
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 2);
        m_App.Host.Advance(2.1);
        Assert.Equal(0.8f, Hear().Music);
        m_Audio.PlaySoundEffectLooped(Short);
        // Asking for the music that is already playing changes nothing: it does not fade again,
        // and the looped effect goes on.
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 2);
        Assert.Equal((0.25f, 0.8f), Hear());

        // The time is split in two: one second for the old music to fade out and one for the new
        // to fade in. At 0.5 the old is at half of 0.8, at 1.5 the new is at half of 0.4, and by
        // 2.5 the change is complete.
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.GAMEPLAY, 2);
        m_App.Host.Advance(0.5);
        Hear();
        Assert.Equal(0, Hear().Effects);
        Assert.Equal(0.4f, Hear().Music, 0.011f);
        m_App.Host.Advance(1);
        Hear();
        Assert.Equal(0.2f, Hear().Music, 0.011f);
        m_App.Host.Advance(1);
        Assert.Equal(0.4f, Hear().Music);
    }

    [Fact]
    public void TheMusicThatWasAskedForLastWins()
    {
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 0);
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.GAMEPLAY, 2);
        m_App.Host.Advance(0.5);
        // The request arrives while the menu music is still fading out for the gameplay music. The
        // waiting change must be dropped, or gameplay music would be heard at 0.4 in the end.
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 2);
        m_App.Host.Advance(3);
        Assert.Equal(0.8f, Hear().Music);

        m_Audio.PlayBackgroundMusic(BackgroundMusicId.GAMEPLAY, 2);
        m_App.Host.Advance(0.5);
        // Stopping in the middle of a change also cancels the music that was still to come, so it
        // stays silent after 3 more seconds.
        m_Audio.StopBackgroundMusic(0);
        m_App.Host.Advance(3);
        Assert.Equal(0, Hear().Music);

        // Without a fade it plays at the volume of a fresh source.
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 0);
        Assert.Equal(0.5f, Hear().Music);
        m_Audio.StopBackgroundMusic(1);
        m_App.Host.Advance(1.1);
        Assert.Equal(0, Hear().Music);
        // A fade-out must not leave the source silent for later: the next fade-in reaches the full
        // 0.8 again.
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 1);
        m_App.Host.Advance(1.1);
        Assert.Equal(0.8f, Hear().Music);
    }

    [Fact]
    public void MusicAndEffectsFollowTheirOwnSettings()
    {
        m_Audio.PlayBackgroundMusic(BackgroundMusicId.MENU, 0);
        m_Audio.PlaySoundEffectLooped(Short);
        // Settings act on sounds that are already playing. Music that is switched on again is
        // heard at its former 0.5, without a new call to play it.
        m_App.Managers.m_SettingsManager.SetBoolSetting(SettingsManager.BoolSetting.MUSIC, false);
        Hear();
        Assert.Equal((0.25f, 0), Hear());
        m_App.Managers.m_SettingsManager.SetBoolSetting(SettingsManager.BoolSetting.SOUND, false);
        m_App.Managers.m_SettingsManager.SetBoolSetting(SettingsManager.BoolSetting.MUSIC, true);
        Hear();
        Assert.Equal((0, 0.5f), Hear());
    }
}
