/*
 * Tests the requests the game makes about profiles, likes, events, versions and names against a
 * scripted server. The constructor hands one player object to the game's rules and keeps a
 * reference to it, so a test can change that object and see how the game reacts, or check what a
 * reply has done to it. API routines run through the test app, while the name tests drive the real
 * popup by typing, pressing Enter and advancing the host. Answers have to be scripted before the
 * request they belong to is sent.
 */
using System.Net;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.PlayerApi;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Net;

/// <summary>What the game asks of the areas of the server besides the login.</summary>
public sealed class AreaTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();
    private readonly PlayerData m_Player = new() { id = "ada", m_Username = "Ada" };

    public AreaTests()
    {
        m_App = new TestApp(m_Server);
        m_App.Managers.m_OrrinDataManager.m_GameLogicManager.SetPlayerData(m_Player, null, OnSave: null, saveLocal: false);
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void AProfileIsRecognisedAsThePlayersOwnByItsId()
    {
        m_Server.On("GET players/ada/profile", Answer.Ok(new Profile { uId = "ada" }));
        // The id "b/..?x" has to arrive escaped as b%2F..%3Fx, so that its slash and question mark
        // stay inside one path segment. The server claims isPlayer = true here, yet the expected
        // value is false, because the game compares the ids itself.
        m_Server.On("GET players/b%2F..%3Fx/profile", Answer.Ok(new Profile { uId = "b", isPlayer = true }));
        // A 403 on a profile is reported as UNVERIFIED_EMAIL, with no profile at all, hence the
        // null in the expected answers.
        m_Server.On("GET players/shy/profile", HttpStatusCode.Forbidden);
        var answers = new List<(ResponseCode, bool?, string)>();
        foreach (var id in new[] { "ada", "b/..?x", "shy" })
            m_App.Run(PlayerApi.GetProfile(id, (code, profile, message) => answers.Add((code, profile?.isPlayer, message))));
        Assert.Equal([(ResponseCode.SUCCESS, true, ""), (ResponseCode.SUCCESS, false, ""), (ResponseCode.UNVERIFIED_EMAIL, null, "")], answers);
    }

    [Fact]
    public void LikesAreLimitedPerDay()
    {
        var now = m_App.Host.Clock.UtcNow;
        m_Player.m_LastSocialPointTime = now;
        // Four likes to b, c, d and e were given today. The player's own id and "b" are refused,
        // while "f" would be the fifth like and is still allowed. An empty owner passes too, as
        // long as a like is left.
        m_Player.m_DailySocialPoints = [.. "bcde".Select(owner => new PlayerData.SocialPoint { m_OwnerId = $"{owner}" })];
        Assert.Equal([SocialPointResult.ALREADY_GIVEN, SocialPointResult.ALREADY_GIVEN, SocialPointResult.SUCCESS, SocialPointResult.SUCCESS],
            new[] { "ada", "b", "f", "" }.Select(PlayerApi.CanGiveSocialPoint));
        // With the fifth like the day is used up. "f" still reports ALREADY_GIVEN, so the check
        // for a repeated owner comes before the check of the limit.
        m_Player.m_DailySocialPoints.Add(new() { m_OwnerId = "f" });
        Assert.Equal([SocialPointResult.ALREADY_GIVEN, SocialPointResult.MAX_SOCIAL_POINTS_GIVEN, SocialPointResult.MAX_SOCIAL_POINTS_GIVEN],
            new[] { "f", "g", "" }.Select(PlayerApi.CanGiveSocialPoint));
        // A day later the old list no longer counts, so "b" can be liked again. The player's own
        // id stays refused, as that doesn't depend on the date.
        m_App.Host.Clock.SetUtcNow(now.AddDays(1));
        Assert.Equal([SocialPointResult.ALREADY_GIVEN, SocialPointResult.SUCCESS], new[] { "ada", "b" }.Select(PlayerApi.CanGiveSocialPoint));
    }

    [Fact]
    public void JoiningAnEventAddsItToThePlayerDataAndPendingUpdates()
    {
        // Only "race" gets an answer. "over" is left unscripted, which reaches the callback as
        // NOT_FOUND and must leave no pending update behind.
        m_Server.On("PUT events/subscribe/race",
            Answer.Ok(new SubscribeToEventResponse { eventType = EVENT_TYPE.GLOBAL_RANKING, rankingEvent = new RankingEvent() }));
        var wasThere = false;
        // The flag is taken inside the callback, because callers may look up the event there.
        // Checking after the routine would also pass if the event were added too late.
        m_App.Run(EventsApi.SubscribeToEvent("race", (_, _, _) => wasThere = m_Player.m_SubscribedRankingEvents.ContainsKey("race")));
        m_App.Run(EventsApi.SubscribeToEvent("over", (code, _, _) => Assert.Equal(ResponseCode.NOT_FOUND, code)));
        Assert.True(wasThere);
        Assert.Equal(["race"], m_App.Managers.m_EventManager.GetPendingUpdates().Select(update => update.m_Id));
    }

    /// <summary>
    /// Parts are compared as numbers, so 1.10.0 is newer than 1.9.5, although it would sort first
    /// as text. A missing part ranks below zero, which makes 1.2 older than 1.2.0. Without a
    /// required version, any version here is enough.
    /// </summary>
    [Theory]
    [InlineData("1.4.2", null, true)]
    [InlineData("1.10.0", "1.9.5", true)]
    [InlineData("1.9.5", "1.10.0", false)]
    [InlineData("1.2", "1.2.0", false)]
    [InlineData("1.2.0", "1.2", true)]
    [InlineData("1.2.0", "1.2.0", true)]
    [InlineData("1.2.0", "1.2.1-beta", false)]
    public void VersionsAreComparedByTheirNumbers(string version, string? required, bool isEnough) =>
        Assert.Equal(isEnough, ServerInfoRequests.IsVersionAtLeast(version, required));

    [Fact]
    public void ThePlayersNameChangesOnlyIfTheServerAcceptsIt()
    {
        AllowPopups();
        // The answers are used in order: the first name request is refused as taken, and the
        // second one succeeds.
        m_Server.On("PUT players/self/username", HttpStatusCode.Conflict, Answer.Ok());
        var renamed = 0;
        // The callback comes after the popup has closed, so that it can open another one.
        GameUtils.OpenChangeNamePopup(() => renamed += m_App.Managers.m_PopupManager.m_IsInTransition ? 0 : 1, fromTeam: false);
        m_App.Host.Advance(1);

        // The first name is too short, and the second one is taken.
        m_App.Host.Type("B!");
        // "B!" is turned down by the game itself, so no request may have been sent yet.
        Accept();
        Assert.Empty(m_Server.Requests);
        // The field goes on from "B", since the exclamation mark isn't kept. Adding "ea" therefore
        // gives "Bea", as the request bodies below confirm.
        m_App.Host.Type("ea");
        Accept();
        Assert.True(m_App.Host.Shows(LocalizedTexts.NameInUse));
        Assert.Equal("Ada", m_Player.m_Username);
        // This closes the message about the taken name. The name popup beneath it still holds
        // "Bea", so the next Enter sends the same name again.
        m_App.Managers.m_PopupManager.PopPopup();
        m_App.Host.Advance(1);

        Accept();
        Assert.Equal(("Bea", 1, false), (m_Player.m_Username, renamed, m_App.Managers.m_PopupManager.HasAnyPopup()));
        Assert.Equal(["""{"username":"Bea"}""", """{"username":"Bea"}"""], m_Server.Requests.Select(request => request.Body));

        void Accept()
        {
            m_App.Host.Press(Key.ENTER);
            m_App.Host.Advance(1);
        }
    }

    [Fact]
    public void ANameThatIsAcceptedLateLeavesTheNextPopupOpen()
    {
        AllowPopups();
        m_Server.On("PUT players/self/username", Answer.Ok());
        // The reply is held back until SetResult is called, which leaves time to close one popup
        // and open another.
        var reply = m_Server.Delay("PUT players/self/username");
        GameUtils.OpenChangeNamePopup(() => Assert.Fail("The player is doing something else."), fromTeam: false);
        m_App.Host.Advance(1);
        m_App.Host.Type("Bea");
        m_App.Host.Press(Key.ENTER);
        m_App.Host.Advance(1);
        // The popup is closed while its request is still under way. From here on its callback must
        // not run, which the Assert.Fail above would reveal.
        m_App.Managers.m_PopupManager.PopPopup();
        m_App.Host.Advance(1);
        GameUtils.OpenChangeNamePopup(onNameChanged: null, fromTeam: false);
        m_App.Host.Advance(1);
        // The late reply still changes the name, but it may not close the popup on top, which now
        // belongs to the second call.
        reply.SetResult();
        m_App.WaitFor(() => m_Player.m_Username == "Bea");
        m_App.Host.Advance(1);
        Assert.True(m_App.Managers.m_PopupManager.HasAnyPopup());
    }

    /// <summary>
    /// Tests that work with popups call this before they open one, so that the menus scene is
    /// current and typed keys reach the popup.
    /// </summary>
    private void AllowPopups()
    {
        m_App.Host.RunFrames();
        m_App.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        m_App.Managers.m_InputManager.EnableInput();
    }
}
