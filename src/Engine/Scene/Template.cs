namespace Starveil.Engine;

/// <summary>A scene object, or a component with its object, that is made anew for every place that needs one.</summary>
public sealed class Template<T>(Func<T> create) where T : class
{
    /// <summary>One that never joins a world. It shows what all of them have in common.</summary>
    public T Model => field ??= create();

    public T Instantiate() => create();
}
