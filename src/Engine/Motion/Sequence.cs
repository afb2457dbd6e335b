namespace Starveil.Engine;

/// <summary>
/// Tweens and calls on one timeline, used for every authored animation. If two steps change the same value at the same time, the later step
/// wins. Calls are made in both directions, but only while the sequence plays or completes.
/// </summary>
public sealed class Sequence(SceneObject owner) : Tween(owner)
{
    private readonly List<Step> m_Steps = [];
    // The position at which nothing has happened yet, not even the steps at time 0.
    private const double BeforeStart = -1;

    private double m_Length;
    private double m_LastStart;
    private double m_Now = BeforeStart;

    internal override double RoundLength => m_Length;

    private protected override bool CountsEveryRound => true;

    /// <summary>Adds a tween that starts after everything so far.</summary>
    public Sequence Append(Tween tween) => InsertAt(m_Length, tween);

    /// <summary>Adds a tween that starts together with the step added last.</summary>
    public Sequence Join(Tween tween) => InsertAt(m_LastStart, tween);

    /// <summary>Adds a tween that starts at a time of the sequence.</summary>
    public Sequence Insert(float seconds, Tween tween) => InsertAt(seconds, tween);

    public Sequence AppendDelay(float seconds) => Add(new Step(m_Length, Math.Max(seconds, 0)));

    public Sequence AppendCall(Action action) => Add(new Step(m_Length, 0) { Call = action });

    public Sequence InsertCall(float seconds, Action action) => Add(new Step(seconds, 0) { Call = action });

    private protected override void Show(double seconds, bool calls)
    {
        var commands = Commands;
        var before = m_Now;
        m_Now = seconds;

        // On the way back, undo the steps that start at or after the new position, latest first.
        for (var i = m_Steps.Count - 1; i >= 0 && seconds < before && m_Steps[i].Start >= seconds; i--)
        {
            var step = m_Steps[i];
            if (!step.HasBegun) continue;
            step.HasBegun = false;
            step.Tween?.MoveTo(0, calls);
            if (commands != Commands) return;
            // After MoveTo(0) the tween still counts as begun, and as over if it has no length. Reset clears that.
            step.Tween?.Reset();
            if (calls && step.Start < before) Call(step);
            if (commands != Commands) return;
        }

        for (var i = 0; i < m_Steps.Count && m_Steps[i].Start <= seconds; i++)
        {
            var step = m_Steps[i];
            if (step.HasBegun ? step.End <= Math.Min(before, seconds) : seconds < before) continue;
            step.HasBegun = true;
            step.Tween?.MoveTo(Math.Min(seconds, step.End) - step.Start, calls);
            // If the sequence turned round exactly at this call, the call has already been made.
            if (calls && step.Start > before) Call(step);
            if (commands != Commands) return;
        }
    }

    private protected override void ShowStart()
    {
        m_Now = BeforeStart;
        for (var i = m_Steps.Count - 1; i >= 0; i--)
        {
            m_Steps[i].HasBegun = false;
            m_Steps[i].Tween?.Reset();
        }
    }

    private void Call(Step step) => Faults.Raise(step.Call, "a moment of a sequence");

    private Sequence InsertAt(double seconds, Tween tween)
    {
        tween.JoinSequence(this);
        return Add(new Step(seconds, tween.Length) { Tween = tween });
    }

    private Sequence Add(Step step)
    {
        if (IsUnderWay) throw new InvalidOperationException("A sequence cannot be changed after it has started.");
        var at = m_Steps.Count;
        while (at > 0 && m_Steps[at - 1].Start > step.Start) at--;
        m_Steps.Insert(at, step);
        m_LastStart = step.Start;
        m_Length = Math.Max(m_Length, step.End);
        return this;
    }

    private sealed class Step(double start, double length)
    {
        public double Start { get; } = start;
        public double End { get; } = start + length;
        public Tween? Tween { get; init; }
        public Action? Call { get; init; }

        /// <summary>Whether the sequence has reached the start of this step.</summary>
        public bool HasBegun { get; set; }
    }
}
