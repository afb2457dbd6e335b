namespace Starveil.Backend.Friends;

/// <summary>The player's friends.</summary>
internal static class FriendsRequests
{
    public static void MapFriends(this IEndpointRouteBuilder api)
    {
        api.MapGet("players/self/friends", (Caller caller, Database database) =>
            database.Read(async work => await work.GetProfiles([.. (await work.GetFriends(caller.Id)).Keys])));
        // Nobody can ask yet.
        api.MapGet("players/self/friend-requests", () => new FriendRequestsResponse { friendRequestsSent = [], friendRequestsReceived = [] });
    }
}
