namespace Starveil.Audio.Synth;

/// <summary>How something changes over a sound's length, both from 0 to 1.</summary>
public delegate double Shape(double x);

public static class Shapes
{
    /// <summary>Up to the full value at <paramref name="peak"/>, then down; soft at both ends.</summary>
    public static Shape Swell(double peak) => x => Smooth(x < peak ? x / peak : (1 - x) / (1 - peak));

    /// <summary>At once there, then fading; a greater <paramref name="speed"/> fades earlier.</summary>
    public static Shape Fade(double speed = 5) => x => Smooth(Math.Min(1, x * 60)) * (Math.Exp(-speed * x) - Math.Exp(-speed));

    /// <summary>From 0 to 1 without corners.</summary>
    public static double Smooth(double x)
    {
        if (x <= 0) return 0;
        return x >= 1 ? 1 : x * x * (3 - 2 * x);
    }
}
