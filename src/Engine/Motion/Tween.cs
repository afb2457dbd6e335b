namespace Starveil.Engine;

/// <summary>How a tween continues after each round: from the start again, or back and forth.</summary>
public enum LoopMode { RESTART, YOYO }

/// <summary>
/// A change over time that can be played in both directions, paused, moved to a time and completed: a <see cref="ValueTween"/>, or a
/// <see cref="Sequence"/> of tweens. It starts with <see cref="Play"/> or when a routine yields it. It can be played any number of times,
/// always with the start values that it found the first time, and ends when its owner is destroyed.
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
    private int m_Commands;

    private protected Tween(SceneObject owner) => Owner = owner;

    /// <summary>Raised when the tween has played to its end or was completed, but not when it was killed before that.</summary>
    public event Action? Finished;

    public SceneObject Owner { get; }

    /// <summary>Whether the tween is running and not paused.</summary>
    public bool IsPlaying => m_State == State.PLAYING;

    /// <summary>The length of one round in seconds.</summary>
    public float Duration => (float)RoundLength;

    /// <summary>Seconds from the start to the present position, over all rounds.</summary>
    public float Position => (float)Math.Max(m_Time - DelaySeconds, 0);

    bool IWaitable.IsDone => !IsUnderWay;

    internal bool IsUnderWay => m_State is State.PLAYING or State.PAUSED;

    /// <summary>The whole length in seconds: the delay and all rounds.</summary>
    internal double Length => DelaySeconds + (IsEndless ? double.PositiveInfinity : RoundLength * Rounds);

    internal abstract double RoundLength { get; }

    internal bool IsEndless => Rounds < 0;
    internal double DelaySeconds { get; set => field = Setting(Math.Max(value, 0)); }
    internal int Rounds { get; set => field = Setting(value); } = 1;
    internal LoopMode LoopMode { get; set => field = Setting(value); }
    internal bool IsInRealTime { get; set => field = Setting(value); }

    /// <summary>
    /// Counts the commands given to the tween or, if it is a step, to its sequence. If this changes during a
    /// callback, the callback has taken over.
    /// </summary>
    private protected int Commands => m_Sequence?.Commands ?? m_Commands;

    /// <summary>Plays on from the present position, or from the start if the tween is at its end.</summary>
    public void Play() => Play(backwards: false);

    /// <summary>Plays backwards from the present position, or from the end if the tween is at its start.</summary>
    public void PlayBackwards() => Play(backwards: true);

    public void Pause()
    {
        if (IsPlaying) m_State = State.PAUSED;
    }

    /// <summary>Stops the tween and shows its first frame, without any callbacks.</summary>
    public void Rewind()
    {
        if (!TryCommand()) return;
        m_State = State.IDLE;
        Reset();
    }

    /// <summary>Moves the tween to a time, without any callbacks. If it was playing, it continues from there.</summary>
    public void Seek(float seconds)
    {
        if (!TryCommand()) return;
        if (!IsUnderWay) m_State = State.IDLE;
        MoveTo(Math.Clamp(DelaySeconds + seconds, 0, Length), false);
    }

    /// <summary>
    /// Goes at once to the end that the tween was playing towards, making every call on the way. If it is not running, it runs from start to
    /// end. An endless tween stops after its current round or, if it goes back and forth, when it is back at the start.
    /// </summary>
    public void Complete()
    {
        if (!TryCommand()) return;
        var goal = m_IsBackwards && IsUnderWay ? 0 : Length;
        if (!IsUnderWay) Reset();
        if (IsEndless && goal > 0) goal = EndOfRound();

        var commands = m_Commands;
        MoveTo(goal, true);
        if (commands == m_Commands) Finish();
    }

    /// <summary>Ends the tween for good, where it is or after completing it. A tween that has already finished is not completed again.</summary>
    public void Kill(bool complete = false)
    {
        if (complete && m_State != State.FINISHED) Complete();
        if (TryCommand()) m_State = State.KILLED;
    }

    internal void PlayIfNew()
    {
        if (m_State == State.IDLE) Play();
    }

    /// <summary>Advances the tween by a frame; returns false once the runner can drop it.</summary>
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

    /// <summary>Makes the tween a step of a sequence. From now on, only the sequence moves it.</summary>
    internal void JoinSequence(Sequence sequence)
    {
        if (m_Sequence != null || IsUnderWay) throw new InvalidOperationException("Only a tween that is not in use can become a step of a sequence.");
        if (IsEndless) throw new InvalidOperationException("An endless tween cannot be a step of a sequence: give the loop to the sequence.");
        m_Sequence = sequence;
    }

    /// <summary>Goes back to the first frame, as if the tween had never been played.</summary>
    internal void Reset()
    {
        m_Time = 0;
        m_Round = 0;
        ShowStart();
    }

    /// <summary>Shows the tween at a time from its start, which includes the delay and all rounds.</summary>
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

    /// <summary>Whether the rounds in between matter, because calls are made in them, and not only the final position.</summary>
    private protected virtual bool CountsEveryRound => false;

    /// <summary>Shows the tween at a time within one round.</summary>
    private protected abstract void Show(double seconds, bool calls);

    /// <summary>Shows the state before the first round, as far as it is known.</summary>
    private protected abstract void ShowStart();

    /// <summary>Plays the rounds in between to their ends, so that nothing in them is left out. Returns false if a call has taken over.</summary>
    private bool FinishRounds(int round, bool calls)
    {
        var commands = Commands;
        while (m_Round != round)
        {
            var isForward = m_Round < round;
            Show(isForward == IsMirrored(m_Round) ? 0 : RoundLength, calls);
            if (commands != Commands) return false;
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

        var commands = m_Commands;
        MoveTo(time, true);
        if (isOver && commands == m_Commands) Finish();
    }

    private void Play(bool backwards)
    {
        if (!TryCommand()) return;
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

    /// <summary>Counts a command to the tween. Returns false if the tween has been killed or its owner destroyed.</summary>
    private bool TryCommand()
    {
        if (m_Sequence != null) throw new InvalidOperationException("A step is controlled by its sequence.");
        if (m_State == State.KILLED || Owner.IsDestroyed) return false;
        m_Commands++;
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
