using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Calculations with colours.</summary>
public static class Colors
{
    /// <summary>Returns a mixture of two colours, opacity included.</summary>
    public static SKColor Blend(this SKColor from, SKColor to, float share) => new(
        Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share), Mix(from.Alpha, to.Alpha, share));

    /// <summary>The colour with its opacity multiplied.</summary>
    public static SKColor Scaled(this SKColor color, float alpha) => color.WithAlpha((byte)(Math.Clamp(color.Alpha * alpha, 0, 255) + 0.5f));

    private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share + 0.5f);
}
