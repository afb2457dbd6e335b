/*
 * Checks what becomes of events when the game starts under difficult conditions: after it was
 * closed on the victory screen, with slow answers, and with a server that fails for a while. Each
 * test builds its own app, because the save and the server's answers have to be in place before
 * the game starts. Then it lets time pass and looks at the popups that opened, the requests that
 * were sent or the events that are known.
 */
using System.Net;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Game.Tests.Events;

public sealed class EventsAtStartTests
{
    /// <summary>The game was closed on the victory screen.</summary>
    [Theory]
    [InlineData(0, "GENERIC_REWARDS PROGRESSIVE_PURCHASES")]
    [InlineData(7, "GENERIC_REWARDS")]  // The player has taken every step of the offer.
    public void EventRewardsAndOffersOpenOnlyOnceAfterARestart(int stepsTaken, string expected)
    {
        using var app = new TestApp();
        app.BeginWithSave(player =>
        {
            player.m_Level = 35;
            // Enough points for a reward that the player has not seen yet. After the first visit,
            // the screen shows the remaining progress as 61/80.
            player.Join("glints", points: 91);
            // For this event, the points are the number of steps taken: with 0 the offer opens,
            // with 7 there is nothing left to offer.
            player.Join("stairs", points: stepsTaken);
        });
        // Collects the popups of both visits. A popup that opens again on the second one makes the
        // joined text longer than expected.
        List<string> opened = [];
        Arrive();
        Assert.True(app.Host.Shows("61/80"));
        // Enters the home screen a second time within the same run, which must not open anything
        // again.
        MenusScreenManager.Instance.OnHomeEnter(resetJewel: false, runEntry: true);
        app.Host.Advance(2);
        Arrive();
        Assert.Equal(expected, string.Join(' ', opened));

        void Arrive()
        {
            PopupHandler? seen = null;
            app.WaitFor(() =>
            {
                var popup = app.Managers.m_PopupManager.GetCurrentPopup();
                // The two names form one pattern, so the check against the last popup applies to
                // both. Without a popup, the name is null and matches neither.
                if (popup != seen && popup?.Owner.Name is nameof(PopupType.GENERIC_REWARDS) or nameof(PopupType.PROGRESSIVE_PURCHASES))
                    opened.Add(popup!.Owner.Name);
                seen = popup;
                popup?.ClosePopup();
                return !GameMenusManager.Instance.IsHandlingMenusOnShowScene && !app.Managers.m_PopupManager.HasAnyPopup();
            });
        }
    }

    /// <summary>The server answers slowly, and the player doesn't wait for it.</summary>
    [Fact]
    public void EventsThatArriveDuringALevelAreShownAfterIt()
    {
        var (server, id) = (new ScriptedServer(), "");
        using var app = new TestApp(server);
        // Has to be set up before the start, which sends this request and would otherwise be
        // answered at once.
        var rewards = server.Delay("GET players/self/rewards");
        app.StartWithSave(player =>
        {
            player.m_Level = 35;
            // The id of the joined event is only known once the save is made, and the last check
            // needs it.
            id = player.Join("glints", points: 20);
        });
        GameMenusManager.Instance.StartLevel();
        app.WaitFor(() => GameMenusManager.Instance.IsInGameplay);
        // Released only when the level is running, and given time to be processed there, so that
        // the events arrive while no home screen can show them.
        rewards.SetResult();
        app.Host.Advance(3);
        GameMenusManager.Instance.GoToMenus();
        app.WaitFor(() => GameMenusManager.Instance.IsInMenus);
        app.CloseWhatWaitsAtHome();
        Assert.True(MenusScreenManager.Instance.m_HomeScreenController.m_EventContainerManager.HasEvent(id));
    }

    /// <summary>Otherwise, the shop would be empty, and there would be no new events, for up to an hour.</summary>
    [Theory]
    [InlineData("GET players/self/rewards")]
    [InlineData("GET events")]
    [InlineData("GET shop/purchases")]
    public void WhatTheServerDoesNotAnswerAtTheStartIsAskedAgain(string request)
    {
        var server = new ScriptedServer();
        using var app = new TestApp(server);
        foreach (var (asked, answer) in new Dictionary<string, Answer>
        {
            ["GET players/self/rewards"] = Answer.Ok(new List<PlayerData.PendingServerEvents>()),
            ["GET events"] = Answer.Ok(new GetActiveEventsResponse()),
            ["GET shop/purchases"] = Answer.Ok(new ShopApi.PurchasesResponse { purchases = [], purchaseTriggers = [] }),
        })
        {
            // The failures come first, and only for the request under test: three times 503 and
            // then the real answer. The other two requests succeed right away.
            server.On(asked, [.. Enumerable.Repeat<Answer>(HttpStatusCode.ServiceUnavailable, asked == request ? 3 : 0), answer]);
        }
        app.StartWithSave(player => player.m_Level = 35);
        app.Host.Advance(200);
        // Three failures and one success make 4. Fewer would mean that the game gave up, more that
        // it kept asking after it had its answer.
        Assert.Equal(4, server.Sent(request).Count);
    }

    [Fact]
    public void EventsStayKnownIfTheServerDoesNotAnswerAgain()
    {
        var server = new ScriptedServer();
        using var app = new TestApp(server);
        server.On("GET players/self/rewards", HttpStatusCode.ServiceUnavailable);
        // Lasts a day, so it can't disappear just because it ended during the test.
        var moths = new EventsApi.Event { id = "moths", endDate = app.Host.Clock.UtcNow.AddDays(1) };
        server.On("GET events", Answer.Ok(new GetActiveEventsResponse { events = [moths] }), HttpStatusCode.ServiceUnavailable);
        app.StartWithSave(player => player.m_Level = 35);
        app.Host.Advance(60);
        // Makes sure that the failing second answer was really reached. Otherwise, the last check
        // would prove nothing.
        Assert.True(server.Sent("GET events").Count > 1);
        Assert.NotNull(app.Managers.m_EventManager.GetActiveEventWithId("moths"));
    }
}
