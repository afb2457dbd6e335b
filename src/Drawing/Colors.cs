using SkiaSharp;

namespace Starveil;

/// <summary>Calculations with colours.</summary>
public static class Colors
{
    /// <summary>Returns a mixture of two colours, opacity included.</summary>
    /// <param name="share">How much of the second colour is in it, from 0 to 1.</param>
    public static SKColor Blend(this SKColor from, SKColor to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return new(Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share), Mix(from.Alpha, to.Alpha, share));
    }

    /// <summary>The colour with its opacity multiplied.</summary>
    public static SKColor Scaled(this SKColor color, float alpha) => color.WithAlpha((byte)(Math.Clamp(color.Alpha * alpha, 0, 255) + 0.5f));

    private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share + 0.5f);
}
