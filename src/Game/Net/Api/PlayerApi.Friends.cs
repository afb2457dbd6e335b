/*
 * Reads the player's friends and friend requests from the game server, each with one GET through
 * Ask, which gets the caller's callback. Nothing here stores the reply, and its type allows null,
 * so callbacks must check it.
 */
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The player's friends, and who would like to be one.</summary>
public static partial class PlayerApi
{
    public static IEnumerator GetFriends(Action<ResponseCode, List<Profile>?, string> callback) =>
        Ask<List<Profile>>(response => Server.Get(response, "players/self/friends"), callback);

    public static IEnumerator GetFriendRequests(Action<ResponseCode, FriendRequestsResponse?, string> callback) =>
        Ask<FriendRequestsResponse>(response => Server.Get(response, "players/self/friend-requests"), callback);

    public sealed class FriendRequest
    {
        public string? id { get; set; }
        /// <summary>
        /// Set when the object is made, so a reply without this field leaves the device's game
        /// time, not the year 1.
        /// </summary>
        public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;
        public string? fromUserId { get; set; }
        public string? toUserId { get; set; }

        /// <summary>The other player's.</summary>
        public Profile? profile { get; set; }
    }
}

/// <summary>The requests that nobody has answered yet.</summary>
public sealed class FriendRequestsResponse
{
    /// <summary>
    /// Stays null if the reply leaves it out, unlike an empty list, so check before looping.
    /// </summary>
    public List<PlayerApi.FriendRequest>? friendRequestsSent { get; set; }
    public List<PlayerApi.FriendRequest>? friendRequestsReceived { get; set; }
}
