namespace Starveil.Engine;

/// <summary>Tweens, calls and markers on one line of time: every authored animation is one.</summary>
public sealed class Sequence(SceneObject owner) : Tween(owner)
{
    public override float Duration => throw new NotImplementedException();

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween tween) => throw new NotImplementedException();

    /// <summary>Together with the step added last.</summary>
    public Sequence Join(Tween tween) => throw new NotImplementedException();

    public Sequence Insert(float seconds, Tween tween) => throw new NotImplementedException();

    public Sequence AppendDelay(float seconds) => throw new NotImplementedException();
    public Sequence AppendCall(Action action) => throw new NotImplementedException();
    public Sequence InsertCall(float seconds, Action action) => throw new NotImplementedException();

    /// <summary>Names the present end, for code that does not build the sequence but wants to act there.</summary>
    public Sequence AppendMarker(string name) => throw new NotImplementedException();

    /// <summary>Calls code whenever a marker is passed.</summary>
    public Sequence OnMarker(string name, Action action) => throw new NotImplementedException();
}
