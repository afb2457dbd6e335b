/*
 * Takes a running level to the points where a popup interrupts it and checks what the player sees,
 * pays and loses there. Each test works on one LevelSession in the first level; Host and Popups
 * come from it, while Player, Running and the moves are its static members. Tests use up the last
 * move, tap by text or object name, and then advance the clock so that animations finish before
 * the next check.
 */
using System.Numerics;
using Starveil.LevelPlay;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;

namespace Starveil.Game.Tests.LevelPlay;

public sealed class LevelPopupsTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no test inherits coins, streak
    /// or popups from another.
    /// </summary>
    private readonly LevelSession m_Session = new();

    private HeadlessHost Host => m_Session.App.Host;
    private PopupManager Popups => m_Session.App.Managers.m_PopupManager;

    public void Dispose() => m_Session.Dispose();

    [Fact]
    public void MoreMovesCostCoinsAndTheSecondTimeBringsAGiftAtHome()
    {
        Player.m_RealSoftCurrency = 0;
        RunOutOfMoves();
        Pictures.Save(Host, "out-of-moves");
        Host.Tap("PlayOn");
        Host.Advance(0.5);
        var notice = m_Session.Shown<Toast>().Single();
        Assert.StartsWith(LocalizedTexts.NotEnoughCoins, notice.m_MessageLabel.PlainText, StringComparison.Ordinal);
        // The notice must leave the button free, because the same offer stays open and is tapped
        // again below.
        Assert.False(notice.CanvasArea.IntersectsWith(Host["PlayOn"].CanvasArea));

        Player.m_RealSoftCurrency = 5000;
        Host.Tap("PlayOn");
        m_Session.WaitForPlayer();
        Host.Advance(1);
        Assert.False(Popups.HasAnyPopup());
        Assert.True(Running.GetMovesLeft() >= 5);
        // The first offer costs 300 coins (5000 - 300 = 4700). The second in the same level costs
        // 450, which leaves the 4250 checked below.
        Assert.Equal(4700, Player.m_RealSoftCurrency);

        RunOutOfMoves();
        Assert.True(Host.Shows(Texts.Fill(LevelTexts.KeepPlayingWithRocket, 5)));
        Host.Tap("PlayOn");
        m_Session.WaitForPlayer();
        Assert.Equal(4250, Player.m_RealSoftCurrency);
        Player.m_Level = 40;
        GameMenus.GoToMenus();
        m_Session.App.WaitFor(() => Player.HasClaimedOneTimeReward(Global.ONE_TIME_REWARD_FLAG.BUY_MOVES_TWICE_IN_A_ROW));
    }

    [Fact]
    public void GivingUpShowsWhatElseIsLostAndThenLosesTheLevel()
    {
        Player.m_Level = 100;
        Player.m_Streak = 2;
        RunOutOfMoves();
        // The first level costs none.
        Assert.True(Host.Shows(LevelTexts.LosingNoLife));
        // The first Close only leads on to the next loss, the present for the streak of 2. It
        // takes the second one to give up.
        Host.Tap("Close");
        Host.Advance(1);
        Assert.True(Host.Shows(LevelTexts.LosingPresent));
        Host.Tap("Close");
        m_Session.Answer("Play");
        Assert.False(Popups.HasAnyPopup());
        Assert.Equal(-1, Player.m_Streak);
    }

    [Fact]
    public void TheOfferOfMoreMovesFollowsAChangeOfLanguage()
    {
        // Loaded once ahead of both languages, so the second pass shows that the texts follow a
        // change made after loading.
        m_Session.App.Managers.StartRoutine(Popups.LoadOnDemandPopup(PopupManager.PopupType.OUT_OF_MOVES));
        foreach (var (language, text) in new[] { ("en", "Play on"), ("de", "Weiterspielen") })
        {
            Localization.CurrentLanguage = Languages.All.FindIndex(any => any.Code == language);
            Popups.PushPopup(PopupManager.PopupType.OUT_OF_MOVES, skipAnimation: true);
            Host.RunFrames();
            Assert.True(Host.Shows(text));
            Pictures.Save(Host, $"out-of-moves-{language}");
            Popups.PopAllPopups();
        }
    }

    [Fact]
    public void TheBoardCanBeViewedDuringTheOfferOfMoreMoves()
    {
        RunOutOfMoves();
        Host.Tap(LevelTexts.SeeBoard);
        Host.Advance(1);
        Pictures.Save(Host, "out-of-moves-board");
        Assert.False(Host.Shows("PlayOn"));
        Assert.True(Host.Shows(LevelTexts.BackToOffer));
        Host.Tap(new Vector2(540, 960));
        Host.Advance(1);
        Assert.True(Host.Shows("PlayOn") && Host.Shows(LevelTexts.SeeBoard));
    }

    [Fact]
    public void LeavingALevelNeedsConfirmation()
    {
        Move();
        m_Session.WaitForPlayer();
        // "Stay" has to come first: "Quit" ends the level, and the second pass needs one that
        // still runs.
        foreach (var answer in new[] { "Stay", "Quit" })
        {
            m_Session.Shown<MatchSettingsController>().Single().ToggleSettings();
            Host.Advance(1);
            Host.Tap(LevelTexts.LeaveLevel);
            Host.Advance(1);
            Pictures.Save(Host, "quit");
            Assert.True(LevelSession.GameMenus.IsInGameplay);
            Host.Tap(answer);
            Host.Advance(1);
            Assert.Equal(answer == "Quit", Popups.HasAnyPopup());
        }
    }

    [Fact]
    public void SettingsOpenedAfterTheLastMoveCloseWhenTheLevelEnds()
    {
        Running.m_Retries = 10;
        LeaveMoves(1);
        Move();
        // The settings have to open in the gap after the last move and before the level ends,
        // which this state marks.
        Host.RunUntil(() => Running.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES);
        m_Session.Shown<MatchSettingsController>().Single().ToggleSettings();
        m_Session.Answer("Play");
        m_Session.WaitForPlayer();
        Assert.False(Host.Shows(LevelTexts.LeaveLevel));
    }

    [Fact]
    public void TheOfferOfMoreMovesDeselectsTheChosenPowerUp()
    {
        LeaveMoves(1);
        Move();
        // The power-up is chosen in the gap before the offer appears; the popup itself then has to
        // drop the choice.
        Host.RunUntil(() => Running.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES);
        var powerUps = Gameplay.m_PowerUpsManager;
        powerUps.SetActivePowerUp(powerUps.GetPowerUpControllers()[0]);
        Host.RunUntil(() => Popups.GetCurrentPopup() != null);
        Assert.False(powerUps.IsPowerUpActive);
    }

    private void RunOutOfMoves()
    {
        // Only the count of moves made is changed here. The real move that follows uses up the
        // last one, so the game brings up its offer by itself.
        LeaveMoves(1);
        Move();
        Host.RunUntil(() => Popups.GetCurrentPopup() != null);
        Host.Advance(1);
    }
}
