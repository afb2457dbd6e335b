namespace Starveil.Engine;

/// <summary>A piece of behaviour that is attached to a <see cref="SceneObject"/> and shares its life.</summary>
public abstract class Component : Behaviour
{
    private SceneObject? m_Owner;

    public SceneObject Owner => m_Owner ?? throw new InvalidOperationException($"{GetType().Name} has not been added to an object yet.");

    public World World => Owner.World ?? throw new InvalidOperationException($"{Describe()} is not part of a world yet.");

    /// <summary>The component's own switch. It turns off the hooks only: routines continue as long as the object is active.</summary>
    public bool Enabled
    {
        get;
        set
        {
            field = value;
            if (m_Owner != null && !IsDestroyed) Settle();
        }
    } = true;

    /// <summary>Whether the component is enabled, on an object that is active in the whole hierarchy.</summary>
    public bool IsActive => m_Owner != null && IsWanted;

    internal override SceneObject Home => Owner;
    internal override bool IsWanted => Enabled && !IsDestroyed && Owner.IsActive;

    public T? GetComponent<T>() where T : class => Owner.GetComponent<T>();

    /// <summary>Removes the component from its object for good.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        if (m_Owner == null) return;
        m_Owner.Drop(this);
        Settle();
        CallDestroyed();
    }

    internal void MoveIn(SceneObject owner)
    {
        if (m_Owner != null) throw new InvalidOperationException($"{Describe()} cannot move to another object.");
        m_Owner = owner;
    }

    /// <summary>Used instead of <see cref="Destroy"/> when the whole object is destroyed.</summary>
    internal void MarkDestroyed() => IsDestroyed = true;

    internal override string Describe() => m_Owner == null ? GetType().Name : $"{GetType().Name} of {m_Owner.Describe()}";
}
