/*
 * Serves the team's chat: reading lines, posting messages, asking for lives or likes, and giving
 * lives. Everything that writes runs inside a change to the calling player and goes through
 * TeamChange.BeginOwn, which locks the team and refuses callers who are not members. Reading takes
 * no such lock and only looks up the caller's team. The time of a player's last request is kept in
 * their own document, separately for lives and likes.
 */
using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;

namespace Starveil.Backend.Teams;

/// <summary>Requests to read and write the team's chat, and to ask for lives and likes and give them.</summary>
internal static class TeamChatRequests
{
    private const int MostLines = 50;
    private static readonly TimeSpan BetweenRequests = TimeSpan.FromHours(Global.TEAM_REQUESTS_COOLDOWN_HOURS);

    public static void MapTeamChat(this IEndpointRouteBuilder api)
    {
        MapLines(api, "messages", TeamEventType.MESSAGE, TeamEventType.NOTIFICATION, TeamEventType.NOTIFICATION_ACHIEVEMENT);
        MapLines(api, "events", TeamEventType.REQUEST_LIVES, TeamEventType.REQUEST_LIKES);
        // Without types, the params array is empty and not null.
        MapLines(api, "chat");
        api.MapPost("teams/current/messages", (SendTeamMessageRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Say(change, request.content))).RequireRateLimiting(Limits.CHAT);
        api.MapPost("teams/current/events/self/request-lives", (Caller caller, PlayerStore players) => players.Change(caller.Id, async change =>
        {
            var player = change.Document;
            // Checked before Ask, so a player whose store of lives is full neither locks the team
            // nor starts the waiting time.
            if (player.m_StoredTries.Count >= Global.MAX_STORED_LIVES) throw new Refusal(StatusCodes.Status412PreconditionFailed);
            var request = await Ask(change, TeamEventType.REQUEST_LIVES, player.lastTeamLivesRequestTime);
            // Set only once Ask has succeeded, so a refused request does not prolong the wait. The
            // creation time is the time of this change.
            player.lastTeamLivesRequestTime = request.creationTime;
            return request;
        }));
        api.MapPost("teams/current/events/self/request-socialpoints", (Caller caller, PlayerStore players) =>
            players.Change(caller.Id, async change =>
        {
            var request = await Ask(change, TeamEventType.REQUEST_LIKES, change.Document.lastTeamLikesRequestTime);
            change.Document.lastTeamLikesRequestTime = request.creationTime;
            return request;
        }));
        api.MapPut("teams/current/events/{asker}/request-lives", (string asker, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Help(change, asker)));
    }

    private static void MapLines(IEndpointRouteBuilder api, string name, params TeamEventType[] types) =>
        api.MapGet($"teams/current/{name}", async (long? lastUpdateTime, Caller caller, Database database, TownTalk talk) =>
        {
            var team = await database.Read(work => work.FindTeamOf(caller.Id)) ?? throw new Refusal(StatusCodes.Status403Forbidden);
            // Must finish before the lines are read, so that whatever it adds to the chat can be
            // in this reply.
            await talk.CatchUp(team);
            return await database.Read(work => work.GetLines(team, lastUpdateTime ?? 0, MostLines, types));
        });

    private static async Task<TeamEvent> Say(PlayerChange change, string? words)
    {
        // Checked before the team is locked. The text is not trimmed, so spaces at its ends count
        // towards the limit, and a message of exactly the limit passes.
        if (string.IsNullOrWhiteSpace(words) || words.Length > Global.TEAM_MESSAGE_CHARACTER_LIMIT)
            throw new Refusal(StatusCodes.Status400BadRequest);
        var team = await TeamChange.BeginOwn(change);
        team.SignalChange(Change.TEAM_MESSAGE);
        return await team.Say(TeamEventType.MESSAGE, change.PlayerId, words);
    }

    /// <summary>Asks the team for something. This replaces the player's earlier request of the same kind.</summary>
    private static async Task<TeamEvent> Ask(PlayerChange change, TeamEventType what, DateTimeOffset last)
    {
        // A request made exactly at the end of the waiting time is allowed. A default timestamp
        // lies so far back that it passes too.
        if (change.Now - last < BetweenRequests) throw new Refusal(StatusCodes.Status403Forbidden);
        var team = await TeamChange.BeginOwn(change);
        // Has to come before Say, or the new request would be removed as well. Help looks a
        // request up by its asker, so there should be one of each kind at most.
        await change.Work.RemoveRequests(team.Team.id, change.PlayerId, what);
        team.SignalChange(Change.REQUESTS_NEW);
        await Neighbours.ScheduleHelp(change, team, what);
        return await team.Say(what, change.PlayerId, content: null);
    }

    /// <summary>Gives a life to the player who asked for it, and a reward to the one who helps.</summary>
    private static async Task<DonateTeamLivesResponse> Help(PlayerChange change, string asker)
    {
        var team = await TeamChange.BeginOwn(change);
        var player = change.PlayerId;
        // Read only after BeginOwn has locked the team, so two helpers at the same moment cannot
        // both see the last free place.
        var request = await change.Work.FindRequest(team.Team.id, TeamEventType.REQUEST_LIVES, asker)
            ?? throw new Refusal(StatusCodes.Status404NotFound);
        // Refuses players who help themselves, requests that have all their lives, and a second
        // gift from the same helper. TakeHelp keeps the counter and the list of helpers that this
        // relies on.
        if (asker == player || request.counter >= MAX_COUNTER || request.memberIds!.Contains(player))
            throw new Refusal(StatusCodes.Status403Forbidden);

        // Changes the request object itself, so the reply below carries the new counter and the
        // new helper.
        await team.TakeHelp(request, player);
        change.Document.m_Stats.m_HelpsMade++;
        if (Townsperson.Is(asker)) await Neighbours.ScheduleAnswer(change, Occasion.THANKS);
        // The game may first learn about the life from the notification or from its document. The key tells it that both are the same life.
        var life = Ids.New();
        await change.LeaveFor(asker, Happening.Life, $"{life} {player}");
        change.Notify(asker, Global.NOTIFICATION_TYPE.CLAIMABLE_TRY, life, player);
        return new()
        {
            teamEvent = request,
            serverEvent = change.Grant(PlayerData.SERVER_EVENTS.SERVER_ITEM, change.Rules.GetPurchaseDef(Global.DONATE_LIVES_REWARD_ID)),
        };
    }
}
