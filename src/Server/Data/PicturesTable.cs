namespace Starveil.Backend.Data;

/// <summary>
/// Entrances that were painted after the words of players. What is kept are words and seed, from which the same picture can be painted at any time.
/// </summary>
internal static class PicturesTable
{
    /// <summary>The picture that the player has paid for and not decided about yet.</summary>
    public static Task<PictureRow?> FindPendingPicture(this Work work, string player) =>
        work.Find<PictureRow>("SELECT * FROM pictures WHERE player = @player AND state = 'PENDING'", new { player });

    public static Task<PictureRow?> FindPicture(this Work work, string id) =>
        work.Find<PictureRow>("SELECT * FROM pictures WHERE id = @id", new { id });

    public static Task<long> CountPictures(this Work work, string player, long since) =>
        work.Find<long>("SELECT COUNT(*) FROM pictures WHERE player = @player AND at >= @since", new { player, since });

    /// <summary>How often a player has wished for the same.</summary>
    public static Task<long> CountWishes(this Work work, string player, string words) =>
        work.Find<long>("SELECT COUNT(*) FROM pictures WHERE player = @player AND words = @words", new { player, words });

    public static Task AddPicture(this Work work, PictureRow picture) => work.Execute(
        "INSERT INTO pictures (id, player, words, seed, state, at) VALUES (@Id, @Player, @Words, @Seed, @State, @At)", picture);

    public static Task SetPictureState(this Work work, string id, string state) =>
        work.Execute("UPDATE pictures SET state = @state WHERE id = @id", new { id, state });
}

internal sealed class PictureRow
{
    /// <summary>The player has paid for it, and decides what becomes of it.</summary>
    public const string PENDING = "PENDING";

    /// <summary>It hangs, or has hung, in one of the player's places.</summary>
    public const string KEPT = "KEPT";

    /// <summary>Nobody wants it.</summary>
    public const string GONE = "GONE";

    public string Id { get; init; } = "";
    public string Player { get; init; } = "";
    public string Words { get; init; } = "";
    public long Seed { get; init; }
    public string State { get; init; } = PENDING;
    public long At { get; init; }
}
