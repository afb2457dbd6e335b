namespace Starveil.Engine;

/// <summary>How a motion goes on after one round: from the start again, or back and forth.</summary>
public enum LoopMode { RESTART, YOYO }

/// <summary>
/// A change over time that can be played, turned back, paused, sought and completed; a <see cref="ValueTween"/> or a <see cref="Sequence"/>
/// of them. It starts with <see cref="Play"/> or when a routine yields it, ends for good with its owner, and can be played again.
/// </summary>
public abstract class Tween : IWaitable
{
    private protected Tween(SceneObject owner) => Owner = owner;

    /// <summary>Raised whenever it has come to an end by playing or by <see cref="Complete"/>, not by <see cref="Kill"/>.</summary>
    public event Action? Finished;

    public SceneObject Owner { get; }

    /// <summary>Under way and not paused.</summary>
    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Seconds of one round.</summary>
    public abstract float Duration { get; }

    /// <summary>Seconds played so far.</summary>
    public float Position => throw new NotImplementedException();

    bool IWaitable.IsDone => throw new NotImplementedException();

    /// <summary>Plays on from where it is; from the start when it stands at its end.</summary>
    public void Play() => throw new NotImplementedException();

    /// <summary>Plays back from where it is; from the end when it stands at its start.</summary>
    public void PlayBackwards() => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();

    /// <summary>Stops it and shows its first frame. Calls nothing.</summary>
    public void Rewind() => throw new NotImplementedException();

    /// <summary>Moves it to a time without calling anything; it plays on if it was playing.</summary>
    public void Seek(float seconds) => throw new NotImplementedException();

    /// <summary>Goes to the end at once with everything that would have been called on the way, also when it was not playing.</summary>
    public void Complete() => throw new NotImplementedException();

    /// <summary>Ends it for good where it is, or at its end.</summary>
    public void Kill(bool complete = false)
    {
        Finished?.Invoke();
        throw new NotImplementedException();
    }

    internal void PlayIfNew() => throw new NotImplementedException();
}
