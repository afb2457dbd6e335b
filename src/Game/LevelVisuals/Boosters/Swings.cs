using Starveil.Ui;
using static Starveil.LevelVisuals.ElementRotationHandler;

namespace Starveil.LevelVisuals;

/// <summary>How two boosters move around each other.</summary>
internal static class Swings
{
    private static readonly Clip WhirlDown = Orbit("WhirlDown", 90), WhirlLeft = Orbit("WhirlLeft", 180);
    private static readonly Clip CarryDown = Hang("CarryDown", 0.05f), CarryLeft = Hang("CarryLeft", 0.12f);

    /// <summary>The boosters whirl apart and back together, in the time that the board takes to fuse a rocket and a bomb.</summary>
    public static ElementRotationHandler Whirl() => new(WhirlDown, WhirlLeft) { TrailColor = Palette.GoldLight };

    /// <summary>One hovers, and the other hangs below it.</summary>
    public static ElementRotationHandler Carry() => new(CarryDown, CarryLeft);

    private static Clip Orbit(string name, float start)
    {
        const float turns = 2, radius = 0.8f;
        var clip = new Clip(name, 0.42f);
        foreach (var (part, phase) in ((string, float)[])[(TOP, start), (BOTTOM, start + 180)])
            Lead(clip, part, time => Reach(time) * MathF.Cos(Turn(time, phase)), time => Reach(time) * MathF.Sin(Turn(time, phase)));
        return clip;

        static float Reach(float time) => radius * MathF.Sin(time * MathF.PI);
        static float Turn(float time, float phase) => (phase + 360 * turns * time) * MathF.PI / 180;
    }

    private static Clip Hang(string name, float sway)
    {
        var clip = new Clip(name, 0.5f, loops: true);
        Lead(clip, BOTTOM, _ => 0, time => 0.42f + 0.05f * Wave(time));
        Lead(clip, TOP, time => sway * Wave(time), time => -0.4f + 0.03f * Wave(time));
        return clip;

        static float Wave(float time) => MathF.Sin(time * MathF.Tau);
    }

    /// <summary>Moves a part along a path. Both functions get the progress of the clip, from 0 to 1.</summary>
    private static void Lead(Clip clip, string part, Func<float, float> x, Func<float, float> y)
    {
        const int steps = 24;
        clip.Move(part, ClipProperty.Position, Curve(x), Curve(y), new AnimationCurve(new AnimationCurve.Key(0, 0)));

        AnimationCurve Curve(Func<float, float> value) =>
            AnimationCurve.Through([.. Enumerable.Range(0, steps + 1).Select(i => (clip.Length * i / steps, value(i / (float)steps)))]);
    }
}
