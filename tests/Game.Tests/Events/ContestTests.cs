/*
 * Plays the popups of ranked events in the whole app, with each answer of the server written by
 * the test. GoHome starts the app with a player of level 60 in a team, ScriptedContests.Join
 * enters that player into an event, and Open shows its popup for one second. This order matters:
 * joining needs the player of the started app, and the rankings must be scripted before the popup
 * asks for them. Tests then hold back, refuse or repeat answers and look at the rows, chests and
 * player data.
 */
using System.Net;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Game.Tests.Events;

/// <summary>The popups of contests and team events, with a server that is slow or refuses.</summary>
public sealed class ContestTests : IDisposable
{
    private const string Window = "window", Squall = "squall", Boats = "boats", Strongbox = "strongbox";

    private static readonly TimeSpan Long = TimeSpan.FromDays(2);

    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly ScriptedContests m_Contests;
    private readonly TestApp m_App;

    public ContestTests()
    {
        (m_Contests, m_App) = (new(m_Server), new(m_Server));
        // Created just for its effect on the server, which from then on knows the team, so no
        // reference is kept.
        _ = new ScriptedTeam(m_Server, ScriptedContests.TEAM, "ada", "wren");
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private static PlayerData Player => GameUtils.PlayerData;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Theory]
    [InlineData(Window, PopupType.LUXURY_CHALLENGE)]
    [InlineData(Squall, PopupType.EVENT_LIGHTNING_RUSH)]
    [InlineData(Boats, PopupType.EVENT_TEAM_BATTLE)]
    [InlineData(Strongbox, PopupType.EVENT_TEAM_TREASURE)]
    public void ReopeningARankingBeforeTheResponseDuplicatesNoRows(string template, PopupType popup)
    {
        GoHome();
        var id = ScriptedContests.Join(Player, template, Long);
        // Team battles rank teams and, separately, the members of the player's own team. The other
        // templates rank players, and for the strongbox they all belong to that team.
        if (template == Boats) m_Contests.ServeTeams(id, [9, 7, 5], ownPlace: 2, [4, 3], ownPlaceInTeam: 1);
        else m_Contests.ServePlayers(id, [9, 7, 5], ownPlace: 2, template == Strongbox ? ScriptedContests.TEAM : "");
        // The ranking is held back until SetResult, so the popup is closed and opened again while
        // the answer is still pending.
        var late = m_Server.Delay($"GET events/leaderboard/{id}/pool");
        Open(id, popup);
        Popups.PopAllPopups();
        Open(id, popup);
        late.SetResult();
        // There is no signal for the arrival of the response, so wait for some frames.
        var frames = 0;
        // The condition is there to count: it becomes true when it has been asked more than 50
        // times.
        m_App.WaitFor(() => ++frames > 50);
        Pictures.Save(Host, $"contest-{template}");
        string[] names = template == Boats ? ["Velvet Hammers", "The Good Tongs", "Salt and Solder"] : ["GOLDENARJAN", "INÈS", "THIMBLEROSE"];
        // The name is part of both sides so that a failure tells which row was missing or doubled.
        foreach (var name in names)
            Assert.Equal((name, 1), (name, CountOf(name)));
    }

    [Fact]
    public void ThePlayersRowStaysVisibleAndRowsWithoutPointsShowNoReward()
    {
        GoHome();
        var id = ScriptedContests.Join(Player, Squall, Long);
        // The player is in place 14 of 15, without points, so the row would be out of view at the
        // top of the list if it merely scrolled along.
        m_Contests.ServePlayers(id, [31, 27, 24, 21, 18, 16, 14, 12, 0, 0, 0, 0, 0, 0, 0], ownPlace: 14);
        Open(id, PopupType.EVENT_LIGHTNING_RUSH);
        var (own, list) = (Host.Get<EventLeaderboardEntryHandler>("INÈS"), Host.Get<ScrollView>("INÈS"));
        // The top, a place in between and the end of the list. The row has to stay inside the
        // visible area at each of them.
        foreach (var offset in new[] { 0, 300, list.MaxOffset.Y })
        {
            list.Offset = new(0, offset);
            Host.RunFrames();
            Assert.True(list.CanvasArea.Contains(own.CanvasArea), $"{own.CanvasArea} at {offset}");
        }
        // Runs of one, one, one, three and four places.
        var rewards = list.GetComponentsInChildren<EventLeaderboardEntryHandler>().Select(row => row.GetComponentInChildren<RewardHandler>()!);
        // Eight players have points. Places 9 and 10 still belong to the last run of four, but
        // with 0 points they show no reward, like the places after them.
        Assert.Equal(["2", "x2", "x2", "x1", "x1", "x1", "x1", "x1", "", "", "", "", "", "", ""],
            rewards.Select(reward => reward.Active ? reward.m_TextAmount : ""));
    }

