/*
 * Weights each channel with a treble shelf and then a high-pass, adds the squares of both, and
 * turns a mean of that energy into decibels. One measure takes the mean over a sliding window, the
 * other over the whole sound. Each starts with a fresh Ear, because its filters remember earlier
 * samples.
 */
namespace Starveil.Audio.Synth;

/// <summary>How loud a sound seems, in decibels: the treble that the ear favours counts more, the bass less (ITU-R BS.1770).</summary>
public static class Loudness
{
    /// <summary>The loudest fifth of a second; short sounds are judged by this.</summary>
    public static double Loudest(Stereo sound)
    {
        var ear = new Ear();
        var window = new double[Units.Samples(0.2)];
        double sum = 0, loudest = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var energy = ear.Hear(sound, i);
            // The slot still holds the energy from one window ago, so it must leave the sum before
            // it is overwritten.
            sum += energy - window[i % window.Length];
            window[i % window.Length] = energy;
            loudest = Math.Max(loudest, sum);
        }
        // Dividing by the full window treats a shorter sound as if silence followed: 0.1 s of
        // steady sound reads about 3 dB lower.
        return Level(loudest / window.Length);
    }

    /// <summary>The whole sound; music and loops are judged by this.</summary>
    public static double Average(Stereo sound)
    {
        var ear = new Ear();
        var sum = 0.0;
        for (var i = 0; i < sound.Length; i++) sum += ear.Hear(sound, i);
        return Level(sum / sound.Length);
    }

    /// <summary>
    /// The tiny addend keeps the logarithm finite: zero energy gives -120.691.
    /// </summary>
    private static double Level(double energy) => 10 * Math.Log10(energy + 1e-12) - 0.691;

    private static Biquad Shelf()
    {
        var k = Math.Tan(Math.PI * 1681.9744 / Units.RATE);
        var (q, high, band) = (0.70717, 1.58486, 1.25872);
        var a0 = 1 + k / q + k * k;
        // The lowest tones pass with gain 1, the highest with 1.58486, about 4 dB more.
        return new((high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }

    private static Biquad HighPass()
    {
        var (k, q) = (Math.Tan(Math.PI * 38.13547 / Units.RATE), 0.50033);
        var a0 = 1 + k / q + k * k;
        return new(1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }

    private struct Ear()
    {
        private Biquad m_LeftTreble = Shelf(), m_LeftBass = HighPass(), m_RightTreble = Shelf(), m_RightBass = HighPass();

        public double Hear(Stereo sound, int at)
        {
            var left = m_LeftBass.Next(m_LeftTreble.Next(sound.Left[at]));
            var right = m_RightBass.Next(m_RightTreble.Next(sound.Right[at]));
            return left * left + right * right;
        }
    }

    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double m_First, m_Second;

        public double Next(double x)
        {
            var y = b0 * x + m_First;
            // This needs the old m_Second, so it comes before that is replaced.
            m_First = b1 * x - a1 * y + m_Second;
            m_Second = b2 * x - a2 * y;
            return y;
        }
    }
}
