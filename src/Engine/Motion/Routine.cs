namespace Starveil.Engine;

/// <summary>
/// Steps that run over several frames, written as an iterator. However the routine ends, its iterators are disposed, so
/// that their <c>finally</c> and <c>using</c> blocks run: after the last step, with <see cref="Stop"/>, with its host, or
/// by an exception, which is reported.
/// </summary>
public sealed class Routine : IWaitable
{
    private readonly Behaviour m_Host;
    private readonly RoutineRunner? m_Runner;
    private IEnumerator m_Steps;
    private Stack<IEnumerator>? m_Callers;
    private Routine? m_Older;
    private Routine? m_Newer;
    private bool m_IsStepping;

    // What this routine waits for (a condition, a task or the like, or a moment), and a linked list of the routines that wait for this one.
    private object? m_Awaited;
    private double m_WakeAt;
    private bool m_InRealTime;
    private long m_Since;
    private Routine? m_FirstWaiter;
    private Routine? m_NextWaiter;

    private Routine(Behaviour host, IEnumerator steps)
    {
        m_Host = host;
        m_Steps = steps;
        m_Runner = host.Home.World?.Routines;
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended the routine; null if there was none.</summary>
    public Exception? Error { get; private set; }

    internal bool AwaitsFixedStep => ReferenceEquals(m_Awaited, Wait.FixedStep);

    /// <summary>Ends the routine. If called from the routine's own steps, these still run up to their next wait.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        LeaveHost();
        if (!m_IsStepping) DisposeSteps();
    }

    internal static Routine Start(Behaviour host, IEnumerator steps, bool hostIsActive)
    {
        var routine = new Routine(host, steps);
        if (!hostIsActive)
        {
            routine.IsDone = true;
            routine.DisposeSteps();
            routine.Report($"Routine {routine.Describe()} was not started, because its host is not active", null);
            return routine;
        }
        routine.JoinHost();
        routine.Step();
        if (!routine.IsDone) routine.m_Runner!.Add(routine);
        return routine;
    }

    /// <summary>Continues the routine if its wait is over. Called once a frame.</summary>
    internal void StepWhenDue(Clock clock)
    {
        if (IsDone || AwaitsFixedStep) return;
        if (m_Awaited == null)
        {
            if (clock.FrameCount == m_Since || (m_InRealTime ? clock.RealTime : clock.Time) < m_WakeAt) return;
        }
        else
        {
            try
            {
                if (!IsOver(m_Awaited)) return;
            }
            catch (Exception cause)
            {
                Fail(cause);
                End();
                return;
            }
        }
        Step();
    }

    /// <summary>Continues the routine in a fixed step. Returns false if its wait began in this very step.</summary>
    internal bool StepFixed(Clock clock)
    {
        if (m_Since == clock.FixedStepCount) return false;
        if (!IsDone) Step();
        return true;
    }

    /// <summary>Runs up to the next wait that is not over yet.</summary>
    private void Step()
    {
        m_IsStepping = true;
        try
        {
            while (!IsDone)
            {
                if (m_Steps.MoveNext())
                {
                    if (!IsDone && Begin(m_Steps.Current)) break;
                }
                else if (m_Callers is { Count: > 0 })
                {
                    (m_Steps as IDisposable)?.Dispose();
                    m_Steps = m_Callers.Pop();
                }
                else
                {
                    IsDone = true;
                }
            }
        }
        catch (Exception cause)
        {
            Fail(cause);
        }
        m_IsStepping = false;
        if (IsDone) End();
    }

    /// <summary>Begins to wait for what the steps have yielded; returns false if they can continue at once.</summary>
    private bool Begin(object? yielded)
    {
        var clock = m_Runner!.Clock;
        m_Awaited = null;
        m_WakeAt = 0;
        m_InRealTime = false;
        m_Since = clock.FrameCount;
        switch (yielded)
        {
            case null:
                return true;

            case Wait { What: Wait.Kind.UNTIL } wait:
                m_Awaited = wait.Condition;
                return !wait.Condition!();

            case Wait { What: Wait.Kind.FIXED_STEP }:
                m_Awaited = yielded;
                m_Since = clock.FixedStepCount;
                m_Runner.AddToFixedStep(this);
                return true;

            case Wait wait:
                // The tolerance keeps rounding from costing a frame.
                m_InRealTime = wait.What == Wait.Kind.REAL_SECONDS;
                m_WakeAt = (m_InRealTime ? clock.RealTime : clock.Time) + wait.Duration - 1e-5;
                return true;

            case Tween tween:
                tween.PlayIfNew();
                m_Awaited = tween;
                return !IsOver(tween);

            case Routine routine:
                if (routine.IsDone) return false;
                m_Awaited = routine;
                m_NextWaiter = routine.m_FirstWaiter;
                routine.m_FirstWaiter = this;
                return true;

            case IWaitable or Task:
                m_Awaited = yielded;
                return !IsOver(yielded);

            case IEnumerator inner:
                (m_Callers ??= new Stack<IEnumerator>()).Push(m_Steps);
                m_Steps = inner;
                return false;

            default:
                throw new InvalidOperationException($"A routine cannot wait for a {yielded.GetType().Name}.");
        }
    }

    private static bool IsOver(object awaited) => awaited switch
    {
        Func<bool> condition => condition(),
        IWaitable waitable => waitable.IsDone,
        Task task => task.IsCompleted,
        _ => true,
    };

    private void Fail(Exception cause)
    {
        Error = cause;
        Report($"Routine {Describe()} failed", cause);
        IsDone = true;
    }

    private void End()
    {
        IsDone = true;
        LeaveHost();
        DisposeSteps();
        ResumeWaiters();
    }

    /// <summary>Continues the routines that wait for this one, in the same frame.</summary>
    private void ResumeWaiters()
    {
        var waiter = m_FirstWaiter;
        m_FirstWaiter = null;
        while (waiter != null)
        {
            var next = waiter.m_NextWaiter;
            waiter.m_NextWaiter = null;
            if (!waiter.IsDone && waiter.m_Awaited == this) waiter.Step();
            waiter = next;
        }
    }

    private void DisposeSteps()
    {
        Dispose(m_Steps);
        while (m_Callers is { Count: > 0 }) Dispose(m_Callers.Pop());

        void Dispose(IEnumerator steps)
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception cause)
            {
                Report($"Routine {Describe()} failed while it was cleaning up", cause);
            }
        }
    }

    private void JoinHost()
    {
        m_Older = m_Host.Routines;
        if (m_Older != null) m_Older.m_Newer = this;
        m_Host.Routines = this;
    }

    private void LeaveHost()
    {
        if (m_Host.Routines == this) m_Host.Routines = m_Older;
        if (m_Older != null) m_Older.m_Newer = m_Newer;
        if (m_Newer != null) m_Newer.m_Older = m_Older;
        m_Older = m_Newer = null;
    }

    private void Report(string message, Exception? cause) => (m_Host.Home.World?.Faults ?? new FaultLog()).Report(message, cause);

    private string Describe() => $"{MethodName(m_Steps.GetType().Name)} of {m_Host.Describe()}";

    // The compiler calls the iterator of a method <Method>d__1 and that of a local function <<Method>g__Local|1_0>d.
    private static string MethodName(string iterator)
    {
        var local = iterator.IndexOf("g__", StringComparison.Ordinal);
        var start = local < 0 ? 1 : local + 3;
        var end = iterator.IndexOf(local < 0 ? '>' : '|', start);
        return iterator.StartsWith('<') && end > 0 ? iterator[start..end] : iterator;
    }
}
