/*
 * Checks sequences, which place tweens, delays, callbacks and other sequences on one timeline.
 * Fade and Scale make linear tweens over two plain fields, so the expected values can be worked
 * out by hand, and Log makes callbacks that record their order. Each test builds a sequence, moves
 * it by playing, seeking its ends or killing it, and compares the fields and the log. Steps read
 * their start values from the fields, so a step depends on where the earlier ones leave them.
 */
namespace Starveil.Engine.Tests.Motion;

public sealed class SequenceTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly List<string> m_Faults = [];
    private float m_Alpha;
    private float m_Size = 1;

    public SequenceTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    public void Dispose() => m_Host.Dispose();

    private ValueTween Fade(float target, float seconds = 1) =>
        new ValueTween(m_Host.Root, () => m_Alpha, value => m_Alpha = value, target, seconds).With(Ease.LINEAR);

    private ValueTween Scale(float target, float seconds = 1) =>
        new ValueTween(m_Host.Root, () => m_Size, value => m_Size = value, target, seconds).With(Ease.LINEAR);

    private Action Log(string what) => () => m_Log.Add(what);

    [Fact]
    public void AppendedJoinedAndInsertedStepsRunAtTheirTimes()
    {
        // The timeline is: fade in from 0 to 1, pause to 1.5, fade out to 2.5 and, beside it,
        // scale from 1.5 to 3.5. The inserted scale runs from 0.25 to 0.5, and the call sits at
        // 3.5.
        var sequence = new Sequence(m_Host.Root)
            .Append(Fade(1))
            .AppendDelay(0.5f)
            .Append(Fade(0)).Join(Scale(3, 2))
            .Insert(0.25f, Scale(2, 0.25f))
            .AppendCall(Log("end"));
        Assert.Equal(3.5f, sequence.Duration);

        sequence.Play();
        m_Host.Advance(0.5);
        Assert.Equal((0.5f, 2f), (m_Alpha, m_Size));
        m_Host.Advance(0.75);
        Assert.Equal((1f, 2f), (m_Alpha, m_Size));
        m_Host.Advance(0.75);
        Assert.Equal(0.5f, m_Alpha, 1e-4);
        // The joined scale starts from 2, where the inserted step left the size, although it was
        // added first. At 2 seconds it has done a quarter of the way to 3.
        Assert.Equal(2.25f, m_Size, 1e-4);
        Assert.Empty(m_Log);
        m_Host.Advance(1.5);
        Assert.Equal((0f, 3f), (m_Alpha, m_Size));
        Assert.Equal(["end"], m_Log);
    }

    [Fact]
    public void WhereStepsOverlapTheLaterOneWins()
    {
        new Sequence(m_Host.Root).Append(Scale(2, 1)).Insert(0.5f, Scale(1, 1)).Play();
        m_Host.Advance(1.25);
        // The second scale takes over at 0.5, when the size is 1.5. At 1.25 it has done three
        // quarters of its way to 1: 1.5 - 0.375 = 1.125.
        Assert.Equal(1.125f, m_Size, 1e-3);
        m_Host.Advance(0.25);
        Assert.Equal(1, m_Size);
    }

    [Theory]
    [InlineData("never played")]
    [InlineData("playing")]
    [InlineData("paused")]
    [InlineData("finished")]
    public void CompletingASequenceInAnyStateRunsAllCallbacks(string state)
    {
        var sequence = new Sequence(m_Host.Root)
            .AppendCall(Log("start")).Append(Fade(1)).AppendCall(Log("shown")).Append(Scale(2)).AppendCall(Log("end"))
            .OnFinished(Log("finished"));
        if (state != "never played") sequence.Play();
        // The two tweens last 2 seconds together, while 0.5 stops inside the first, after "start"
        // has been logged.
        m_Host.Advance(state == "finished" ? 2 : 0.5);
        if (state == "paused") sequence.Pause();
        // Completing a finished sequence runs its callbacks again, so the log is emptied to count
        // just that second round. In the other states "start" must not be repeated.
        if (state == "finished") m_Log.Clear();

        sequence.Complete();
        Assert.Equal(["start", "shown", "end", "finished"], m_Log);
        Assert.Equal((1f, 2f), (m_Alpha, m_Size));
        m_Host.Advance(3);
        Assert.Equal(4, m_Log.Count);
    }

    [Fact]
    public void AKilledSequenceRunsItsCallbacksOnlyIfCompleted()
    {
        Sequence Make() => new Sequence(m_Host.Root).Append(Fade(1)).AppendCall(Log("call")).OnFinished(Log("finished"));
        var (killed, completed) = (Make(), Make());
        killed.Play();
        m_Host.Advance(0.5);
        killed.Kill();
        // A killed sequence cannot be revived: this call must have no effect.
        killed.Play();
        m_Host.Advance(2);
        Assert.Equal(0.5f, m_Alpha, 1e-4);
        Assert.Empty(m_Log);

        completed.Play();
        completed.Kill(complete: true);
        Assert.Equal(1, m_Alpha);
        Assert.Equal(["call", "finished"], m_Log);
    }

    [Fact]
    public void KillingAFinishedSequenceChangesNothing()
    {
        var hint = new Sequence(m_Host.Root).Append(Scale(2)).Loop(2, LoopMode.YOYO).OnFinished(Log("finished"));
        hint.Play();
        m_Host.Advance(2);
        // A value that the sequence would not produce shows whether the kill writes to the field
        // again. Complete would run a finished sequence anew, but Kill leaves it alone.
        m_Size = 7;
        hint.Kill(complete: true);
        Assert.Equal(7, m_Size);
        Assert.Equal(["finished"], m_Log);
    }

    [Fact]
    public void ASequenceCanPlayBackwardsFromItsEnd()
    {
        var show = new Sequence(m_Host.Root)
            .Append(Fade(1)).AppendCall(Log("middle")).Append(Fade(3)).Join(Scale(2));
        show.PlayBackwards();
        // The jump to the end needs the start values of all steps, although none has run: the
        // second fade goes from 1 to 3, not from 0. Callbacks that are skipped by the jump stay
        // silent.
        Assert.Equal((3f, 2f), (m_Alpha, m_Size));
        Assert.Empty(m_Log);
        m_Host.Advance(0.5);
        Assert.Equal((2f, 1.5f), (m_Alpha, m_Size));
        m_Host.Advance(1);
        // After 1.5 seconds backwards the sequence is at 0.5 and has passed the callback at 1.
        Assert.Equal(["middle"], m_Log);
        Assert.Equal(0.5f, m_Alpha, 1e-4);
        m_Host.Advance(0.5);
        Assert.Equal((0f, 1f), (m_Alpha, m_Size));
    }

    [Fact]
    public void RewindingShowsTheFirstFrameEvenBeforeTheFirstPlay()
    {
        m_Alpha = 1;
        var intro = new Sequence(m_Host.Root).AppendDelay(1).Append(Fade(1).From(0)).AppendCall(Log("call"));
        intro.Rewind();
        // From(0) shows at once, although the fade begins only after a delay of one second.
        Assert.Equal(0, m_Alpha);
        intro.Play();
        m_Host.Advance(1.5);
        Assert.Equal(0.5f, m_Alpha, 1e-4);
        intro.Rewind();
        Assert.Equal(0, m_Alpha);
        // Rewinding also stops the sequence, so more time changes nothing.
        m_Host.Advance(3);
        Assert.Equal(0, m_Alpha);
        Assert.Empty(m_Log);
    }

    [Fact]
    public void EveryLoopRunsItsCallbacksEvenWithinOneFrame()
    {
        var restarting = new Sequence(m_Host.Root).AppendCall(Log("a")).AppendDelay(0.02f).AppendCall(Log("b")).Loop(4);
        restarting.Play();
        // Four rounds of 0.02 seconds fit into this one frame of 0.09.
        m_Host.World.Frame(0.09);
        Assert.Equal("abababab", string.Concat(m_Log));

        m_Log.Clear();
        var swinging = new Sequence(m_Host.Root)
            .AppendDelay(0.01f).AppendCall(Log("a")).AppendDelay(0.01f).AppendCall(Log("b")).Loop(4, LoopMode.YOYO);
        swinging.Play();
        m_Host.World.Frame(0.09);
        // "b" lies on the turning point and runs once per turn, while "a" is passed in both
        // directions: a b, a, a b, a.
        Assert.Equal("abaaba", string.Concat(m_Log));
    }

    [Fact]
    public void AMoveOfZeroDurationPlaysForwardsAndBackwards()
    {
        var body = m_Host.Root.Add(new Body { Position = new Vector3(3, 4, 0) });
        // Additive moves take their vector as an offset. The first one shifts Z by -0.5 in no time
        // and the second returns it to 0 while X grows by 1, so the whole pass takes 0.75 seconds.
        var pass = new Sequence(body)
            .Append(body.MoveTo(new Vector3(0, 0, -0.5f), 0).Additive())
            .Append(body.MoveTo(new Vector3(1, 0, 0.5f), 0.5f).Additive().With(Ease.IN_OUT_BACK))
            .Join(new Sequence(body).AppendCall(Log("inner")).Append(body.ScaleTo(1.2f, 0.25f)))
            .Append(body.ScaleTo(1, 0.25f));
        pass.Play();
        m_Host.RunFrames();
        // After one frame the second move has barely begun, so Z is still near the offset of the
        // first.
        Assert.InRange(body.Position.Z, -0.55f, -0.45f);
        m_Host.Advance(1);
        Assert.True(Vector3.Distance(new Vector3(4, 4, 0), body.Position) < 1e-5f, $"{body.Position}");
        Assert.Equal(Vector3.One, body.Scale);

        pass.PlayBackwards();
        m_Host.Advance(1);
        Assert.True(Vector3.Distance(new Vector3(3, 4, 0), body.Position) < 1e-5f, $"{body.Position}");
        Assert.Equal(Vector3.One, body.Scale);
        pass.Play();
        m_Host.Advance(1);
        // The nested callback ran once in each of the three passes, the backward one included.
        Assert.Equal(["inner", "inner", "inner"], m_Log);
        Assert.Equal(4, body.Position.X, 1e-5);
    }

    [Fact]
    public void ACallbackCanRewindItsSequence()
    {
        Sequence? sequence = null;
        // The lambda captures the variable, not its value, so it sees the finished sequence when
        // it is called.
        sequence = new Sequence(m_Host.Root)
            .Append(Fade(1)).AppendCall(() => sequence!.Rewind()).AppendCall(Log("skipped")).Append(Scale(2)).OnFinished(Log("finished"));
        sequence.Play();
        m_Host.Advance(5);
        Assert.Equal((0f, 1f), (m_Alpha, m_Size));
        // The rewind takes effect inside the update: neither the callback at the same time nor the
        // rest of the 5 seconds is carried out.
        Assert.Empty(m_Log);
    }

    [Fact]
    public void AFailingCallbackDoesNotStopTheSequence()
    {
        new Sequence(m_Host.Root).AppendCall(() => throw new InvalidOperationException("broken")).Append(Fade(1)).Play();
        m_Host.Advance(1);
        Assert.Equal(1, m_Alpha);
        Assert.Single(m_Faults);
    }

    [Fact]
    public void NestedSequencesKeepTheirDelaysAndLoops()
    {
        var pulse = new Sequence(m_Host.Root).Append(Scale(2, 0.5f)).AppendCall(Log("top")).Loop(4, LoopMode.YOYO).Delay(1);
        var whole = new Sequence(m_Host.Root).Append(Fade(1)).Append(pulse).Append(Fade(0));
        // The pulse takes its delay of 1 second plus four rounds of 0.5, so the whole is 1 + 3 +
        // 1.
        Assert.Equal(5, whole.Duration);
        whole.Play();
        m_Host.Advance(2.25);
        Assert.Equal(1.5f, m_Size, 1e-4);
        m_Host.Advance(2.25);
        Assert.Equal(0.5f, m_Alpha, 1e-4);
        Assert.Equal(1, m_Size);
        // The callback sits on the turning point, which four alternating rounds reach twice.
        Assert.Equal(["top", "top"], m_Log);
        // A nested sequence is driven by its parent and refuses to be played by itself.
        Assert.Throws<InvalidOperationException>(pulse.Play);
    }
}
