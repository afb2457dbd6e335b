using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Game.Tests.Events;

/// <summary>
/// Clocks are wrong at times: a battery was empty, or somebody has typed another date. Once the clock is right again, players have everything that
/// they had before, and nothing can be claimed a second time.
/// </summary>
public sealed class WrongClockTests : IDisposable
{
    public enum Place
    {
        HOME,
        OFFLINE,
        PUBLIC,
    }

    private static readonly DateTimeOffset Tuesday = new(2026, 3, 3, 12, 0, 0, TimeSpan.Zero);

    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    private RealServer m_Server = null!;

    /// <summary>How far ahead the clock of the device is.</summary>
    private TimeSpan m_Shift;

    private static PlayerData Player => GameUtils.PlayerData;

    private static IEnumerable<string> Buttons
    {
        get
        {
            var events = MenusScreenManager.Instance.m_HomeScreenController.m_EventContainerManager;
            return new[] { events.m_TopContainer, events.m_LeftContainer, events.m_RightContainer }.SelectMany(side => side.Children)
                .OfType<HomeEventHandler>().Where(button => button.Active).Select(button => button.Name).Order();
        }
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        m_Server.Dispose();
    }

    /// <param name="days">How far ahead the clock is; behind if negative.</param>
    /// <param name="place">Which server there is meanwhile. The one at home has the clock of the device.</param>
    /// <param name="staysOpen">Whether the game is open all the time, instead of being started with the wrong clock, and once more.</param>
    [Theory]
    [InlineData(-3650, Place.HOME, false)]
    [InlineData(-3650, Place.HOME, true)]
    [InlineData(-3650, Place.PUBLIC, false)]
    [InlineData(-3, Place.HOME, false)]
    [InlineData(-3, Place.OFFLINE, false)]
    [InlineData(4, Place.HOME, true)]
    [InlineData(4, Place.PUBLIC, false)]
    [InlineData(3650, Place.HOME, false)]
    [InlineData(3650, Place.HOME, true)]
    [InlineData(3650, Place.OFFLINE, false)]
    [InlineData(3650, Place.PUBLIC, true)]
    public void EventProgressIsUnchangedAfterAWrongClockIsCorrected(int days, Place place, bool staysOpen)
    {
        var wrong = TimeSpan.FromDays(days);
        StartFirst(place);
        Play();
        var before = Describe();

        if (place == Place.OFFLINE) m_App.CreateClient = null;
        Shift(wrong, staysOpen);
        m_App.CreateClient = m_Server.CreateClient;
        Shift(-wrong, staysOpen);

        // At home, a clock that is ahead ends contests, and their prizes are paid.
        Assert.Equal(days > 0 && place == Place.HOME ? before.Replace(" window", "") : before, Describe());
    }

    /// <summary>Other events come and go there, and the player buys each season pass.</summary>
    [Fact]
    public void EventProgressIsUnchangedAfterSomeDaysInTheFuture()
    {
        StartFirst(Place.HOME);
        Play();
        var before = Describe();
        var days = new[] { 3650, 3, 40, 40, 3 };
        foreach (var day in days)
        {
            Start(TimeSpan.FromDays(day));
            var pass = Player.m_SubscribedBattlepass.Values.Last();
            m_Server.Change(Player.id, player => player.m_SubscribedBattlepass.Values.Last().ApplyPurchase(pass.GetPurchaseDefId()));
            pass.ApplyPurchase(pass.GetPurchaseDefId());
        }
        Start(-TimeSpan.FromDays(days.Sum()));
        // The unlimited lives were over by then.
        Assert.Equal(before.Replace(" window", "").Replace("8/8 True", "8/8 False"), Describe());
    }

    /// <summary>If the clock is set right during a level, the server at home can't follow the journal, and takes over the game's document.</summary>
    [Fact]
    public void StepsThatWerePaidTooEarlyAreNotPaidAgain()
    {
        StartFirst(Place.HOME);
        var (pass, wrong) = (Player.m_SubscribedBattlepass.Keys.Single(), TimeSpan.FromDays(3650));
        m_Server.Change(Player.id, player => player.m_SubscribedBattlepass[pass].AdvanceEvent(12));
        Player.m_SubscribedBattlepass[pass].AdvanceEvent(12);
        Shift(wrong, staysOpen: true);

        // The journal doesn't explain this coin.
        Player.AddSoftCurrency(1);
        GameUtils.GameLogic.SetMenusTutorialFlag(0, true);
        m_App.Run(m_App.Managers.WaitForJournal(), m_Errors);
        Shift(-wrong, staysOpen: true);
        Assert.False(GameUtils.GameLogic.ClaimBattlePassStep(pass, mainProgression: true, 1).claimed);
    }

