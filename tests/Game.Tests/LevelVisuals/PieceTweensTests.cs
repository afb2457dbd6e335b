/*
 * Plays the tweens that move a piece on a real visual and checks how long they take and where they
 * end. Each test gets its own app and a red piece, and moves time forward through the host. A
 * visual has an outer transform for its place on the board and an inner one for the animation. The
 * outer one may end elsewhere, but the inner one has to return to rest.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class PieceTweensTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly PieceVisuals m_Visual;

    public PieceTweensTests() => m_Visual = new ElementBoard(m_App.Host, Element.RED).Take(follows: false);

    private static VisualizationConstants Constants => PieceTweens.Constants;

    public void Dispose() => m_App.Dispose();

    /// <summary>
    /// Each row has a name, a way to make the tween, the expected seconds and the expected change
    /// of place. The tween is made by a function because the rows exist before the visual of the
    /// test does. A refused switch of 0.12 s goes there and back in 0.24 s and then bounces, so its
    /// way is zero.
    /// </summary>
    public static TheoryData<string, Func<PieceVisuals, Tween>, float, Vector3> Motions => new()
    {
        { "in front", visual => PieceTweens.SwitchMoveTween(visual, Vector3.UnitX, 0.2f, inFront: true), 0.3f, Vector3.UnitX },
        { "behind", visual => PieceTweens.SwitchMoveTween(visual, -Vector3.UnitY, 0.2f, inFront: false), 0.3f, -Vector3.UnitY },
        {
            "refused", visual => PieceTweens.CantSwitchTween(visual, new(1, 0), 0.12f, true, true),
            0.24f + Constants.m_NotSwitchableBounceDuration, default
        },
        { "into a wall", visual => PieceTweens.HitWallTween(visual, new(0, 1)), 2 * Constants.m_HitWallAnimationDuration, default },
    };

    /// <summary>Only the place on the board changes, and only where the board has changed.</summary>
    [Theory, MemberData(nameof(Motions))]
    public void APieceMotionEndsOnTimeInTheRightPlace(string _, Func<PieceVisuals, Tween> make, float seconds, Vector3 way)
    {
        // Vector3 is a value type, so start keeps the place from before the motion.
        var (body, model, start) = (m_Visual.GetTransform(), m_Visual.GetAnimationTransform(), m_Visual.GetTransform().Position);
        var tween = make(m_Visual);
        Assert.Equal(seconds, tween.Duration, 1e-4f);

        tween.Play();
        m_App.Host.Advance(seconds / 2);
        // At half time the place, the offset or the scale must differ, so a tween that only jumps
        // at its end fails.
        Assert.NotEqual((start, Vector3.Zero, Vector3.One), (body.Position, model.Position, model.Scale));
        // One and a half durations have now passed, so the end state also has to last.
        m_App.Host.Advance(seconds);

        Assert.True(Vector3.Distance(start + way, body.Position) < 1e-4f, $"{body.Position}");
        Assert.True(model.Position.Length() < 1e-4f && Vector3.Distance(Vector3.One, model.Scale) < 1e-4f, $"{model.Position} {model.Scale}");
    }

    /// <summary>
    /// The share is the part of the full flight duration that is expected, and the place is the
    /// position in the queue.
    /// </summary>
    [Theory]
    [InlineData(0, true, 0, 0.6f)]
    [InlineData(0, false, 0, 1)]
    [InlineData(1, false, 0, 0.5f)]
    [InlineData(0, true, 3, 0.6f)]
    public void APieceFliesToItsGoalInTurn(float downscale, bool directly, int place, float share)
    {
        var goal = new Vector3(2, 5, 1);
        var flight = PieceTweens.GoToObjectiveTween(m_Visual.GetTransform(), goal, downscale, directly, place);
        flight.Play();

        var wait = place * Constants.m_GoToObjectiveChainDelay;
        // Stops 0.02 s before the turn of the piece, when the flight must not have begun. For
        // place 0 there is no wait and Max prevents a negative step.
        m_App.Host.Advance(Math.Max(wait - 0.02, 0));
        Assert.Equal(0, flight.Position);
        m_App.Host.Advance(share * Constants.m_GoToObjectiveAnimationDuration + 0.05);

        Assert.Equal(goal, m_Visual.GetTransform().WorldPosition);
        // The duration leaves out the wait: places 0 and 3 both expect a share of 0.6.
        Assert.Equal(share * Constants.m_GoToObjectiveAnimationDuration, flight.Duration, 1e-4f);
    }
}
