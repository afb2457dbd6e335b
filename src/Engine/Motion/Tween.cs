namespace Starveil.Engine;

/// <summary>How a motion goes on after one round: from the start again, or back and forth.</summary>
public enum LoopMode { RESTART, YOYO }

/// <summary>
/// A change over time that can be played, turned back, paused, sought and completed: a <see cref="ValueTween"/>, or a
/// <see cref="Sequence"/> of tweens. It starts with <see cref="Play"/> or when a routine yields it, can be played any number of times
/// with the values that it found the first time, and dies with its owner.
/// </summary>
public abstract class Tween : IWaitable
{
    // Rounding must not cost a frame.
    private const double Tolerance = 1e-5;

    private enum State { IDLE, PLAYING, PAUSED, FINISHED, KILLED }

    private State m_State;
    private bool m_IsBackwards;
    private bool m_IsListed;
    private Sequence? m_Sequence;
    private double m_Time;
    private int m_Round;
    private long m_PlayedInFrame;
    private int m_Turns;

    private protected Tween(SceneObject owner) => Owner = owner;

    /// <summary>Raised whenever it has come to an end by playing or by <see cref="Complete"/>, but not when it is killed on the way.</summary>
    public event Action? Finished;

    public SceneObject Owner { get; }

    /// <summary>Under way and not paused.</summary>
    public bool IsPlaying => m_State == State.PLAYING;

    /// <summary>Seconds of one round.</summary>
    public float Duration => (float)RoundLength;

    /// <summary>Seconds that it has come from its start, over all rounds.</summary>
    public float Position => (float)Math.Max(m_Time - DelaySeconds, 0);

    bool IWaitable.IsDone => !IsUnderWay;

    internal bool IsUnderWay => m_State is State.PLAYING or State.PAUSED;

    /// <summary>Seconds of everything: the delay and all rounds.</summary>
    internal double Length => DelaySeconds + (IsEndless ? double.PositiveInfinity : RoundLength * Rounds);

    internal abstract double RoundLength { get; }

    internal bool IsEndless => Rounds < 0;
    internal double DelaySeconds { get; set => field = Setting(Math.Max(value, 0)); }
    internal int Rounds { get; set => field = Setting(value); } = 1;
    internal LoopMode LoopMode { get; set => field = Setting(value); }
    internal bool IsInRealTime { get; set => field = Setting(value); }

    /// <summary>Rises with every order to the whole motion, so that a call made on the way notices that its callee gave one.</summary>
    private protected int Turns => m_Sequence?.Turns ?? m_Turns;

    /// <summary>Plays on from where it is; from the start when it stands at its end.</summary>
    public void Play() => Play(backwards: false);

    /// <summary>Plays back from where it is; from the end when it stands at its start.</summary>
    public void PlayBackwards() => Play(backwards: true);

    public void Pause()
    {
        if (IsPlaying) m_State = State.PAUSED;
    }

    /// <summary>Stops it and shows its first frame. Calls nothing.</summary>
    public void Rewind()
    {
        if (!Order()) return;
        m_State = State.IDLE;
        Reset();
    }

    /// <summary>Moves it to a time without calling anything. It plays on from there if it was playing.</summary>
    public void Seek(float seconds)
    {
        if (!Order()) return;
        if (!IsUnderWay) m_State = State.IDLE;
        MoveTo(Math.Clamp(DelaySeconds + seconds, 0, Length), false);
    }

    /// <summary>
    /// Goes at once where it was heading, with every call on the way. One that is not under way does so from start to end.
    /// An endless one stops after the round that it is in; back and forth, where it began.
    /// </summary>
    public void Complete()
    {
        if (!Order()) return;
        var goal = m_IsBackwards && IsUnderWay ? 0 : Length;
        if (!IsUnderWay) Reset();
        if (IsEndless && goal > 0) goal = EndOfRound();

        var turns = m_Turns;
        MoveTo(goal, true);
        if (turns == m_Turns) Finish();
    }

    /// <summary>Ends it for good, where it is or completed. One that has finished by itself stays as it is.</summary>
    public void Kill(bool complete = false)
    {
        if (complete && m_State != State.FINISHED) Complete();
        if (Order()) m_State = State.KILLED;
    }

    internal void PlayIfNew()
    {
        if (m_State == State.IDLE) Play();
    }

    /// <summary>Moves on by a frame; false once the runner can forget it.</summary>
    internal bool Advance(Clock clock)
    {
        if (Owner.IsDestroyed) m_State = State.KILLED;
        if (!IsUnderWay) return m_IsListed = false;
        try
        {
            if (IsPlaying) Step(clock);
            return true;
        }
        catch (Exception cause)
        {
            m_State = State.KILLED;
            Faults.Report($"A tween of {Owner} failed and was ended", cause);
            return m_IsListed = false;
        }
    }

