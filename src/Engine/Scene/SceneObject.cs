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

    /// <summary>The children, back to front. Setting this adds to them, so that a layout can be written as one expression.</summary>
    public ChildList Children
    {
        get => new(m_Children);
        set
        {
            foreach (var child in value) Add(child);
        }
    }

    /// <summary>The world that the object belongs to, from the first time that it is attached to one.</summary>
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

    /// <summary>Whether the object and everything above it are active, up to the root of a world.</summary>
    public bool IsActive { get; private set; }

    internal override SceneObject Home => this;
    internal override bool IsWanted => IsActive;

    private bool IsRoot => World?.Root == this;

    /// <summary>Adds a child in front of the others and returns it.</summary>
    public T Add<T>(T child) where T : SceneObject
    {
        child.SetParent(this);
        return child;
    }

    /// <summary>Moves the object to another parent, at an index among the children or in front of them. Null removes it from the scene.</summary>
    public void SetParent(SceneObject? parent, int index = -1)
    {
        if (IsRoot) throw new InvalidOperationException("The root of a world cannot be moved.");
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
    /// Destroys the object with its components and everything below it, at once: hooks run, routines are disposed. <see cref="Parent"/> can be
    /// read until the last hook has run.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        if (IsRoot) throw new InvalidOperationException("The root of a world is only destroyed with the world.");
        DestroyTree();
    }

    public void DestroyChildren()
    {
        // The children are already being destroyed with this object.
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

    /// <summary>Called when anything on or below this object was added, removed, reordered or switched on or off, even outside a world.</summary>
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
        foreach (var behaviour in doomed) behaviour.CallDestroyed();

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
    /// Passes a change of <see cref="IsActive"/> down the tree. All objects are updated before the first hook runs, and each behaviour checks
    /// its own state again when its turn comes, so hooks are free to change the tree.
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
