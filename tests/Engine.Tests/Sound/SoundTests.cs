/*
 * Checks mixing, timing and volume by rendering the mixer's output into arrays, with no sound
 * device involved. Level makes clips of constant value, so the expected output is plain
 * arithmetic. Hear renders a stretch of time and returns its last frame; the mixer continues where
 * it stopped, so successive calls add up to one timeline.
 */
namespace Starveil.Engine.Tests.Sound;

public sealed class SoundTests
{
    private readonly SoundMixer m_Mixer = new();
    private readonly SoundGroup m_Effects = new();

    /// <summary>A sound of a steady level, left and right different.</summary>
    private static SamplesInMemory Level(double seconds, float left, float right = 0)
    {
        var stereo = new short[(int)(seconds * SoundMixer.RATE) * 2];
        // Even places are left, odd ones right. A level of 0.5 becomes 16384, while 1 would give
        // 32768, one more than a short can hold, so levels stay below 1.
        for (var i = 0; i < stereo.Length; i++) stereo[i] = (short)((i % 2 == 0 ? left : right) * 32768);
        return new SamplesInMemory(stereo);
    }

    private (float Left, float Right) Hear(double seconds)
    {
        var stereo = new float[(int)(seconds * SoundMixer.RATE) * 2];
        m_Mixer.Render(stereo);
        // The last two values are the final left and right samples.
        return (stereo[^2], stereo[^1]);
    }

    [Fact]
    public void OneShotsAreMixedWithTheClipOfTheirSource()
    {
        var source = new SoundSource(m_Mixer, m_Effects) { Clip = Level(1, 0.25f, 0.125f), Volume = 0.5f };
        source.Play();
        Assert.Equal((0.125f, 0.0625f), Hear(0.1));
        source.PlayOneShot(Level(0.2, 0.5f));
        source.PlayOneShot(Level(0.4, 0.25f));
        // At 0.2 s all three sound: (0.25 + 0.5 + 0.25) * 0.5 = 0.5. By 0.4 s the shorter one-shot
        // has ended, by 0.7 s both have.
        Assert.Equal((0.5f, 0.0625f), Hear(0.1));
        Assert.Equal((0.25f, 0.0625f), Hear(0.2));
        Assert.Equal((0.125f, 0.0625f), Hear(0.3));
        Assert.True(source.IsPlaying);
        Hear(0.5);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void PitchLoopAndStopControlHowLongASoundPlays()
    {
        var source = new SoundSource(m_Mixer, m_Effects) { Clip = Level(1, 0.5f), Pitch = 2 };
        source.Play();
        Assert.Equal(0.5f, Hear(0.49).Left);
        // At pitch 2 the clip of 1 second lasts 0.5, so it is over at 0.51.
        Assert.Equal(0, Hear(0.02).Left);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        source.PlayOneShot(Level(5, 0.125f));
        // The looping clip and the one-shot add up to 0.5 + 0.125. Stop must end both.
        Assert.Equal(0.625f, Hear(2).Left);
        source.Stop();
        Assert.False(source.IsPlaying);
        Assert.Equal(0, Hear(0.1).Left);
    }

    [Fact]
    public void LoopsAndVolumeChangesDoNotClick()
    {
        // Ten full waves, so that the end runs into the start.
        var wave = new short[4410 * 2];
        // i / 2 is a whole-number division that gives left and right the same value. One wave
        // takes 441 frames.
        for (var i = 0; i < wave.Length; i++) wave[i] = (short)(16000 * Math.Sin(i / 2 * 2 * Math.PI / 441));
        var source = new SoundSource(m_Mixer, m_Effects) { Clip = new SamplesInMemory(wave), Loop = true, Pitch = 1.01f };
        source.Play();
        var stereo = new float[SoundMixer.RATE * 2];
        m_Mixer.Render(stereo.AsSpan(0, SoundMixer.RATE));
        m_Effects.Decibels = -20;
        // Offsets count floats, two to a frame. The volume change and the stop fall on the borders
        // between the slices.
        m_Mixer.Render(stereo.AsSpan(SoundMixer.RATE, SoundMixer.RATE / 2));
        source.Stop();
        m_Mixer.Render(stereo.AsSpan(SoundMixer.RATE * 3 / 2));
        var steepest = Enumerable.Range(1, SoundMixer.RATE - 1).Max(i => Math.Abs(stereo[2 * i] - stereo[2 * i - 2]));
        // The wave itself climbs by at most about 0.488 * 2π / 441 * 1.01 = 0.007 per frame. A
        // sudden cut would exceed the upper bound, and silence would miss the lower one.
        Assert.InRange(steepest, 0.005f, 0.012f);
    }

    [Fact]
    public void EachSoundGroupHasItsOwnVolumeInDecibels()
    {
        new SoundSource(m_Mixer, m_Effects) { Clip = Level(9, 0.5f) }.Play();
        new SoundSource(m_Mixer, new SoundGroup()) { Clip = Level(9, 0, 0.5f) }.Play();
        m_Effects.Decibels = -20;
        var (left, right) = Hear(0.1);
        // -20 decibels is a factor of 0.1, so 0.5 becomes 0.05. The other group stays at 0.5.
        Assert.Equal(0.05f, left, 1e-4);
        Assert.Equal(0.5f, right);
        m_Effects.Decibels = SoundGroup.SILENT;
        Assert.Equal(0, Hear(0.1).Left);
        m_Effects.Decibels = 0;
        Assert.Equal(0.5f, Hear(0.1).Left);
    }

    [Fact]
    public void ManyLoudSoundsStayWithinBounds()
    {
        var source = new SoundSource(m_Mixer, m_Effects);
        for (var i = 0; i < 20; i++) source.PlayOneShot(Level(1, 0.9f, -0.9f));
        var (left, right) = Hear(0.1);
        // The plain sum would be 20 * 0.9 = 18. The mixer has to hold it within 1, alike for both
        // signs.
        Assert.InRange(left, 0.9f, 1);
        Assert.Equal(-left, right);
    }

    [Fact]
    public void SoundsEndOnTimeWithoutASoundDevice()
    {
        using var host = new HeadlessHost();
        var source = new SoundSource(host.World.Sound, m_Effects) { Clip = Level(1, 0.5f) };
        source.Play();
        // The host's clock alone moves the sound forward here; nothing calls Render in this test.
        host.Advance(0.9);
        Assert.True(source.IsPlaying);
        host.Advance(0.2);
        Assert.False(source.IsPlaying);
    }
}
