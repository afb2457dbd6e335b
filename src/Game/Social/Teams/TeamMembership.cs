using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>Updates the game when the player joins or leaves a team, by their own choice or not.</summary>
public static class TeamMembership
{
    private static PersistentManagers Managers => PersistentManagers.Instance;

    public static void Enter(TeamApi.Team team)
    {
        GameUtils.GameLogic.SetTeam(team.id, team.name);
        Managers.m_NotificationManager.OnTeamJoin(team.id);
        BeginAnew();
    }

    /// <summary>Removes the team's contests, too.</summary>
    public static void Leave()
    {
        foreach (var eventId in GameUtils.GameLogic.RemoveTeam()) MenusScreenManager.Instance?.m_HomeScreenController.RemoveEvent(eventId);
        Managers.m_NotificationManager.OnTeamLeave();
        BeginAnew();
    }

    /// <summary>Clears everything that belongs to the previous team.</summary>
    private static void BeginAnew()
    {
        GameUtils.GameLogic.Save();
        GameUtils.DataManager.ClearTeamMemberProfiles();
        Managers.m_GameCachesManager.m_TeamRequestsManager.Set(null);
        Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.OnTeamEvents(null);
        MenusScreenManager.Instance?.m_TeamController.OnTeamChanged();
    }
}
