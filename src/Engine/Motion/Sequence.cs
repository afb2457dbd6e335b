namespace Starveil.Engine;

/// <summary>
/// Tweens and calls on one line of time: every authored animation is one. Where two steps change the same value at the same
/// time, the later one wins. Calls work in both directions, but only while it plays or completes.
/// </summary>
public sealed class Sequence(SceneObject owner) : Tween(owner)
{
    private readonly List<Step> m_Steps = [];
    // Where the line stands when nothing of it has happened, not even what lies at its very start.
    private const double BeforeStart = -1;

    private double m_Length;
    private double m_LastStart;
    private double m_Now = BeforeStart;

    internal override double RoundLength => m_Length;

    private protected override bool CountsEveryRound => true;

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween tween) => InsertAt(m_Length, tween);

    /// <summary>Together with the step added last.</summary>
    public Sequence Join(Tween tween) => InsertAt(m_LastStart, tween);

    /// <summary>At a time, counted from the start.</summary>
    public Sequence Insert(float seconds, Tween tween) => InsertAt(seconds, tween);

    public Sequence AppendDelay(float seconds) => Add(new Step(m_Length, Math.Max(seconds, 0)));

    public Sequence AppendCall(Action action) => Add(new Step(m_Length, 0) { Call = action });

    public Sequence InsertCall(float seconds, Action action) => Add(new Step(seconds, 0) { Call = action });

    private protected override void Show(double seconds, bool calls)
    {
        var turns = Turns;
        var before = m_Now;
        m_Now = seconds;

        // What begins at or behind a place further back has not happened yet, newest first.
        for (var i = m_Steps.Count - 1; i >= 0 && seconds < before && m_Steps[i].Start >= seconds; i--)
        {
            var step = m_Steps[i];
            if (!step.HasBegun) continue;
            step.HasBegun = false;
            step.Tween?.MoveTo(0, calls);
            if (turns != Turns) return;
            // At its start it still counts as begun, and one without length would be over already.
            step.Tween?.Reset();
            if (calls && step.Start < before) Call(step);
            if (turns != Turns) return;
        }

        for (var i = 0; i < m_Steps.Count && m_Steps[i].Start <= seconds; i++)
        {
            var step = m_Steps[i];
            if (step.HasBegun ? step.End <= Math.Min(before, seconds) : seconds < before) continue;
            step.HasBegun = true;
            step.Tween?.MoveTo(Math.Min(seconds, step.End) - step.Start, calls);
            // A line that turns on a call makes it once.
            if (calls && step.Start > before) Call(step);
            if (turns != Turns) return;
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
        if (IsUnderWay) throw new InvalidOperationException("A sequence is complete once it plays.");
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

        /// <summary>The line has come to its start or beyond.</summary>
        public bool HasBegun { get; set; }
    }
}
