namespace Starveil.Engine;

/// <summary>A sound of any origin: computed, decoded or read. It is read on the thread of the audio device, from several places at once.</summary>
public interface ISamples
{
    /// <summary>Samples a second on each side.</summary>
    int Rate { get; }

    /// <summary>Samples on each side.</summary>
    int Length { get; }

    double Seconds => Length / (double)Rate;

    /// <summary>Copies samples from a place on, left and right in turn. Nobody asks for more than there are.</summary>
    void Read(int start, Span<float> stereo);
}

/// <summary>A sound that lies in memory, left and right in turn.</summary>
public sealed class SamplesInMemory(short[] stereo, int rate = SoundMixer.RATE) : ISamples
{
    public int Rate => rate;
    public int Length => stereo.Length / 2;

    public void Read(int start, Span<float> samples)
    {
        var from = stereo.AsSpan(start * 2, samples.Length);
        for (var i = 0; i < samples.Length; i++) samples[i] = from[i] * (1f / 32768);
    }
}
