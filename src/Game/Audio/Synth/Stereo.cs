namespace Starveil.Audio.Synth;

/// <summary>Sound on two channels.</summary>
public sealed record Stereo(float[] Left, float[] Right)
{
    private static readonly float[] Noise = MakeNoise();

    public Stereo(int length) : this(new float[length], new float[length]) { }

    public int Length => Left.Length;
    public double Seconds => Length / (double)Units.RATE;
    public float Peak => MathF.Max(Units.Peak(Left), Units.Peak(Right));

    public void Scale(double gain)
    {
        for (var i = 0; i < Length; i++) (Left[i], Right[i]) = ((float)(Left[i] * gain), (float)(Right[i] * gain));
    }

    public void Add(Stereo other)
    {
        for (var i = 0; i < Math.Min(Length, other.Length); i++)
        {
            Left[i] += other.Left[i];
            Right[i] += other.Right[i];
        }
    }

    /// <summary>Lets the last samples end in silence.</summary>
    public Stereo FadeOut(int length)
    {
        Units.Soften(Left, 0, length);
        Units.Soften(Right, 0, length);
        return this;
    }

    public Stereo Cut(int length) => new(Left[..length], Right[..length]);

    /// <summary>Left and right in turn, with a trace of noise that hides the steps of quiet passages.</summary>
    public short[] ToSamples()
    {
        var samples = new short[Length * 2];
        for (int i = 0, at = 0; i < samples.Length; i++, at = at + 1 == Noise.Length ? 0 : at + 1)
        {
            var value = (i % 2 == 0 ? Left : Right)[i / 2];
            if (value != 0) samples[i] = (short)Math.Clamp(MathF.Round(value * short.MaxValue + Noise[at]), short.MinValue, short.MaxValue);
        }
        return samples;
    }

    private static float[] MakeNoise()
    {
        var chance = new Random(1);
        // A prime length, so that nothing of a sound runs in time with it.
        return [.. Enumerable.Range(0, 65521).Select(_ => chance.NextSingle() - chance.NextSingle())];
    }
}
