using static Starveil.Net.Area;
using static Starveil.Net.TeamApi;

namespace Starveil.Net;

public static partial class TeamRequests
{
    extension(TeamApi)
    {
        /// <summary>The team that the player is in.</summary>
        public static IEnumerator GetCurrentTeam(Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Get(response, "teams"), callback, code => code switch
            {
                ResponseCode.NOT_FOUND => (code, "Team not found"),
                ResponseCode.FORBIDDEN => (code, "User does not have a team"),
                _ => null,
            });

        public static IEnumerator GetCurrentTeamDetails(Action<ResponseCode, DetailedTeamResponse?, string> callback) =>
            Ask<DetailedTeamResponse>(response => Server.Get(response, "teams?detailed=true"), callback,
                code => code == ResponseCode.NOT_FOUND ? (code, "Team not found") : null);

        /// <summary>Who would like to join the player's team, a page at a time.</summary>
        public static IEnumerator GetJoinRequests(int page, Action<ResponseCode, SVPaginatedPayload<TeamRequest>?, string> callback) =>
            Ask<SVPaginatedPayload<TeamRequest>>(response => Server.Get(response, $"teams/current/requests?page={page}"), callback,
                code => code == ResponseCode.FORBIDDEN ? (code, "Player is not in a team or is a member.") : null);
    }
}
