using Starveil.Backend.Data;

namespace Starveil.Backend.Shop;

/// <summary>The time in which a player can buy an offer.</summary>
internal sealed record Sale(DateTimeOffset Start, DateTimeOffset? End)
{
    /// <summary>How long after its end something in the game can start an offer again.</summary>
    private static readonly TimeSpan Rest = TimeSpan.FromDays(14);

    /// <summary>
    /// Returns the sale that is on, or else the last one, or else the first; null if the offer waits for something to happen in the game.
    /// </summary>
    public static Sale? Find(ShopItem offer, OfferRow? row, DateTimeOffset now)
    {
        if (offer.m_ClientTrigger != PurchaseClientTrigger.NONE)
        {
            if (row is not { Activated: > 0 }) return null;
            var begun = DateTimeOffset.FromUnixTimeMilliseconds(row.Activated);
            // It began when the clock was ahead, and would otherwise be neither on nor over until then.
            if (begun > now) return null;
            return new(begun, offer.m_DurationInMinutes is { } minutes ? begun.AddMinutes(minutes) : null);
        }
        if (offer is not { m_StartDate: { } start, m_EndDate: { } end }) return new(DateTimeOffset.UnixEpoch, null);
        var latest = FindLatest(start, offer.m_ScheduleTime, now);
        return new(latest, latest + (end - start));
    }

    public bool IsOn(DateTimeOffset now) => Start <= now && !(End <= now);

    /// <summary>Whether something in the game can start the offer again.</summary>
    public bool IsLongOver(DateTimeOffset now) => End + Rest <= now;

    /// <summary>Returns the last date of a series that is not in the future, or else its first date.</summary>
    private static DateTimeOffset FindLatest(DateTimeOffset first, PurchaseScheduleTime every, DateTimeOffset now)
    {
        if (every == PurchaseScheduleTime.UNDEFINED) return first;
        var latest = first;
        for (var times = 1; Repeat(times) is var next && next <= now; times++) latest = next;
        return latest;

        DateTimeOffset Repeat(int times) => every switch
        {
            PurchaseScheduleTime.DAILY => first.AddDays(times),
            PurchaseScheduleTime.WEEKLY => first.AddDays(7 * times),
            PurchaseScheduleTime.BIWEEKLY => first.AddDays(14 * times),
            PurchaseScheduleTime.MONTHLY => first.AddMonths(times),
            _ => first.AddYears(times),
        };
    }
}
