namespace Starveil.Engine;

/// <summary>Creates a new scene object, or component with its object, for every place that needs one.</summary>
public sealed class Template<T>(Func<T> create) where T : class
{
    /// <summary>A sample that never joins a world, for reading what all instances have in common.</summary>
    public T Model => field ??= create();

    public T Instantiate() => create();
}
