namespace Starveil.Engine;

/// <summary>Something that takes time and that a routine can wait for by yielding it: a routine, a tween, a request.</summary>
public interface IWaitable
{
    /// <summary>Whether it has ended, for whatever reason.</summary>
    bool IsDone { get; }
}
