/*
 * Drives a JewelRotator on a headless host through its drag, idle, snap and scripted modes and
 * reads back yaw and pitch. The constructor starts it in idle mode with a resting pitch of 10 and
 * lets it settle for three seconds, so the tests begin at rest. Time passes only when a test runs
 * frames, which is why the outcome after a number of seconds is exact enough to assert.
 */
using System.Numerics;
using Starveil.Jewels;
using static Starveil.Jewels.JewelRotator;

namespace Starveil.Game.Tests.Jewels;

public sealed class JewelRotatorTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly JewelRotator m_Rotator;

    public JewelRotatorTests()
    {
        m_Rotator = m_Host.Root.Add(new SceneObject()).AddComponent(new JewelRotator { m_IdleAdjustPitchAngle = 10 });
        m_Rotator.Initialize(zoom: 0, RotatorMode.IDLE);
        m_Host.Advance(3);
    }

    public void Dispose() => m_Host.Dispose();

    [Theory]
    [InlineData(0, 90)]     // the finger rests before it is lifted: nothing swings on
    [InlineData(20, 110)]   // it is lifted while it moves
    public void AJewelReleasedInMotionKeepsTurningAndThenStops(float lastMove, float atLeast)
    {
        m_Rotator.OnBeginDrag();
        for (var frame = 0; frame < 14; frame++) Drag(new(20, -6));
        for (var frame = 0; frame < 20; frame++) Drag(new(lastMove, 0));
        m_Rotator.OnEndDrag();
        var dragged = m_Rotator.Yaw;
        m_Host.Advance(5);
        // More than 5 degrees of turning after the release counts as swinging on. It must happen
        // exactly when the last moves were not zero.
        Assert.Equal(lastMove > 0, MathF.Abs(m_Rotator.Yaw - dragged) > 5);
        Assert.True(lastMove > 0 || -m_Rotator.Yaw > atLeast, $"It has turned by {m_Rotator.Yaw}.");
        // The drag also tilted the jewel by its vertical moves, but an idle jewel returns to its
        // resting pitch of 10.
        Assert.Equal((10, false), (m_Rotator.Pitch, m_Rotator.IsMoving));

        void Drag(Vector2 delta)
        {
            m_Rotator.OnDrag(delta);
            m_Host.RunFrames();
        }
    }

    [Fact]
    public void ASwingIsTheSameAtAnyFrameRate()
    {
        float[] turns = [.. new[] { 30, 60, 144 }.Select(rate =>
        {
            // The three rates share one rotator, so it is put back to yaw 0 at once before the
            // next drag.
            m_Rotator.SetSnapMode(RotatorMode.IDLE, 10, [0], instant: true, null);
            m_Rotator.OnBeginDrag();
            // The drag lasts a fifth of a second and covers about 120 at any rate: 6 frames of 20
            // at 30 fps, 12 of 10 at 60. At 144 the division rounds down to 28 frames, or about
            // 117, which the tolerance of 2 below has to absorb.
            for (var frame = 0; frame < rate / 5; frame++)
            {
                m_Rotator.OnDrag(new Vector2(600f / rate, 0));
                m_Host.World.Frame(1.0 / rate);
            }
            m_Rotator.OnEndDrag();
            for (var frame = 0; frame < 5 * rate; frame++) m_Host.World.Frame(1.0 / rate);
            return m_Rotator.Yaw;
        })];
        Assert.All(turns, turn => Assert.InRange(turn, -140, -110));
        Assert.InRange(turns.Max() - turns.Min(), 0, 2);
    }

    [Fact]
    public void AnIdleJewelTurnsAroundOnceAndStops()
    {
        m_Rotator.m_IdleAutoRotateVelocityDefault = 20;
        m_Rotator.SetIdleMode();
        // A full turn at 20 degrees a second takes about 18 seconds, so the jewel still moves
        // after 10 and rests after 20.
        m_Host.Advance(10);
        Assert.True(m_Rotator.IsMoving);
        Assert.InRange(MathF.Abs(m_Rotator.Yaw), 150, 180);
        m_Host.Advance(10);
        Assert.False(m_Rotator.IsMoving);
    }

    [Fact]
    public void AnIdleJewelWithoutABackTurnsToAndFro()
    {
        (m_Rotator.m_IdleAutoRotateVelocityDefault, m_Rotator.m_IdleAutoRotateReach) = (16, 26);
        m_Rotator.SetIdleMode();
        var yaws = new List<float>();
        // Going 26 to both sides and back is 104 degrees, about 6.5 seconds at a steady 16 a
        // second. The 13 seconds sampled here leave time for both ends.
        for (var i = 0; i < 130; i++)
        {
            m_Host.Advance(0.1);
            yaws.Add(m_Rotator.Yaw);
        }
        Assert.InRange(yaws.Max(), 26, 45);
        Assert.InRange(yaws.Min(), -45, -26);
    }

    [Theory]
    [InlineData(new float[] { 40, 350 }, -10)]
    [InlineData(new float[] { 170, -170 }, 170)]
    public void TheJewelTurnsTheShortestWayToTheNearestView(float[] yaws, float expected)
    {
        var calls = 0;
        m_Rotator.SetSnapMode(RotatorMode.STOPPED, pitch: 30, yaws, instant: false, () => calls++);
        // A drag that begins during the snap must not interrupt it: the view is still reached and
        // the callback runs once.
        m_Rotator.OnBeginDrag();
        m_Host.Advance(4);
        Assert.Equal((expected, 30, RotatorMode.STOPPED, 1), (m_Rotator.Yaw, m_Rotator.Pitch, m_Rotator.GetCurrentMode(), calls));
    }

    [Fact]
    public void StoppingAScriptedTurnCompletesTheTurnAtOnce()
    {
        var ends = new List<string>();
        m_Rotator.RotateYAxis(90, 5, () => ends.Add("first"), Ease.LINEAR);
        m_Rotator.RotateYAxis(90, 5, () => ends.Add("second"), Ease.LINEAR);
        m_Host.Advance(1);
        // The second request came while the first turn was under way. Its callback has already
        // run, although a turn takes five seconds, and the first one's waits for the end of its
        // own turn.
        Assert.Equal(["second"], ends);
        m_Rotator.StopCustomRotation();
        Assert.Equal(["second", "first"], ends);
        Assert.Equal(90, m_Rotator.Yaw);
    }

    [Fact]
    public void ASwayShowsBothSidesAndEndsWhereItBegan()
    {
        m_Rotator.SetSnapMode(RotatorMode.BLOCKED, pitch: 10, [12], instant: true, null);
        var (yaws, isOver) = (new List<float>(), false);
        m_Rotator.SwayYAxis(26, 5, () => isOver = true);
        while (!isOver)
        {
            m_Host.RunFrames(1);
            yaws.Add(m_Rotator.Yaw);
        }
        // The sway goes 26 to either side of 12, so its limits are -14 and 38. Yaw is sampled once
        // per frame and may miss the exact extreme, hence a range of one degree.
        Assert.InRange(yaws.Min(), -14, -13);
        Assert.InRange(yaws.Max(), 37, 38);
        Assert.Equal(12, yaws[^1], tolerance: 0.01);
    }
}
