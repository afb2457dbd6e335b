using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>What changes in the game when the player gets into a team or out of it, whoever has decided that.</summary>
public static class TeamMembership
{
    public static void Enter(TeamApi.Team team)
    {
        GameUtils.GameLogic.SetTeam(team.id, team.name);
        PersistentManagers.Instance.m_NotificationManager.OnTeamJoin(team.id);
    }

    /// <summary>With the team go its contests.</summary>
    public static void Leave()
    {
        foreach (var eventId in GameUtils.GameLogic.RemoveTeam()) MenusScreenManager.Instance?.m_HomeScreenController.RemoveEvent(eventId);
        GameUtils.DataManager.ClearTeamMemberProfiles();
        PersistentManagers.Instance.m_NotificationManager.OnTeamLeave();
    }
}
