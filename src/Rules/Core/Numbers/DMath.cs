/*
 * Wraps arithmetic and trigonometry so that each result passes through Round before it is
 * returned, with 12 decimals for double and 6 for float. Round and RoundToEven scale the value by
 * a power of ten, make it whole and scale it back. Clamp doesn't round, as it only picks one of
 * its arguments.
 */
namespace Starveil.Rules;

/// <summary>
/// The arithmetic of everything that must come out the same on every machine: each result is rounded, so that
/// differences in the last bits of a processor or a mathematical library never reach the board.
/// </summary>
public static class DMath
{
    public const int DECIMALS_FLOAT = 6;
    public const int DECIMALS_DOUBLE = 12;

    /// <summary>
    /// From 2^53, about 9e15, a double has no fraction, so there is nothing to round in values this
    /// large.
    /// </summary>
    private const double Unroundable = 1e16;

    private static readonly double[] Powers = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15];

    /// <summary>Rounds to a number of decimals, ties away from zero.</summary>
    public static double Round(double value, int decimals)
    {
        var scale = Scale(decimals);
        // The negated comparison also catches NaN, for which < is false; NaN and infinities return
        // unchanged.
        if (!(Math.Abs(value) < Unroundable)) return value;
        var scaled = value * scale;
        var whole = Math.Truncate(scaled);
        var fraction = scaled - whole;
        // The fraction is tested apart because adding 0.5 first could itself round up a value just
        // below a tie. For 0.125 and 2 decimals, 12.5 splits into 12 and 0.5, which gives 13 and
        // then 0.13; -2.5 with 0 decimals gives -3.
        if (Math.Abs(fraction) >= 0.5) whole += Math.Sign(fraction);
        return whole / scale;
    }

    public static float Round(float value, int decimals) => (float)Round((double)value, decimals);

    /// <summary>Rounds to a number of decimals, ties to the even neighbour.</summary>
    public static double RoundToEven(double value, int decimals)
    {
        var scale = Scale(decimals);
        // Here 0.125 with 2 decimals gives 0.12, because 12.5 goes to the even 12.
        return Math.Abs(value) < Unroundable ? Math.Round(value * scale, MidpointRounding.ToEven) / scale : value;
    }

    public static double Add(double a, double b) => Round(a + b, DECIMALS_DOUBLE);
    public static double Sub(double a, double b) => Round(a - b, DECIMALS_DOUBLE);
    /// <summary>
    /// A product below half of 1e-12 becomes 0: 1e-7 times 1e-6 is lost.
    /// </summary>
    public static double Mul(double a, double b) => Round(a * b, DECIMALS_DOUBLE);
    public static double Div(double a, double b) => Round(a / b, DECIMALS_DOUBLE);
    public static double Sin(double radians) => Round(Math.Sin(radians), DECIMALS_DOUBLE);
    public static double Cos(double radians) => Round(Math.Cos(radians), DECIMALS_DOUBLE);
    public static double Atan2(double y, double x) => Round(Math.Atan2(y, x), DECIMALS_DOUBLE);
    public static double Pow(double baseVal, double exp) => Round(Math.Pow(baseVal, exp), DECIMALS_DOUBLE);
    public static double Sqrt(double val) => Round(Math.Sqrt(val), DECIMALS_DOUBLE);
    /// <summary>
    /// When min exceeds max, max wins without an exception: Clamp(5, 10, 3) gives 3.
    /// </summary>
    public static double Clamp(double val, double min, double max) => Math.Min(Math.Max(val, min), max);

    public static float Add(float a, float b) => Round(a + b, DECIMALS_FLOAT);
    public static float Sub(float a, float b) => Round(a - b, DECIMALS_FLOAT);
    public static float Mul(float a, float b) => Round(a * b, DECIMALS_FLOAT);
    public static float Div(float a, float b) => Round(a / b, DECIMALS_FLOAT);
    public static float Sin(float radians) => Round((float)Math.Sin(radians), DECIMALS_FLOAT);
    public static float Cos(float radians) => Round((float)Math.Cos(radians), DECIMALS_FLOAT);
    public static float Atan2(float y, float x) => Round((float)Math.Atan2(y, x), DECIMALS_FLOAT);
    public static float Pow(float baseVal, float exp) => Round((float)Math.Pow(baseVal, exp), DECIMALS_FLOAT);
    public static float Sqrt(float val) => Round(MathF.Sqrt(val), DECIMALS_FLOAT);
    public static float Clamp(float val, float min, float max) => Math.Min(Math.Max(val, min), max);

    /// <summary>
    /// Both rounding methods call this before they look at the value, so a bad count throws even
    /// for NaN.
    /// </summary>
    private static double Scale(int decimals) => decimals is >= 0 and <= 15
        ? Powers[decimals]
        : throw new ArgumentOutOfRangeException(nameof(decimals), decimals, "A number is rounded to 0 to 15 decimals.");
}
