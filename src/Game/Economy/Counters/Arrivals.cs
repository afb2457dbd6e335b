namespace Starveil.Economy;

/// <summary>Amounts that the player already has but has not seen arrive yet. Counters leave them out until then.</summary>
internal sealed class Arrivals
{
    private readonly List<Lease> m_Leases = [];

    /// <summary>The sum of what has not arrived yet.</summary>
    public int Total { get; private set; }

    /// <summary>Leaves out an amount until it has arrived, or until the lease is disposed.</summary>
    public IDisposable Expect(int amount)
    {
        var lease = new Lease(this) { Amount = amount };
        m_Leases.Add(lease);
        Total += amount;
        return lease;
    }

    /// <summary>Deducts what has arrived, starting with the oldest amount.</summary>
    public void Arrive(int amount)
    {
        foreach (var lease in m_Leases)
        {
            var arrived = Math.Clamp(amount, 0, lease.Amount);
            lease.Amount -= arrived;
            amount -= arrived;
            Total -= arrived;
        }
    }

    private sealed class Lease(Arrivals arrivals) : IDisposable
    {
        public int Amount { get; set; }

        public void Dispose()
        {
            if (arrivals.m_Leases.Remove(this)) arrivals.Total -= Amount;
        }
    }
}
