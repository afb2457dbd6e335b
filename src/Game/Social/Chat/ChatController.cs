using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>
/// The chat of the player's team. It is loaded once, and follows all changes while it is visible. Changes that it has missed are fetched when it is
/// shown again.
/// </summary>
public sealed partial class ChatController : Element
{
    private TeamChat m_Chat = new();
    private Part m_Stale;
    private bool m_IsCatchingUp;

    // Messages of the player that have yet to be sent.
    private readonly Queue<string> m_Outbox = [];

    /// <summary>What can have changed on the server.</summary>
    [Flags]
    private enum Part { NONE = 0, TEAM = 1, MESSAGES = 2, REQUESTS = 4, ALL = TEAM | MESSAGES | REQUESTS }

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static TeamController Team => MenusScreenManager.Instance.m_TeamController;
    private static bool IsChatAllowed => Managers.m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.CHAT);

    /// <summary>Whether the chat has been loaded. It may be out of date.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Loads the whole chat, with the team and its members.</summary>
    public IEnumerator LoadChatData(Action<string> onProblem)
    {
        // The reply contains everything that has happened so far.
        m_Stale = Part.NONE;
        yield return TeamApi.GetTeamDetails(GameUtils.PlayerData.m_CurrentTeamId ?? "", (code, reply, message) =>
        {
            if (reply?.team is not { } team)
            {
                onProblem(message);
                return;
            }
            GameUtils.DataManager.AddTeamMemberProfileList(reply.members);
            Team.SetCurrentTeam(team);
            m_Chat.Load(reply.chat ?? []);
            IsLoaded = true;
        });
        yield return LoadMissingProfiles();
    }

    /// <summary>Clears the chat after the player has joined or left a team.</summary>
    public void Reset()
    {
        StopRoutines();
        (m_Chat, m_Stale, IsLoaded) = (new TeamChat(), Part.NONE, false);
        m_Outbox.Clear();
    }

    /// <summary>Updates the messages after someone has written or something has happened in the team.</summary>
    public void RefreshNewChatEntries() => Refresh(Part.MESSAGES);

    /// <summary>Updates the requests after a member has asked for something or has been helped.</summary>
    public void RefreshRequests() => Refresh(Part.REQUESTS);

    /// <summary>Updates the team after a member has joined or left, which also adds a message, or after the team has been edited.</summary>
    public void OnTeamChanged() => Refresh(Part.TEAM | Part.MESSAGES);

    /// <summary>Fetches what the chat has missed, for example during a visit to a gallery.</summary>
    protected override void OnEnabled()
    {
        if (m_Stale != Part.NONE) StartRoutine(CatchUp());
    }

    private void Refresh(Part part)
    {
        m_Stale |= part;
        if (IsActive) StartRoutine(CatchUp());
    }

    /// <summary>Fetches everything that is out of date, one part after another.</summary>
    private IEnumerator CatchUp()
    {
        // The routine that is already running also fetches what has become out of date since.
        if (m_IsCatchingUp) yield break;
        var (part, isTaken) = (Part.NONE, true);
        m_IsCatchingUp = true;
        try
        {
            do
            {
                while (isTaken && (part = NextStale()) != Part.NONE)
                {
                    m_Stale &= ~part;
                    isTaken = false;
                    yield return Fetch(part, () => isTaken = true);
                }
                yield return LoadMissingProfiles();
                if (IsActive) ShowEntries();
            }
            while (isTaken && NextStale() != Part.NONE);
        }
        finally
        {
            // A part that has failed or was interrupted is still out of date.
            if (!isTaken) m_Stale |= part;
            m_IsCatchingUp = false;
        }
    }

    /// <summary>Returns the next part to fetch. Messages are left out while the player may not read them.</summary>
    private Part NextStale()
    {
        if (m_Stale.HasFlag(Part.TEAM)) return Part.TEAM;
        return m_Stale.HasFlag(Part.MESSAGES) && IsChatAllowed ? Part.MESSAGES : m_Stale & Part.REQUESTS;
    }

    private IEnumerator Fetch(Part part, Action onTaken)
    {
        return part switch
        {
            Part.TEAM => TeamApi.GetCurrentTeam((code, team, message) => Take(code, team, message, TakeTeam)),
            Part.MESSAGES => TeamApi.GetMessagesSince(m_Chat.MessagesUntil, (code, news, message) => Take(code, news, message, m_Chat.TakeMessages)),
            _ => TeamApi.GetEventsSince(m_Chat.RequestsUntil, (code, news, message) => Take(code, news, message, m_Chat.TakeRequests)),
        };

        void Take<T>(ResponseCode code, T? reply, string message, Action<T> take) where T : class
        {
            if (code == ResponseCode.SUCCESS)
            {
                if (reply != null) take(reply);
                onTaken();
            }
            else if (code == ResponseCode.FORBIDDEN)
            {
                Managers.StartRoutine(TeamMembership.Check());
            }
            else
            {
                GameUtils.ShowToast(message);
            }
        }
    }

    private void TakeTeam(TeamApi.Team team)
    {
        Team.SetCurrentTeam(team);
        m_Chat.KeepRequestsOf(team.members);
    }

    /// <summary>Requests all missing profiles at once. Otherwise each row would request its own.</summary>
    private IEnumerator LoadMissingProfiles()
    {
        var known = GameUtils.DataManager.GetLoadedTeamMemberProfiles();
        List<string> missing =
        [
            .. m_Chat.Entries.SelectMany(People).Distinct()
                .Where(id => id.Length > 0 && id != GameUtils.PlayerData.id && known?.ContainsKey(id) != true),
        ];
        if (missing.Count > 0)
            yield return PlayerApi.GetProfiles(missing, (_, profiles, _) => GameUtils.DataManager.AddTeamMemberProfileList(profiles));

        static IEnumerable<string> People(TeamApi.TeamEvent entry) =>
            entry.type is TeamEventType.NOTIFICATION or TeamEventType.NOTIFICATION_ACHIEVEMENT
                ? [entry.userId, .. entry.memberIds ?? []]
                : [entry.userId];
    }
}
