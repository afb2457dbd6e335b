/*
 * Follows the player from home through the level popup into a level and checks what is offered on
 * the way: goals and presents, boosters, lives and missing levels. Most tests begin with GoHome,
 * which creates the session and waits until the menus have settled; the one about a lost level
 * starts inside a level. Host, Popups and Notice read from m_Session, so it has to be set before
 * they are used. OpenLevelPopup needs a player at home.
 */
using Starveil.Economy;
using Starveil.LevelPlay;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;
using static Starveil.Simulation.Booster;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>From home into a level, by the popups on the way.</summary>
public sealed class LevelStartTests : IDisposable
{
    /// <summary>
    /// Created by each test, as the level and the player differ. It stays null if that fails, which
    /// Dispose allows for.
    /// </summary>
    private LevelSession? m_Session;

    private HeadlessHost Host => m_Session!.App.Host;
    private PopupManager Popups => m_Session!.App.Managers.m_PopupManager;

    public void Dispose() => m_Session?.Dispose();

    /// <summary>
    /// The texts are separated by bars: all of the first list must be visible and none of the
    /// second. With level 9 and no streak, for example, "Win" is shown, but neither the present nor
    /// "Hard level".
    /// </summary>
    [Theory]
    [InlineData(3, 0, "Level 3|Goals|Take with you", "Win|Maribel's present")]
    [InlineData(9, 0, "Win", "Maribel's present|Hard level")]
    [InlineData(10, 5, "Maribel's present|Opens at level 32", "6 boosters from Maribel")]
    [InlineData(33, -2, "Win for a present from Maribel", "Opens at level 32")]
    [InlineData(33, 2, "3 boosters from Maribel", "Opens at level 32")]
    [InlineData(39, 0, "Super hard level|Extra rewards", "Win")]
    public void TheLevelPopupMatchesTheLevelAndTheWinningStreak(int level, int streak, string shown, string hidden)
    {
        GoHome(level, player => player.m_Streak = streak);
        OpenLevelPopup();
        Pictures.Save(Host, $"level-popup-{level}-{streak}");
        // The text is also passed as the message, so a failure names the one that is missing.
        Assert.All(shown.Split('|'), text => Assert.True(Host.Shows(text), text));
        Assert.All(hidden.Split('|'), text => Assert.False(Host.Shows(text), text));
    }

    [Fact]
    public void AHandPointsAtThePlayButtonUntilThePlayerHasFoundIt()
    {
        GoHome(2);
        var button = Host.Get<PlayButtonHandler>("Play");
        button.UpdateLevel();
        bool IsPointing() => button.GetComponentInChildren<TutorialHandHandler>()!.IsActive;

        // The popup starts the wait anew. Before and after it 2.5 pass without a hand, though
        // together that is more than the delay; the hand comes between 2.5 and 3.5 after the popup
        // has closed.
        Host.Advance(2.5);
        Popups.PushPopup(PopupManager.PopupType.MORE_LIVES);
        Host.Advance(1);
        Popups.PopPopup();
        Host.Advance(2.5);
        Assert.False(IsPointing());
        Host.Advance(1);
        Assert.True(IsPointing());
        button.StopShowingHand();
        Host.RunFrames();
        Assert.False(IsPointing());
    }

    [Fact]
    public void BoostersCanBeBoughtAndChosenForALevel()
    {
        GoHome(12, player =>
        {
            player.m_RealSoftCurrency = 400;
            player.m_PreBoosters = [2, 0, 0];
            player.AddPowerUpInfTime((int)BOOSTER_TYPE_GENERIC.DISCO, 30);
        });
        OpenLevelPopup();
        Host.Tap("BOMB");
        Host.Advance(1);
        Host.Tap("Buy");
        Host.Advance(1);
        // A pack of 3 bombs costs 300 coins, so 400 become 100 and the second entry goes from 0 to
        // 3.
        Assert.Equal((100, 3), (Player.m_RealSoftCurrency, Player.m_PreBoosters[1]));

        Host.Tap("ROCKET");
        Host.Tap("DISCO");
        // Sorted by enum value in descending order, so the order of the taps doesn't matter.
        Assert.Equal([BOOSTER_TYPE_GENERIC.DISCO, BOOSTER_TYPE_GENERIC.ROCKET], GameUtils.PlayerLocalState.m_PreBoostersSelected.Order().Reverse());
        Host.Tap("Play");
        m_Session!.WaitForPlayer();
        // The rocket comes from the stock, 2 to 1. The disco runs on endless time and leaves its 0
        // alone, and the bombs were bought but not chosen.
        Assert.Equal([1, 3, 0], Player.m_PreBoosters);
        Assert.Equal(2, Running.m_Board.GetBoostersAmount(level: 0));
    }

    [Fact]
    public void LockedBoostersShowAtWhichLevelTheyOpen()
    {
        GoHome(4);
        OpenLevelPopup();
        Host.Tap("ROCKET");
        Assert.Equal("Boosters open at level 6", Notice);
        Assert.Empty(GameUtils.PlayerLocalState.m_PreBoostersSelected);
    }

