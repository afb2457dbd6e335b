/*
 * Lets leaders and co-leaders manage their team: remove members, change roles, and list and answer
 * requests to join. Each change starts with TeamChange.BeginOwn, so ranks are checked against a
 * team that was loaded under its lock. The steps then go through TeamChange, which also writes the
 * notices and reloads the team, so the reply shows the new state. Checks rely on the order of the
 * roles, in which a higher rank compares as greater.
 */
using static Starveil.Net.TeamApi;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Teams;

/// <summary>Requests to accept and remove members, and to change their roles.</summary>
internal static class TeamMembersRequests
{
    public static void MapTeamMembers(this IEndpointRouteBuilder api)
    {
        api.MapPut("teams/current/members/{id}/kick", (string id, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Kick(change, id)));
        api.MapPut("teams/current/members/{id}/change-role", (string id, Role role, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => ChangeRole(change, id, role)));
        api.MapGet("teams/current/requests", (int? page, Caller caller, Database database) => database.Read(async work =>
        {
            var team = await work.FindTeamOf(caller.Id) is { } id ? await work.FindTeam(id) : null;
            // If the caller has no team or is no longer a member, the role is null. A comparison
            // with null is false, so they are refused like a plain member.
            return team?.members.GetValueOrDefault(caller.Id)?.role > Role.MEMBER
                ? await TeamsRequests.ListJoinRequests(work, team.id, page ?? 1)
                : throw new Refusal(StatusCodes.Status403Forbidden);
        }));
        api.MapPost("teams/current/requests/{id}/resolve", (string id, bool accept, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Resolve(change, id, accept)));
    }

    private static async Task<Team> Kick(PlayerChange change, string member)
    {
        var team = await TeamChange.BeginOwn(change);
        if (!team.Team.members.TryGetValue(member, out var other)) throw new Refusal(StatusCodes.Status404NotFound);
        // Only a strictly lower role can be removed. Co-leaders therefore cannot remove each other
        // or the leader, and callers who name themselves are refused because their role equals
        // their own.
        if (other.role >= team.PlayerRole) throw new Refusal(StatusCodes.Status400BadRequest);
        await team.Remove(member, "TID_MEMBER_KICK", Change.MEMBER_KICK);
        await change.LeaveFor(member, Happening.SentAway, team.Team.id);
        // The removed player gets a signal of their own, besides the one that Remove raises for
        // the team.
        change.SignalChange(member, Notification.UserNotificationChange.TEAM_KICK);
        return team.Team;
    }

    private static async Task<Team> ChangeRole(PlayerChange change, string member, Role role)
    {
        var team = await TeamChange.BeginOwn(change);
        if (!team.Team.members.TryGetValue(member, out var other)) throw new Refusal(StatusCodes.Status404NotFound);
        var coleaders = team.Team.members.Values.Count(any => any.role == Role.SUB_LEADER);
        // The limit on co-leaders applies only when that role is being given, as && binds more
        // tightly than ||. IsDefined is needed because an enum in a request can be any number.
        if (team.PlayerRole != Role.LEADER || member == change.PlayerId || !Enum.IsDefined(role) || role == other.role
            || role == Role.SUB_LEADER && coleaders >= Global.TEAM_MAX_SUBLEADERS) throw new Refusal(StatusCodes.Status400BadRequest);
        // The old leader steps down first, directly and without a notice. SetRole then announces
        // the new leader and reloads the team, so the reply shows both roles; in the reverse order
        // it would show the old leader unchanged.
        if (role == Role.LEADER) await change.Work.SetRole(change.PlayerId, Role.SUB_LEADER);
        await team.SetRole(member, role);
        return team.Team;
    }

    private static async Task<Team> Resolve(PlayerChange change, string id, bool accept)
    {
        var team = await TeamChange.BeginOwn(change);
        // BeginOwn guarantees that the role is not null here. A null role would make this
        // comparison false and let the caller through.
        if (team.PlayerRole < Role.SUB_LEADER) throw new Refusal(StatusCodes.Status403Forbidden);
        var request = await change.Work.FindTeamRequest(team.Team.id, id) ?? throw new Refusal(StatusCodes.Status404NotFound);
        if (accept)
        {
            if (team.Team.full) throw new Refusal(StatusCodes.Status400BadRequest);
            // Enter returns false if the player is already in a team, for example because another
            // one accepted them first.
            if (!await team.Enter(request.Player)) throw new Refusal(StatusCodes.Status404NotFound);
            change.SignalChange(request.Player, Notification.UserNotificationChange.TEAM_JOIN);
        }
        else
        {
            // A rejected player gets no signal here, and the members stay as they were.
            await change.Work.RemoveTeamRequest(id);
        }
        // Tells the other leaders that the request has been answered.
        team.SignalChange(Change.MEMBER_REQUEST);
        return team.Team;
    }
}
