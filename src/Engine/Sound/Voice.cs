namespace Starveil.Engine;

/// <summary>One clip that is being played.</summary>
internal sealed class Voice(SoundSource source, ISamples clip, bool loops)
{
    private const double MaxStep = 8;

    /// <summary>The length of a buffer for the samples that a chunk needs at the highest pitch, plus one to interpolate the last of them.</summary>
    public const int INPUT_LENGTH = (int)(SoundMixer.CHUNK_LENGTH * MaxStep + 2) * 2;

    private double m_Position;
    private float? m_Gain;

    public SoundSource Source => source;

    /// <summary>Whether the voice must stop. It fades out over the next chunk, because a sudden end would click.</summary>
    public bool IsStopping { get; set; }

    public bool IsOver { get; private set; }

    private double Step => Math.Clamp(source.Pitch * (double)clip.Rate / SoundMixer.RATE, 0, MaxStep);

    /// <summary>Adds the next samples of the clip to a chunk.</summary>
    public void Mix(Span<float> stereo, float[] input)
    {
        var (count, step, start) = (stereo.Length / 2, Step, (int)m_Position);
        Read(start, input.AsSpan(0, ((int)(m_Position - start + count * step) + 2) * 2));

        var target = IsStopping ? 0 : source.Volume * source.Group.Gain;
        var gain = m_Gain ?? target;
        var gainStep = (target - gain) / count;
        for (var i = 0; i < count; i++, gain += gainStep)
        {
            var at = m_Position - start + i * step;
            var index = (int)at * 2;
            var blend = (float)(at - (int)at);
            stereo[2 * i] += gain * (input[index] + (input[index + 2] - input[index]) * blend);
            stereo[2 * i + 1] += gain * (input[index + 1] + (input[index + 3] - input[index + 1]) * blend);
        }
        m_Gain = target;
        Skip(count);
    }

    /// <summary>Moves on by a number of output samples.</summary>
    public void Skip(int count)
    {
        m_Position += count * Step;
        if (loops) m_Position %= clip.Length;
        IsOver = IsStopping || m_Position >= clip.Length;
    }

    private void Read(int start, Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            if (start >= clip.Length)
            {
                if (!loops) break;
                start %= clip.Length;
            }
            var length = Math.Min(clip.Length - start, stereo.Length / 2);
            clip.Read(start, stereo[..(length * 2)]);
            start += length;
            stereo = stereo[(length * 2)..];
        }
        stereo.Clear();
    }
}
