namespace Starveil.Engine;

/// <summary>
/// A place that sounds come from. It plays one clip of its own, once or as a loop, and any number of others over it; volume and pitch
/// hold for all of them and can change while they play.
/// </summary>
public sealed class SoundSource(SoundMixer mixer, SoundGroup group)
{
    private Voice? m_Own;

    public SoundGroup Group => group;

    public ISamples? Clip { get; set; }
    public bool Loop { get; set; }

    /// <summary>From 0 to 1, linear.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>The speed of playing: 2 is an octave up.</summary>
    public float Pitch { get; set; } = 1;

    public bool IsPlaying => mixer.IsPlaying(this);

    /// <summary>Starts the clip from its beginning, in place of what it was playing itself.</summary>
    public void Play()
    {
        if (m_Own != null) mixer.Stop(m_Own);
        m_Own = Clip == null ? null : mixer.Play(this, Clip, Loop);
    }

    /// <summary>Plays a sound once, over all others of this source.</summary>
    public void PlayOneShot(ISamples clip) => mixer.Play(this, clip, loops: false);

    /// <summary>Ends everything that it plays.</summary>
    public void Stop() => mixer.Stop(this);
}
