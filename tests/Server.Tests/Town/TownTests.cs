/*
 * Plays the game's requests against a real server whose town is switched on, and checks that the
 * townspeople rank, make friends, chat, give lives and share teams with players as expected. Each
 * test starts a server of its own, signs up players and writes levels or collection values
 * directly into their documents, since nobody plays for them. What follows goes through requests.
 * The server's clock stands still until a test moves it, so two reads without a move in between
 * see the same moment. Most tests read something, let time pass, and compare it with a second
 * read.
 */
using static Starveil.Net.PlayerApi;
using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Backend.Tests.Town;

public sealed class TownTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task TownspeopleFillLeaderboardsAndTeamsAndMakeProgress(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var anna = await server.SignUp();
        // Far above what any townsperson may reach (below 150,000), so the first place is certain
        // to be hers and the other 99 can be checked as the town's.
        await server.Change(anna.Id, change => change.Document.m_RealCollectionValue = 1_000_000);

        var board = await anna.Get<List<Profile>>("leaderboards/players");
        Assert.Equal((100, anna.Id), (board.Count, board[0].uId));
        // The sort is stable, so profiles with equal values keep their places and a tie can't fail
        // the comparison.
        Assert.Equal(board.OrderByDescending(profile => profile.colValue), board);
        Assert.True(board[1].colValue < 150_000 && board[^1].colValue > 1_000);
        var faces = await anna.Get<List<Profile>>("players/populars");
        Assert.Equal(30, faces.Count);
        Assert.All(faces, face => Assert.True(face.HasOpenGallery() && face.visuals!.m_GalleryId != null));
        // The statistics in their profiles are consistent.
        Assert.All(faces, face => Assert.InRange(face.favouriteJewels!.Count, 0, face.stats!.m_Jewels));
        // The range includes both ends, so it also demands a level of at least 2: someone on level
        // 2 must have exactly one such win, someone on level 30 between 1 and 29.
        Assert.All(faces, face => Assert.InRange(face.stats!.m_FistTimeWins, 1, face.level - 1));
        Assert.All(faces, face => Assert.All(face.favouriteJewels!,
            jewel => Assert.InRange(jewel.completionDate!.Value, face.startDate, server.Clock.GetUtcNow())));
        // The clock hasn't moved, so the same people must come in the same order. The end of the
        // test asks again after 95 days and expects none of them.
        Assert.Equal(faces.Select(face => face.uId), (await anna.Get<List<Profile>>("players/populars")).Select(face => face.uId));

        // Two pages show where the list is cut: 20 teams on the first, the remaining 5 on the
        // second, and a total of 25 that is reported on the second page too.
        var (first, second) = (await List(1, "GB"), await List(2, "GB"));
        Assert.Equal((20, 5, 25), (first.records!.Count, second.records!.Count, second.total));
        Assert.Equal("GB", first.records[0].location);
        // People in Austria read what is said in Germany.
        Assert.Equal(["DE", "DE", "DE"], (await List(1, "AT")).records!.Take(3).Select(team => team.location));
        // If a team were repeated at the page boundary, another would be missing, and fewer than
        // 25 ids would be left.
        Assert.Equal(25, first.records.Concat(second.records).DistinctBy(team => team.id).Count());
        // The upper bound is exclusive: a listed team has room for at least one more member.
        Assert.All(first.records, team => Assert.True(team.wealth > 0 && team.members.Count is >= 5 and < Global.TEAM_MAX_MEMBERS));
        Assert.All(first.records,
            team => Assert.True(team.creationTime < server.Clock.GetUtcNow().AddDays(-1) && team.members.Values.Sum(member => member.helps) > 0));

        await Pass(server, anna, TimeSpan.FromDays(95));
        await anna.Get<List<Profile>>("leaderboards/players");
        // Asks for the same 99 people by id, because they may have left the leaderboard by now.
        // Somebody missing from the answer makes the lookup below throw, so nobody may vanish
        // either.
        var later = (await anna.Get<List<Profile>>($"players/profiles?{string.Join('&', board.Skip(1).Select(profile => $"userIds={profile.uId}"))}"))
            .ToDictionary(profile => profile.uId!);
        Assert.All(board.Skip(1), before => Assert.True(later[before.uId!].level >= before.level));
        // Nobody may fall back, but some may stand still. Together the 99 must gain more than 300
        // levels, a little over three each on average.
        Assert.True(later.Values.Sum(profile => profile.level) > board.Skip(1).Sum(profile => profile.level) + 300);
        Assert.Empty(faces.Select(face => face.uId).Intersect((await anna.Get<List<Profile>>("players/populars")).Select(face => face.uId)));

        Task<SVPaginatedPayload<Team>> List(int page, string country) =>
            anna.Get<SVPaginatedPayload<Team>>($"teams/list?level=100&location={country}&page={page}");
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task ATownspersonCanBecomeAFriendAndGiveLikes(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var anna = await server.SignUp();
        // Sets the level and finishes a jewel in one change, dated by the change's own time so
        // that it agrees with the server's clock.
        await server.Change(anna.Id, change =>
        {
            var jewel = change.Document.m_Jewels[0];
            (change.Document.m_Level, jewel.completionDate) = (10, change.Now);
        });
        var face = (await anna.Get<List<Profile>>("players/populars"))[0];
        Assert.NotEqual(anna.Id, face.uId);
        await anna.Post<FriendRequest>($"players/self/friends/{face.uId}/add");
        // Adding only sends a request. The list stays empty until the townsperson has had time to
        // accept, which the hour below gives them.
        Assert.Empty(await anna.Get<List<Profile>>("players/self/friends"));
        await Pass(server, anna, TimeSpan.FromHours(1));
        Assert.Equal([face.uId!], (await anna.OpenSession()).player!.friends.Keys);
        Assert.Equal([face.uId], (await anna.Get<List<Profile>>("players/self/friends")).Select(friend => friend.uId));
        await Pass(server, anna, TimeSpan.FromDays(3));
        Assert.Equal([face.uId!], (await anna.OpenSession()).socialPointUserIdsReceived!);

        // Likes for them count, too.
        await anna.Put<GiveSocialPointResponse>($"players/{face.uId}/social-points?defaultFriend=False");
        await anna.Get<List<Profile>>("leaderboards/players");
        // The count in face was read before more than three days passed, so exactly one more means
        // that her like was added and no other.
        Assert.Equal(face.stats!.m_SocialPoints + 1, (await anna.Get<Profile>($"players/{face.uId}/profile")).stats!.m_SocialPoints);
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task TownspeopleChatWithTeammatesAndGiveThemLives(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var anna = await server.SignUp();
        await server.Change(anna.Id, change => change.Document.m_Level = 30);
        var teams = (await anna.Get<SVPaginatedPayload<Team>>("teams/list?level=30&location=GB&page=1")).records!;
        var team = await anna.Post<Team>($"teams/{teams.First(team => team.type == Global.TEAM_TYPE.OPEN).id}/join", new JoinTeamRequest(null));

        // A new member gets the messages of the last days, followed by the one about joining, even if the game asks twice at the same moment.
        var chats = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => anna.Get<DetailedTeamResponse>($"teams/{team.id}?detailed=true")));
        // Three requests run at once, and each must report the same ids in the same order. If each
        // of them wrote the earlier messages itself, the lists would differ.
        Assert.All(chats, reply => Assert.Equal(chats[0].chat!.Select(line => line.id), reply.chat!.Select(line => line.id)));
        var heard = chats[0].chat!.OrderBy(line => line.creationTime).ToList();
        Assert.InRange(heard.Count(line => line.type == TeamEventType.MESSAGE), 3, 15);
        Assert.Equal(anna.Id, heard[^1].userId);

        // Four weeks of messages, loaded every two days: a few per day, and none of them twice.
        List<TeamEvent> talk = [];
        for (var day = 0; day < 28; day += 2)
        {
            await Pass(server, anna, TimeSpan.FromDays(2));
            // The newest update known so far, from the first chat or from earlier rounds. In the
            // first round talk is still empty, and heard alone supplies the value.
            var since = talk.Concat(heard).Max(line => line.updateTime);
            // Keeps only what is newer than the last round. An event that was updated since then
            // is taken again, which is why the check for repetition below looks at messages alone.
            talk.AddRange((await anna.Get<DetailedTeamResponse>("teams?detailed=true")).chat!.Where(line => line.updateTime > since).Reverse());
        }
        var words = talk.FindAll(line => line.type == TeamEventType.MESSAGE);
        // 14 rounds of two days make 28 days, so 56 to 112 messages are allowed: two to four per
        // day.
        Assert.InRange(words.Count, 28 * 2, 28 * 4);
        Assert.Equal(words.Count, words.DistinctBy(line => line.content).Count());
        // The members are those from the moment she joined, so the speakers must have been there
        // already. A brace in the text would hint at a placeholder that was not filled in.
        Assert.All(words, line => Assert.True(team.members.ContainsKey(line.userId) && !line.content!.Contains('{')));
        Assert.InRange(words.DistinctBy(line => line.userId).Count(), 3, team.members.Count);
        // Messages are spread over the hour.
        Assert.InRange(talk.DistinctBy(line => line.creationTime.Minute).Count(), 30, 60);

        // One of them asks for lives, and others give some.
        var asker = (await anna.Get<List<TeamEvent>>("teams/current/events")).First(line => line.type == TeamEventType.REQUEST_LIVES);
        var helped = await anna.Put<DonateTeamLivesResponse>($"teams/current/events/{asker.userId}/request-lives");
        Assert.Equal(asker.counter + 1, helped.teamEvent!.counter);
        await anna.Post<TeamEvent>("teams/current/events/self/request-lives");
        await Pass(server, anna, TimeSpan.FromHours(2));
        Assert.InRange((await anna.OpenSession()).player!.m_StoredTries.Count, 2, 5);
    }

    [Theory, OnSqlite]
    public async Task TownspeopleLetPlayersIntoTheirTeamsAndJoinPlayersTeams(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        foreach (var player in new[] { anna, ben }) await server.Change(player.Id, change => change.Document.m_Level = 100);
        var closed = (await anna.Get<SVPaginatedPayload<Team>>("teams/list?level=100&page=1"))
            .records!.First(team => team.type == Global.TEAM_TYPE.CLOSED);
        // A closed team doesn't admit her at once, so the answer carries no team. She becomes a
        // member only while time passes below.
        Assert.Null(await anna.Post<Team?>($"teams/{closed.id}/join", new JoinTeamRequest("Hello!")));
        var own = await ben.Post<Team>("teams",
            new CreateTeamRequest { name = "Own Team", description = "Everybody.", type = Global.TEAM_TYPE.OPEN });

        for (var day = 0; day < 8; day++)
        {
            // One hour, then seven times twelve, 85 hours in all. The steps are small because ben
            // opens a session after each of them, and his tokens are renewed each time.
            await Pass(server, ben, TimeSpan.FromHours(day == 0 ? 1 : 12));
            await ben.OpenSession();
        }
        // Moves no time. It only renews anna's tokens, which the loop has left 85 hours old.
        await Pass(server, anna, TimeSpan.Zero);
        await anna.OpenSession();
        Assert.Contains(anna.Id, (await anna.Get<Team>("teams")).members.Keys);
        // Ben and eight others, as many as the loop has rounds.
        Assert.Equal(9, (await ben.Get<Team>("teams")).members.Count);

        // A team that players have founded is deleted when the last one leaves. The town's own teams stay.
        await ben.Post<object>("teams/current/leave");
        await anna.Post<object>("teams/current/leave");
        // Eight members were still in the team when ben left, so it is the last player who counts
        // here, not the last member.
        Assert.Equal(System.Net.HttpStatusCode.NotFound, await ben.Try(HttpMethod.Get, $"teams/{own.id}"));
        // The list was read before anna asked to join, so her coming and going must leave no
        // trace. Both sides are sorted because the order of the keys carries no meaning.
        Assert.Equal(closed.members.Keys.Order(), (await ben.Get<Team>($"teams/{closed.id}")).members.Keys.Order());
    }

    /// <summary>If the team had no leader, nobody could accept or remove members.</summary>
    [Theory, OnSqlite]
    public async Task ATeamFullOfPlayersIsLedByAPlayer(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        Team? team = null;
        for (var i = 0; i < Global.TEAM_MAX_MEMBERS; i++)
        {
            var player = await server.SignUp();
            await server.Change(player.Id, change => change.Document.m_Level = 100);
            // Chosen in the first round only. Later rounds join the same team, even when it no
            // longer appears among the open ones.
            team ??= (await player.Get<SVPaginatedPayload<Team>>("teams/list?level=100&page=1"))
                .records!.First(team => team.type == Global.TEAM_TYPE.OPEN);
            team = await player.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));
            // Checked after every join, because the leader may be among those who make room for a
            // player.
            Assert.Single(team.members.Values, member => member.role == Global.TEAM_ROLE.LEADER);
        }
        Assert.True(team!.full);
        // As many players as a team can hold have joined one that had townspeople in it, so each
        // of those must have given up their place.
        Assert.DoesNotContain(team.members.Keys, member => member.StartsWith("town-", StringComparison.Ordinal));
    }

    /// <summary>A player's own server has the clock of their device. It was ten years wrong when they played for the first time.</summary>
    [Theory, OnSqlite]
    public async Task TheTownLivesOnAfterAWrongClockIsCorrected(DatabaseKind kind)
    {
        foreach (var years in new[] { -10, 10 })
        {
            await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true, IsAtHome = true });
            var now = server.Clock.GetUtcNow();
            // Unlike Advance, AdjustTime can also go backwards. It comes before the sign-up, so
            // that the account and the town's first events carry the wrong date.
            server.Clock.AdjustTime(now.AddYears(years));
            var anna = await server.SignUp();
            await server.Change(anna.Id, change =>
            {
                var jewel = change.Document.m_Jewels[0];
                (change.Document.m_Level, jewel.completionDate) = (30, change.Now);
            });
            var face = (await anna.Get<List<Profile>>("players/populars"))[0];
            await anna.Post<FriendRequest>($"players/self/friends/{face.uId}/add");
            var teams = (await anna.Get<SVPaginatedPayload<Team>>("teams/list?level=30&location=GB&page=1")).records!;
            await anna.Post<Team>($"teams/{teams.First(team => team.type == Global.TEAM_TYPE.OPEN).id}/join", new JoinTeamRequest(null));
            await Pass(server, anna, TimeSpan.FromHours(1));
            Assert.Equal([face.uId!], (await anna.OpenSession()).player!.friends.Keys);
            Assert.Contains(await ReadChat(), line => line.type == TeamEventType.MESSAGE);

            server.Clock.AdjustTime(now);
            // Signs in by device instead of refreshing, as the tokens at hand were issued at a
            // time ten years away.
            await anna.Login();
            await anna.OpenSession();
            await ReadChat();
            await Pass(server, anna, TimeSpan.FromDays(3));
            Assert.Equal([face.uId!], (await anna.OpenSession()).socialPointUserIdsReceived!);
            var chat = await ReadChat();
            Assert.Contains(chat, line => line.creationTime > now && line.type == TeamEventType.MESSAGE);
            // After the clock was ten years ahead, messages from that time would lie in the
            // future. None of them may remain in the chat.
            Assert.All(chat, line => Assert.True(line.creationTime <= server.Clock.GetUtcNow()));
            // Neither beginners nor veterans.
            Assert.InRange((await anna.Get<List<Profile>>("leaderboards/players")).Average(profile => profile.level), 60, 80);

            // Later, the battery of the device is empty for a while.
            var later = server.Clock.GetUtcNow();
            // Ten years back and then to the right time again, with a read at both, so the town is
            // asked while the clock is wrong.
            foreach (var time in new[] { later.AddYears(-10), later })
            {
                server.Clock.AdjustTime(time);
                await anna.Login();
                await ReadChat();
            }
            // The detour must neither remove events nor add new ones: the chat has the same times
            // as before it.
            Assert.Equal(chat.Select(line => line.creationTime), (await ReadChat()).Select(line => line.creationTime));

            async Task<List<TeamEvent>> ReadChat() => (await anna.Get<DetailedTeamResponse>("teams?detailed=true")).chat!;
        }
    }

    private static Task<TestServer> Start(DatabaseKind kind) => TestServer.Start(kind, settings => settings with { HasTown = true });

    /// <summary>Tokens don't last as long as people.</summary>
    private static Task Pass(TestServer server, TestPlayer player, TimeSpan time)
    {
        // The clock moves first, so that the new tokens count from the new time. Only this player
        // gets them; anybody else needs a call of their own before their next request.
        server.Clock.Advance(time);
        return player.Refresh();
    }
}
