using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>Whom the player has asked to be a friend, and who has asked the player.</summary>
public sealed class CachedFriendRequests : CachedServerResource<FriendRequestsResponse>
{
    public bool HasReceivedRequests() => Value?.friendRequestsReceived is { Count: > 0 };

    /// <summary>The player has asked somebody. Before the server has told of the others there is no list to add this one to.</summary>
    public void AddSentRequest(PlayerApi.FriendRequest request)
    {
        if (Value == null) return;
        (Value.friendRequestsSent ??= []).Add(request);
        OnValueUpdated(Value);
    }

    /// <summary>The player has answered one.</summary>
    public void RemoveReceivedRequest(string id)
    {
        if (Value?.friendRequestsReceived?.RemoveAll(request => request.id == id) > 0) OnValueUpdated(Value);
    }

    /// <summary>Requests to and from somebody who is a friend now have been answered.</summary>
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
