using Starveil.Net;
using Starveil.Social;

namespace Starveil.App;

/// <summary>What many screens show of the server: news, friends, and who asks to be let in.</summary>
public sealed class GameCachesManager
{
    public NewsCache m_NewsManager { get; } = new();
    public CachedFriends m_FriendsManager { get; } = new();
    public CachedFriendRequests m_FriendRequestsManager { get; } = new();
    public CachedTeamJoinRequests m_TeamRequestsManager { get; } = new();
    public TeamChatUnreadTracker m_LastTeamMessageSeenManager { get; } = new();

    /// <summary>Somebody has become a friend or is none any more, or a request has come or gone.</summary>
    public event Action? OnFriendsChanged;

    public void TellFriendsChanged() => OnFriendsChanged?.Invoke();

    /// <summary>Asks for all of it after a login, one after the other, so that nothing more urgent has to wait.</summary>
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