    [Fact]
    public void LivesCanBeRefilledOnlyWithEnoughCoins()
    {
        // Later in the game there would be a gift for whoever has run out of lives.
        GoHome(5, player => (player.m_RealTries, player.m_RealSoftCurrency) = (0, 499));
        OpenLevelPopup();
        Host.Tap("Play");
        Host.Advance(1);
        Host.Tap("Refill");
        Assert.StartsWith(LocalizedTexts.NotEnoughCoins, Notice);
        Assert.Equal((0, 499), (Player.GetCurrentTries(), Player.m_RealSoftCurrency));

        // The shop opens, with chests of them.
        Host.Advance(1);
        // Closes the shop, so that the offer to refill lies on top again and can be tapped.
        PersistentManagers.Instance.m_PopupManager.PopPopup(skipAnimation: true);
        Player.m_RealSoftCurrency = 500;
        Host.Tap("Refill");
        Host.Advance(1);
        Assert.Equal((5, 0), (Player.GetCurrentTries(), Player.m_RealSoftCurrency));
        Host.Tap("Play");
        m_Session!.WaitForPlayer();
        // Starting the level takes one of the five lives.
        Assert.Equal(4, Player.GetCurrentTries());
    }

    [Fact]
    public void RetryingALostLevelWithoutLivesOffersARefill()
    {
        // The session starts the level at once with the only life, so none is left for another try
        // after the loss.
        m_Session = new LevelSession(12, player => player.m_RealTries = 1);
        Running.CallGameEnded(win: false);
        Host.RunUntil(() => Host.Shows("Home"));
        Host.Advance(1);
        Host.Tap("Play");
        Host.Advance(1);
        Assert.True(Host.Shows("Refill"));
        Assert.False(Host.Shows("FreeLives"));
        Host.Tap("Close");
        Host.Advance(1);
        Host.Tap("Home");
        m_Session.App.WaitFor(() => GameMenus.IsInMenus);
        Assert.Equal((0, -1), (Player.m_RealTries, Player.m_Streak));
    }

    [Fact]
    public void LivesOfTheTeamFlyToTheCounterUntilItIsFull()
    {
        GoHome(12, player =>
        {
            // With 4 of 5 lives there is room for just one of the three that are waiting.
            player.m_RealTries = 4;
            foreach (var giver in new[] { "Ann", "Ben", "Cleo" }) player.m_StoredTries[giver] = giver;
        });
        Popups.PushPopup(PopupManager.PopupType.FREE_LIVES);
        Host.Advance(1);
        var counter = Popups.GetCurrentPopup()!.Owner.GetComponentInChildren<LivesTracker>()!;
        Host.Tap("Add");
        // The life is credited at once, while the counter stays at 4 until the life has flown
        // there.
        Assert.Equal((5, 2, 4), (Player.GetCurrentTries(), Player.m_StoredTries.Count, counter.GetAmount()));
        Host.Advance(2);
        Assert.Equal(5, counter.GetAmount());
        // The buttons are collected into a list first, because a tap may change the scene that
        // Shown is still walking through. With full lives the taps must use up none of the two
        // that remain.
        foreach (var button in m_Session!.Shown<Button>().Where(button => button.Name == "Add").ToList()) Host.Tap(button);
        Assert.Equal((5, 2), (Player.GetCurrentTries(), Player.m_StoredTries.Count));
    }

    [Fact]
    public void MissingLevelsCanBeDownloaded()
    {
        GoHome(12);
        // Level 101 comes after the last level, so the download can't succeed and the button
        // offers another try.
        Player.m_Level = 101;
        Popups.PushPopup(PopupManager.PopupType.DOWNLOAD);
        Host.Advance(1);
        Host.Tap("Download");
        Host.Advance(1);
        Assert.Equal(LocalizedTexts.PopupsTryAgain, Host.Get<Button>("Download").Text);

        Player.m_Level = 45;
        Host.Tap("Download");
        Popups.PopPopup();
        // The level popup opens without another tap on Play, once level 45 is there.
        m_Session!.App.WaitFor(() => Host.Shows("Level 45") && Host.Shows("ROCKET"));
    }

    /// <summary>
    /// Single makes a test fail if there is no notice or more than one at a time.
    /// </summary>
    private string Notice => m_Session!.Shown<Toast>().Single().m_MessageLabel.PlainText;

    private void GoHome(int level, Action<PlayerData>? prepare = null)
    {
        m_Session = new LevelSession(level, prepare, staysHome: true);
        // Being in the menus isn't enough: while they still handle being shown, a popup of theirs
        // could get in the way of the test's taps.
        Host.RunUntil(() => GameMenus is { IsInMenus: true, IsHandlingMenusOnShowScene: false });
    }

    private void OpenLevelPopup()
    {
        // The level's data may still be loading, and the popup needs it for goals and difficulty.
        m_Session!.App.WaitFor(() => GameUtils.GameLogic.GetLevel(Player.m_Level) != null);
        Host.Tap(Host.Get<PlayButtonHandler>("Play"));
        Host.Advance(1);
    }
}
