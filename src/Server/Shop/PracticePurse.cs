using Starveil.Backend.Data;

namespace Starveil.Backend.Shop;

/// <summary>
/// What a player can spend in the practice store: an allowance for each calendar month since they registered, less what they have bought. Nothing
/// stores the balance, so it always agrees with the receipts.
/// </summary>
internal static class PracticePurse
{
    private const int CentsOfMonth = 1000;

    public static async Task<long> CountCents(PlayerChange change)
    {
        var (now, first) = (change.Now.UtcDateTime, change.Notes.Registered.UtcDateTime);
        var months = Math.Max(1, 12 * (now.Year - first.Year) + now.Month - first.Month + 1);
        // What was bought when the clock was ahead is paid by the months until then.
        var spent = await change.Work.SumReceipts(change.PlayerId, (change.Now + GameClock.Tolerance).ToUnixTimeMilliseconds());
        return Math.Max(0, months * CentsOfMonth - spent);
    }

    public static long GetPrice(ShopItem offer) => (long)Math.Round(offer.m_ShopItem.m_Source!.m_Price * 100);
}
