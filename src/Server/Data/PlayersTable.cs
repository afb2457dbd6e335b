namespace Starveil.Backend.Data;

/// <summary>The players: a row for each, with the document and the columns that lists and leaderboards need.</summary>
internal static class PlayersTable
{
    /// <summary>Reads a player's row and locks it until the transaction ends; null if there is no such player.</summary>
    public static Task<PlayerRow?> Lock(this Work work, string id, long now) => work.Find<PlayerRow>(
        """
        UPDATE players SET seen = @now WHERE id = @id
        RETURNING id, document, notes, friend_code AS FriendCode, velk, likes, banned, banned_images AS BannedImages
        """,
        new { id, now });

    /// <summary>Adds a player; false if the id is already taken.</summary>
    public static async Task<bool> Insert(this Work work, PlayerColumns player, string friendCode, long now) => await work.Execute(
        """
        INSERT INTO players (id, seen, document, notes, profile, name_lower, friend_code, country, level, wealth, open_gallery, last_level)
        VALUES (@Id, @now, @Document, @Notes, @Profile, @NameLower, @friendCode, @Country, @Level, @Wealth, @OpenGallery, @LastLevel)
        ON CONFLICT (id) DO NOTHING
        """,
        With(player, new { friendCode, now })) == 1;

    public static Task Update(this Work work, PlayerColumns player, string? velk, long likes) => work.Execute(
        """
        UPDATE players SET document = @Document, notes = @Notes, profile = @Profile, name_lower = @NameLower, country = @Country, level = @Level,
          wealth = @Wealth, open_gallery = @OpenGallery, last_level = @LastLevel, velk = @velk, likes = @likes
        WHERE id = @Id
        """,
        With(player, new { velk, likes }));

    /// <summary>Returns the notes about a player; null if there is no such player.</summary>
    public static async Task<PlayerNotes?> GetNotes(this Work work, string id) =>
        await work.Find<string>("SELECT notes FROM players WHERE id = @id", new { id }) is { } notes
            ? PlayerNotes.Parse(notes)
            : null;

    public static async Task<bool> PlayerExists(this Work work, string id) =>
        await work.Find<string>("SELECT id FROM players WHERE id = @id", new { id }) != null;

    /// <summary>Returns the id of the player with this friend code; null if there is none.</summary>
    public static Task<string?> FindByFriendCode(this Work work, string code) =>
        work.Find<string>("SELECT id FROM players WHERE friend_code = @code", new { code = code.ToUpperInvariant() });

    /// <summary>Whether no other player has this name, which must be in lower case.</summary>
    public static async Task<bool> IsNameFree(this Work work, string name, string player) =>
        await work.Find<string>("SELECT id FROM players WHERE name_lower = @name AND id <> @player", new { name, player }) == null;

    private static Dapper.DynamicParameters With(PlayerColumns player, object others)
    {
        var values = new Dapper.DynamicParameters(player);
        values.AddDynamicParams(others);
        return values;
    }
}

/// <summary>The columns that every change reads.</summary>
internal sealed class PlayerRow
{
    public string Id { get; init; } = "";
    public string Document { get; init; } = "";
    public string Notes { get; init; } = "";
    public string FriendCode { get; init; } = "";
    public string? Velk { get; init; }
    public long Likes { get; init; }

    // Set by the operator.
    public long Banned { get; init; }
    public long BannedImages { get; init; }
}

/// <summary>The columns that every change updates from the document.</summary>
internal sealed class PlayerColumns
{
    public required string Id { get; init; }
    public required string Document { get; init; }
    public required string Notes { get; init; }
    public required string Profile { get; init; }
    public string? NameLower { get; init; }
    public required string Country { get; init; }
    public long Level { get; init; }
    public long Wealth { get; init; }
    public long OpenGallery { get; init; }
    public long LastLevel { get; init; }

    public static PlayerColumns Of(PlayerData player, PlayerNotes notes)
    {
        var profile = new Profile(player, isPlayer: false);
        return new()
        {
            Id = player.id,
            Document = MessageJson.ToJson(player),
            Notes = MessageJson.ToJson(notes),
            Profile = MessageJson.ToJson(profile),
            NameLower = string.IsNullOrEmpty(player.m_UsernameLower) ? null : player.m_UsernameLower,
            Country = player.country ?? "",
            Level = player.m_Level,
            Wealth = player.m_RealCollectionValue,
            OpenGallery = profile.HasOpenGallery() ? 1 : 0,
            LastLevel = player.lastLevelTime.ToUnixTimeMilliseconds(),
        };
    }
}