    /// <summary>The player buys the season pass and earns steps, which they claim, in everything that takes place.</summary>
    private void Play()
    {
        var (pass, tasks) = (Player.m_SubscribedBattlepass.Keys.Single(), Player.m_SubscribedGenericEvents.Keys.ToArray());
        m_Server.Change(Player.id, Earn);
        Earn(Player);
        foreach (var step in new[] { 0, 1, 2 })
        {
            Assert.True(GameUtils.GameLogic.ClaimBattlePassStep(pass, mainProgression: true, step).claimed);
            Assert.Equal(step > 0, GameUtils.GameLogic.ClaimBattlePassStep(pass, mainProgression: false, step).claimed);
        }
        foreach (var id in tasks) while (GameUtils.GameLogic.ClaimGenericStep(id).claimed) { }
        m_App.Run(m_App.Managers.WaitForJournal(), m_Errors);

        void Earn(PlayerData player)
        {
            player.m_SubscribedBattlepass[pass].ApplyPurchase(player.m_SubscribedBattlepass[pass].GetPurchaseDefId());
            player.m_SubscribedBattlepass[pass].AdvanceEvent(12);
            foreach (var id in tasks) player.m_SubscribedGenericEvents[id].AdvanceEvent(30);
            (player.m_MaxLives, player.m_MaxLivesEvent, player.m_RealTries) = (Global.MAX_LIVES_BATTLEPASS, pass, Global.MAX_LIVES_BATTLEPASS);
            player.m_InfLifesTime = Tuesday.AddHours(5).UtcTicks;
        }
    }

    private static string Describe()
    {
        var passes = Player.m_SubscribedBattlepass.Where(any => any.Value.m_State.IsRunning(GameClock.UtcNow)).Select(any =>
            $"{any.Key}: {any.Value.m_State.m_CurrentPoints} {any.Value.m_State.m_IsPremium} {any.Value.m_State.m_Claimed} "
            + $"{string.Join(',', any.Value.m_State.m_ClaimedStepsMain)} {string.Join(',', any.Value.m_State.m_ClaimedStepsSecondary)}");
        var tasks = Player.m_SubscribedGenericEvents.Where(any => any.Value.m_State.IsRunning(GameClock.UtcNow)).Select(any =>
            $"{any.Key}: {any.Value.m_State.m_CurrentPoints} {any.Value.m_State.m_LastClaimedSlot} {any.Value.m_State.m_Claimed}").Order();
        return string.Join('\n', passes.Concat(tasks).Append($"{string.Join(' ', Buttons)}")
            .Append($"Lives: {Player.m_RealTries}/{Player.m_MaxLives} {Player.HasInfiniteLives()}"));
    }

    private void StartFirst(Place place)
    {
        m_Server = RealServer.Start(new ServersClock(m_App.Calendar, () => place == Place.PUBLIC ? m_Shift : TimeSpan.Zero), place != Place.PUBLIC);
        m_App.IsInRealTime = () => m_Server.IsAtWork;
        m_App.CreateClient = m_Server.CreateClient;
        Start(Tuesday - m_App.Host.Clock.UtcNow, isFirst: true);
    }

    /// <summary>Changes the clock of the device.</summary>
    private void Shift(TimeSpan shift, bool staysOpen)
    {
        m_Shift += shift;
        if (!staysOpen)
        {
            Start(shift);
            Start(TimeSpan.Zero);
        }
        else
        {
            m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow + shift);
            Settle();
        }
    }

    private void Start(TimeSpan after, bool isFirst = false)
    {
        m_App.Restart(after);
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        if (isFirst) SafeFile.Write(JsonFileUtility.GetDataPath("local"), MessageJson.ToJson(TestApp.CreatePlayer("local", level: 35)));
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(Tuesday));
        m_App.Preferences.Save();
        m_App.Managers.StartRoutine(m_App.Managers.StartApplication());
        Settle();
    }

    /// <summary>The player closes what waits at home, and comes home once more when the server has said everything.</summary>
    private void Settle()
    {
        CloseWhatWaits(m_App.Host.Clock.UtcNow.AddSeconds(12));
        m_App.Managers.StartRoutine(GameMenusManager.Instance.OnShowSceneMenus());
        CloseWhatWaits(m_App.Host.Clock.UtcNow);

        void CloseWhatWaits(DateTimeOffset end) => m_App.WaitFor(() =>
        {
            // A public server refuses what was played in the future.
            if (m_App.Host.Shows(StartTexts.TakeOnlineProgress)) m_App.Host.Tap(StartTexts.TakeOnlineProgress);
            else m_App.Managers.m_PopupManager.GetCurrentPopup()?.ClosePopup();
            return GameMenusManager.Instance is { IsHandlingMenusOnShowScene: false } && m_App.IsInside() && m_App.Host.Clock.UtcNow > end
                && !m_App.Managers.m_PopupManager.HasAnyPopup();
        }, m_Errors);
    }

    /// <summary>The time of the game's device, without what is wrong with its clock.</summary>
    private sealed class ServersClock(TimeProvider device, Func<TimeSpan> getShift) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => device.GetUtcNow() - getShift();
    }
}
