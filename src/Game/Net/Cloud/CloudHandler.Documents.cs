using static Starveil.Net.WebRequestClient;

namespace Starveil.Net;

/// <summary>Listens to the two documents in which the server reports what happens to the player and to their team.</summary>
public sealed partial class CloudHandler
{
    private const int MostSecondsBeforeNextTry = 60;

    private Routine? m_UserListener;
    private Routine? m_TeamListener;

    /// <summary>Calls back with the player's notifications, now and after every change.</summary>
    /// <param name="onMute">Called instead if nothing gets through, although there is a server.</param>
    public void SetupUserListener(Action<Notification> callback, Action onMute)
    {
        if (m_UserListener != null) Log.Error("User listener already set!");
        else m_UserListener = Follow($"notifications/{GetUserId()}", callback, onMute);
    }

    /// <summary>Calls back with a team's notifications, now and after every change.</summary>
    public void SetupTeamListener(string teamId, Action<TeamNotification> callback)
    {
        if (m_TeamListener != null) Log.Error("Team listener already set!");
        else m_TeamListener = Follow($"teams/{teamId}/team_events/--notifications--", callback, onMute: null);
    }

    public void DisposeTeamListener()
    {
        m_TeamListener?.Stop();
        m_TeamListener = null;
    }

    public void DisposeListeners()
    {
        m_UserListener?.Stop();
        m_UserListener = null;
        DisposeTeamListener();
    }

    private static Routine Follow<T>(string document, Action<T> callback, Action? onMute) where T : class
    {
        return PersistentManagers.Instance.StartRoutine(ListenForever());

        IEnumerator ListenForever()
        {
            var hasHeard = false;
            for (var seconds = 1; ; seconds = Math.Min(2 * seconds, MostSecondsBeforeNextTry))
            {
                var response = new RequestResponse<T>();
                yield return PersistentManagers.m_SVRequestsManager.Listen(response, $"cloud/listen/{document}", version =>
                {
                    (hasHeard, seconds) = (true, 1);
                    callback(version);
                });
                if (!hasHeard && onMute != null && response.m_Code is ResponseCode.SUCCESS or ResponseCode.NOT_FOUND)
                {
                    onMute();
                    yield break;
                }
                yield return Wait.RealSeconds(seconds);
            }
        }
    }
}
