namespace Starveil.Backend.Data;

/// <summary>
/// Gallery entrances that were painted from the words of players. Only the words and the seed are stored: they always result in the same picture.
/// </summary>
internal static class PicturesTable
{
    /// <summary>Returns the picture that the player has paid for but neither kept nor thrown away yet.</summary>
    public static Task<PictureRow?> FindPendingPicture(this Work work, string player) =>
        work.Find<PictureRow>("SELECT * FROM pictures WHERE player = @player AND state = 'PENDING'", new { player });

    public static Task<PictureRow?> FindPicture(this Work work, string id) =>
        work.Find<PictureRow>("SELECT * FROM pictures WHERE id = @id", new { id });

    public static Task<long> CountPictures(this Work work, string player, long since) =>
        work.Find<long>("SELECT COUNT(*) FROM pictures WHERE player = @player AND at >= @since", new { player, since });

    /// <summary>Returns how often a player has asked for a picture with the same words.</summary>
    public static Task<long> CountWishes(this Work work, string player, string words) =>
        work.Find<long>("SELECT COUNT(*) FROM pictures WHERE player = @player AND words = @words", new { player, words });

    public static Task AddPicture(this Work work, PictureRow picture) => work.Execute(
        "INSERT INTO pictures (id, player, words, seed, state, at) VALUES (@Id, @Player, @Words, @Seed, @State, @At)", picture);

    public static Task SetPictureState(this Work work, string id, string state) =>
        work.Execute("UPDATE pictures SET state = @state WHERE id = @id", new { id, state });
}

internal sealed class PictureRow
{
    /// <summary>The player has paid for the picture, but neither kept it nor thrown it away yet.</summary>
    public const string PENDING = "PENDING";

    /// <summary>The player has hung the picture in their gallery.</summary>
    public const string KEPT = "KEPT";

    /// <summary>The player has thrown the picture away or replaced it.</summary>
    public const string GONE = "GONE";

    public string Id { get; init; } = "";
    public string Player { get; init; } = "";
    public string Words { get; init; } = "";
    public long Seed { get; init; }
    public string State { get; init; } = PENDING;
    public long At { get; init; }
}
