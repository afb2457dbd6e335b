/*
 * Gives each board material one breaking sound, built by Break with the same rank and number of
 * variants. The drawings differ in their layers, and they use the variant to shift a pitch so that
 * repeated breaks do not sound alike.
 */
using System.Runtime.CompilerServices;
using Starveil.Audio.Synth;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>How each material of the board breaks: a first crack, then what falls.</summary>
public static class MaterialSounds
{
    /// <summary>
    /// Drawings see variants 0 to 2. Clay, for example, cracks at 430, 470 or 510 Hz.
    /// </summary>
    private const int Variants = 3;

    public static readonly Effect Clay = Break(s =>
    {
        s.Thud(190, 0.09, 0, 0.6);
        s.Strike(Timbre.Clay, 430 + 40 * s.Variant, 0, 1, 0.5);
        s.Scatter(Timbre.Clay, 12, 500, 1500, 0.3, 0.03, 0.5);
    });

    public static readonly Effect Wood = Break(s =>
    {
        s.Thud(150, 0.1, 0, 0.6);
        s.Strike(Timbre.Wood, 300 + 35 * s.Variant, 0, 1, 0.6);
        s.Rustle(0.12, 900, 130, 0, 0.6, 0.01, 0.1);
        s.Scatter(Timbre.Wood, 7, 380, 900, 0.25, 0.04, 0.5);
    });

    public static readonly Effect Metal = Break(s =>
    {
        s.Thud(140, 0.1, 0, 0.6);
        s.Strike(Timbre.Metal, 410 + 45 * s.Variant, 0, 0.9, 0.45, 0.6);
        s.Scatter(Timbre.Metal, 5, 700, 1500, 0.25, 0.05, 0.3, 0.25);
    });

    public static readonly Effect Leaf = Break(s =>
    {
        s.Burst(0.05, 1500, 900, 0, 0.6);
        s.Rustle(0.2, 1700, 200, 0, 0.9, 0.007, 0.05);
        s.Rustle(0.16, 900, 90, 0, 0.5, 0.012, 0.05);
        s.Strike(Timbre.Wood, 560 + 70 * s.Variant, 0, 0.25, 0.3, 0.6);
    });

    public static readonly Effect Cloth = Break(s =>
    {
        // Cloth has nothing hard to strike, so the variant moves the start of the wind instead:
        // 900, 980 or 1060 Hz, falling to 380.
        s.Wind(0.26, 900 + 80 * s.Variant, 380, 0, 1, 0.05, 0.7);
        s.Rustle(0.18, 700, 130, 0, 0.35, 0.014, 0.2);
        s.Thud(130, 0.08, 0, 0.35);
    });

    public static readonly Effect Ice = Break(s =>
    {
        s.Burst(0.03, 2000, 1300, 0, 0.5);
        s.Strike(Timbre.Porcelain, 760 + 80 * s.Variant, 0, 0.8, 0.7);
        s.Rustle(0.2, 1700, 90, 0, 0.5, 0.005, 0.1);
        s.Scatter(Timbre.Crystal, 9, 1100, 2900, 0.3, 0.02, 0.3, 0.14);
    });

    /// <summary>
    /// The material's name is the name of the field that calls this. It must be passed on, or the
    /// effects would all be named after this method and share their seeds.
    /// </summary>
    private static Effect Break(Action<Sketch> draw, [CallerMemberName] string material = "") => new(PLAY, draw, Variants, name: $"Break-{material}");
}
