namespace Starveil.Engine;

/// <summary>
/// Plays sounds: one clip of its own, once or in a loop, and any number of others at the same time. Volume and pitch apply to all of them
/// and can change while they play.
/// </summary>
public sealed class SoundSource(SoundMixer mixer, SoundGroup group)
{
    private Voice? m_Own;

    public SoundGroup Group => group;

    public ISamples? Clip { get; set; }
    public bool Loop { get; set; }

    /// <summary>From 0 to 1, linear.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>The playback speed: 2 is an octave up.</summary>
    public float Pitch { get; set; } = 1;

    public bool IsPlaying => mixer.IsPlaying(this);

    /// <summary>Starts the clip from its beginning. If the clip was already playing, that ends.</summary>
    public void Play()
    {
        if (m_Own != null) mixer.Stop(m_Own);
        m_Own = Clip == null ? null : mixer.Play(this, Clip, Loop);
    }

    /// <summary>Plays a sound once, together with all others of this source.</summary>
    public void PlayOneShot(ISamples clip) => mixer.Play(this, clip, loops: false);

    /// <summary>Stops all sounds of this source.</summary>
    public void Stop() => mixer.Stop(this);
}
