/*
 * Plays through friendships, social points and leaderboards over HTTP, with a server started for
 * each test and each database kind. Players come from SignUp and send their own requests, so the
 * checks rest on replies, status codes and what the other side sees afterwards. Where requests
 * would take too long or could not produce a state reliably, server.Change writes it straight to
 * the store, through change.Document for a player's own data or change.Work for friendships and
 * requests. Several steps depend on what earlier ones left behind, so their order matters.
 */
using System.Net;
using static Starveil.Net.PlayerApi;

namespace Starveil.Backend.Tests.Friends;

public sealed class FriendsTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task FriendsCanBeAddedByCodeAndRemoved(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        // Ben listens before anything happens, and the opening item is consumed here. Each later
        // call of Next() then returns the news caused by the step just before it.
        await using var news = ben.Listen<Notification>($"cloud/listen/notifications/{ben.Id}").GetAsyncEnumerator();
        await news.MoveNextAsync();

        // Codes are read out and typed in.
        var code = (await ben.OpenSession()).player!.friendCode!;
        // The code is sent in lower case on purpose: the lookup has to ignore case.
        var request = await anna.Post<FriendRequest>($"players/self/friends?friendCode={code.ToLowerInvariant()}");
        Assert.Equal((anna.Id, ben.Id, ben.Id), (request.fromUserId, request.toUserId, request.profile?.uId));
        Assert.Equal(["FRIEND_REQUEST_CHANGE"], await Next());
        // A request by id meets the one already sent by code, so both routes must notice an open
        // request to the same player.
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Post, $"players/self/friends/{ben.Id}/add"));
        var received = Assert.Single((await ben.Get<FriendRequestsResponse>("players/self/friend-requests")).friendRequestsReceived!);
        Assert.Equal((request.id, anna.Id), (received.id, received.profile?.uId));
        // Only the player who received the request can accept it.
        Assert.Equal(HttpStatusCode.NotFound, await anna.Try(HttpMethod.Post, $"players/self/friend-requests/{request.id}/resolve?accept=True"));

        await ben.Post<object>($"players/self/friend-requests/{request.id}/resolve?accept=True");
        // Both keys arrive in one item. Next() sorts them, so the expected list is alphabetical
        // and not in order of events.
        Assert.Equal(["FRIEND_ADDED", "FRIEND_REQUEST_CHANGE"], await Next());
        foreach (var (player, friend) in new[] { (anna, ben), (ben, anna) })
        {
            // One acceptance has to create the friendship in both directions, and the friends
            // route and the session must agree on it.
            Assert.Equal([friend.Id], (await player.Get<List<Profile>>("players/self/friends")).Select(profile => profile.uId));
            Assert.Equal([friend.Id], (await player.OpenSession()).player!.friends.Keys);
            Assert.Empty((await player.Get<FriendRequestsResponse>("players/self/friend-requests")).friendRequestsSent!);
        }

        await anna.Post<object>($"players/self/friends/{ben.Id}/remove");
        // Only the presence of this key matters here, so other keys in the same item do no harm.
        Assert.Contains("FRIEND_REMOVED", await Next());
        Assert.Empty(await ben.Get<List<Profile>>("players/self/friends"));

        // Takes exactly one item from Ben's stream and waits until there is one. A call too many
        // would hang, and a call too few would leave old news for the next check.
        async Task<IEnumerable<string>> Next()
        {
            await news.MoveNextAsync();
            return news.Current.timestamps!.Keys.Order();
        }
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task MutualRequestsMakeFriendsAndFullListsTakeNoNewFriends(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben, cleo) = (await server.SignUp(), await server.SignUp(), await server.SignUp());
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Post, $"players/self/friends/{anna.Id}/add"));
        Assert.Equal(HttpStatusCode.NotFound, await anna.Try(HttpMethod.Post, "players/self/friends/nobody/add"));

        // Two players can also send each other a request at the same time.
        await Task.WhenAll(anna.Try(HttpMethod.Post, $"players/self/friends/{ben.Id}/add"),
            ben.Try(HttpMethod.Post, $"players/self/friends/{anna.Id}/add"));
        // The second round lets each player meet the request that the other one left in the first.
        // Replies are not checked, because a player who already has an open request or a friend
        // can be refused.
        await Task.WhenAll(anna.Try(HttpMethod.Post, $"players/self/friends/{ben.Id}/add"),
            ben.Try(HttpMethod.Post, $"players/self/friends/{anna.Id}/add"));
        // If the requests crossed without noticing each other, both are still open and nobody has
        // a friend yet. Accepting one of them must then lead to the same result as a direct match.
        if ((await anna.Get<FriendRequestsResponse>("players/self/friend-requests")).friendRequestsReceived is [var crossed, ..])
            await anna.Post<object>($"players/self/friend-requests/{crossed.id}/resolve?accept=True");
        Assert.Equal([ben.Id], (await anna.Get<List<Profile>>("players/self/friends")).Select(profile => profile.uId));
        Assert.Equal([anna.Id], (await ben.Get<List<Profile>>("players/self/friends")).Select(profile => profile.uId));

        // Cleo asks while Anna has only one friend, so that the request is already open when the
        // list fills up.
        var request = await cleo.Post<FriendRequest>($"players/self/friends/{anna.Id}/add");
        await server.Change(anna.Id, async change =>
        {
            // Without an open request from the other player, Befriend returns false and must leave
            // the count as it was.
            Assert.False(await change.Work.Befriend(anna.Id, "nobody", 1));
            Assert.Equal(1, await change.Work.CountFriends(anna.Id));
            // Counting starts at 1 because Ben already takes one place. With a maximum of 3, for
            // example, friend-1 and friend-2 would be added, and the list would be exactly full.
            for (var i = 1; i < Global.FRIENDS_MAX_AMOUNT; i++)
            {
                await change.Work.AddFriendRequest(new() { Id = $"{i}", Sender = $"friend-{i}", Receiver = anna.Id });
                Assert.True(await change.Work.Befriend(anna.Id, $"friend-{i}", 1));
            }
        });
        // The refusal must leave the request in place, since the same id is accepted below once
        // Ben is gone.
        Assert.Equal(HttpStatusCode.PreconditionFailed,
            await anna.Try(HttpMethod.Post, $"players/self/friend-requests/{request.id}/resolve?accept=True"));
        // The request can still be accepted when there is room again.
        await anna.Post<object>($"players/self/friends/{ben.Id}/remove");
        await anna.Post<object>($"players/self/friend-requests/{request.id}/resolve?accept=True");
        Assert.Single(await cleo.Get<List<Profile>>("players/self/friends"));
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task LikesAreLimitedPerDayAndReachOfflinePlayers(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        var reply = await anna.Put<GiveSocialPointResponse>($"players/{ben.Id}/social-points?defaultFriend=False");
        Assert.Equal([ben.Id], reply.dailySocialPoints!.Select(like => like.m_OwnerId));
        // The giver is rewarded too: one like brings Anna 100 of the wealth currency.
        Assert.Equal(100, reply.serverEvent!.m_PurchaseDef!.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.WEALTH)!.m_Amount);
        Assert.Equal(1, (await anna.Get<Profile>($"players/{ben.Id}/profile")).stats!.m_SocialPoints);
        // Ben has already had today's like from Anna, and nobody can like themselves.
        foreach (var again in new[] { ben.Id, anna.Id })
            Assert.Equal(HttpStatusCode.Forbidden, await anna.Try(HttpMethod.Put, $"players/{again}/social-points?defaultFriend=False"));
        // Together with Ben's like, friend_1 to friend_4 make five, and friend_5 would be the
        // sixth. The two refused attempts above must not count, or the limit would be reached
        // earlier.
        for (var i = 1; i < 6; i++)
            Assert.Equal(i < 5 ? HttpStatusCode.OK : HttpStatusCode.Forbidden,
                await anna.Try(HttpMethod.Put, $"players/friend_{i}/social-points?defaultFriend=True"));

        var session = await ben.OpenSession();
        // Ben has not opened a session since the like, so this one has to report what he missed:
        // how many, his new total and who it was from.
        Assert.Equal((1, 1, anna.Id),
            (session.socialPointsReceived, session.player!.m_Stats.m_SocialPoints, session.socialPointUserIdsReceived!.Single()));
        // After these twelve hours the same like to Ben passes again and raises his total from 1
        // to 2.
        server.Clock.Advance(TimeSpan.FromHours(12));
        await anna.Refresh();
        await anna.Put<GiveSocialPointResponse>($"players/{ben.Id}/social-points?defaultFriend=False");
        // The unknown id must not spoil the whole reply, and Ben's profile still comes first.
        Assert.Equal(2, (await anna.Get<List<Profile>>($"players/profiles?userIds={ben.Id}&userIds=nobody"))[0].stats!.m_SocialPoints);
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task LeaderboardsListTheRichestPlayersFirst(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var players = new[] { await server.SignUp(), await server.SignUp(), await server.SignUp() };
        // The values are 0, 100 and 200, so the right order is the reverse of signing up. Only 200
        // is above 100, which puts the last player in PT and the other two in AT.
        for (var i = 0; i < 3; i++)
        {
            var wealth = i * 100;
            await server.Change(players[i].Id,
                change => (change.Document.m_RealCollectionValue, change.Document.country) = (wealth, wealth > 100 ? "PT" : "AT"));
        }
        Assert.Equal([players[2].Id, players[1].Id, players[0].Id],
            (await players[0].Get<List<Profile>>("leaderboards/players")).Select(profile => profile.uId));
        Assert.Equal([players[1].Id, players[0].Id],
            (await players[0].Get<List<Profile>>("leaderboards/players?country=AT")).Select(profile => profile.uId));
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task TwoPlayersWhoAcceptAtTheSameTimeBecomeFriends(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        // The outcome depends on timing, so the race is repeated. Round numbers keep the request
        // ids unique, and the removal at the end lets each round start without a friendship.
        for (var round = 0; round < 20; round++)
        {
            // Both requests are stored directly, because sending them over HTTP could already make
            // the two friends. Request a goes to Ben and b to Anna, so each accepts the other's.
            await server.Change(anna.Id, async change =>
            {
                await change.Work.AddFriendRequest(new() { Id = $"a{round}", Sender = anna.Id, Receiver = ben.Id });
                await change.Work.AddFriendRequest(new() { Id = $"b{round}", Sender = ben.Id, Receiver = anna.Id });
            });
            var answers = await Task.WhenAll(
                anna.Try(HttpMethod.Post, $"players/self/friend-requests/b{round}/resolve?accept=True"),
                ben.Try(HttpMethod.Post, $"players/self/friend-requests/a{round}/resolve?accept=True"));
            // The slower one may find that there is no request left to accept.
            Assert.Contains(HttpStatusCode.OK, answers);
            Assert.All(answers, answer => Assert.True(answer is HttpStatusCode.OK or HttpStatusCode.NotFound, $"{answer}"));
            // Even if both acceptances succeed, the friend must be listed once and not twice.
            Assert.Equal([ben.Id], (await anna.Get<List<Profile>>("players/self/friends")).Select(profile => profile.uId));
            await anna.Post<object>($"players/self/friends/{ben.Id}/remove");
        }
    }
}
