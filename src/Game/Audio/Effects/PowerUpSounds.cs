/*
 * Draws sounds for board power-ups as layers of strikes, noise and low tones on a Sketch. Each
 * effect pairs a rank with a drawing that sets when, how loud and where its layers sound. Row and
 * Column share Sweep and differ in its path alone: full left to full right, or barely off the
 * centre.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>What the power-ups do to the board.</summary>
public static class PowerUpSounds
{
    public static readonly Effect Hammer = new(STRONG, s =>
    {
        s.Thud(160, 0.22);
        s.Strike(Timbre.Metal, "Eb4", 0, 0.6, 0.5, 0.6);
        s.Strike(Timbre.Wood, 420, 0, 0.6);
        s.Scatter(Timbre.Glass, 8, 1500, 3400, 0.25, 0.02, 0.14, 0.5);
    });

    public static readonly Effect Row = new(STRONG, s => Sweep(s, -1, 1));
    public static readonly Effect Column = new(STRONG, s => Sweep(s, -0.1, 0.1));
    public static readonly Effect Shuffle = new(PLAY, s =>
    {
        s.Scatter(Timbre.Crystal, 26, 700, 1900, 0.75, 0, 0.6, 0.16);
        s.Wind(0.8, 400, 900, 0, 0.16, 0.4, 0.8, -0.5);
        s.Wind(0.8, 900, 400, 0.05, 0.16, 0.4, 0.8, 0.5);
    });

    public static readonly Effect Gild = new(PLAY, s =>
    {
        s.Run(Timbre.Bell, "Bb5 Eb6", 0.09, 0, 0.6, 0.3, 0.5);
        s.Wind(0.5, 900, 2000, 0, 0.25);
        s.Glints(9, 0.6, 0.08, 0.18);
    });

    /// <summary>A brush across the tray, with a glint wherever a stone goes.</summary>
    private static void Sweep(Sketch s, double from, double to)
    {
        s.Thud(150, 0.2, 0, 0.7);
        for (var i = 0; i < 9; i++)
        {
            // Dividing by 8 puts the ninth step exactly on the far edge: for Row the pan goes -1,
            // -0.75 and so on to 1, reached after 0.272 seconds.
            var pan = from + (to - from) * i / 8;
            s.Burst(0.13, 1300, 700, i * 0.034, 0.5, 4, pan);
            s.Strike(Timbre.Crystal, Pitch.Step(i - 2), i * 0.034, 0.35, 0.4, 0.3, pan);
        }
    }
}
