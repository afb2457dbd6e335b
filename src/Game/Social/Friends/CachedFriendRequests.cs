using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>The friend requests that the player has sent and received.</summary>
public sealed class CachedFriendRequests : CachedServerResource<FriendRequestsResponse>
{
    public bool HasReceivedRequests() => Value?.friendRequestsReceived is { Count: > 0 };

    /// <summary>Adds a request that the player has just sent. Does nothing if the list has not been loaded yet.</summary>
    public void AddSentRequest(PlayerApi.FriendRequest request)
    {
        if (Value == null) return;
        (Value.friendRequestsSent ??= []).Add(request);
        OnValueUpdated(Value);
    }

    /// <summary>Removes a request that the player has answered.</summary>
    public void RemoveReceivedRequest(string id)
    {
        if (Value?.friendRequestsReceived?.RemoveAll(request => request.id == id) > 0) OnValueUpdated(Value);
    }

    /// <summary>Removes all requests to and from players who have become friends.</summary>
    public void RemoveRequestsOfFriends(ICollection<string> ids)
    {
        if (Value == null) return;
        var removed = Value.friendRequestsSent?.RemoveAll(request => request.toUserId is { } id && ids.Contains(id)) ?? 0;
        removed += Value.friendRequestsReceived?.RemoveAll(request => request.fromUserId is { } id && ids.Contains(id)) ?? 0;
        if (removed > 0) OnValueUpdated(Value);
    }

    protected override IEnumerator Fetch(Action<ResponseCode, FriendRequestsResponse?, string> callback) => PlayerApi.GetFriendRequests(callback);

    protected override void OnValueUpdated(FriendRequestsResponse? value)
    {
        MenusScreenManager.Instance?.m_HomeScreenController.SetupHomeMenusButtons();
        PersistentManagers.Instance.m_GameCachesManager.TellFriendsChanged();
    }
}
