namespace Starveil.Audio.Synth;

/// <summary>Units that every sound shares. A sound on one channel is a plain array of samples.</summary>
public static class Units
{
    public const int RATE = SoundMixer.RATE;

    public static int Samples(double seconds) => (int)Math.Round(seconds * RATE);

    public static double Gain(double decibels) => Math.Pow(10, decibels / 20);

    public static double Decibels(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-9));

    /// <summary>Factor per sample that lets a sound fall by 60 dB in the given time.</summary>
    public static double Decay(double seconds) => Math.Exp(-6.908 / (seconds * RATE));

    public static float Peak(ReadOnlySpan<float> sound)
    {
        var peak = 0f;
        foreach (var sample in sound) peak = MathF.Max(peak, MathF.Abs(sample));
        return peak;
    }

    /// <summary>Scales a sound to a highest sample of 1, so that gains in a mix mean the same for every source.</summary>
    public static Span<float> Normalise(Span<float> sound)
    {
        var peak = Peak(sound);
        if (peak == 0) return sound;
        for (var i = 0; i < sound.Length; i++) sound[i] /= peak;
        return sound;
    }

    /// <summary>Lets a sound begin and end softly, over the given numbers of samples.</summary>
    public static Span<float> Soften(Span<float> sound, double attack, double release)
    {
        for (var i = 0; i < Math.Min(sound.Length, attack); i++) sound[i] *= (float)Shapes.Smooth(i / attack);
        for (var i = 0; i < Math.Min(sound.Length, release); i++) sound[^(i + 1)] *= (float)Shapes.Smooth((i + 1) / release);
        return sound;
    }
}
