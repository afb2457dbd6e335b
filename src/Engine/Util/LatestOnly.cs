namespace Starveil.Engine;

/// <summary>
/// Guards a place that results arrive at late and out of order, such as the picture of a row that is used again: whoever asks takes a
/// ticket, and only the newest one still counts when its answer comes.
/// </summary>
public sealed class LatestOnly
{
    private int m_Newest;

    /// <summary>Takes a new ticket, which makes all earlier ones stale.</summary>
    public Ticket Next() => new(this, ++m_Newest);

    /// <summary>Makes all tickets stale, for a place that is cleared or put away.</summary>
    public void Cancel() => m_Newest++;

    public readonly struct Ticket
    {
        private readonly LatestOnly m_Place;
        private readonly int m_Number;

        internal Ticket(LatestOnly place, int number) => (m_Place, m_Number) = (place, number);

        /// <summary>Nobody has asked for the same place since.</summary>
        public bool IsLatest => m_Place != null && m_Number == m_Place.m_Newest;
    }
}
