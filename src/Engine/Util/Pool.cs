namespace Starveil.Engine;

/// <summary>Things that are expensive to make and are used again and again.</summary>
/// <param name="create">Makes a new one when none is idle.</param>
/// <param name="onGet">Prepares each one that is handed out, new or used.</param>
/// <param name="onRelease">Puts one to sleep.</param>
/// <param name="onDestroy">Ends one that the pool does not keep.</param>
/// <param name="maxIdle">How many it keeps; those released beyond that are destroyed.</param>
public sealed class Pool<T>(
    Func<T> create, Action<T>? onGet = null, Action<T>? onRelease = null, Action<T>? onDestroy = null, int maxIdle = int.MaxValue) where T : class
{
    private readonly Stack<T> m_Idle = [];
    private readonly HashSet<T> m_IdleSet = new(ReferenceEqualityComparer.Instance);

    public int IdleCount => m_Idle.Count;

    public T Get()
    {
        if (m_Idle.TryPop(out var item)) m_IdleSet.Remove(item);
        else item = create();
        onGet?.Invoke(item);
        return item;
    }

    /// <summary>Takes one back. Releasing it twice is an error of the caller, who would later hold it together with somebody else.</summary>
    public void Release(T item)
    {
        if (m_IdleSet.Contains(item)) throw new InvalidOperationException($"{item} has been released already.");
        onRelease?.Invoke(item);
        if (m_Idle.Count >= maxIdle)
        {
            onDestroy?.Invoke(item);
            return;
        }
        m_Idle.Push(item);
        m_IdleSet.Add(item);
    }

    /// <summary>Destroys all idle ones. Those handed out are not touched.</summary>
    public void Clear()
    {
        while (m_Idle.TryPop(out var item))
        {
            m_IdleSet.Remove(item);
            onDestroy?.Invoke(item);
        }
    }
}
