namespace Starveil.Backend.Data;

/// <summary>Friendships, with a row for each side.</summary>
internal static class FriendsTable
{
    /// <summary>The friends of a player, each with the time since when.</summary>
    public static async Task<OrderedDictionary<string, DateTimeOffset>> GetFriends(this Work work, string player) => new(
        (await work.List<(string Friend, long Since)>("SELECT friend, since FROM friends WHERE player = @player ORDER BY since, friend", new { player }))
            .Select(row => KeyValuePair.Create(row.Friend, DateTimeOffset.FromUnixTimeMilliseconds(row.Since))));
}
