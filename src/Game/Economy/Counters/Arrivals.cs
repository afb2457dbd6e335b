namespace Starveil.Economy;

/// <summary>Amounts that the player has already but has not seen arrive. The counters leave them out until then.</summary>
internal sealed class Arrivals
{
    private readonly List<Lease> m_Leases = [];

    /// <summary>What is still to come.</summary>
    public int Total { get; private set; }

    /// <summary>Expects an amount until the lease is disposed, whatever has become of it by then.</summary>
    public IDisposable Expect(int amount)
    {
        var lease = new Lease(this) { Amount = amount };
        m_Leases.Add(lease);
        Total += amount;
        return lease;
    }

    /// <summary>Takes off what has arrived, the oldest first.</summary>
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