    /// <summary>Becomes a step of a sequence, which alone moves it from now on.</summary>
    internal void JoinSequence(Sequence sequence)
    {
        if (m_Sequence != null || IsUnderWay) throw new InvalidOperationException("Only a tween that is not in use can become a step of a sequence.");
        if (IsEndless) throw new InvalidOperationException("An endless tween cannot be a step of a sequence: give the loop to the sequence.");
        m_Sequence = sequence;
    }

    /// <summary>Back to the first frame, as if it had never been played.</summary>
    internal void Reset()
    {
        m_Time = 0;
        m_Round = 0;
        ShowStart();
    }

    /// <summary>Shows the moment of a time on its own line.</summary>
    internal void MoveTo(double time, bool calls)
    {
        var before = m_Time;
        m_Time = time;
        if (time < DelaySeconds && before <= DelaySeconds) return;

        var (round, inside) = Locate(Math.Max(time - DelaySeconds, 0));
        if (CountsEveryRound && !FinishRounds(round, calls)) return;
        m_Round = round;
        Show(IsMirrored(round) ? RoundLength - inside : inside, calls);
    }

    /// <summary>Whether something happens on the way, not only at the place reached.</summary>
    private protected virtual bool CountsEveryRound => false;

    /// <summary>Shows a moment of one round.</summary>
    private protected abstract void Show(double seconds, bool calls);

    /// <summary>Shows the state before the first round, as far as it is known.</summary>
    private protected abstract void ShowStart();

    /// <summary>Takes the rounds in between to their ends, so that nothing in them is left out; false when a call on the way took over.</summary>
    private bool FinishRounds(int round, bool calls)
    {
        var turns = Turns;
        while (m_Round != round)
        {
            var isForward = m_Round < round;
            Show(isForward == IsMirrored(m_Round) ? 0 : RoundLength, calls);
            if (turns != Turns) return false;
            m_Round += isForward ? 1 : -1;
            if (LoopMode == LoopMode.YOYO) continue;
            if (isForward) ShowStart();
            else Show(RoundLength, false);
        }
        return true;
    }

    private void Step(Clock clock)
    {
        // The first frame shows the start.
        var delta = clock.FrameCount == m_PlayedInFrame ? 0 : IsInRealTime ? clock.RealDeltaTime : clock.FrameDelta;
        var (time, length) = (m_Time + (m_IsBackwards ? -delta : delta), Length);
        var isOver = m_IsBackwards ? time <= Tolerance : time >= length - Tolerance;
        if (isOver) time = m_IsBackwards ? 0 : length;

        var turns = m_Turns;
        MoveTo(time, true);
        if (isOver && turns == m_Turns) Finish();
    }

    private void Play(bool backwards)
    {
        if (!Order()) return;
        var world = Owner.World ?? throw new InvalidOperationException($"{Owner} is not part of a world, so nothing moves its tweens.");
        m_IsBackwards = backwards;
        if (!IsUnderWay)
        {
            if (!backwards && (m_Time <= 0 || m_Time >= Length)) Reset();
            if (backwards && m_Time <= 0) MoveTo(IsEndless ? EndOfRound() : Length, false);
        }
        m_State = State.PLAYING;
        m_PlayedInFrame = world.Clock.FrameCount;
        if (m_IsListed) return;
        m_IsListed = true;
        world.Tweens.Add(this);
    }

    /// <summary>Takes an order from outside; false when there is nothing left to order about.</summary>
    private bool Order()
    {
        if (m_Sequence != null) throw new InvalidOperationException("A step is moved by its sequence.");
        if (m_State == State.KILLED || Owner.IsDestroyed) return false;
        m_Turns++;
        return true;
    }

    private protected FaultLog Faults => Owner.World?.Faults ?? new FaultLog();

    private void Finish()
    {
        m_State = State.FINISHED;
        Faults.Raise(Finished, "the end of a tween");
    }

    private (int Round, double Inside) Locate(double time)
    {
        if (RoundLength <= 0) return (Math.Max(Rounds, 1) - 1, 0);
        var round = (int)(time / RoundLength + Tolerance);
        if (!IsEndless) round = Math.Min(round, Rounds - 1);
        return (round, Math.Clamp(time - round * RoundLength, 0, RoundLength));
    }

    private double EndOfRound()
    {
        var rounds = m_Round + 1;
        if (LoopMode == LoopMode.YOYO) rounds += rounds % 2;
        return DelaySeconds + rounds * RoundLength;
    }

    private bool IsMirrored(int round) => LoopMode == LoopMode.YOYO && round % 2 == 1;

    private T Setting<T>(T value)
    {
        if (m_Sequence != null || IsUnderWay) throw new InvalidOperationException("Set a tween up before it plays or joins a sequence.");
        return value;
    }
}
