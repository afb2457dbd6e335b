using static Starveil.Net.Area;
using static Starveil.Net.PlayerApi;
using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>The player's friends and friend requests.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        public static IEnumerator GetFriends(Action<ResponseCode, List<Profile>?, string> callback) =>
            Ask<List<Profile>>(response => Server.Get(response, "players/self/friends"), callback);

        /// <summary>Players whom this one may like to know.</summary>
        public static IEnumerator GetSuggestedFriends(Action<ResponseCode, List<Profile>?, string> callback) =>
            Ask<List<Profile>>(response => Server.Get(response, "players/self/friends/suggested"), callback);

        /// <summary>Players whose galleries are liked most.</summary>
        public static IEnumerator GetPopularPlayers(Action<ResponseCode, List<Profile>?, string> callback) =>
            Ask<List<Profile>>(response => Server.Get(response, "players/populars"), callback);

        public static IEnumerator GetFriendRequests(Action<ResponseCode, FriendRequestsResponse?, string> callback) =>
            Ask<FriendRequestsResponse>(response => Server.Get(response, "players/self/friend-requests"), callback);

        /// <summary>Sends a friend request to the player who has this code.</summary>
        public static IEnumerator SendFriendRequest(string friendCode, Action<ResponseCode, FriendRequest?, string> callback) =>
            Ask<FriendRequest>(response => Server.Post(response, $"players/self/friends?friendCode={Escape(friendCode)}"), callback, Says(
                (BAD_REQUEST, ApiTexts.PendingRequest), (NOT_FOUND, ApiTexts.UserNotFound), (FORBIDDEN, ApiTexts.MaximumFriendsOrRequests)));

        /// <summary>Sends a friend request to a player by id. On success, it is in the list of sent requests before the callback is called.</summary>
        public static IEnumerator AddFriend(string friendId, Action<ResponseCode, FriendRequest?, string> callback) =>
            Ask<FriendRequest>(response => Server.Post(response, $"players/self/friends/{Escape(friendId)}/add"), callback, onSuccess: sent =>
            {
                if (sent != null) PersistentManagers.Instance.m_GameCachesManager.m_FriendRequestsManager.AddSentRequest(sent);
            });

        public static IEnumerator RemoveFriend(string friendId, Action<ResponseCode, string> callback) =>
            Tell(response => Server.Post(response, $"players/self/friends/{Escape(friendId)}/remove"), callback);

        /// <summary>Accepts or declines a friend request.</summary>
        public static IEnumerator ResolveFriendRequest(string friendRequestsId, bool accept, Action<ResponseCode, string> callback) =>
            Tell(response => Server.Post(response, $"players/self/friend-requests/{Escape(friendRequestsId)}/resolve?accept={accept}"), callback);

        /// <summary>Cancels a friend request that has not been answered yet.</summary>
        public static IEnumerator CancelFriendRequest(string friendRequestsId, Action<ResponseCode, string> callback) =>
            Tell(response => Server.Post(response, $"players/self/friend-requests/{Escape(friendRequestsId)}/cancel"), callback);
    }
}
