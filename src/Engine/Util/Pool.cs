namespace Starveil.Engine;

/// <summary>A pool of objects that are expensive to create.</summary>
/// <param name="create">Creates an object if none is idle.</param>
/// <param name="onGet">Prepares every object that is handed out, whether new or reused.</param>
/// <param name="onRelease">Deactivates an object that comes back.</param>
/// <param name="onDestroy">Destroys an object that the pool does not keep.</param>
/// <param name="maxIdle">How many idle objects the pool keeps. Any more that come back are destroyed.</param>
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

    /// <summary>Returns an object to the pool. Releasing it twice is an error, because two callers would get the same object later.</summary>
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

    /// <summary>Destroys all idle objects. Those in use are not affected.</summary>
    public void Clear()
    {
        while (m_Idle.TryPop(out var item))
        {
            m_IdleSet.Remove(item);
            onDestroy?.Invoke(item);
        }
    }
}
