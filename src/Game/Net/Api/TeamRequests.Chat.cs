using Starveil.Analytics;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;
using static Starveil.Net.TeamApi;

namespace Starveil.Net;

/// <summary>The chat of the player's team, with the requests for lives and likes in it.</summary>
public static partial class TeamRequests
{
    extension(TeamApi)
    {
        /// <summary>Requests the messages since an entry's <see cref="TeamEvent.updateTime"/>; if null, the latest ones.</summary>
        public static IEnumerator GetMessagesSince(long? lastUpdateTime, Action<ResponseCode, List<TeamEvent>?, string> callback) =>
            Ask<List<TeamEvent>>(response => Server.Get(response, "teams/current/messages" + Since(lastUpdateTime)), callback);

        /// <summary>Requests the calls for help since an entry's <see cref="TeamEvent.updateTime"/>. They also change when somebody helps.</summary>
        public static IEnumerator GetEventsSince(long? lastUpdateTime, Action<ResponseCode, List<TeamEvent>?, string> callback) =>
            Ask<List<TeamEvent>>(response => Server.Get(response, "teams/current/events" + Since(lastUpdateTime)), callback);

        /// <summary>Requests messages and calls for help together, since an entry's <see cref="TeamEvent.updateTime"/>.</summary>
        public static IEnumerator GetChatSince(long? lastUpdateTime, Action<ResponseCode, List<TeamEvent>?, string> callback) =>
            Ask<List<TeamEvent>>(response => Server.Get(response, "teams/current/chat" + Since(lastUpdateTime)), callback);

        public static IEnumerator SendMessage(string content, Action<ResponseCode, TeamEvent?, string> callback) =>
            Ask<TeamEvent>(
                response => Server.PostWithBody(response, new SendTeamMessageRequest(content), "teams/current/messages"), callback, isNeeded: true);

        /// <summary>Asks the team for lives. On success, the document has the time of the request before the callback is called.</summary>
        public static IEnumerator RequestLives(Action<ResponseCode, TeamEvent?, string> callback) =>
            Ask<TeamEvent>(response => Server.Post(response, "teams/current/events/self/request-lives"), callback, code => code switch
            {
                FORBIDDEN => (code, ChatController.GetMessageForTimeUntilRequest(lives: true)),
                PRECONDITION_FAILED => (code, LocalizedTexts.MaximumLifesStored),
                _ => null,
            }, isNeeded: true, onSuccess: request =>
            {
                TrackingService.TrackTeamLivesRequest();
                GameUtils.PlayerData.lastTeamLivesRequestTime = request!.creationTime;
            });

        /// <summary>Asks the team for likes.</summary>
        public static IEnumerator RequestSocialPoints(Action<ResponseCode, TeamEvent?, string> callback) =>
            Ask<TeamEvent>(response => Server.Post(response, "teams/current/events/self/request-socialpoints"), callback,
                Says((FORBIDDEN, LocalizedTexts.LikesRequestCooldown)), isNeeded: true, onSuccess: request =>
                {
                    TrackingService.TrackTeamLikesAsk();
                    GameUtils.PlayerData.lastTeamLikesRequestTime = request!.creationTime;
                });

        /// <summary>Gives a life to a teammate who has asked for one. The caller has to apply the reward for it.</summary>
        public static IEnumerator DonateLives(string memberId, Action<ResponseCode, DonateTeamLivesResponse?, string> callback) =>
            Ask<DonateTeamLivesResponse>(response => Server.Put(response, $"teams/current/events/{Escape(memberId)}/request-lives"), callback,
                Says((FORBIDDEN, LocalizedTexts.AlreadyHelpPlayer)), onSuccess: _ =>
                {
                    TrackingService.TrackTeamLivesHelp();
                    GameUtils.PlayerData.m_Stats.m_HelpsMade++;
                });
    }

    private static string Since(long? time) => time is { } since ? $"?lastUpdateTime={since}" : "";
}
