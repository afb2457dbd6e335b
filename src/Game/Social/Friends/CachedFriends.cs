using Starveil.Net;

namespace Starveil.Social;

/// <summary>The player's friends, the made-up ones among them.</summary>
public sealed class CachedFriends : CachedServerResource<List<Profile>>
{
    protected override IEnumerator Fetch(Action<ResponseCode, List<Profile>?, string> callback) => PlayerApi.GetFriends(callback);

    protected override void OnBeforeValueUpdated(List<Profile>? value)
    {
        if (value != null) GameUtils.AddBuiltInFriends(value);
    }

    /// <summary>
    /// Updates the friends in the player's document, which stores since when they are friends, and removes the requests of those who are friends now.
    /// </summary>
    protected override void OnValueUpdated(List<Profile>? value)
    {
        if (value == null || GameUtils.PlayerData?.friends is not { } known) return;
        var ids = value.Select(friend => friend.uId).OfType<string>().Where(id => !GameUtils.IsSampleFriendId(id)).ToHashSet();
        if (!ids.SetEquals(known.Keys))
        {
            foreach (var former in known.Keys.Except(ids).ToArray()) known.Remove(former);
            foreach (var id in ids) known.TryAdd(id, GameClock.UtcNow);
            GameUtils.GameLogic.Save();
        }
        var caches = PersistentManagers.Instance.m_GameCachesManager;
        caches.m_FriendRequestsManager.RemoveRequestsOfFriends(ids);
        caches.TellFriendsChanged();
    }
}
