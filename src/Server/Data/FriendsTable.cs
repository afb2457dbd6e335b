namespace Starveil.Backend.Data;

/// <summary>Friendships, with a row for each side, and friend requests.</summary>
internal static class FriendsTable
{
    /// <summary>Returns the friends of a player, and since when they have been friends.</summary>
    public static async Task<OrderedDictionary<string, DateTimeOffset>> GetFriends(this Work work, string player) => new(
        (await work.List<(string Friend, long Since)>("SELECT friend, since FROM friends WHERE player = @player ORDER BY since, friend",
            new { player }))
            .Select(row => KeyValuePair.Create(row.Friend, DateTimeOffset.FromUnixTimeMilliseconds(row.Since))));

    public static Task<long> CountFriends(this Work work, string player) =>
        work.Find<long>("SELECT COUNT(*) FROM friends WHERE player = @player", new { player });

    public static async Task<bool> AreFriends(this Work work, string player, string other) =>
        await work.Find<string>("SELECT friend FROM friends WHERE player = @player AND friend = @other", new { player, other }) != null;

    /// <summary>Makes two players friends if one of them has asked for it. True if they are friends now, false if nothing has changed.</summary>
    public static async Task<bool> Befriend(this Work work, string player, string other, long now)
    {
        // If both players accept at the same moment, the second one waits here for the first.
        var asked = await work.Execute(
            "DELETE FROM friend_requests WHERE sender = @player AND receiver = @other OR sender = @other AND receiver = @player",
            new { player, other });
        if (asked == 0) return await work.AreFriends(player, other);
        await ForBoth(player, other, sides =>
            work.Execute("INSERT INTO friends (player, friend, since) VALUES (@player, @friend, @now) ON CONFLICT DO NOTHING",
                new { sides.player, sides.friend, now }));
        return true;
    }

    /// <summary>Ends a friendship; false if there was none.</summary>
    public static async Task<bool> Part(this Work work, string player, string other) =>
        await ForBoth(player, other, sides => work.Execute("DELETE FROM friends WHERE player = @player AND friend = @friend",
            new { sides.player, sides.friend })) > 0;

    /// <summary>Returns the requests that a player has sent or received, the oldest first.</summary>
    public static Task<List<FriendRequestRow>> GetFriendRequests(this Work work, string player) =>
        work.List<FriendRequestRow>(
            "SELECT id, sender, receiver, at FROM friend_requests WHERE sender = @player OR receiver = @player ORDER BY at, id", new { player });

    public static Task AddFriendRequest(this Work work, FriendRequestRow request) =>
        work.Execute("INSERT INTO friend_requests (id, sender, receiver, at) VALUES (@Id, @Sender, @Receiver, @At)", request);

    public static Task<FriendRequestRow?> FindFriendRequest(this Work work, string id) =>
        work.Find<FriendRequestRow>("SELECT id, sender, receiver, at FROM friend_requests WHERE id = @id", new { id });

    /// <summary>Deletes a request that the player has sent or received, and returns it; null if there is none.</summary>
    public static Task<FriendRequestRow?> TakeFriendRequest(this Work work, string id, string player) => work.Find<FriendRequestRow>(
        "DELETE FROM friend_requests WHERE id = @id AND (sender = @player OR receiver = @player) RETURNING id, sender, receiver, at",
        new { id, player });

    /// <summary>Runs a command for each side, always in the same order, so that two players who do this at once don't cause a deadlock.</summary>
    private static async Task<int> ForBoth(string player, string other, Func<(string player, string friend), Task<int>> act)
    {
        var (first, second) = string.CompareOrdinal(player, other) < 0 ? (player, other) : (other, player);
        return await act((first, second)) + await act((second, first));
    }
}

internal sealed class FriendRequestRow
{
    public string Id { get; init; } = "";
    public string Sender { get; init; } = "";
    public string Receiver { get; init; } = "";
    public long At { get; init; }
}
