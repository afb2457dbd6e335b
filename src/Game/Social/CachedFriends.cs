using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The player's friends, the made-up ones among them.</summary>
public sealed class CachedFriends : CachedServerResource<List<Profile>>
{
    protected override IEnumerator Fetch(Action<ResponseCode, List<Profile>?, string> callback) => PlayerApi.GetFriends(callback);

    /// <summary>Somebody has become a friend. The player's document remembers since when, and nobody has to ask any more.</summary>
    public IEnumerator RefreshAfterFriendAdded()
    {
        var before = Value;
        yield return ForceRefresh();
        if (Value == null || Value == before) yield break;
        var known = GameUtils.PlayerData.friends;
        if (Value.Find(friend => friend.uId != null && !known.ContainsKey(friend.uId)) is { uId: { } added }) known[added] = GameClock.UtcNow;
        PersistentManagers.Instance.m_GameCachesManager.m_FriendRequestsManager.RemoveRequestsOfFriends(known.Keys);
    }

    public IEnumerator RefreshAfterFriendRemoved()
    {
        var before = Value;
        yield return ForceRefresh();
        if (Value == null || Value == before) yield break;
        var known = GameUtils.PlayerData.friends;
        if (known.Keys.FirstOrDefault(id => !Value.Exists(friend => friend.uId == id)) is { } removed) known.Remove(removed);
    }

    protected override void OnBeforeValueUpdated(List<Profile>? value)
    {
        if (value != null) GameUtils.AddBuiltInFriends(value);
    }
}

/// <summary>Whom the player has asked to be his friend, and who has asked him.</summary>
public sealed class CachedFriendRequests : CachedServerResource<FriendRequestsResponse>
{
    public bool HasReceivedRequests() => Value?.friendRequestsReceived is { Count: > 0 };

    /// <summary>The player has asked somebody. Before the server has told of the others there is no list to add this one to.</summary>
    public void AddSentRequest(PlayerApi.FriendRequest request) => Value?.friendRequestsSent?.Add(request);

    /// <summary>Requests to and from somebody who is a friend now have been answered.</summary>
    public void RemoveRequestsOfFriends(ICollection<string> ids)
    {
        if (Value == null) return;
        Value.friendRequestsSent?.RemoveAll(request => request.toUserId is { } id && ids.Contains(id));
        Value.friendRequestsReceived?.RemoveAll(request => request.fromUserId is { } id && ids.Contains(id));
        OnValueUpdated(Value);
    }

    protected override IEnumerator Fetch(Action<ResponseCode, FriendRequestsResponse?, string> callback) => PlayerApi.GetFriendRequests(callback);

    protected override void OnValueUpdated(FriendRequestsResponse? value) =>
        MenusScreenManager.Instance?.m_HomeScreenController.SetupHomeMenusButtons();
}
