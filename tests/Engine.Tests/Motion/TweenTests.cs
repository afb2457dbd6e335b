/*
 * Checks single tweens, the easing functions and the animation curves behind them. To drives a
 * float to a target and MoveBy drives a vector by an offset, both linear, so progress can be read
 * straight from the fields. Building a tween does not start it: the tests call Play, advance the
 * host and compare the value, the log of finish handlers and the reported faults. Other tests
 * cover what surrounds a tween, such as its owner, the time scale and routines that wait for it.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly List<string> m_Faults = [];
    private float m_Value;
    private Vector4 m_Place;

    public TweenTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    public void Dispose() => m_Host.Dispose();

    private ValueTween To(float target, float seconds = 1) =>
        new ValueTween(m_Host.Root, () => m_Value, value => m_Value = value, target, seconds).With(Ease.LINEAR);

    private ValueTween MoveBy(Vector4 offset, float seconds = 1) =>
        new ValueTween(m_Host.Root, () => m_Place, value => m_Place = value, offset, seconds).Relative().With(Ease.LINEAR);

    private Action Log(string what) => () => m_Log.Add(what);

    [Fact]
    public void ATweenCanPlayPauseReverseAndRewind()
    {
        m_Value = 2;
        var tween = To(6).OnFinished(Log("finished"));
        m_Host.Advance(0.5);
        Assert.Equal(2, m_Value);

        tween.Play();
        m_Host.Advance(0.5);
        Assert.Equal(4, m_Value, 1e-4);

        tween.Pause();
        m_Host.Advance(0.5);
        Assert.Equal(4, m_Value, 1e-4);
        Assert.False(tween.IsPlaying);

        tween.Play();
        m_Host.Advance(0.5);
        Assert.Equal(6, m_Value);
        Assert.Equal(["finished"], m_Log);
        Assert.False(tween.IsPlaying);

        tween.PlayBackwards();
        m_Host.Advance(0.25);
        Assert.Equal(5, m_Value, 1e-4);
        m_Host.Advance(0.75);
        Assert.Equal(2, m_Value);
        // The finish handler runs at the end of a backward pass too, here for the second time.
        Assert.Equal(2, m_Log.Count);

        tween.Seek(0.75f);
        Assert.Equal(5, m_Value, 1e-4);
        tween.Rewind();
        Assert.Equal(2, m_Value);
        // Seek and Rewind move the value without counting as an arrival, so the log has not grown.
        Assert.Equal(2, m_Log.Count);
    }

    [Fact]
    public void ATweenTakesAsManyFramesAsAWaitOfEqualLength()
    {
        m_Host.Root.StartRoutine(Steps());
        // The routine starts its tween in frame 1, and 0.5 seconds are 30 frames, so both end in
        // frame 31. One more frame would log the value again, as LateCall stays on the root.
        m_Host.RunFrames(31);
        Assert.Equal(["0", "waited", "1"], m_Log);

        IEnumerator Steps()
        {
            yield return null;
            To(1, 0.5f).Play();
            // Play alone does not move the value, so this logs 0.
            m_Log.Add($"{m_Value}");
            yield return Wait.Seconds(0.5);
            m_Log.Add("waited");
            // In each frame, tweens are updated after the routines.
            m_Host.Root.AddComponent(new LateCall(() => m_Log.Add($"{m_Value}")));
        }
    }

    [Theory]
    [InlineData(3, LoopMode.RESTART, 1.25, 0.25f, 1f)]
    [InlineData(2, LoopMode.YOYO, 1.25, 0.75f, 0f)]
    [InlineData(3, LoopMode.YOYO, 2.25, 0.25f, 1f)]
    public void ALoopingTweenEndsWhereItsLastLoopEnds(int rounds, LoopMode mode, double seconds, float then, float atTheEnd)
    {
        var tween = To(1).Loop(rounds, mode);
        tween.Play();
        m_Host.Advance(seconds);
        Assert.Equal(then, m_Value, 1e-4);
        // This is longer than the remaining time of each case, so the tween must have stopped by
        // itself.
        m_Host.Advance(rounds);
        Assert.Equal(atTheEnd, m_Value);
        Assert.False(tween.IsPlaying);
    }

    [Fact]
    public void AnEndlessYoyoTweenReturnsToItsStartWhenCompleted()
    {
        var pulse = To(1).Loop(-1, LoopMode.YOYO);
        pulse.Play();
        m_Host.Advance(7.3);
        Assert.True(pulse.IsPlaying);
        pulse.Kill(complete: true);
        // An endless tween has no last round. Completing an alternating one ends it at its start,
        // not at its target.
        Assert.Equal(0, m_Value);
        m_Host.Advance(1);
        Assert.Equal(0, m_Value);
    }

    [Fact]
    public void AdditiveTweensAddUpAndRelativeTweensStartAtTheCurrentValue()
    {
        MoveBy(new Vector4(1, 0, 0, 0)).Additive().Play();
        m_Host.Advance(0.5);
        MoveBy(new Vector4(2, 3, 0, 0)).Additive().Play();
        m_Host.Advance(2);
        // The two tweens overlap for half a second. Each adds its own share instead of writing an
        // absolute value, so both offsets arrive in full: 1 + 2 and 0 + 3.
        Assert.True(Vector4.Distance(new Vector4(3, 3, 0, 0), m_Place) < 1e-4, $"{m_Place}");

        m_Place = new Vector4(10, 0, 0, 0);
        MoveBy(new Vector4(1, 1, 0, 0)).Delay(0.5f).Play();
        // The field changes after Play but within the delay. The expected 21 shows that the start
        // value is read later than Play, not as 10.
        m_Place.X = 20;
        m_Host.Advance(2);
        Assert.Equal(new Vector4(21, 1, 0, 0), m_Place);
    }

    [Fact]
    public void EachAxisCanFollowItsOwnCurve()
    {
        var level = new AnimationCurve(new AnimationCurve.Key(0, 0));
        MoveBy(new Vector4(1, 1, 1, 0)).With(AnimationCurve.Linear, level).Play();
        m_Host.Advance(0.5);
        Assert.Equal(0.5f, m_Place.X, 1e-4);
        Assert.Equal(0, m_Place.Y);
        // Z has an offset of 1 but no curve of its own in the call, and is expected to stay still
        // like Y.
        Assert.Equal(0, m_Place.Z);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PunchAndShakeLeaveTheStartAndComeBackToIt(bool isShake)
    {
        m_Place = new Vector4(5, 5, 5, 0);
        var tween = MoveBy(new Vector4(1, 1, 0, 0), 0.5f);
        (isShake ? tween.Shake(vibrato: 20) : tween.Punch(vibrato: 20)).Play();
        var farthest = 0f;
        var turns = 0;
        var (last, direction) = (5f, 0);
        // The tween takes 30 frames; the extra one makes sure that it has finished.
        for (var i = 0; i < 31; i++)
        {
            m_Host.RunFrames();
            farthest = Math.Max(farthest, Math.Abs(m_Place.X - 5));
            var now = Math.Sign(m_Place.X - last);
            // Frames without movement are ignored, and the first movement counts as a turn because
            // direction starts at 0.
            if (now != 0 && now != direction) (direction, turns) = (now, turns + 1);
            last = m_Place.X;
        }
        // The comparison is exact: the last update must restore the start without a rounding
        // error.
        Assert.Equal(new Vector4(5, 5, 5, 0), m_Place);
        Assert.InRange(farthest, 0.2f, 1.0001f);
        Assert.InRange(turns, 5, 12);
    }

    [Fact]
    public void AFailingTweenOrHandlerDoesNotStopOthers()
    {
        new ValueTween(m_Host.Root, () => 0, _ => throw new InvalidOperationException("broken"), 1, 1).Play();
        To(1).OnFinished(() => throw new InvalidOperationException("broken")).OnFinished(Log("second handler")).Play();
        m_Host.Advance(2);
        Assert.Equal(1, m_Value);
        Assert.Equal(["second handler"], m_Log);
        // One fault comes from the setter and one from the handler. A tween whose setter fails is
        // not tried again in each of the following frames, or the count would be far higher.
        Assert.Equal(2, m_Faults.Count);
    }

    [Fact]
    public void ATweenEndsWithItsOwnerAndReleasesWaitingRoutines()
    {
        var owner = m_Host.Root.Add(new SceneObject());
        var tween = new ValueTween(owner, () => m_Value, value => m_Value = value, 1, 1);
        // The routine runs on the root, so destroying the owner ends the tween but not the routine
        // that waits for it.
        m_Host.Root.StartRoutine(Steps());
        m_Host.Advance(0.5);
        owner.Destroy();
        var stopped = m_Value;
        m_Host.RunFrames(2);
        Assert.Equal(stopped, m_Value);
        Assert.Equal(["waited"], m_Log);

        IEnumerator Steps()
        {
            yield return tween;
            m_Log.Add("waited");
        }
    }

    [Fact]
    public void OnlyRealTimeTweensRunWhileGameTimeIsStopped()
    {
        To(1).Play();
        MoveBy(Vector4.One).InRealTime().Play();
        // The scale is changed after both tweens have started, so they have to follow the clock
        // frame by frame.
        m_Host.Clock.TimeScale = 0;
        m_Host.Advance(2);
        Assert.Equal(0, m_Value);
        Assert.Equal(Vector4.One, m_Place);
    }

    [Fact]
    public void EasesRunFromZeroToOneAndBackEasesOvershoot()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0));
            Assert.Equal(1, ease.At(1));
            // Eases made of two halves must meet in the middle without a jump.
            Assert.Equal(ease.At(0.4999f), ease.At(0.5001f), 0.05);
        }
        // This is 1 - (1 - 0.5)² = 0.75.
        Assert.Equal(0.75f, Ease.OUT_QUAD.At(0.5f));
        // By default the curve goes a tenth beyond its target before it settles; the maximum is
        // searched in steps of a thousandth.
        Assert.Equal(1.1f, Enumerable.Range(0, 1001).Max(i => Ease.OUT_BACK.At(i / 1000f)), 0.001);
        Assert.True(Ease.OUT_BACK.At(0.6f, overshoot: 4) > Ease.OUT_BACK.At(0.6f));
    }

    [Fact]
    public void CurvesPassThroughTheirKeysAndAreFlatOutside()
    {
        var curve = AnimationCurve.Through((0, 1), (1, 3), (2, 0));
        // The times -1 and 5 lie outside the keys and give the values of the first and last key.
        Assert.Equal([1, 1, 3, 0, 0], new[] { -1f, 0, 1, 2, 5 }.Select(curve.Evaluate));
        Assert.InRange(curve.Evaluate(0.5f), 1.5f, 3);
        Assert.Equal(0.3f, AnimationCurve.Linear.Evaluate(0.3f), 1e-6);
    }

    [Fact]
    public void ColoursBlendAndBodiesTurnTheShortWay()
    {
        var color = SKColors.White;
        new ValueTween(m_Host.Root, () => color, value => color = value, SKColors.Black, 1).With(Ease.LINEAR).Play();
        // From 170 to -170 degrees the short way is 20 degrees through 180, not 340 back through
        // 0.
        var body = m_Host.Root.Add(new Body { Angle = 170 });
        body.TurnTo(new Body { Angle = -170 }.Rotation, 1).With(Ease.LINEAR).Play();

        m_Host.Advance(0.25);
        // The angle may be reported as negative beyond 180, so it is brought into the range from 0
        // to 360 first: -170 becomes 190.
        Assert.Equal(175, (body.Angle + 360) % 360, 0.1);
        m_Host.Advance(0.25);
        // Halfway between 255 and 0 is 127.5, which is rounded up to 128.
        Assert.Equal(new SKColor(128, 128, 128), color);
        m_Host.Advance(0.5);
        Assert.Equal(190, (body.Angle + 360) % 360, 0.1);
    }

    /// <summary>
    /// Runs its action late in each frame, when the tweens have been updated, so it sees the values
    /// of the current frame.
    /// </summary>
    private sealed class LateCall(Action action) : Component
    {
        protected override void OnLateUpdate() => action();
    }
}
