namespace Starveil.Engine;

/// <summary>How a change is spread over its time: slow at the start (IN), at the end (OUT) or at both.</summary>
public enum Ease
{
    LINEAR,
    IN_SINE, OUT_SINE, IN_OUT_SINE,
    IN_QUAD, OUT_QUAD, IN_OUT_QUAD,
    IN_CUBIC, OUT_CUBIC, IN_OUT_CUBIC,
    IN_QUART, OUT_QUART, IN_OUT_QUART,
    IN_QUINT, OUT_QUINT, IN_OUT_QUINT,
    IN_EXPO, OUT_EXPO, IN_OUT_EXPO,
    IN_CIRC, OUT_CIRC, IN_OUT_CIRC,
    IN_BACK, OUT_BACK, IN_OUT_BACK,
    IN_ELASTIC, OUT_ELASTIC, IN_OUT_ELASTIC,
    IN_BOUNCE, OUT_BOUNCE, IN_OUT_BOUNCE,
}

public static class Easing
{
    /// <summary>Makes a BACK ease go beyond the target by a tenth of the way.</summary>
    public const float OVERSHOOT = 1.70158f;

    /// <summary>Returns the progress at a normalised time. The overshoot applies to the BACK eases only.</summary>
    public static float At(this Ease ease, float time, float overshoot = OVERSHOOT)
    {
        if (ease == Ease.LINEAR || time is <= 0 or >= 1) return Math.Clamp(time, 0, 1);

        // After LINEAR, the members come in groups of three: in, out, both.
        var index = (int)ease - 1;
        var shape = ease - index % 3;
        return (index % 3) switch
        {
            0 => In(shape, time, overshoot),
            1 => 1 - In(shape, 1 - time, overshoot),
            _ when time < 0.5f => In(shape, 2 * time, overshoot * 1.525f) / 2,
            _ => 1 - In(shape, 2 - 2 * time, overshoot * 1.525f) / 2,
        };
    }

    private static float In(Ease shape, float t, float overshoot) => shape switch
    {
        Ease.IN_SINE => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.IN_QUAD => t * t,
        Ease.IN_CUBIC => t * t * t,
        Ease.IN_QUART => t * t * t * t,
        Ease.IN_QUINT => t * t * t * t * t,
        Ease.IN_EXPO => MathF.Pow(2, 10 * t - 10),
        Ease.IN_CIRC => 1 - MathF.Sqrt(1 - t * t),
        Ease.IN_BACK => t * t * ((overshoot + 1) * t - overshoot),
        Ease.IN_ELASTIC => -MathF.Pow(2, 10 * t - 10) * MathF.Sin((10 * t - 10.75f) * 2 * MathF.PI / 3),
        Ease.IN_BOUNCE => 1 - BounceOut(1 - t),
        _ => t,
    };

    /// <summary>Four parabolas, each lower than the one before.</summary>
    private static float BounceOut(float t)
    {
        const float steepness = 7.5625f, width = 2.75f;
        var (middle, height) = t switch
        {
            < 1 / width => (0f, 0f),
            < 2 / width => (1.5f / width, 0.75f),
            < 2.5f / width => (2.25f / width, 0.9375f),
            _ => (2.625f / width, 0.984375f),
        };
        return steepness * (t - middle) * (t - middle) + height;
    }
}
