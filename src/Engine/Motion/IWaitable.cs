namespace Starveil.Engine;

/// <summary>Something that takes time and that a routine can wait for by yielding it: a routine, a tween, a request.</summary>
public interface IWaitable
{
    /// <summary>It has ended, in whatever way.</summary>
    bool IsDone { get; }
}
