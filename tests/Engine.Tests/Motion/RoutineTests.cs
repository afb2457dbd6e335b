/*
 * Checks how routines wait, continue, fail and clean up. Most tests start the Visit iterator with
 * a list of waits, run the host for some frames and compare the log, in which each entry carries
 * the frame number of its arrival. Visit also logs its disposal, which shows that a routine's
 * finally block ran. Messages from the world's fault reports are gathered separately, so a test
 * can tell a failed routine from one that was merely stopped.
 */
namespace Starveil.Engine.Tests.Motion;

public sealed class RoutineTests : IDisposable
{
    /// <summary>
    /// A bare null as the single argument of Visit would be taken as the whole params array and
    /// make waits.Length throw. A value of type object is wrapped into an array with one null
    /// element instead.
    /// </summary>
    private static readonly object? NextFrame = null;

    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly List<string> m_Faults = [];

    public RoutineTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    private SceneObject Root => m_Host.Root;

    public void Dispose() => m_Host.Dispose();

    /// <summary>Waits for one thing after the other and notes each arrival with its frame.</summary>
    private IEnumerator Visit(string name, params object?[] waits)
    {
        // The body of an iterator runs only from its first MoveNext, so a routine that never
        // starts logs nothing, not even its disposal.
        try
        {
            for (var i = 0; i < waits.Length; i++)
            {
                m_Log.Add($"{name}{i}@{m_Host.Clock.FrameCount}");
                yield return waits[i];
            }
            m_Log.Add($"{name} end@{m_Host.Clock.FrameCount}");
        }
        finally
        {
            m_Log.Add($"{name} disposed");
        }
    }

    private static IEnumerator Nest(int depth)
    {
        // Nest(5) goes through five nested iterators and ends without ever waiting for a frame, as
        // Nest(0) yields nothing.
        if (depth > 0) yield return Nest(depth - 1);
    }

    [Fact]
    public void ARoutineRunsImmediatelyToItsFirstWaitThenFrameByFrame()
    {
        Root.StartRoutine(Visit("a", null, null));
        Assert.Equal(["a0@0"], m_Log);
        m_Host.RunFrames(3);
        Assert.Equal(["a0@0", "a1@1", "a end@2", "a disposed"], m_Log);
    }

    [Fact]
    public void AWaitThatIsAlreadyOverTakesNoFrame()
    {
        // The arguments are evaluated first, so the second wait is a routine that has already
        // ended when Visit receives it.
        Root.StartRoutine(Visit("a", Nest(5), Root.StartRoutine(Nest(5)), Task.CompletedTask, Wait.Until(() => true)));
        Assert.Contains("a end@0", m_Log);
    }

    [Theory]
    [InlineData(0.5, 1, 30, 30)]
    [InlineData(0.5, 0.5, 60, 30)]
    [InlineData(0, 1, 1, 1)]
    [InlineData(0.501, 1, 31, 31)]
    public void AWaitLastsItsSecondsInGameTimeOrRealTime(double seconds, float timeScale, int gameFrames, int realFrames)
    {
        m_Host.Clock.TimeScale = timeScale;
        Root.StartRoutine(Visit("game", Wait.Seconds(seconds)));
        Root.StartRoutine(Visit("real", Wait.RealSeconds(seconds)));
        m_Host.RunFrames(100);
        Assert.Contains($"game end@{gameFrames}", m_Log);
        Assert.Contains($"real end@{realFrames}", m_Log);
    }

    [Fact]
    public void ARoutineWaitsForConditionsTasksTweensAndOtherRoutines()
    {
        var isOpen = false;
        var answer = new TaskCompletionSource();
        var number = 0f;
        Root.StartRoutine(Visit("condition", Wait.Until(() => isOpen)));
        Root.StartRoutine(Visit("task", answer.Task));
        Root.StartRoutine(Visit("tween", ValueTween.Number(Root, 0, 1, 0.1f, value => number = value)));
        // The waiting routine is updated first in each frame, but continues in the same frame in which the other one ends.
        Root.StartRoutine(Visit("outer", Root.StartRoutine(Visit("inner", Wait.Seconds(0.1)))));
        m_Host.RunFrames(9);
        Assert.DoesNotContain(m_Log, line => line.StartsWith("condition end") || line.StartsWith("task end"));
        isOpen = true;
        answer.SetResult();
        m_Host.RunFrames();

        Assert.Equal(1, number);
        // Except leaves the expected entries that are missing from the log, so a failure names
        // them; their order is not checked. The tween lasts 6 frames, but tweens are updated after
        // routines, so its waiter continues in frame 7.
        Assert.Equal([], new[] { "condition end@10", "task end@10", "tween end@7", "inner end@6", "outer end@6" }.Except(m_Log));
    }

