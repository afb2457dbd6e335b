namespace Starveil.Engine;

/// <summary>A named node of the scene: canvas elements and 3D bodies derive from it, components give it behaviour.</summary>
public partial class SceneObject : Behaviour
{
    private readonly List<SceneObject> m_Children = [];
    private readonly List<Component> m_Components = [];
    private string? m_Name;

    public string Name
    {
        get => m_Name ?? GetType().Name;
        set => m_Name = value;
    }

    public SceneObject? Parent { get; private set; }

    /// <summary>Back to front. Setting it adds the given ones, so that a layout can be written as one expression.</summary>
    public ChildList Children
    {
        get => new(m_Children);
        set
        {
            foreach (var child in value) Add(child);
        }
    }

    /// <summary>The world that it joined with its first attachment, and stays with.</summary>
    public World? World { get; private set; }

    /// <summary>The object's own switch.</summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            TreeChanged();
            ActivityChanged();
        }
    } = true;

    /// <summary>Active itself and in the whole hierarchy above, up to the root of a world.</summary>
    public bool IsActive { get; private set; }

    internal override SceneObject Home => this;
    internal override bool IsWanted => IsActive;

    private bool IsRoot => World?.Root == this;

    /// <summary>Puts a child in front of the others and hands it back.</summary>
    public T Add<T>(T child) where T : SceneObject
    {
        child.SetParent(this);
        return child;
    }

    /// <summary>Moves the object below another one, at a place among its children or in front of them; null takes it out of the scene.</summary>
    public void SetParent(SceneObject? parent, int index = -1)
    {
        if (IsRoot) throw new InvalidOperationException("The root of a world stays where it is.");
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (parent != null) CheckParent(parent);

        var before = Parent;
        before?.m_Children.Remove(this);
        Parent = parent;
        if (parent != null)
        {
            parent.m_Children.Insert(index < 0 ? parent.m_Children.Count : Math.Min(index, parent.m_Children.Count), this);
            if (parent.World is { } world) Join(world);
        }

        before?.TreeChanged();
        TreeChanged();
        ActivityChanged();
        if (before != parent) before?.ChildrenChanged();
        parent?.ChildrenChanged();
    }

    /// <summary>
    /// Ends the object with everything on and below it, at once: hooks run, routines are disposed.
    /// Its parent stays readable until the last hook has run.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        if (IsRoot) throw new InvalidOperationException("The root of a world ends with the world.");
        DestroyTree();
    }

    public void DestroyChildren()
    {
        // They go with it already.
        if (IsDestroyed) return;
        while (m_Children.Count > 0) m_Children[^1].Destroy();
    }

    public T AddComponent<T>(T component) where T : Component
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        component.MoveIn(this);
        m_Components.Add(component);
        if (IsActive)
        {
            component.Create();
            component.Settle();
        }
        return component;
    }

    public override string ToString() => Describe();

    /// <summary>Something on or below it was added, removed, moved among its siblings or switched, in a world or not.</summary>
    private protected virtual void TreeChanged() => Parent?.TreeChanged();

    internal void JoinAsRoot(World world)
    {
        World = world;
        ActivityChanged();
    }

    internal void DestroyTree()
    {
        var world = World;
        var siblings = Parent;
        siblings?.m_Children.Remove(this);
        siblings?.TreeChanged();

        var doomed = new List<Behaviour>();
        MarkDestroyed(doomed);
        ActivityChanged();
        foreach (var behaviour in doomed) behaviour.Bury();

        Parent = null;
        if (world != null) siblings?.ChildrenChanged();
    }

    internal void Drop(Component component) => m_Components.Remove(component);

    internal override string Describe() => m_Name == null ? GetType().Name : $"{GetType().Name} \"{m_Name}\"";

    private void CheckParent(SceneObject parent)
    {
        ObjectDisposedException.ThrowIf(parent.IsDestroyed, parent);
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Describe()} cannot be put below itself.");
        if (World != null && parent.World != null && World != parent.World)
            throw new InvalidOperationException($"{Describe()} belongs to another world.");
    }

    private void Join(World world)
    {
        if (World != null) return;
        World = world;
        foreach (var child in m_Children) child.Join(world);
    }

    private void MarkDestroyed(List<Behaviour> doomed)
    {
        IsDestroyed = true;
        doomed.Add(this);
        foreach (var component in m_Components)
        {
            component.MarkDestroyed();
            doomed.Add(component);
        }
        foreach (var child in m_Children) child.MarkDestroyed(doomed);
    }

    /// <summary>
    /// Hands a change of activity down the tree. All switches are set before the first hook runs, and each behaviour compares what it is
    /// with what it should be when its turn comes, so hooks may change the tree as they like.
    /// </summary>
    private void ActivityChanged()
    {
        if (World is not { } world) return;
        var affected = world.RentList();
        SpreadActivity(affected);
        foreach (var behaviour in affected) behaviour.Create();
        foreach (var behaviour in affected) behaviour.Settle();
        world.ReturnList(affected);
    }

    private void SpreadActivity(List<Behaviour> affected)
    {
        var active = Active && !IsDestroyed && (IsRoot || Parent is { IsActive: true });
        if (active == IsActive) return;
        IsActive = active;
        affected.Add(this);
        foreach (var component in m_Components) affected.Add(component);
        foreach (var child in m_Children) child.SpreadActivity(affected);
    }

    private void ChildrenChanged()
    {
        if (IsDestroyed) return;
        CallIfCreated(Hook.CHILDREN_CHANGED);
        for (var i = 0; i < m_Components.Count; i++) m_Components[i].CallIfCreated(Hook.CHILDREN_CHANGED);
    }
}
