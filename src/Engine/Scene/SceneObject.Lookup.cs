namespace Starveil.Engine;

public partial class SceneObject
{
    /// <summary>Its place among its siblings, back to front.</summary>
    public int SiblingIndex
    {
        get => Parent?.m_Children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent) return;
            var place = Math.Clamp(value, 0, parent.m_Children.Count - 1);
            if (place == SiblingIndex) return;
            parent.m_Children.Remove(this);
            parent.m_Children.Insert(place, this);
            parent.TreeChanged();
            parent.ChildrenChanged();
        }
    }

    /// <summary>The first of that type on this object: the object itself or one of its components.</summary>
    public T? GetComponent<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in m_Components)
            if (component is T match) return match;
        return null;
    }

    /// <summary>The nearest of that type, from this object upwards.</summary>
    public T? GetComponentInParents<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.GetComponent<T>() is { } match) return match;
        return null;
    }

    /// <summary>The first of that type on this object and below, active or not, depth first.</summary>
    public T? GetComponentInChildren<T>() where T : class
    {
        if (GetComponent<T>() is { } own) return own;
        foreach (var child in m_Children)
            if (child.GetComponentInChildren<T>() is { } match) return match;
        return null;
    }

    /// <summary>All of that type on this object and below, active or not, depth first.</summary>
    public List<T> GetComponentsInChildren<T>() where T : class
    {
        var found = new List<T>();
        CollectBelow(found);
        return found;
    }

    /// <summary>The first object of that name below this one, depth first.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in m_Children)
        {
            if (child.Name == name) return child;
            if (child.Find(name) is { } deeper) return deeper;
        }
        return null;
    }

    private void Collect<T>(List<T> found) where T : class
    {
        if (this is T self) found.Add(self);
        foreach (var component in m_Components)
            if (component is T match) found.Add(match);
    }

    private void CollectBelow<T>(List<T> found) where T : class
    {
        Collect(found);
        foreach (var child in m_Children) child.CollectBelow(found);
    }
}
