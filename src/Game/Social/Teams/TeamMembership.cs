using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>Updates the game when the player joins or leaves a team, by their own choice or not.</summary>
public static class TeamMembership
{
    // Joining or leaving a team makes the reply to an earlier founding stale.
    private static readonly LatestOnly Foundings = new();

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static string KnownTeam => GameUtils.PlayerData.m_CurrentTeamId ?? "";

    public static void Enter(TeamApi.Team team)
    {
        GameUtils.GameLogic.SetTeam(team.id, team.name);
        Managers.m_NotificationManager.OnTeamJoin(team.id);
        BeginAnew();
    }

    /// <summary>Call this when the server is asked for a new team. The result handles the server's reply.</summary>
    public static Action<TeamApi.Team?> BeginFounding()
    {
        var founding = Foundings.Next();
        return team =>
        {
            // The game can find out about the team before it has the reply. By then, the player may even have left it again.
            if (founding.IsLatest && KnownTeam != team!.id) Found(team);
        };
    }

    /// <summary>Removes the team's contests, too.</summary>
    public static void Leave()
    {
        foreach (var eventId in GameUtils.GameLogic.RemoveTeam()) MenusScreenManager.Instance?.m_HomeScreenController.RemoveEvent(eventId);
        Managers.m_NotificationManager.OnTeamLeave();
        BeginAnew();
    }

    /// <summary>
    /// Asks the server which team the player is in. Call this when a request has failed: the server may have carried it out, or an earlier one whose
    /// reply was lost. The player could then neither leave that team nor join another one.
    /// </summary>
    public static IEnumerator Check()
    {
        // Only the profile says that a player has no team. A refusal may come from anything between the game and the server.
        var (known, profile, team) = (KnownTeam, (Profile?)null, (TeamApi.Team?)null);
        yield return PlayerApi.GetProfile(GameUtils.PlayerData.id, (_, reply, _) => profile = reply);
        if (profile is not { isPlayer: true } || (profile.teamId ?? "") == known) yield break;
        var hasTeam = !string.IsNullOrEmpty(profile.teamId);
        if (hasTeam) yield return TeamApi.GetCurrentTeam((_, reply, _) => team = reply);
        // Players can join or leave a team meanwhile.
        if (hasTeam != (team != null) || KnownTeam != known) yield break;

        if (team == null) Leave();
        // Nobody joins a team as its leader.
        else if (team.members.GetValueOrDefault(GameUtils.PlayerData.id)?.role == Global.TEAM_ROLE.LEADER) Found(team);
        else Enter(team);
        PopupTeamInfoHandler.Reload();
    }

    /// <summary>Enters a team that the player has founded, and pays for it, as the server has done.</summary>
    private static void Found(TeamApi.Team team)
    {
        GameUtils.GameLogic.AddCurrency(Global.CURRENCY_TYPE.SOFT, -Global.TEAM_CREATION_PRICE);
        Enter(team);
    }

    /// <summary>Clears everything that belongs to the previous team.</summary>
    private static void BeginAnew()
    {
        Foundings.Cancel();
        GameUtils.GameLogic.Save();
        GameUtils.DataManager.ClearTeamMemberProfiles();
        Managers.m_GameCachesManager.m_TeamRequestsManager.Set(null);
        Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.OnTeamEvents(null);
        MenusScreenManager.Instance?.m_TeamController.OnTeamChanged();
    }
}
