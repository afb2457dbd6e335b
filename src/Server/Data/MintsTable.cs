namespace Starveil.Backend.Data;

/// <summary>The certificates that players have requested for their jewels. A certified jewel is a collectible.</summary>
internal static class MintsTable
{
    public const string PENDING = "PENDING", DONE = "DONE", CANCELLED = "CANCELLED";

    public static Task<MintRow?> FindMint(this Work work, string id) =>
        work.Find<MintRow>("SELECT * FROM mints WHERE id = @id", new { id });

    public static Task<List<MintRow>> GetPendingMints(this Work work, string player) =>
        work.List<MintRow>("SELECT * FROM mints WHERE player = @player AND state = 'PENDING'", new { player });

    public static Task AddMint(this Work work, string id, string player, string asset) =>
        work.Execute("INSERT INTO mints (id, player, asset, number, state) VALUES (@id, @player, @asset, 0, 'PENDING')", new { id, player, asset });

    /// <summary>Grants or cancels a certificate; false if that was already decided.</summary>
    public static async Task<bool> SettleMint(this Work work, string id, string state, long number) => await work.Execute(
        "UPDATE mints SET state = @state, number = @number WHERE id = @id AND state = 'PENDING'", new { id, state, number }) == 1;

    /// <summary>Returns the next number for a certificate of this jewel. All players share one count, which starts at 1.</summary>
    public static Task<long> CountCertificate(this Work work, int jewelId) => work.Signal($"certificates/{jewelId}", "", now: 1);
}

internal sealed class MintRow
{
    public string Id { get; init; } = "";
    public string Player { get; init; } = "";

    /// <summary>The jewel, as "{definition}_{instance}".</summary>
    public string Asset { get; init; } = "";

    public long Number { get; init; }
    public string State { get; init; } = "";
}
