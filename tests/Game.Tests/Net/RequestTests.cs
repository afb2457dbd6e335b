/*
 * Runs the API calls of players, users, shop, events, leaderboards and teams against a scripted
 * server and checks both ends of each exchange. A test builds the request as an enumerator,
 * m_App.Run drives it to its end, and the server's list of requests, the callback's arguments or
 * the shared m_Player is then compared. What the server replies is mostly set through its
 * Otherwise property, which holds for each address without a script of its own. xUnit creates a
 * new instance for each test, so the player, the app and the server start fresh, but within one
 * test they carry their state from one request to the next.
 */
using System.Net;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Game.Tests.Net;

/// <summary>What the server is sent for each request, what the player is told, and what has changed in the game by then.</summary>
public sealed class RequestTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    /// <summary>
    /// Field initialisers run before the constructor's body, so the log already exists when TestApp
    /// is built.
    /// </summary>
    private readonly ErrorLog m_Errors = new();
    private readonly PlayerData m_Player = new() { id = "ada", m_Username = "Ada" };
    /// <summary>
    /// The last code and message that a callback received, or null before the first one. Each
    /// callback overwrites it and nothing resets it in between.
    /// </summary>
    private (ResponseCode Code, string Message)? m_Told;

    public RequestTests()
    {
        m_App = new TestApp(m_Server);
        // The tests keep changing m_Player after this call and expect the game to see it, and they
        // read the game's own changes from it. Both need the game to work on this very object.
        m_App.Managers.m_OrrinDataManager.m_GameLogicManager.SetPlayerData(m_Player, null, OnSave: null, saveLocal: false);
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    /// <summary>
    /// Nothing is scripted, so each request gets the default 404 and only what was sent matters
    /// here. The cases fix the escaping ("../self" must stay one path segment as "..%2Fself"), the
    /// spelling of booleans as "True" and "False", and which optional values are left out. A report
    /// drops ids that are null or empty, while a purchase keeps an empty source but drops an empty
    /// eventId. A time of 0 is sent, a time of null is not. Some requests are passed no callback
    /// and must still run to their end.
    /// </summary>
    [Fact]
    public void EveryRequestHasTheExpectedMethodPathAndBody()
    {
        // Appears in the expected bodies as {"defId":7,"id":"x","collectible":false}, with the
        // default value of collectible written out.
        var ring = new AssetId { defId = 7, id = "x" };
        (string Sent, IEnumerator Request)[] requests =
        [
            ("GET players/self/friends", PlayerApi.GetFriends(Told)),
            ("GET players/self/friends/suggested", PlayerApi.GetSuggestedFriends(Told)),
            ("GET players/populars", PlayerApi.GetPopularPlayers(Told)),
            ("GET players/self/friend-requests", PlayerApi.GetFriendRequests(Told)),
            ("POST players/self/friends?friendCode=A%20%26B", PlayerApi.SendFriendRequest("A &B", Told)),
            ("POST players/self/friends/bea/add", PlayerApi.AddFriend("bea", Told)),
            ("POST players/self/friends/bea/remove", PlayerApi.RemoveFriend("bea", Told)),
            ("POST players/self/friend-requests/r1/resolve?accept=False", PlayerApi.ResolveFriendRequest("r1", accept: false, Told)),
            ("POST players/self/friend-requests/r1/cancel", PlayerApi.CancelFriendRequest("r1", Told)),
            ("GET players/..%2Fself/profile", PlayerApi.GetProfile("../self", Told)),
            ("GET players/profiles?userIds=a&userIds=b%26c", PlayerApi.GetProfiles(["a", "b&c"], Told)),
            ("GET players/profiles?", PlayerApi.GetProfiles([], Told)),
            ("PUT players/bea/social-points?defaultFriend=False", PlayerApi.GiveSocialPoint("bea", Told)),
            ("PUT players/friend_Lou/jewel-social-points?defaultFriend=True {\"defId\":7,\"id\":\"x\",\"collectible\":false}",
                PlayerApi.GiveJewelSocialPoint("friend_Lou", ring, Told)),
            ("POST players/self/jewels/current/upgrade {\"id\":{\"defId\":7,\"id\":\"x\",\"collectible\":false},\"stepId\":3}",
                PlayerApi.UpgradeJewel(ring, 3, Told)),
            ("POST players/self/jewels/current/customize {\"id\":{\"defId\":7,\"id\":\"x\",\"collectible\":false},\"customizationEquipments\":{\"2\":null},\"skyboxId\":-1}",
                PlayerApi.CustomizeJewel(ring, new() { [2] = null }, -1, Told)),
            ("POST players/self/mint {\"type\":1,\"id\":{\"defId\":7,\"id\":\"x\",\"collectible\":false}}",
                PlayerApi.MintCollectible(Global.COLLECTIBLE_TYPE.JEWELS, ring, Told)),
            ("PUT players/self/gallery-entrance {\"galleryChanged\":true,\"galleryId\":\"g\",\"favouritesChanged\":false,\"favourites\":null}",
                PlayerApi.UpdateGalleryEntrance(new() { galleryChanged = true, galleryId = "g" }, Told)),
            ("POST players/self/gallery-image \"a \\\"sea\\\"\"", PlayerApi.GenerateGalleryImage("a \"sea\"", Told)),
            ("PUT players/self/gallery-image?slotIdx=2&generationId=g&accept=True",
                PlayerApi.ResolveGalleryImage(2, "g", accept: true, callback: null)),
            ("PUT players/self/progression-rewards?isWealthProgression=True&rewardValue=500", PlayerApi.ClaimProgressionReward(true, 500, Told)),
            ("PUT players/self/promo-code?code=50%25%3F", PlayerApi.RedeemPromoCode("50%?", Told)),
            ("GET players/self/pending-events", PlayerApi.GetPendingEvents(Told)),
            ("GET players/self/replay/r", PlayerApi.GetReplay("r", Told)),
            ("PUT users/self/parental-control/deactivate {\"pin\":\"1234\"}", UserApi.DeactivateParentalControl("1234", Told)),
            ("POST users/bea/report", UserApi.ReportUser("bea", null, "", null, null)),
            ("POST users/bea/report?generationId=g&chatMsgId=m%261 \"Boo\"", UserApi.ReportUser("bea", "g", null, "m&1", "Boo", Told)),
            ("GET shop/purchases/o?source=home", ShopApi.GetPurchase("o", "home", "", Told)),
            ("GET shop/purchases/o?source=&eventId=e", ShopApi.GetPurchase("o", "", "e", Told)),
            ("PUT shop/purchases/o/activate", ShopApi.ActivatePurchase("o", Told)),
            ("GET shop/purse", ShopApi.GetPurse(Told)),
            ("POST shop/google/purchase {\"token\":\"t\",\"productId\":\"p\",\"receipt\":null}",
                ShopApi.SendGooglePurchase(new() { token = "t", productId = "p" }, Told)),
            ("POST shop/samsung/purchases []", ShopApi.SendSamsungPurchases([], Told)),
            ("PUT events/claim/e?slot=2", EventsApi.ClaimEventSlotReward("e", 2, Told)),
            ("GET events/leaderboard/e/p", EventsApi.GetPoolLeaderboard("e", "p", "", Told)),
            ("GET events/leaderboard/e/p?teamId=t", EventsApi.GetPoolLeaderboard("e", "p", "t", Told)),
            ("GET leaderboards/players", LeaderboardRequests.GetPlayersLeaderboard(Told)),
            ("GET leaderboards/teams?country=DE", LeaderboardRequests.GetTeamsLeaderboardInRegion("DE", Told)),
            ("PUT teams {\"logoId\":1,\"description\":\"d\",\"requiredLevel\":2,\"teamType\":1}",
                TeamApi.UpdateTeam(new() { logoId = 1, description = "d", requiredLevel = 2, teamType = Global.TEAM_TYPE.CLOSED }, Told)),
            ("GET teams/t?detailed=true", TeamApi.GetTeamDetails("t", Told)),
            ("POST teams/t/join {\"msg\":null}", TeamApi.JoinTeam("t", Told)),
            ("PUT teams/current/members/bea/kick", TeamApi.KickMember("bea", Told)),
            ("PUT teams/current/members/bea/change-role?role=SUB_LEADER", TeamApi.ChangeMemberRole("bea", Role.SUB_LEADER, Told)),
            ("GET teams/current/requests?page=1", TeamApi.GetJoinRequests(1, Told)),
            ("POST teams/current/requests/r7/resolve?accept=True", TeamApi.ResolveJoinRequest("r7", accept: true, Told)),
            ("GET teams/search?name=gold%20%26&page=1", TeamApi.SearchTeams("gold &", 1, Told)),
            ("GET teams/list?level=21&location=DE&page=1", TeamApi.ListTeams(21, "DE", 1, Told)),
            ("GET teams/current/messages?lastUpdateTime=0", TeamApi.GetMessagesSince(0, Told)),
            ("GET teams/current/events", TeamApi.GetEventsSince(null, Told)),
            ("POST teams/current/messages {\"content\":\"Hi\"}", TeamApi.SendMessage("Hi", Told)),
            ("PUT teams/current/events/bea/request-lives", TeamApi.DonateLives("bea", Told)),
        ];
        // The requests run one after the other, so the server's list has the same order as the
        // array.
        foreach (var (_, request) in requests) m_App.Run(request);
        // Comparing whole sequences also catches a request that is missing, sent twice or sent in
        // addition. Calls below cloud/auth/ are kept in a separate list and don't disturb the
        // count. A request without a body would end in a space, which TrimEnd removes.
        Assert.Equal(requests.Select(request => request.Sent), m_Server.Requests.Select(sent => $"{sent.Method} {sent.Path} {sent.Body}".TrimEnd()));
    }

    /// <summary>
    /// The same HTTP status can mean different things to different requests, so the cases pair
    /// both. A 403 becomes UNVERIFIED_EMAIL with no message for profiles, but FORBIDDEN with a
    /// message about coins for creating a team. Where a request has no text of its own for a code,
    /// the general "That didn't work" with a number is expected, as for the 208 of a Google
    /// purchase, while the Apple one has its own wording.
    /// </summary>
    [Fact]
    public void ARejectedRequestReturnsItsErrorMessageAndChangesNothing()
    {
        // The wait for new lives is 24 hours: 24 less the 22.5 that have passed leaves the "1 h 30
        // min" in the message expected below.
        m_Player.lastTeamLivesRequestTime = GameClock.UtcNow.AddHours(-22.5);
        m_Player.m_Level = 30;
        (HttpStatusCode Status, IEnumerator Request, ResponseCode Code, string Message)[] refusals =
        [
            (HttpStatusCode.BadRequest, PlayerApi.SendFriendRequest("X", Told), ResponseCode.BAD_REQUEST, "User already has a pending request"),
            (HttpStatusCode.Conflict, PlayerApi.SendFriendRequest("X", Told), ResponseCode.CONFLICT, "That didn't work : 4"),
            (HttpStatusCode.Forbidden, PlayerApi.GetProfiles(["x"], Told), ResponseCode.UNVERIFIED_EMAIL, ""),
            (HttpStatusCode.NotFound, PlayerApi.MintCollectible(Global.COLLECTIBLE_TYPE.JEWELS, new(), Told), ResponseCode.NOT_FOUND,
                "Own not available."),
            (HttpStatusCode.Locked, PlayerApi.GenerateGalleryImage("x", Told), ResponseCode.SERVICE_UNAVAILABLE, LocalizedTexts.TemporarilyDisabled),
            (HttpStatusCode.Forbidden, PlayerApi.ClaimProgressionReward(false, 5, Told), ResponseCode.FORBIDDEN,
                "User cannot claim this reward yet."),
            (HttpStatusCode.AlreadyReported, ShopApi.SendApplePurchase(new(), Told), ResponseCode.ALREADY_REPORTED, "Already reported"),
            (HttpStatusCode.AlreadyReported, ShopApi.SendGooglePurchase(new(), Told), ResponseCode.ALREADY_REPORTED, "That didn't work : 8"),
            (HttpStatusCode.Forbidden, TeamApi.CreateTeam(new(), Told), ResponseCode.FORBIDDEN, LocalizedTexts.NotEnoughCoins),
            (HttpStatusCode.NotFound, TeamApi.LeaveTeam(Told), ResponseCode.NOT_FOUND, "Player not found."),
            (HttpStatusCode.TooManyRequests, TeamApi.GetTeam("t", Told), ResponseCode.TOO_MANY_REQUESTS,
                "That was a lot at once. Try again a little later."),
            (HttpStatusCode.Forbidden, TeamApi.RequestLives(Told), ResponseCode.FORBIDDEN, "You can ask for lives again in 1 h 30 min"),
            (HttpStatusCode.PreconditionFailed, TeamApi.RequestLives(Told), ResponseCode.PRECONDITION_FAILED, LocalizedTexts.MaximumLifesStored),
            (HttpStatusCode.OK, TeamApi.RequestSocialPoints(Told), ResponseCode.INTERNAL_ERROR, "That didn't work : 14"),
        ];
        // With a team set before the snapshot, a refused LeaveTeam that cleared it anyway would
        // show up in the comparison.
        m_Player.m_CurrentTeamId = "t";
        // The snapshot is text because the requests work on the same object, so a second reference
        // to it would show no difference. It covers what MessageJson writes of the player, and
        // nothing outside the player.
        var before = MessageJson.ToJson(m_Player);
        foreach (var (status, request, code, message) in refusals)
        {
            // A bare status converts to an answer with an empty body. That is why the last case
            // fails despite its 200: RequestSocialPoints needs the team event from the payload,
            // finds none and reports INTERNAL_ERROR.
            m_Server.Otherwise = status;
            m_App.Run(request);
            // No two neighbouring cases expect the same pair. If a callback is not called, m_Told
            // still holds the pair of the case before and the comparison fails.
            Assert.Equal((code, message), m_Told);
        }
        Assert.Equal(before, MessageJson.ToJson(m_Player));
    }

    /// <summary>
    /// The steps share one player and build on each other, so their order matters: the team that
    /// CreateTeam sets is still there when JoinTeam must leave it alone, and LeaveTeam then clears
    /// it. A new step should go where the values it relies on are already set.
    /// </summary>
    [Fact]
    public void TheGameIsUpdatedBeforeTheCallbackOfARequest()
    {
        // Three minutes in the past, so that a time taken from the server's event can be told from
        // one that the game reads from its own clock.
        var (rules, time) = (GameUtils.GameLogic, GameClock.UtcNow.AddMinutes(-3));
        // Two slots, because the images below are resolved for index 1.
        m_Player.m_GallerySlots = [null, null];
        // Creating the team below must take 100 of these, which leaves the 50 expected there.
        m_Player.m_RealSoftCurrency = 150;
        // The cache needs a list before AddFriend runs, since the sent request is looked up at its
        // index 0.
        m_App.Managers.m_GameCachesManager.m_FriendRequestsManager.Set(new() { friendRequestsSent = [] });
        // The player must be subscribed to "e", as the claimed slot is read from this entry and a
        // missing key would throw.
        m_Player.m_SubscribedRankingEvents["e"] = new RankingEvent();

        Succeeds(new PlayerApi.FriendRequest { toUserId = "bea" }, told => PlayerApi.AddFriend("bea", told),
            () => m_App.Managers.m_GameCachesManager.m_FriendRequestsManager.Value!.friendRequestsSent![0].toUserId, "bea");
        // The response names "bea" as someone who already got a point today, and
        // CanGiveSocialPoint must take that into account by the time the callback runs.
        Succeeds(new GiveSocialPointResponse { lastSocialPointTime = GameClock.UtcNow, dailySocialPoints = [new() { m_OwnerId = "bea" }] },
            told => PlayerApi.GiveSocialPoint("bea", told), () => PlayerApi.CanGiveSocialPoint("bea"), PlayerApi.SocialPointResult.ALREADY_GIVEN);
        // The request is made with an empty AssetId, so the "7_x" under which the mint is found
        // pending can only come from the response.
        Succeeds(new MintResponse { inGameId = "7_x", mintId = "m" }, told => PlayerApi.MintCollectible(Global.COLLECTIBLE_TYPE.JEWELS, new(), told),
            () => rules.m_PlayerLocalState.m_PendingMints!.IsPendingMint(Global.COLLECTIBLE_TYPE.JEWELS, "7_x", out _), true);
        // An accepted image goes into its slot and also becomes the player's gallery avatar.
        Succeeds("new", told => PlayerApi.ResolveGalleryImage(1, "g", accept: true, told),
            () => (m_Player.m_GallerySlots[1], m_Player.m_AvatarVisuals.m_GalleryId), ("new", "new"));
        // With accept false the payload "old" must not be stored, so the slot keeps the "new" of
        // the step before.
        Succeeds("old", told => PlayerApi.ResolveGalleryImage(1, "g", accept: false, told), () => m_Player.m_GallerySlots[1], "new");
        // The flag selects which of two counters moves: true sets the wealth reward to 500 and
        // leaves the one for social points at -1.
        Succeeds(new PlayerData.PendingServerEvents(), told => PlayerApi.ClaimProgressionReward(true, 500, told),
            () => (m_Player.m_LastWealthRewardClaimed, m_Player.m_LastSocialPointsRewardClaimed), (500, -1));
        // Single also fails if the slot were recorded twice.
        Succeeds(new PlayerData.PendingServerEvents(), told => EventsApi.ClaimEventSlotReward("e", 2, told),
            () => m_Player.m_SubscribedRankingEvents["e"].m_State.m_ClaimedProgressivesSecondary.Single(), 2);
        Succeeds(new TeamApi.Team { id = "t", name = "Gulls" }, told => TeamApi.CreateTeam(new(), told),
            () => (m_Player.m_CurrentTeamId, m_Player.m_CurrentTeamName, m_Player.m_RealSoftCurrency), ("t", "Gulls", 50));
        // Asking for lives must leave the time for likes at its default. This can only be checked
        // before the next step, which sets that time.
        Succeeds(new TeamApi.TeamEvent { creationTime = time }, TeamApi.RequestLives,
            () => (m_Player.lastTeamLivesRequestTime, m_Player.lastTeamLikesRequestTime), (time, default));
        Succeeds(new TeamApi.TeamEvent { creationTime = time }, TeamApi.RequestSocialPoints, () => m_Player.lastTeamLikesRequestTime, time);
        Succeeds(new DonateTeamLivesResponse(), told => TeamApi.DonateLives("bea", told), () => m_Player.m_Stats.m_HelpsMade, 1);
        // A success without a team in the payload means that the player is not a member yet, so
        // the current team stays "t". The type arguments are written out because they can't be
        // inferred from null.
        Succeeds<TeamApi.Team, string?>(null, told => TeamApi.JoinTeam("closed", told), () => m_Player.m_CurrentTeamId, "t");
        // LeaveTeam reports only a code and a message, so the lambda adds an empty payload to fit
        // the callback that Succeeds hands over.
        Succeeds<object, string?>(
            null, told => TeamApi.LeaveTeam((code, message) => told(code, null, message)), () => m_Player.m_CurrentTeamId, null);
    }

    /// <summary>
    /// The server's row for "ada" still says 100 while the player already owns 900, so she must
    /// move from last place to first. Of the two rows with 500, "c" with level 9 comes before "b"
    /// with level 3.
    /// </summary>
    [Fact]
    public void TheLeaderboardUsesThePlayersCurrentWealth()
    {
        m_Player.m_RealCollectionValue = 900;
        Profile[] sent =
        [
            new() { uId = "b", colValue = 500, level = 3 }, new() { uId = "c", colValue = 500, level = 9 }, new() { uId = "ada", colValue = 100 },
        ];
        // The second answer leaves the player out. Then she is not added, and the rows keep the
        // server's order, "b" before "c".
        m_Server.On("GET leaderboards/players", Answer.Ok(sent), Answer.Ok(sent[..2]));
        List<string?> order = [];
        // Both runs add to one list, so its first three ids belong to the first answer and the
        // last two to the second.
        for (var i = 0; i < 2; i++)
            m_App.Run(LeaderboardRequests.GetPlayersLeaderboard((_, players, _) => order.AddRange(players!.Select(player => player.uId))));
        Assert.Equal(["ada", "c", "b", "b", "c"], order);
    }

    /// <summary>
    /// Names of 3 to 15 characters pass: "Sea" has 3, "Fifteen letters" 15 and "Sixteen letters!"
    /// 16. Length is reported first, so "a!" is called short whatever its characters are. The case
    /// "Gulls\n" guards against a pattern ending in $, which in .NET also matches before a final
    /// line break.
    /// </summary>
    [Theory]
    [InlineData("", "TID_NAME_EMPTY")]
    [InlineData("a!", "TID_NAME_SHORT")]
    [InlineData("Sea", null)]
    [InlineData("Fifteen letters", null)]
    [InlineData("Sixteen letters!", "TID_NAME_LONG")]
    [InlineData("Möwen", "TID_INVALID_CHARACTERS_NAME")]
    [InlineData("Gulls\n", "TID_INVALID_CHARACTERS_NAME")]
    public void TeamNamesAreCheckedForLengthAndCharacters(string name, string? complaint) =>
        Assert.Equal(complaint == null ? null : Localization.Find($"ERROR/TEAM/{complaint}"), TeamApi.ValidateTeamName(name));

    /// <summary>Lets the server agree, and looks at the game when the caller is told.</summary>
    private void Succeeds<T, TSeen>(T? payload, Func<Action<ResponseCode, T?, string>, IEnumerator> request, Func<TSeen> look, TSeen expected)
    {
        // Stays in force after this method returns, until the next call replaces it. A null
        // payload still arrives as a success with an envelope around it.
        m_Server.Otherwise = Answer.Ok(payload);
        (ResponseCode, string, TSeen)? told = null;
        // The look happens inside the callback, so a change that the game makes only after calling
        // it is not seen and the step fails.
        m_App.Run(request((code, _, message) => told = (code, message, look())));
        // If the callback was never called, told is null and differs from each expected value.
        Assert.Equal((ResponseCode.SUCCESS, "", expected), told);
    }

    /// <summary>
    /// The two overloads let the name Told fit callbacks with and without a payload. The payload is
    /// dropped, as these tests compare only code and message.
    /// </summary>
    private void Told(ResponseCode code, string message) => m_Told = (code, message);
    private void Told<T>(ResponseCode code, T? payload, string message) => m_Told = (code, message);
}
