namespace Starveil.Backend.Data;

/// <summary>What players have done with the shop's offers, and the store receipts that have been redeemed.</summary>
internal static class OffersTable
{
    public static Task<List<OfferRow>> GetOffers(this Work work, string player) =>
        work.List<OfferRow>("SELECT * FROM offers WHERE player = @player", new { player });

    /// <summary>Returns the player's row for an offer, or a new one if there is none yet.</summary>
    public static async Task<OfferRow> GetOffer(this Work work, string player, string offer) =>
        await work.Find<OfferRow>("SELECT * FROM offers WHERE player = @player AND offer = @offer", new { player, offer })
        ?? new() { Player = player, Offer = offer };

    public static Task SetOffer(this Work work, OfferRow row) => work.Execute(
        """
        INSERT INTO offers (player, offer, activated, bought, event) VALUES (@Player, @Offer, @Activated, @Bought, @Event)
        ON CONFLICT (player, offer) DO UPDATE SET activated = @Activated, bought = @Bought, event = @Event
        """,
        row);

    /// <summary>Stores a receipt; false if this or another player has already redeemed it.</summary>
    /// <param name="cents">What the purchase takes from the player's purse.</param>
    public static async Task<bool> AddReceipt(this Work work, string token, string player, string offer, long at, long cents) => await work.Execute(
        "INSERT INTO receipts (token, player, offer, at, cents) VALUES (@token, @player, @offer, @at, @cents) ON CONFLICT (token) DO NOTHING",
        new { token, player, offer, at, cents }) == 1;

    /// <summary>Returns what the player's purchases have taken from their purse.</summary>
    public static Task<long> SumReceipts(this Work work, string player, long until) => work.Find<long>(
        "SELECT CAST(COALESCE(SUM(cents), 0) AS BIGINT) FROM receipts WHERE player = @player AND at <= @until", new { player, until });
}

internal sealed class OfferRow
{
    public string Player { get; init; } = "";
    public string Offer { get; init; } = "";

    /// <summary>When something in the game last started the offer; 0 for never.</summary>
    public long Activated { get; set; }

    /// <summary>When the player last paid for the offer; 0 for never.</summary>
    public long Bought { get; set; }

    /// <summary>The live event that the player is buying the offer for. It is stored here because receipts don't contain it.</summary>
    public string? Event { get; set; }
}
