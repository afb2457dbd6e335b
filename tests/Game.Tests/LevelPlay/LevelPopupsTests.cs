using System.Numerics;
using Starveil.LevelPlay;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;

namespace Starveil.Game.Tests.LevelPlay;

public sealed class LevelPopupsTests : IDisposable
{
    private readonly LevelSession m_Session = new();

    private HeadlessHost Host => m_Session.App.Host;
    private PopupManager Popups => m_Session.App.Managers.m_PopupManager;

    public void Dispose() => m_Session.Dispose();

    [Fact]
    public void MoreMovesCostCoinsAndTheLevelGoesOn()
    {
        Player.m_RealSoftCurrency = 0;
        RunOutOfMoves();
        Pictures.Save(Host, "out-of-moves");
        Host.Tap("PlayOn");
        Host.Advance(0.5);
        Assert.True(Host.Shows(LocalizedTexts.NotEnoughCoins));

        Player.m_RealSoftCurrency = 5000;
        Host.Tap("PlayOn");
        m_Session.WaitForPlayer();
        Host.Advance(1);
        Assert.False(Popups.HasAnyPopup());
        Assert.True(Running.GetMovesLeft() >= 5);
        Assert.True(Player.m_RealSoftCurrency < 5000);
    }

    [Fact]
    public void GivingUpShowsWhatElseIsLostAndThenLosesTheLevel()
    {
        Player.m_Level = 100;
        Player.m_Streak = 2;
        RunOutOfMoves();
        Assert.True(Host.Shows(LevelTexts.LosingLife));
        Host.Tap("Close");
        Host.Advance(1);
        Assert.True(Host.Shows(LevelTexts.LosingPresent));
        Host.Tap("Close");
        Host.RunUntil(() => !m_Session.Menus.IsInGameplay);
        Assert.False(Popups.HasAnyPopup());
        Assert.Equal(-1, Player.m_Streak);
    }

    [Fact]
    public void TheOfferSpeaksTheLanguageOfThePlayerAtEveryShowing()
    {
        m_Session.App.Managers.StartRoutine(Popups.LoadOnDemandPopup(PopupManager.PopupType.OUT_OF_MOVES));
        foreach (var (language, text) in new[] { ("en", "Play on"), ("de", "Weiterspielen") })
        {
            Localization.CurrentLanguage = Localization.Languages.ToList().IndexOf(language);
            Popups.PushPopup(PopupManager.PopupType.OUT_OF_MOVES, skipAnimation: true);
            Host.RunFrames();
            Assert.True(Host.Shows(text));
            Pictures.Save(Host, $"out-of-moves-{language}");
            Popups.PopAllPopups();
        }
    }

    [Fact]
    public void TheBoardCanBeSeenThroughTheOffer()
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
    public void LeavingALevelIsAskedFirst()
    {
        Move();
        m_Session.WaitForPlayer();
        foreach (var answer in new[] { "Stay", "Quit" })
        {
            m_Session.Shown<MatchSettingsController>().Single().ToggleSettings();
            Host.Advance(1);
            Host.Tap(LevelTexts.LeaveLevel);
            Host.Advance(1);
            Pictures.Save(Host, "quit");
            Assert.True(m_Session.Menus.IsInGameplay);
            Host.Tap(answer);
            Host.Advance(1);
            Assert.Equal(answer == "Stay", m_Session.Menus.IsInGameplay);
        }
    }

    private void RunOutOfMoves()
    {
        LeaveMoves(1);
        Move();
        Host.RunUntil(() => Popups.GetCurrentPopup() != null);
        Host.Advance(1);
    }
}