    [Fact]
    public void ATeamChestOpensOnlyIfTheServerAcceptsTheClaim()
    {
        GoHome();
        var id = ScriptedContests.Join(Player, Strongbox, Long);
        // 70 + 40 + 25 = 135 points for the team, which is the progress that the popup has to
        // show.
        var reply = ScriptedContests.RankPlayers([70, 40, 25, 0, 0], ownPlace: 2, ScriptedContests.TEAM);
        // The points of a member who has left the team stay.
        reply.leaderboardProfiles![2].teamId = "";
        m_Server.On($"GET events/leaderboard/{id}/pool", Answer.Ok(reply));
        var coins = new PurchaseDef { m_Id = "chest", m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 70)] };
        // The first claim is refused, the second is accepted with 70 coins for this event.
        m_Server.On($"PUT events/claim/{id}", HttpStatusCode.BadRequest, Answer.Ok(new PlayerData.PendingServerEvents
        {
            m_Id = 7,
            m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD,
            m_PurchaseDef = coins,
            m_StringData = [id],
        }));
        Open(id, PopupType.EVENT_TEAM_TREASURE);
        // The member who left has no row, but the 25 points still count in the 135 of 200.
        Assert.Equal((true, 0), (Host.Shows("135/200"), CountOf("THIMBLEROSE")));
        // The first two chests are within reach of 135 points, the third shows the 200 it needs.
        Assert.Equal("Claim Claim 200", Chests());
        Assert.Equal(2, Host.Get<Element>("Separator").SiblingIndex);

        Host.Tap("Chest1");
        Host.Advance(1);
        Assert.True(Host.Shows(LocalizedTexts.CredentialsError));
        Popups.PopPopup(skipAnimation: true);
        // A refused claim must leave the chest as it was, so that the player can try again.
        Assert.Equal("Claim Claim 200", Chests());

        var before = Player.GetCurrentSoftCurrency();
        Host.Tap(Host.Get<TeamTreasureRewardHandler>("Chest1").GetComponentInChildren<Button>()!);
        Host.Advance(1);
        Assert.Equal(2, m_Server.Sent($"PUT events/claim/{id}").Count);
        // The chests are numbered from 0, so the stored 1 stands for the second chest, the one
        // that was tapped.
        Assert.Equal((before + 70, "1"),
            (Player.GetCurrentSoftCurrency(), string.Join(' ', Player.GetRankingEvent(id)!.m_State.m_ClaimedProgressivesSecondary)));
        Popups.PopAllPopups();
        Open(id, PopupType.EVENT_TEAM_TREASURE);
        // Opened again, the claimed chest shows its 120 points in place of the button, while the
        // first one can still be claimed.
        Assert.Equal("Claim 120 200", Chests());

        // The first active button or label of each chest tells its state: a button if it can be
        // claimed, otherwise the points it needs.
        string Chests() => string.Join(' ', Host.Root.GetComponentsInChildren<TeamTreasureRewardHandler>().Select(chest =>
            chest.GetComponentsInChildren<Element>().First(part => part is Button or Label && part.IsActive).ShownText));
    }

    [Fact]
    public void PlayersWithoutATeamCanOpenTheTeamBattle()
    {
        GoHome(player => player.m_CurrentTeamId = "");
        var id = ScriptedContests.Join(Player, Boats, Long, points: 9);
        // Places count from 1, so 0 means that none of the ranked teams is the player's.
        m_Contests.ServeTeams(id, [9, 7], ownPlace: 0, [4, 3], ownPlaceInTeam: 1);
        Open(id, PopupType.EVENT_TEAM_BATTLE);
        Assert.True(Host.Shows("Velvet Hammers") && Host.Shows("My journey 3/5") && Host.Shows("2/5"));
        Host.Tap(EventTexts.Crew);
        Host.Advance(0.5);
        Assert.True(Host.Shows(LocalizedTexts.NoTeam));
    }

    [Fact]
    public void JoiningCanBeRetriedAndThePopupClosesWhenTheContestEnds()
    {
        var squall = ScriptedContests.Announce(Squall, Long);
        squall.requiredLevel = 999;     // Home would enter it by itself.
        GoHome(announced: squall);
        // The first attempt to join fails, the second enters the player into the event.
        m_Server.On($"PUT events/subscribe/{squall.id}", HttpStatusCode.InternalServerError, Answer.Ok(ScriptedContests.Enter(squall)));
        m_Contests.ServePlayers(squall.id, [9, 7], ownPlace: 2);
        Open(squall.id, PopupType.EVENT_LIGHTNING_RUSH);
        Host.Tap("Join");
        Host.Advance(1);
        // A failed attempt must not leave an entry in the player's data, or the event would look
        // joined.
        Assert.Null(Player.GetRankingEvent(squall.id));
        Popups.PopPopup(skipAnimation: true);
        Host.Tap("Join");
        Host.Advance(1);
        Assert.True(Host.Shows("GOLDENARJAN"));

        // When the event ends, its popup closes, even if there is another one on top of it, which must stay open.
        Player.GetRankingEvent(squall.id)!.m_State.m_EndDate = GameClock.UtcNow.AddSeconds(3);
        Popups.PopAllPopups();
        // Opened again after the end was moved to three seconds from now. One second passes in
        // Open and four below, so the event ends under the profile.
        Open(squall.id, PopupType.EVENT_LIGHTNING_RUSH);
        Host.Tap("GOLDENARJAN");
        Host.Advance(4);
        Assert.Equal(nameof(PopupType.PROFILE_VIEW), Popups.GetCurrentPopup()?.Owner.Name);
        // Closing the profile leaves no popup at all, which shows that the one of the contest went
        // away beneath it.
        Popups.PopPopup();
        Host.Advance(1);
        Assert.Null(Popups.GetCurrentPopup());
    }

    [Theory]
    [InlineData(1, "First place")]
    [InlineData(4, "Place 4")]
    public void TheRewardOfAContestShowsThePlayersPlace(int place, string expected)
    {
        var coins = new PurchaseDef { m_Id = "prize", m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 70)] };
        m_Server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse()));
        m_App.BeginWithSave(player =>
        {
            player.m_Level = 60;
            // The negative duration makes the event one that has already ended.
            var id = ScriptedContests.Join(player, Squall, -Long);
            var state = player.m_SubscribedRankingEvents[id].m_State;
            state.m_Claimed = true;
            // The save holds a claimed reward that has not been shown yet, with the place as its
            // number. The app has to present it after the start, without asking the server for the
            // event.
            state.m_Reward = new()
            {
                m_Id = 5,
                m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD,
                m_PurchaseDef = coins,
                m_StringData = [id],
                m_IntData = [place],
            };
        });
        m_App.WaitFor(() =>
        {
            // Other popups may open at the start and cover the reward, so each one with another
            // name is closed until the expected text appears.
            if (Popups.GetCurrentPopup() is { Owner.Name: not nameof(PopupType.GENERIC_REWARDS) }) Popups.PopPopup(skipAnimation: true);
            return Host.Shows(expected);
        }, m_Errors);
        Host.Advance(1);
        Pictures.Save(Host, $"contest-place-{place}");
    }

    /// <summary>
    /// Counts active labels with exactly this text, so hidden rows do not count as duplicates.
    /// </summary>
    private int CountOf(string text) => Host.Root.GetComponentsInChildren<Label>().Count(label => label.IsActive && label.ShownText == text);

    private void GoHome(Action<PlayerData>? prepare = null, params EventsApi.Event[] announced)
    {
        m_Server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse { events = [.. announced] }));
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_Username, player.m_CurrentTeamId, player.m_CurrentTeamName) =
                (60, "Inès", ScriptedContests.TEAM, "Salt and Solder");
            // Runs last, so a test can override the defaults above, for instance to remove the
            // player from the team.
            prepare?.Invoke(player);
        });
    }

    private void Open(string eventId, PopupType popup)
    {
        // Opening is a routine, so it needs the time that is advanced below, which also lets
        // answers that are not held back arrive.
        m_App.Managers.StartRoutine(ScriptedContests.Open(Popups, eventId, popup));
        Host.Advance(1);
    }
}
