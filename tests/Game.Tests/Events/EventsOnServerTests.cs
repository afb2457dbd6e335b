/*
 * Takes one player through a ranking contest with the real server instead of scripted answers.
 * Start launches the game anew at a given time, waits until it is at home and has settled its
 * ended events, and closes all popups. The test calls it with ever later days: the contest runs on
 * the first two and is over on the last two. Place and coins noted while it runs tell what the
 * prize must be afterwards.
 */
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests.Events;

/// <summary>The game and the real server agree about live events for as long as a contest lasts.</summary>
public sealed class EventsOnServerTests : IDisposable
{
    private static readonly DateTimeOffset Tuesday = new(2026, 3, 3, 12, 0, 0, TimeSpan.Zero);

    private readonly TestApp m_App = new();
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();

    public EventsOnServerTests()
    {
        // The server runs on the app's calendar, so the app has to exist first. The app in turn
        // gets its connections from the server, which must be set before the first start.
        m_Server = RealServer.Start(m_App.Calendar);
        m_App.CreateClient = m_Server.CreateClient;
        m_App.IsInRealTime = () => m_Server.IsAtWork;
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        // Goes last, because the app uses it until it is disposed of.
        m_Server.Dispose();
    }

    [Fact]
    public void AContestRanksThePlayerAndPaysItsPrizeOnce()
    {
        Start(Tuesday, isFirst: true);
        var player = GameUtils.PlayerData;
        // Fails unless the player is in exactly one contest.
        var (id, window) = player.m_SubscribedRankingEvents.Single();
        Assert.Equal("window", window.m_Def!.m_TemplateId);
        PoolLeaderboardResponse? board = null;
        m_App.Run(EventsApi.GetPoolLeaderboard(id, window.m_State.m_PoolId!, "", (_, reply, _) => board = reply), m_Errors);
        Assert.Equal((20, player.GetTotalWealth()),
            (board!.leaderboardProfiles!.Count, board.leaderboardProfiles.Find(profile => profile.isPlayer)!.colValue));
        // Counts from 1. If the player were missing, the index of -1 would give place 0, which the
        // range below rejects.
        var place = board.leaderboardProfiles.FindIndex(profile => profile.isPlayer) + 1;
        Assert.InRange(place, 4, 8);

        // A player who stays away for longer would get a welcome-back reward.
        Start(Tuesday.AddDays(2), isFirst: false);
        var coins = GameUtils.PlayerData.m_RealSoftCurrency;
        // Uses the place from the first day, so the prize is right only if the player still ends
        // up in a place with the same reward.
        var prize = window.GetPositionBasedReward(place, isSecondary: false)!.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT)!;
        // The prize is paid by the first of these starts. The second expects the same sum, so a
        // second payment would fail.
        foreach (var day in new[] { 4, 5 })
        {
            Start(Tuesday.AddDays(day), isFirst: false);
            player = GameUtils.PlayerData;
            Assert.Equal(coins + prize.m_Amount, player.m_RealSoftCurrency);
        }
    }

    private void Start(DateTimeOffset now, bool isFirst)
    {
        // Restart takes a time span, not a date, so the target is turned into the distance from
        // the current clock.
        m_App.Restart(now - m_App.Host.Clock.UtcNow);
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        // Only the first start creates a player. Later ones must find the progress of the earlier
        // starts, so nothing may be overwritten.
        if (isFirst)
        {
            var player = TestApp.CreatePlayer("local", level: 13);
            // Part of the wealth by which the contest ranks the player, so it affects the place
            // that is checked.
            player.m_RealPlayerExtraWealth = 50_000;
            SafeFile.Write(JsonFileUtility.GetDataPath("local"), MessageJson.ToJson(player));
        }
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(now));
        m_App.Preferences.Save();
        m_App.Managers.StartRoutine(m_App.Managers.StartApplication());
        m_App.WaitFor(() => GameMenusManager.Instance != null && m_App.IsInside(), m_Errors);
        m_App.CloseWhatWaitsAtHome();
        // Waits for the server's part: events are known, and each one that ended before this start
        // has been claimed.
        m_App.WaitFor(() => m_App.Managers.m_EventManager.GetActiveEvents().Count > 0 && !IsClaimMissing(), m_Errors);
        // The server may have responded only after the player had closed everything that was waiting at home. Then there is more to see now.
        var end = m_App.Host.Clock.UtcNow.AddSeconds(8);
        m_App.WaitFor(() =>
        {
            m_App.Managers.m_PopupManager.GetCurrentPopup()?.ClosePopup();
            return m_App.Host.Clock.UtcNow > end;
        });

        bool IsClaimMissing() =>
            GameUtils.PlayerData.GetAllEventsStateBase(includeOld: true).Exists(any => any.state.HasEnded(now) && !any.state.m_Claimed);
    }
}
