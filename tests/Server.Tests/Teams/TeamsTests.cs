/*
 * Tests teams over HTTP: membership and roles, chat, requests for lives, limits on joining, and
 * the news that a team gets. SignUp makes players who can afford a team and Found creates one with
 * fixed values, on which the expected coins and search results depend. Several tests send requests
 * at the same time and then count what came of them, since the order in which they are served
 * isn't known. Lists of messages come with the newest first.
 */
using System.Net;
using Starveil.Backend.Tests.Progress;
using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Tests.Teams;

/// <summary>
/// Players act through their own TestPlayer, so a refusal depends on who asks, not just on what is
/// asked.
/// </summary>
public sealed class TeamsTests
{
    /// <summary>
    /// One long story, in which each step needs the members and roles that the steps before it have
    /// left.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task ATeamCanBeFoundedJoinedManagedAndLeft(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben, cleo) = (await SignUp(server), await SignUp(server), await SignUp(server));
        var team = await Found(anna, Global.TEAM_TYPE.CLOSED);
        Assert.Equal(Role.LEADER, team.members[anna.Id].role);
        // Founding costs 100 of the 1000 coins that SignUp provides.
        Assert.Equal(900, (await anna.OpenSession()).player!.GetCurrentSoftCurrency());
        // The game takes "Forbidden" for a lack of coins.
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Post, "teams", new CreateTeamRequest { name = "Noon", description = "" }));

        // It is closed, so somebody has to answer.
        Assert.Null(await ben.Post<Team?>($"teams/{team.id}/join", new JoinTeamRequest("Please!")));
        Assert.Equal(HttpStatusCode.BadRequest, await ben.Try(HttpMethod.Post, $"teams/{team.id}/join", new JoinTeamRequest(null)));
        Assert.Equal(HttpStatusCode.Forbidden, await ben.Try(HttpMethod.Get, "teams/current/requests?page=1"));
        var request = Assert.Single((await anna.Get<DetailedTeamResponse>("teams?detailed=true")).teamRequests!.records!);
        Assert.Equal((ben.Id, "Please!"), (request.profile?.uId, request.msg));
        team = await anna.Post<Team>($"teams/current/requests/{request.id}/resolve?accept=True");
        Assert.Equal(2, team.members.Count);
        Assert.Equal((team.id, "Night Shift"),
            ((await ben.OpenSession()).player!.m_CurrentTeamId, (await anna.Get<Profile>($"players/{ben.Id}/profile")).teamName));

        // A request is withdrawn when its sender joins another team, or when the team is opened. The leaders are notified of both.
        var others = new[] { await SignUp(server), await SignUp(server) };
        foreach (var other in others) await other.Post<Team?>($"teams/{team.id}/join", new JoinTeamRequest(null));
        var asked = await LastRequest();
        await Found(others[0], Global.TEAM_TYPE.OPEN);
        Assert.Single((await anna.Get<DetailedTeamResponse>("teams?detailed=true")).teamRequests!.records!);
        // The left side is read before the assignment on the right, so the old time is compared
        // with the new one, which then becomes the old one for the next check.
        Assert.True(asked < (asked = await LastRequest()));
        await others[0].Post<object>("teams/current/leave");
        await anna.Put<Team>("teams", new UpdateTeamRequest { description = "Open now.", logoId = 4, teamType = Global.TEAM_TYPE.OPEN });
        Assert.Empty((await anna.Get<DetailedTeamResponse>("teams?detailed=true")).teamRequests!.records!);
        Assert.True(asked < await LastRequest());

        team = await cleo.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));
        Assert.Equal((3, "Open now."), (team.members.Count, team.description));
        await IsWorthItsMembers();
        // The value changes in a member's document and not through a request to the team. The
        // team's wealth must follow it nevertheless.
        await server.Change(cleo.Id, change => change.Document.m_RealCollectionValue += 50);
        await IsWorthItsMembers();

        // Who may do what to whom.
        Assert.Equal(HttpStatusCode.BadRequest, await ben.Try(HttpMethod.Put, $"teams/current/members/{cleo.Id}/kick"));
        await anna.Put<Team>($"teams/current/members/{ben.Id}/change-role?role=SUB_LEADER");
        Assert.Equal(HttpStatusCode.BadRequest, await ben.Try(HttpMethod.Put, $"teams/current/members/{anna.Id}/kick"));
        Assert.Equal(HttpStatusCode.BadRequest, await ben.Try(HttpMethod.Put, $"teams/current/members/{cleo.Id}/change-role?role=SUB_LEADER"));
        team = await ben.Put<Team>($"teams/current/members/{cleo.Id}/kick");
        Assert.Equal(new[] { anna.Id, ben.Id }.Order(), team.members.Keys.Order());
        await IsWorthItsMembers();
        Assert.Null((await cleo.OpenSession()).player!.m_CurrentTeamId);
        Assert.Contains("TEAM_KICK", (await cleo.Get<NotificationsResponse>("notifications/self")).notification!.timestamps!.Keys);
        Assert.Equal(HttpStatusCode.Forbidden, await cleo.Try(HttpMethod.Get, "teams/current/messages"));

        // The member with the next highest role becomes the leader. When the last one leaves, the team is deleted.
        await anna.Post<object>("teams/current/leave");
        Assert.Equal(Role.LEADER, (await ben.Get<Team>("teams")).members[ben.Id].role);
        // The messages are reversed into the order of events: ben and cleo join, ben is promoted,
        // cleo is kicked, anna leaves, ben becomes leader. The last part after a slash is the key
        // of the text.
        Assert.Equal(["TID_MEMBER_JOIN", "TID_MEMBER_JOIN", "TID_ROLE_COLEADER", "TID_MEMBER_KICK", "TID_MEMBER_LEAVE", "TID_ROLE_LEADER"],
            (await ben.Get<List<TeamEvent>>("teams/current/messages")).Select(line => line.content!.Split('/')[^1]).Reverse());
        await ben.Post<object>("teams/current/leave");
        Assert.Equal(HttpStatusCode.NotFound, await ben.Try(HttpMethod.Get, $"teams/{team.id}"));

        // Fails if the leader has had no such notification, because the key is then missing.
        async Task<long> LastRequest() =>
            (await anna.Get<NotificationsResponse>("notifications/self")).teamNotification!.timestamps!["MEMBER_REQUEST"];

        async Task IsWorthItsMembers()
        {
            var details = await anna.Get<DetailedTeamResponse>("teams?detailed=true");
            // The sum is taken from the members in the same reply. It is read as anna, so this
            // works while she is in the team.
            Assert.Equal(details.members!.Sum(member => member.colValue), details.team!.wealth);
            // Without this, a wealth of 0 for members worth 0 would pass.
            Assert.True(details.team.wealth > 0);
        }
    }

    /// <summary>
    /// A reader asks for what is newer than the last time it saw. If a message became visible late
    /// with an earlier time, the reader would miss it, and the count would show it.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task EveryChatMessageArrivesOnceEvenIfManyWriteAtOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var players = new[] { await SignUp(server), await SignUp(server), await SignUp(server) };
        var team = await Found(players[0], Global.TEAM_TYPE.OPEN);
        foreach (var player in players[1..]) await player.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));
        // Reading starts after the newest message so far, so the news of the two joins isn't
        // counted. Index 0 exists because those joins were announced.
        var (read, until) = (new List<string>(), (await players[0].Get<List<TeamEvent>>("teams/current/messages"))[0].updateTime);

        for (var round = 0; round < 5; round++)
        {
            // ToList starts the nine requests of a round at once. Without it, each enumeration
            // would send them again. The text is unique by round, player and line, which makes
            // duplicates visible.
            var writing = players.SelectMany((player, i) => Enumerable.Range(0, 3).Select(line =>
                player.Post<TeamEvent>("teams/current/messages", new SendTeamMessageRequest($"{round} {i} {line}")))).ToList();
            while (!writing.TrueForAll(line => line.IsCompleted)) await Read();
            // Completed requests may have failed, and awaiting them brings that to light. The last
            // read then fetches what arrived after the previous one.
            await Task.WhenAll(writing);
            await Read();
        }
        // 5 rounds * 3 players * 3 lines = 45. The first count finds lost messages, and the
        // distinct one finds repeated ones.
        Assert.Equal(45, read.Count);
        Assert.Equal(45, read.Distinct().Count());
        foreach (var words in new[] { " \n", new string('x', 81) })
            Assert.Equal(HttpStatusCode.BadRequest,
                await players[0].Try(HttpMethod.Post, "teams/current/messages", new SendTeamMessageRequest(words)));

        async Task Read()
        {
            var news = await players[0].Get<List<TeamEvent>>($"teams/current/messages?lastUpdateTime={until}");
            read.AddRange(news.Select(line => line.content!));
            // The newest message comes first, so its time is the next starting point. An empty
            // reply leaves the time as it is.
            if (news.Count > 0) until = news[0].updateTime;
        }
    }

    /// <summary>
    /// Seven players are one asker and six helpers, one more than can help.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task ARequestForLivesBringsUpToFiveFromTeammates(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var players = new List<TestPlayer>();
        for (var i = 0; i < 7; i++) players.Add(await SignUp(server));
        var asker = players[0];
        var team = await Found(asker, Global.TEAM_TYPE.OPEN);
        foreach (var player in players[1..]) await player.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));

        var request = await asker.Post<TeamEvent>("teams/current/events/self/request-lives");
        // A second request is refused while the first is open, and so is helping oneself.
        Assert.Equal(HttpStatusCode.Forbidden, await asker.Try(HttpMethod.Post, "teams/current/events/self/request-lives"));
        Assert.Equal(HttpStatusCode.Forbidden, await asker.Try(HttpMethod.Put, $"teams/current/events/{asker.Id}/request-lives"));
        // Only five helps are accepted, even if more arrive at the same time.
        var helps = await Task.WhenAll(players[1..].Select(player => player.Try(HttpMethod.Put, $"teams/current/events/{asker.Id}/request-lives")));
        Assert.Equal((5, 1), (helps.Count(status => status == HttpStatusCode.OK), helps.Count(status => status == HttpStatusCode.Forbidden)));
        // Asking for what is newer than the request still returns it, because the helps have moved
        // its time. It is the same event with a full counter, not a new line for each help.
        var line = Assert.Single(await asker.Get<List<TeamEvent>>($"teams/current/events?lastUpdateTime={request.updateTime}"));
        Assert.Equal((request.id, MAX_COUNTER, MAX_COUNTER), (line.id, line.counter, line.memberIds!.Count));

        // The game gets the lives from the notifications, and they are in the document, too.
        var gifts = (await asker.Get<NotificationsResponse>("notifications/self")).notification!.notifications!;
        var document = (await asker.OpenSession()).player!;
        // Both sides are sorted because their order may differ. Each gift must appear in the
        // document with the same id and payload.
        Assert.Equal(gifts.Select(gift => (gift.id, gift.payload)).Order(),
            document.m_StoredTries.Select(life => ((string?)life.Key, (string?)life.Value)).Order());
        Assert.Equal((5, 5), (document.m_StoredTries.Count, document.m_Stats.m_HelpsReceived));

        // After a day the asker may ask again, and the new request takes the place of the old one.
        // The access tokens have expired by then, so both players refresh theirs before they go
        // on.
        server.Clock.Advance(TimeSpan.FromHours(24));
        await asker.Refresh();
        Assert.NotEqual(request.id, (await asker.Post<TeamEvent>("teams/current/events/self/request-lives")).id);
        Assert.Single(await asker.Get<List<TeamEvent>>("teams/current/events"));
        // The request goes with its sender, so the teammates see no events afterwards.
        await asker.Post<object>("teams/current/leave");
        await players[1].Refresh();
        Assert.Empty(await players[1].Get<List<TeamEvent>>("teams/current/events"));
    }

    /// <summary>
    /// 22 players ask to join both teams at the same moment, which makes 44 requests. Try is used
    /// because many of them have to be refused.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task PlayersCannotJoinAFullTeamOrTwoTeams(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var players = new List<TestPlayer>();
        for (var i = 0; i < 24; i++) players.Add(await SignUp(server));
        var (first, second) = (await Found(players[0], Global.TEAM_TYPE.OPEN), await Found(players[1], Global.TEAM_TYPE.OPEN));
        await Task.WhenAll(players[2..].SelectMany(player => new[] { first, second }.Select(team =>
            player.Try(HttpMethod.Post, $"teams/{team.id}/join", new JoinTeamRequest(null)))));
        var teams = await players[0].Get<List<Team>>("leaderboards/teams");
        // 24 different ids and a sum of 24 together mean that everybody is in exactly one team.
        // Either number alone would miss a player without a team or one in two.
        Assert.Equal(24, teams.SelectMany(team => team.members.Keys).Distinct().Count());
        Assert.Equal(24, teams.Sum(team => team.members.Count));
        Assert.All(teams, team => Assert.InRange(team.members.Count, 1, Global.TEAM_MAX_MEMBERS));
        Assert.Equal(teams.Count(team => !team.full),
            (await players[0].Get<SVPaginatedPayload<Team>>("teams/list?level=30&location=AT&page=1")).records!.Count);
        // The search compares the start of the name and ignores case. "n%25" arrives as "n%" and
        // must find nothing: as a wildcard, the percent sign would match both teams.
        foreach (var (start, found) in new[] { ("NIGHT", 2), ("night s", 2), ("Night Shift", 2), ("shift", 0), ("night shifts", 0), ("n%25", 0) })
            Assert.Equal(found, (await players[0].Get<SVPaginatedPayload<Team>>($"teams/search?name={start}&page=1")).total);
    }

    [Fact]
    public async Task AMembersMilestoneIsAnnouncedToTheTeamOnce()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var (friend, game) = (await SignUp(server), await PlayedGame.Begin(server, seed: 3));
        var team = await Found(friend, Global.TEAM_TYPE.OPEN);
        // The player is entered directly instead of by a request to join, since this one has not
        // been raised to level 30 as SignUp does, and the team requires 21.
        await server.Change(game.Document.id, change => change.Work.AddMember(team.id, change.PlayerId, Role.MEMBER, now: 1));
        while (!game.Document.HasOpenGallery())
        {
            game.PlayLevel();
            await game.Upload();
        }
        // One more level is uploaded while the gallery is already open. If each upload announced
        // it, there would be two lines.
        game.PlayLevel();
        await game.Upload();
        await friend.Login();
        var line = Assert.Single(await friend.Get<List<TeamEvent>>("teams/current/messages"),
            line => line.content == Global.TEAM_NOTIFICATION.NEW_GALLERY);
        Assert.Equal((TeamEventType.NOTIFICATION_ACHIEVEMENT, game.Document.id), (line.type, line.userId));
    }

    /// <summary>Somebody who may have a team.</summary>
    private static async Task<TestPlayer> SignUp(TestServer server)
    {
        var player = await server.SignUp();
        await server.Change(player.Id, change =>
        {
            // Level 30 is above the 21 that Found requires.
            change.Document.m_Level = 30;
            // Adds the difference, so the player has exactly 1000 coins whatever they began with:
            // from 600, it adds 400.
            change.Document.AddSoftCurrency(1000 - change.Document.GetCurrentSoftCurrency());
        });
        return player;
    }

    /// <summary>
    /// Each team gets the same name, so a search that matches finds as many teams as were founded.
    /// The player needs the coins for it and must not be in a team.
    /// </summary>
    private static Task<Team> Found(TestPlayer player, Global.TEAM_TYPE type) =>
        player.Post<Team>("teams",
            new CreateTeamRequest { name = "Night Shift", description = "We close late.", logoId = 3, type = type, requiredLevel = 21 });
}
