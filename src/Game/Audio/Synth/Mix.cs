namespace Starveil.Audio.Synth;

/// <summary>
/// A stereo canvas on which sounds are placed in time. With a loop length, whatever rings past the end goes on at
/// the start, so that the loop has no seam.
/// </summary>
public sealed class Mix(double loopSeconds = 0)
{
    private Stereo m_Sound = new(loopSeconds > 0 ? Units.Samples(loopSeconds) : Units.RATE);
    private int m_Used;

    private bool Loops => loopSeconds > 0;

    /// <param name="pan">−1 left, 0 middle, 1 right.</param>
    public void Add(double at, ReadOnlySpan<float> sound, double gain = 1, double pan = 0)
    {
        var start = Units.Samples(at);
        var angle = (pan + 1) * Math.PI / 4;
        var (left, right) = ((float)(gain * Math.Cos(angle)), (float)(gain * Math.Sin(angle)));
        if (!Loops) Reserve(start + sound.Length);
        for (var rest = sound; rest.Length > 0; start = 0)
        {
            start %= m_Sound.Length;
            var part = rest[..Math.Min(rest.Length, m_Sound.Length - start)];
            Add(m_Sound.Left.AsSpan(start), part, left);
            Add(m_Sound.Right.AsSpan(start), part, right);
            rest = rest[part.Length..];
        }
        Tape.Rewind();
    }

    /// <summary>What has been placed so far, without any room.</summary>
    public Stereo Dry() => Loops ? m_Sound : m_Sound.Cut(m_Used);

    private static void Add(Span<float> channel, ReadOnlySpan<float> sound, float gain)
    {
        for (var i = 0; i < sound.Length; i++) channel[i] += sound[i] * gain;
    }

    private void Reserve(int length)
    {
        m_Used = Math.Max(m_Used, length);
        if (length <= m_Sound.Length) return;
        var larger = new Stereo(length * 2);
        larger.Add(m_Sound);
        m_Sound = larger;
    }
}
