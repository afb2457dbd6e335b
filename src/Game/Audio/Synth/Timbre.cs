using System.Numerics;

namespace Starveil.Audio.Synth;

/// <summary>One way in which a thing rings: pitch relative to the note, strength, and seconds until it is silent.</summary>
public readonly record struct Mode(double Ratio, double Gain, double Seconds);

/// <summary>
/// A thing that rings when it is struck: a sum of fading tones. What it is made of lies in the ratios and in how
/// fast each tone fades. <paramref name="Beat"/> splits every tone into two that drift against each other, in Hz.
/// </summary>
public sealed record Timbre(double Beat, params Mode[] Modes)
{
    // Tuned things: their upper tones are in tune or gone at once.
    public static readonly Timbre Crystal =
        new(1.1, new(1, 1, 0.95), new(2, 0.22, 0.55), new(3, 0.10, 0.28), new(5.2, 0.09, 0.08), new(8.1, 0.05, 0.035));
    public static readonly Timbre Celesta = new(0.5, new(1, 1, 1.6), new(2, 0.08, 0.7), new(4, 0.16, 0.22), new(10.6, 0.04, 0.03));
    public static readonly Timbre MusicBox = new(0.3, new(1, 1, 1.9), new(2, 0.05, 0.9), new(6.27, 0.17, 0.12), new(11.2, 0.05, 0.03));
    public static readonly Timbre Bell =
        new(0.8, new(0.5, 0.35, 2.6), new(1, 1, 2.0), new(1.26, 0.20, 1.2), new(1.5, 0.24, 0.9),
            new(2, 0.6, 1.1), new(2.52, 0.14, 0.5), new(4.1, 0.12, 0.2));
    public static readonly Timbre Kalimba = new(0.2, new(1, 1, 0.8), new(2, 0.10, 0.3), new(5.4, 0.10, 0.06));

    // Untuned things, for knocks and breakages.
    public static readonly Timbre Glass = new(3, new(1, 1, 0.30), new(2.32, 0.7, 0.20), new(4.25, 0.4, 0.10), new(6.63, 0.22, 0.05));
    public static readonly Timbre Coin = new(6, new(1, 0.9, 0.22), new(1.48, 0.8, 0.19), new(2.14, 0.45, 0.12), new(3.37, 0.2, 0.06));
    public static readonly Timbre Metal =
        new(4, new(1, 1, 0.45), new(1.41, 0.6, 0.35), new(2.09, 0.55, 0.25), new(2.84, 0.35, 0.16), new(4.3, 0.2, 0.08));
    public static readonly Timbre Porcelain = new(0, new(1, 1, 0.13), new(1.62, 0.7, 0.10), new(2.71, 0.45, 0.06), new(4.1, 0.2, 0.03));
    public static readonly Timbre Clay = new(0, new(1, 1, 0.10), new(1.53, 0.75, 0.07), new(2.27, 0.4, 0.045), new(3.4, 0.2, 0.025));
    public static readonly Timbre Wood = new(0, new(1, 1, 0.085), new(2.57, 0.4, 0.045), new(4.95, 0.18, 0.02));
    public static readonly Timbre Stone = new(0, new(1, 1, 0.050), new(1.37, 0.8, 0.04), new(2.13, 0.6, 0.03), new(3.61, 0.35, 0.015));
    public static readonly Timbre Skin = new(0, new(1, 1, 0.24), new(1.59, 0.5, 0.12), new(2.14, 0.3, 0.08));

    /// <param name="hz">Pitch of the main tone.</param>
    /// <param name="hardness">From felt (0) to steel (1): how much of the upper tones is woken.</param>
    /// <param name="ring">Lengthens or damps the ringing. High notes ring shorter by themselves.</param>
    public Span<float> Strike(double hz, double hardness = 0.5, double ring = 1)
    {
        ring *= Math.Pow(600 / hz, 0.35);
        var sound = Tape.Take(Units.Samples(Modes.Max(mode => mode.Seconds) * ring));
        foreach (var mode in Modes)
        {
            var pitch = hz * mode.Ratio;
            var gain = mode.Gain * Math.Exp((1 - mode.Ratio) * (1 - hardness) * 0.5);
            if (Beat > 0)
            {
                AddTone(sound, pitch - Beat / 2, gain * 0.6, mode.Seconds * ring);
                AddTone(sound, pitch + Beat / 2, gain * 0.4, mode.Seconds * ring);
            }
            else
            {
                AddTone(sound, pitch, gain, mode.Seconds * ring);
            }
        }
        Touch(sound, hardness);
        return Units.Normalise(sound);
    }

    /// <summary>Adds one fading sine. It starts at zero, so that no strike clicks.</summary>
    internal static void AddTone(Span<float> sound, double hz, double gain, double seconds)
    {
        // It ends 60 dB below full volume, which a quiet tone reaches earlier than a loud one.
        var length = Math.Min(sound.Length, Units.Samples(seconds * (1 + Math.Log10(gain) / 3)));
        if (hz > 15000 || length <= 0) return;

        var (decay, angle) = (Math.Log(Units.Decay(seconds)), 2 * Math.PI * hz / Units.RATE);
        // Each sample follows from the one a stride before it and the one two strides before, so that a stride is computed at once.
        var width = Vector<double>.Count;
        var stride = 2 * width;
        var (a, b) = (2 * Math.Exp(decay * stride) * Math.Cos(angle * stride), -Math.Exp(2 * decay * stride));
        var (oldLow, oldHigh, low, high) = (At(-stride), At(-width), At(0), At(width));
        var i = 0;
        for (; i <= length - stride; i += stride)
        {
            (new Vector<float>(sound[i..]) + Vector.Narrow(low, high)).CopyTo(sound[i..]);
            (oldLow, low) = (low, a * low + b * oldLow);
            (oldHigh, high) = (high, a * high + b * oldHigh);
        }
        for (; i < length; i++) sound[i] += (float)Value(i);

        double Value(int i) => gain * Math.Exp(decay * i) * Math.Sin(angle * i);

        Vector<double> At(int start)
        {
            Span<double> values = stackalloc double[width];
            for (var i = 0; i < width; i++) values[i] = Value(start + i);
            return new Vector<double>(values);
        }
    }

    /// <summary>The moment of contact: a few milliseconds of noise, without which a strike sounds like a whistle.</summary>
    private static void Touch(Span<float> sound, double hardness)
    {
        var chance = new Random(sound.Length);
        var filter = new Filter(1500 + 2500 * hardness, 0.6);
        for (var i = 0; i < Math.Min(sound.Length, 400); i++)
        {
            filter.Next(chance.NextDouble() - 0.5);
            sound[i] += (float)(filter.Band * 0.9 * hardness * Math.Exp(-i / 70.0));
        }
    }
}
