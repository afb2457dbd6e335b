namespace Starveil.Backend.Data;

/// <summary>What players have made of the shop's offers, and the receipts of the stores that were paid out.</summary>
internal static class OffersTable
{
    public static Task<List<OfferRow>> GetOffers(this Work work, string player) =>
        work.List<OfferRow>("SELECT * FROM offers WHERE player = @player", new { player });

    /// <summary>A new row for an offer that the player has not touched yet.</summary>
    public static async Task<OfferRow> GetOffer(this Work work, string player, string offer) =>
        await work.Find<OfferRow>("SELECT * FROM offers WHERE player = @player AND offer = @offer", new { player, offer })
        ?? new() { Player = player, Offer = offer };

    public static Task SetOffer(this Work work, OfferRow row) => work.Execute(
        """
        INSERT INTO offers (player, offer, activated, bought, event) VALUES (@Player, @Offer, @Activated, @Bought, @Event)
        ON CONFLICT (player, offer) DO UPDATE SET activated = @Activated, bought = @Bought, event = @Event
        """,
        row);

    /// <summary>False for a receipt that was paid out before, to whomever.</summary>
    public static async Task<bool> AddReceipt(this Work work, string token, string player, string offer, long at) => await work.Execute(
        "INSERT INTO receipts (token, player, offer, at) VALUES (@token, @player, @offer, @at) ON CONFLICT (token) DO NOTHING",
        new { token, player, offer, at }) == 1;
}

internal sealed class OfferRow
{
    public string Player { get; init; } = "";
    public string Offer { get; init; } = "";

    /// <summary>When something in the game has begun it last; 0 for never.</summary>
    public long Activated { get; set; }

    /// <summary>When the player has paid for it last; 0 for never.</summary>
    public long Bought { get; set; }

    /// <summary>The live event that the player wants to buy it for. No receipt names it.</summary>
    public string? Event { get; set; }
}
