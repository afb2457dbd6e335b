using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>What changes in the game when the player gets into a team or out of it, whoever has decided that.</summary>
public static class TeamMembership
{
    private static PersistentManagers Managers => PersistentManagers.Instance;

    public static void Enter(TeamApi.Team team)
    {
        GameUtils.GameLogic.SetTeam(team.id, team.name);
        Managers.m_NotificationManager.OnTeamJoin(team.id);
        BeginAnew();
    }

    /// <summary>With the team go its contests.</summary>
    public static void Leave()
    {
        foreach (var eventId in GameUtils.GameLogic.RemoveTeam()) MenusScreenManager.Instance?.m_HomeScreenController.RemoveEvent(eventId);
        Managers.m_NotificationManager.OnTeamLeave();
        BeginAnew();
    }

    /// <summary>Nothing stays of the team before.</summary>
    private static void BeginAnew()
    {
        GameUtils.GameLogic.Save();
        GameUtils.DataManager.ClearTeamMemberProfiles();
        Managers.m_GameCachesManager.m_TeamRequestsManager.Set(null);
        Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.OnTeamEvents(null);
        MenusScreenManager.Instance?.m_TeamController.OnTeamChanged();
    }
}
