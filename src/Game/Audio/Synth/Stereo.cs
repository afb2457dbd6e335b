namespace Starveil.Audio.Synth;

/// <summary>Sound on two channels.</summary>
public sealed record Stereo(float[] Left, float[] Right)
{
    public Stereo(int length) : this(new float[length], new float[length]) { }

    public int Length => Left.Length;
    public double Seconds => Length / (double)Units.RATE;
    public float Peak => MathF.Max(Units.Peak(Left), Units.Peak(Right));

    public void Scale(double gain)
    {
        for (var i = 0; i < Length; i++) (Left[i], Right[i]) = ((float)(Left[i] * gain), (float)(Right[i] * gain));
    }

    public void Add(Stereo other, double gain = 1)
    {
        for (var i = 0; i < Math.Min(Length, other.Length); i++)
        {
            Left[i] += (float)(other.Left[i] * gain);
            Right[i] += (float)(other.Right[i] * gain);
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
        var noise = new Random(1);
        var samples = new short[Length * 2];
        for (var i = 0; i < samples.Length; i++)
        {
            var value = (i % 2 == 0 ? Left : Right)[i / 2];
            if (value != 0) samples[i] = (short)Math.Clamp(Math.Round(value * 32767 + noise.NextDouble() - noise.NextDouble()), -32768, 32767);
        }
        return samples;
    }
}
