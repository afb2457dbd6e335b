/*
 * Builds the requests that manage a team's members and applicants, all under teams/current, so no
 * team id is passed. Each method gives Ask a function that starts the request, the caller's
 * callback and a table from Says that pairs response codes with texts. No onSuccess step is given,
 * so applying a returned team is left to the callback.
 */
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;
using static Starveil.Net.TeamApi;

namespace Starveil.Net;

/// <summary>The members of the player's team, their roles, and requests to join. Each change returns the updated team.</summary>
public static partial class TeamRequests
{
    extension(TeamApi)
    {
        // The table belongs to this endpoint: BAD_REQUEST gives NoPermission here, but ChangeRole
        // in ChangeMemberRole.
        public static IEnumerator KickMember(string memberId, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Put(response, $"teams/current/members/{Escape(memberId)}/kick"), callback,
                Says((BAD_REQUEST, ApiTexts.NoPermission), (NOT_FOUND, ApiTexts.MemberNotFound), (FORBIDDEN, ApiTexts.NotInTeam)));

        // The role is sent as the enum constant's name, not its number, so renaming a constant
        // changes the request.
        public static IEnumerator ChangeMemberRole(string memberId, Global.TEAM_ROLE role, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Put(response, $"teams/current/members/{Escape(memberId)}/change-role?role={role}"), callback,
                Says((BAD_REQUEST, ApiTexts.ChangeRole), (NOT_FOUND, ApiTexts.AnythingNotFound), (FORBIDDEN, ApiTexts.NotInTeam)));

        /// <summary>Requests the players who would like to join the player's team, one page at a time.</summary>
        public static IEnumerator GetJoinRequests(int page, Action<ResponseCode, SVPaginatedPayload<TeamRequest>?, string> callback) =>
            Ask<SVPaginatedPayload<TeamRequest>>(response => Server.Get(response, $"teams/current/requests?page={page}"), callback,
                Says((FORBIDDEN, ApiTexts.NotInTeamOrMember)));

        // Takes the id of a TeamRequest, not of its player. The bool is formatted as accept=True
        // or accept=False, capitalised.
        public static IEnumerator ResolveJoinRequest(string requestId, bool accept, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Post(response, $"teams/current/requests/{Escape(requestId)}/resolve?accept={accept}"), callback,
                Says((NOT_FOUND, ApiTexts.RequestNotFound), (FORBIDDEN, ApiTexts.NotInTeamOrMember)));
    }
}
