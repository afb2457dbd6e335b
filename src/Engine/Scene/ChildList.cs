using System.Runtime.CompilerServices;

namespace Starveil.Engine;

/// <summary>The children of a scene object, back to front. Walking them allocates nothing.</summary>
[CollectionBuilder(typeof(ChildList), nameof(Of))]
public readonly struct ChildList : IReadOnlyList<SceneObject>
{
    private static readonly List<SceneObject> None = [];

    private readonly List<SceneObject>? m_Items;

    internal ChildList(List<SceneObject> items) => m_Items = items;

    public int Count => Items.Count;
    public SceneObject this[int index] => Items[index];

    private List<SceneObject> Items => m_Items ?? None;

    /// <summary>Creates the list from a collection expression, so that a layout can be written as one.</summary>
    public static ChildList Of(ReadOnlySpan<SceneObject> children) => new([.. children]);

    public List<SceneObject>.Enumerator GetEnumerator() => Items.GetEnumerator();
    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => Items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => Items.GetEnumerator();
}
