/*
 * Plays the endless loop of levels from the home screen: joining it, reaching it by winning the
 * last level, and playing it to its end. In the first two tests a ScriptedServer decides which
 * event is on offer, and the test taps the buttons that a player would. The third skips joining,
 * since its LevelSession starts with the event already in the player's data.
 */
using System.Net;
using Starveil.Events;
using Starveil.Game.Tests.LevelPlay;
using Starveil.Game.Tests.Net;
using Starveil.LevelPlay;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Events;

/// <summary>The endless loop of levels for players who have won all others.</summary>
public sealed class LongNightTests
{
    /// <summary>
    /// The number after the last level: a player at 100 still has one to win, and gets to 101 by
    /// winning it.
    /// </summary>
    private const int NoLevelLeft = 101;

    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    [Fact]
    public void PlayersWhoHaveWonAllLevelsCanJoinEveryLongNight()
    {
        using var errors = new ErrorLog();
        var server = new ScriptedServer();
        using var app = new TestApp(server);
        var host = app.Host;
        List<EventsApi.Event> announced = [ScriptedContests.Announce("longnight", Week)];
        // The variable is read at each request, so assigning a new list to it later is enough to
        // change the offer.
        server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse { events = announced }));
        app.StartWithSave(player => player.m_Level = NoLevelLeft);

        // If joining fails, the player can still close the popup.
        server.On("PUT events/subscribe/longnight-1", HttpStatusCode.InternalServerError, Answer.Ok(ScriptedContests.Enter(announced[0])));
        Tap("EndlessLoop");
        Tap("Join");
        // The first scripted answer was the error, which leaves the popup open.
        Tap("NotNow");
        Assert.Null(app.Managers.m_PopupManager.GetCurrentPopup());

        Tap("EndlessLoop");
        var answer = server.Delay("PUT events/subscribe/longnight-1");
        Tap("Join");
        // The answer is still held back, so Join has to stay in spite of this attempt to close the
        // popup, until SetResult lets the answer through.
        app.Managers.m_PopupManager.PopPopup();
        Assert.True(host.Shows("Join"));
        answer.SetResult();
        app.WaitFor(() => host.Shows("Night level 1") && !app.Managers.m_PopupManager.HasAnyPopup());
        Assert.Contains("longnight-1", File.ReadAllText(JsonFileUtility.GetPlayerDataFilePath()));

        // The next night begins while the player is at home.
        announced = [ScriptedContests.Announce("longnight", 2 * Week, number: 2)];
        server.On("PUT events/subscribe/longnight-2", Answer.Ok(ScriptedContests.Enter(announced[0])));
        // The first night had a week left when it was announced, so this takes the clock to its
        // end, while the second still has about a week to go.
        host.Clock.SetUtcNow(host.Clock.UtcNow + Week);
        host.Advance(3);
        Tap("EndlessLoop");
        Tap("Join");
        Assert.Equal("longnight-2", GameUtils.PlayerData.GetActiveEndlessLoop());

        void Tap(string button)
        {
            host.Tap(button);
            host.Advance(1);
        }
    }

    [Fact]
    public void WinningTheLastLevelOpensTheLongNight()
    {
        var server = new ScriptedServer();
        using var app = new TestApp(server);
        var host = app.Host;
        // The server doesn't offer the event before the player has won all levels.
        server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse
        {
            events = Player.m_Level < NoLevelLeft ? [] : [ScriptedContests.Announce("longnight", Week)],
        }));
        app.StartWithSave(player => player.m_Level = 6);
        GameMenus.StartLevel();
        app.WaitFor(() => GameMenus.IsInGameplay);
        // Level 6 is already on the board and only the player's number is raised, so winning this
        // board counts as winning level 100.
        Player.m_Level = NoLevelLeft - 1;
        while (Running.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            if (CanMove()) Move();
            host.RunFrames();
        }
        host.RunUntil(() => host.Shows(LocalizedTexts.Continue), 60);
        host.Advance(3);
        host.Tap(LocalizedTexts.Continue);
        app.WaitFor(() => GameMenus.IsInMenus);
        app.WaitFor(() => host.Shows(LevelTexts.EveryLevelWon));
        app.CloseWhatWaitsAtHome();
        Assert.True(host.Shows("EndlessLoop"));
    }

    [Fact]
    public void LevelsOfTheLongNightCanBePlayedUntilItEnds()
    {
        EndlessLoopEvent? night = null;
        using var session = new LevelSession(NoLevelLeft, player =>
        {
            night = player.m_SubscribedEndlessLoop[ScriptedContests.Join(player, "longnight", Week)];
            // These replace the levels that Announce sets, so the night's first level is 6 and its
            // second is 8.
            night.m_Def!.m_Levels = [6, 8];
        });
        var (host, diamonds) = (session.App.Host, Player.GetCurrentHardCurrency());
        Assert.Equal(6, Levels.m_CurrentLevel!.LvlIdx);

        session.PlayToTheEnd();
        host.RunUntil(() => host.Shows(LocalizedTexts.Continue), 60);
        host.Advance(3);
        Pictures.Save(host, "night-won");
        host.Tap(LocalizedTexts.Continue);
        session.App.WaitFor(() => GameMenus.IsInMenus);
        Assert.True(host.Shows("Night level 2") && !session.App.Managers.m_PopupManager.HasAnyPopup());
        // A win moves only the night on; the player's own level and diamonds must stay as they
        // were.
        Assert.Equal((NoLevelLeft, diamonds), (Player.m_Level, Player.GetCurrentHardCurrency()));

        GameMenus.StartLevel();
        session.WaitForPlayer();
        Running.CallGameEnded(win: false);
        session.Answer("Play");
        session.WaitForPlayer();
        // The loss neither adds progress nor takes any away: one win still counts, so Play has
        // started level 8 again.
        Assert.Equal((8, 1), (Levels.m_CurrentLevel!.LvlIdx, night!.GetEventProgression()));

        // After the end of the event, the player can't try the level again.
        Running.CallGameEnded(win: false);
        host.RunUntil(() => host.Shows("Home"));
        Pictures.Save(host, "night-lost");
        // The event ends while the popup of the lost level is open, so the same Play button must
        // now lead home.
        night.m_State.m_EndDate = GameClock.UtcNow.AddSeconds(-1);
        session.Answer("Play");
        session.App.WaitFor(() => GameMenus.IsInMenus);
        Assert.True(host.Shows(LocalizedTexts.LevelsCompleted));
    }
}
