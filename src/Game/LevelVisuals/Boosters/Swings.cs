using Starveil.Ui;
using static Starveil.LevelVisuals.ElementRotationHandler;

namespace Starveil.LevelVisuals;

/// <summary>How two boosters move around each other.</summary>
public static class Swings
{
    private static readonly Clip WhirlDown = Orbit("WhirlDown", 90), WhirlLeft = Orbit("WhirlLeft", 180);
    private static readonly Clip CarryDown = Hang("CarryDown", 0.05f), CarryLeft = Hang("CarryLeft", 0.12f);

    /// <summary>They whirl apart and together again: a rocket and a bomb before they go off. It lasts as long as the board takes to fuse them.</summary>
    public static readonly Template<ElementRotationHandler> Whirl = new(() => new ElementRotationHandler(WhirlDown, WhirlLeft) { TrailColor = Palette.GoldLight });

    /// <summary>A drone hovers above what it carries.</summary>
    public static readonly Template<ElementRotationHandler> Carry = new(() => new ElementRotationHandler(CarryDown, CarryLeft));

    private static Clip Orbit(string name, float start)
    {
        const float seconds = 0.42f, turns = 2, radius = 0.8f;
        var clip = new Clip(name, seconds);
        foreach (var (part, phase) in ((string, float)[])[(TOP, 0), (BOTTOM, 180)])
        {
            clip.Move(part, ClipProperty.Position, Curve(seconds, time => Reach(time) * MathF.Cos(Turn(time, phase))),
                Curve(seconds, time => Reach(time) * MathF.Sin(Turn(time, phase))), Curve(seconds, _ => 0));
        }
        return clip;

        float Reach(float time) => radius * MathF.Sin(time * MathF.PI);
        float Turn(float time, float phase) => (start + phase + 360 * turns * time) * MathF.PI / 180;
    }

    private static Clip Hang(string name, float sway)
    {
        const float seconds = 0.5f;
        return new Clip(name, seconds, loops: true)
            .Move(BOTTOM, ClipProperty.Position, Curve(seconds, _ => 0), Curve(seconds, time => 0.42f + 0.05f * Wave(time)), Curve(seconds, _ => 0))
            .Move(TOP, ClipProperty.Position, Curve(seconds, time => sway * Wave(time)), Curve(seconds, time => -0.4f + 0.03f * Wave(time)), Curve(seconds, _ => 0.1f));

        static float Wave(float time) => MathF.Sin(time * MathF.Tau);
    }

    /// <param name="value">For shares of the time.</param>
    private static AnimationCurve Curve(float seconds, Func<float, float> value) =>
        AnimationCurve.Through([.. Enumerable.Range(0, 25).Select(i => (seconds * i / 24, value(i / 24f)))]);
}
