namespace Starveil.Engine;

/// <summary>
/// Mixes everything that is playing. A <see cref="SoundDevice"/> fetches the result. Without a device, time passes all the same, so
/// that sounds end when they should.
/// </summary>
public sealed class SoundMixer
{
    /// <summary>The sample rate of the output.</summary>
    public const int RATE = 44100;

    /// <summary>Samples per chunk. Volumes change gradually from one chunk to the next.</summary>
    internal const int CHUNK_LENGTH = 256;

    // The device calls from its own thread.
    private readonly Lock m_Lock = new();
    private readonly List<Voice> m_Voices = [];
    private readonly float[] m_Input = new float[Voice.INPUT_LENGTH];
    private double m_Unheard;

    /// <summary>Whether a device fetches the sound.</summary>
    public bool IsHeard { get; internal set; }

    /// <summary>Mixes the next samples, left and right alternating.</summary>
    public void Render(Span<float> stereo)
    {
        stereo.Clear();
        lock (m_Lock)
        {
            for (var rest = stereo; rest.Length > 0;)
            {
                var chunk = rest[..Math.Min(rest.Length, CHUNK_LENGTH * 2)];
                foreach (var voice in m_Voices) voice.Mix(chunk, m_Input);
                m_Voices.RemoveAll(static voice => voice.IsOver);
                rest = rest[chunk.Length..];
            }
        }
        for (var i = 0; i < stereo.Length; i++) stereo[i] = Limit(stereo[i]);
    }

    internal Voice? Play(SoundSource source, ISamples clip, bool loops)
    {
        if (clip.Length == 0) return null;
        var voice = new Voice(source, clip, loops);
        lock (m_Lock) m_Voices.Add(voice);
        return voice;
    }

    internal void Stop(Voice voice)
    {
        lock (m_Lock) voice.IsStopping = true;
    }

    internal void Stop(SoundSource source)
    {
        lock (m_Lock)
        {
            foreach (var voice in m_Voices)
                if (voice.Source == source) voice.IsStopping = true;
        }
    }

    internal bool IsPlaying(SoundSource source)
    {
        lock (m_Lock)
        {
            foreach (var voice in m_Voices)
                if (voice.Source == source && !voice.IsStopping) return true;
            return false;
        }
    }

    /// <summary>Lets time pass for the sounds if there is no device to play them.</summary>
    internal void Advance(double seconds)
    {
        if (IsHeard) return;
        m_Unheard += seconds * RATE;
        var count = (int)m_Unheard;
        m_Unheard -= count;
        lock (m_Lock)
        {
            foreach (var voice in m_Voices) voice.Skip(count);
            m_Voices.RemoveAll(static voice => voice.IsOver);
        }
    }

    /// <summary>Compresses what is too loud instead of cutting it off, which would crackle.</summary>
    private static float Limit(float sample)
    {
        const float knee = 0.8f;
        var size = MathF.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((size - knee) / (1 - knee)), sample);
    }
}