    [Fact]
    public void ARoutineRunsOncePerFixedStep()
    {
        var steps = new List<long>();
        Root.AddComponent(new StartInFixedStep(() => Count()));
        m_Host.RunFrames(2);
        // A frame as long as three steps runs the routine three times, and the very short frame
        // after it not at all: 2 + 3 + 0 gives the five entries.
        m_Host.World.Frame(3.0 / 60);
        m_Host.World.Frame(0.001);
        Assert.Equal([1, 2, 3, 4, 5], steps);

        IEnumerator Count()
        {
            while (true)
            {
                steps.Add(m_Host.Clock.FixedStepCount);
                yield return Wait.FixedStep;
            }
        }
    }

    [Fact]
    public void ARoutineCleansUpHoweverItEnds()
    {
        var host = Root.Add(new SceneObject());
        var component = host.AddComponent(new Silent());
        var stopped = Root.StartRoutine(Visit("stopped", Visit("within", null, null)));
        stopped.Stop();
        // The inner iterator is disposed before the one that waits for it, as nested finally
        // blocks would run.
        Assert.Equal(["within disposed", "stopped disposed"], m_Log.TakeLast(2));

        component.StartRoutine(Visit("removed", null, null));
        component.Destroy();
        Assert.Equal("removed disposed", m_Log[^1]);

        host.StartRoutine(Visit("hidden", null, null));
        host.Active = false;
        Assert.Equal("hidden disposed", m_Log[^1]);

        host.Active = true;
        host.AddComponent(new Silent()).StartRoutine(Visit("destroyed", Wait.FixedStep));
        host.Destroy();
        Assert.Equal("destroyed disposed", m_Log[^1]);

        // A string is not something a routine can wait for, so the second wait fails the routine.
        // It is the single fault here: the stopped, removed and hidden routines reported none.
        Root.StartRoutine(Visit("failed", null, "something odd"));
        m_Host.RunFrames();
        Assert.Equal("failed disposed", m_Log[^1]);
        Assert.Single(m_Faults);

        Root.StartRoutine(Visit("quit", null, null));
        // xUnit calls Dispose once more after the test, so the host has to accept a second call.
        m_Host.Dispose();
        Assert.Equal("quit disposed", m_Log[^1]);
    }

    [Fact]
    public void ARoutineThatEndsItselfStopsAtItsNextWait()
    {
        var host = Root.Add(new SceneObject());
        host.StartRoutine(Steps());
        Assert.Equal(["after", "disposed"], m_Log);
        m_Host.RunFrames(2);
        Assert.Equal(2, m_Log.Count);

        IEnumerator Steps()
        {
            try
            {
                // The iterator is still executing here and cannot be disposed yet. It runs on to
                // its next yield and is disposed there, before StartRoutine returns.
                host.Destroy();
                m_Log.Add("after");
                yield return null;
                m_Log.Add("too far");
            }
            finally
            {
                m_Log.Add("disposed");
            }
        }
    }

    [Fact]
    public void AFailureIsReportedByNameAndStopsOnlyItsOwnRoutine()
    {
        var broken = Root.StartRoutine(Break());
        Root.StartRoutine(Visit("waiting", broken));
        Root.StartRoutine(Visit("other", NextFrame));
        // The condition is first checked at once, in frame 0, where it is false; it throws in
        // frame 1, inside the frame update.
        Root.StartRoutine(Visit("asking", Wait.Until(() => m_Host.Clock.FrameCount > 0 ? throw new InvalidOperationException("no answer") : false)));
        m_Host.RunFrames();

        Assert.Equal([], new[] { "waiting end@1", "other end@1", "asking disposed" }.Except(m_Log));
        Assert.Equal("broken", broken.Error?.Message);
        // The routine is named after its iterator method, so the failed condition is reported
        // under Visit.
        Assert.Equal(["Routine Break of SceneObject \"Root\" failed", "Routine Visit of SceneObject \"Root\" failed"], m_Faults);

        IEnumerator Break()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void RoutinesThatWaitForAStoppedRoutineContinue()
    {
        var never = Root.StartRoutine(Visit("never", Wait.Until(() => false)));
        Root.StartRoutine(Visit("waiting", never));
        m_Host.RunFrames(2);
        never.Stop();
        m_Host.RunFrames();
        Assert.Contains("waiting end@3", m_Log);
    }

    [Fact]
    public void ARoutineOfAnInactiveObjectDoesNotStartAndIsReported()
    {
        var hidden = Root.Add(new SceneObject { Name = "Hidden", Active = false });
        var routine = hidden.StartRoutine(Visit("a", NextFrame));
        m_Host.RunFrames(2);
        Assert.Empty(m_Log);
        // The rejected routine counts as done, so its caller can test it like one that has ended.
        Assert.True(routine.IsDone);
        Assert.Contains("Hidden", Assert.Single(m_Faults));
    }

    private sealed class Silent : Component;

    private sealed class StartInFixedStep(Func<IEnumerator> steps) : Component
    {
        private bool m_HasStarted;

        protected override void OnFixedStep()
        {
            // StartRoutine runs the iterator to its first wait immediately, so the step that
            // starts it is already counted as number 1.
            if (!m_HasStarted) StartRoutine(steps());
            m_HasStarted = true;
        }
    }
}
