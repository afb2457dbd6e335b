namespace Starveil.Engine;

/// <summary>
/// Drops outdated results when requests finish late and out of order, such as the picture for a list row that is reused. Every request takes a
/// ticket, and only the result for the newest ticket counts.
/// </summary>
public sealed class LatestOnly
{
    private int m_Newest;

    /// <summary>Takes a new ticket, which makes all earlier ones stale.</summary>
    public Ticket Next() => new(this, ++m_Newest);

    /// <summary>Makes all tickets stale, because no result is needed any more.</summary>
    public void Cancel() => m_Newest++;

    public readonly struct Ticket
    {
        private readonly LatestOnly m_Place;
        private readonly int m_Number;

        internal Ticket(LatestOnly place, int number) => (m_Place, m_Number) = (place, number);

        /// <summary>Whether there has been no newer request.</summary>
        public bool IsLatest => m_Place != null && m_Number == m_Place.m_Newest;
    }
}
