using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The player's friends, and who would like to be one.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        public static IEnumerator GetFriends(Action<ResponseCode, List<Profile>?, string> callback) =>
            Ask<List<Profile>>(response => Server.Get(response, "players/self/friends"), callback);

        public static IEnumerator GetFriendRequests(Action<ResponseCode, FriendRequestsResponse?, string> callback) =>
            Ask<FriendRequestsResponse>(response => Server.Get(response, "players/self/friend-requests"), callback);
    }
}
