namespace Starveil.Backend.Data;

/// <summary>
/// Gallery entrances that were painted from the words of players. The picture itself is stored until the player throws it away or replaces it.
/// </summary>
internal static class PicturesTable
{
    private const string Columns = "id, player, words, seed, state, at";

    /// <summary>Returns the picture that the player has paid for but neither kept nor thrown away yet.</summary>
    public static Task<PictureRow?> FindPendingPicture(this Work work, string player) =>
        work.Find<PictureRow>($"SELECT {Columns} FROM pictures WHERE player = @player AND state = 'PENDING'", new { player });

    public static Task<PictureRow?> FindPicture(this Work work, string id) =>
        work.Find<PictureRow>($"SELECT {Columns} FROM pictures WHERE id = @id", new { id });

    public static Task<long> CountPictures(this Work work, string player, DateTimeOffset since, DateTimeOffset until) => work.Find<long>(
        "SELECT COUNT(*) FROM pictures WHERE player = @player AND at >= @since AND at <= @until",
        new { player, since = since.ToUnixTimeMilliseconds(), until = until.ToUnixTimeMilliseconds() });

    /// <summary>Returns how often a player has asked for a picture with the same words.</summary>
    public static Task<long> CountWishes(this Work work, string player, string words) =>
        work.Find<long>("SELECT COUNT(*) FROM pictures WHERE player = @player AND words = @words", new { player, words });

    /// <summary>Returns a picture as a JPEG; null if it is not stored.</summary>
    public static Task<byte[]?> FindJpeg(this Work work, string id) => work.Find<byte[]>("SELECT jpeg FROM pictures WHERE id = @id", new { id });

    public static Task AddPicture(this Work work, PictureRow picture) => work.Execute(
        "INSERT INTO pictures (id, player, words, seed, state, at) VALUES (@Id, @Player, @Words, @Seed, @State, @At)", picture);

    /// <summary>Stores a picture, unless the player has already thrown it away.</summary>
    public static Task SetJpeg(this Work work, string id, byte[] jpeg) =>
        work.Execute($"UPDATE pictures SET jpeg = @jpeg WHERE id = @id AND state <> '{PictureRow.GONE}'", new { id, jpeg });

    /// <summary>Returns the pictures that players can hang, but that an earlier version has painted and not stored.</summary>
    public static Task<List<string>> ListUnstoredPictures(this Work work) =>
        work.List<string>($"SELECT id FROM pictures WHERE jpeg IS NULL AND state <> '{PictureRow.GONE}'");

    public static Task KeepPicture(this Work work, string id) =>
        work.Execute($"UPDATE pictures SET state = '{PictureRow.KEPT}' WHERE id = @id", new { id });

    public static Task ThrowPictureAway(this Work work, string id) =>
        work.Execute($"UPDATE pictures SET state = '{PictureRow.GONE}', jpeg = NULL WHERE id = @id", new { id });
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
