using Starveil.Analytics;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;
using static Starveil.Net.TeamApi;

namespace Starveil.Net;

/// <summary>Teams on the game server: finding, founding, joining and leaving them.</summary>
public static partial class TeamRequests
{
    extension(TeamApi)
    {
        /// <summary>Founds a team and pays for it. On success, the player is its leader before the callback is called.</summary>
        public static IEnumerator CreateTeam(CreateTeamRequest request, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.PostWithBody(response, request, "teams"), callback,
                Says((BAD_REQUEST, ApiTexts.CreateRequest), (NOT_FOUND, ApiTexts.PlayerNotFound), (FORBIDDEN, LocalizedTexts.NotEnoughCoins)),
                isNeeded: true, onSuccess: TeamMembership.BeginFounding());

        /// <summary>Changes the settings of the player's team.</summary>
        public static IEnumerator UpdateTeam(UpdateTeamRequest request, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.PutWithBody(response, request, "teams"), callback,
                Says((BAD_REQUEST, ApiTexts.UpdateRequest), (NOT_FOUND, ApiTexts.PlayerNotFound), (FORBIDDEN, ApiTexts.NotLeader)));

        /// <summary>The team that the player is in.</summary>
        public static IEnumerator GetCurrentTeam(Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Get(response, "teams"), callback,
                Says((NOT_FOUND, ApiTexts.TeamNotFound), (FORBIDDEN, ApiTexts.WithoutTeam)));

        public static IEnumerator GetCurrentTeamDetails(Action<ResponseCode, DetailedTeamResponse?, string> callback) =>
            Ask<DetailedTeamResponse>(response => Server.Get(response, "teams?detailed=true"), callback, Says((NOT_FOUND, ApiTexts.TeamNotFound)));

        public static IEnumerator GetTeam(string teamId, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.Get(response, $"teams/{Escape(teamId)}"), callback, Says((NOT_FOUND, ApiTexts.TeamNotFound)));

        public static IEnumerator GetTeamDetails(string teamId, Action<ResponseCode, DetailedTeamResponse?, string> callback) =>
            Ask<DetailedTeamResponse>(response => Server.Get(response, $"teams/{Escape(teamId)}?detailed=true"), callback,
                Says((NOT_FOUND, ApiTexts.TeamNotFound)));

        /// <summary>
        /// Joins a team. On success, the player is in it before the callback is called. Success without a team means that it is closed, and that the
        /// player's request to join has been sent.
        /// </summary>
        public static IEnumerator JoinTeam(string teamId, Action<ResponseCode, Team?, string> callback) =>
            JoinTeam(teamId, msg: null, (code, team, message) =>
            {
                if (code == SUCCESS) TrackingService.TrackTeamJoin();
                callback(code, team, message);
            });

        /// <summary>Joins a team, or asks to be let in, with a message to its leader.</summary>
        public static IEnumerator JoinTeam(string teamId, string? msg, Action<ResponseCode, Team?, string> callback) =>
            Ask<Team>(response => Server.PostWithBody(response, new JoinTeamRequest(msg), $"teams/{Escape(teamId)}/join"), callback,
                Says((BAD_REQUEST, ApiTexts.CannotJoin), (NOT_FOUND, ApiTexts.PlayerNotFound), (FORBIDDEN, ApiTexts.AlreadyInTeam)),
                onSuccess: team =>
                {
                    if (team != null) TeamMembership.Enter(team);
                });

        public static IEnumerator LeaveTeam(Action<ResponseCode, string> callback) =>
            Tell(response => Server.Post(response, "teams/current/leave"), callback,
                Says((NOT_FOUND, ApiTexts.PlayerNotFound), (FORBIDDEN, ApiTexts.NotInTeam)), onSuccess: TeamMembership.Leave);

        /// <summary>Searches for teams whose names begin with this text, one page at a time.</summary>
        public static IEnumerator SearchTeams(string name, int page, Action<ResponseCode, SVPaginatedPayload<Team>?, string> callback) =>
            Ask<SVPaginatedPayload<Team>>(response => Server.Get(response, $"teams/search?name={Escape(name)}&page={page}"), callback);

        /// <summary>Teams that a player of this level and country can join.</summary>
        public static IEnumerator ListTeams(int level, string location, int page, Action<ResponseCode, SVPaginatedPayload<Team>?, string> callback) =>
            Ask<SVPaginatedPayload<Team>>(
                response => Server.Get(response, $"teams/list?level={level}&location={Escape(location)}&page={page}"), callback);
    }
}
