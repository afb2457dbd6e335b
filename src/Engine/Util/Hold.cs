namespace Starveil.Engine;

/// <summary>
/// A state that lasts while anything holds it: blocked input, a paused simulation, "busy". Every holder takes its own lease and disposes it, so
/// that none can end the state for another.
/// </summary>
public sealed class Hold
{
    private readonly List<Lease> m_Leases = [];

    /// <summary>Raised when the first lease is taken and when the last one ends.</summary>
    public event Action? Changed;

    public bool IsHeld => m_Leases.Count > 0;

    /// <summary>The names of the holders, to find out why nothing moves.</summary>
    public IEnumerable<string> Holders => m_Leases.Select(lease => lease.Holder);

    public IDisposable Take(string holder)
    {
        var lease = new Lease(this, holder);
        m_Leases.Add(lease);
        if (m_Leases.Count == 1) Changed?.Invoke();
        return lease;
    }

    private sealed class Lease(Hold hold, string holder) : IDisposable
    {
        public string Holder { get; } = holder;

        public void Dispose()
        {
            if (hold.m_Leases.Remove(this) && !hold.IsHeld) hold.Changed?.Invoke();
        }
    }
}
