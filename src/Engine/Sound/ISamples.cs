using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Starveil.Engine;

/// <summary>
/// A sound of any origin: computed, decoded or read. It is read on the audio device's thread, at several positions if
/// it plays several times at once.
/// </summary>
public interface ISamples
{
    /// <summary>Samples per second, on each side.</summary>
    int Rate { get; }

    /// <summary>Samples on each side.</summary>
    int Length { get; }

    double Seconds => Length / (double)Rate;

    /// <summary>Copies samples from a position on, left and right alternating. Callers never ask for more than there are.</summary>
    void Read(int start, Span<float> stereo);
}

/// <summary>A sound in memory, with left and right samples alternating.</summary>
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

/// <summary>A long sound that is read from its file while it plays: 16-bit samples, left and right alternating.</summary>
/// <param name="start">Bytes before the first sample.</param>
public sealed class SamplesInFile(SafeFileHandle file, long start, int length, int rate = SoundMixer.RATE) : ISamples
{
    public int Rate => rate;
    public int Length => length;

    public void Read(int from, Span<float> samples)
    {
        Span<short> stereo = stackalloc short[samples.Length];
        var bytes = RandomAccess.Read(file, MemoryMarshal.AsBytes(stereo), start + from * 2L * sizeof(short));
        stereo[(bytes / sizeof(short))..].Clear();
        for (var i = 0; i < samples.Length; i++) samples[i] = stereo[i] * (1f / 32768);
    }
}
