using Starveil.Net;
using Starveil.Social;

namespace Starveil.App;

/// <summary>Server data that many screens show: news, friends, and requests from other players.</summary>
public sealed class GameCachesManager
{
    public NewsCache m_NewsManager { get; } = new();
    public CachedFriends m_FriendsManager { get; } = new();
    public CachedFriendRequests m_FriendRequestsManager { get; } = new();
    public CachedTeamJoinRequests m_TeamRequestsManager { get; } = new();
    public TeamChatUnreadTracker m_LastTeamMessageSeenManager { get; } = new();

    /// <summary>Raised when a friend or a friend request has been added or removed.</summary>
    public event Action? OnFriendsChanged;

    public void TellFriendsChanged() => OnFriendsChanged?.Invoke();

    /// <summary>Loads everything after a login, one request after another, so that more urgent ones do not have to wait.</summary>
    public IEnumerator Initialize()
    {
        PersistentManagers.Instance.StartRoutine(m_NewsManager.Reload());
        yield return Wait.Until(() => GameUtils.PlayerData != null);
        yield return m_FriendsManager.Reload();
        yield return m_FriendRequestsManager.Reload();
        if (GameUtils.PlayerData?.m_CurrentTeamId is { Length: > 0 }) yield return TeamApi.GetCurrentTeamDetails(OnCurrentTeamDetails);
    }

    private void OnCurrentTeamDetails(ResponseCode code, DetailedTeamResponse? reply, string message)
    {
        if (code == ResponseCode.SUCCESS)
        {
            GameUtils.DataManager.AddTeamMemberProfileList(reply?.members);
            m_TeamRequestsManager.Set(reply?.teamRequests);
            m_LastTeamMessageSeenManager.OnTeamEvents(reply?.chat);
        }
        else if (code != ResponseCode.CONNECTION_ERROR)
        {
            Log.Error($"Failed to get current team: {message}");
        }
    }
}
