/*
 * Plays through the menus as a player does, by tapping the bar and buttons and letting time pass.
 * Open starts an app with a saved level, with or without a server, and must come before anything
 * else uses App. The tests on sections compare the section of the menus with the selected button
 * of the bar, as the two could drift apart. The tests on levels follow the scene manager from the
 * menus into gameplay and back, also through errors and reloads. Errors are collected for the
 * whole test, and long waits get the log as well.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;
using Section = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests;

/// <summary>The ways between the sections of the menus, into a level and back.</summary>
public sealed class MenusTests : IDisposable
{
    /// <summary>
    /// Exists before the app and is disposed after it, so errors during the start and the end of
    /// the app are also collected.
    /// </summary>
    private readonly ErrorLog m_Errors = new();
    /// <summary>
    /// Null until a test calls Open or makes its own app. The property App only hides this from the
    /// compiler and doesn't check it.
    /// </summary>
    private TestApp? m_App;

    private TestApp App => m_App!;
    private HeadlessHost Host => App.Host;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    /// <summary>
    /// Read anew on each use, because the manager can be replaced during a test, as a retry after
    /// an error does.
    /// </summary>
    private static GameMenusManager Scene => GameMenusManager.Instance;

    public void Dispose()
    {
        m_App?.Dispose();
        m_Errors.Dispose();
    }

    [Fact]
    public void SectionsThatNeedTheServerStayClosedOffline()
    {
        // Level 25 is above the levels at which sections open, such as 21 for teams, so only the
        // missing server can keep them closed.
        Open(level: 25);
        foreach (var section in new[] { Section.GALLERY, Section.SOCIAL, Section.CLUBS })
        {
            Tap(section);
            Host.Advance(0.2);
            Assert.True(Host.Shows(LocalizedTexts.OnlineRequired));
            // Neither the menus nor the selected button may move, or the bar would point to a
            // section that isn't shown.
            Assert.Equal((Section.HOME, Section.HOME), (Menus.m_CurrentSection, SelectedSection));
            Host.Advance(2);
        }
        Tap(Section.COLLECTION);
        Host.Advance(1);
        Assert.Equal((Section.COLLECTION, Section.COLLECTION), (Menus.m_CurrentSection, SelectedSection));
    }

    /// <summary>The popup of the level takes the blurred picture of the menus with it.</summary>
    [Fact]
    public void TheMenusStandStillBehindAPopupUntilItClosesOrALevelStarts()
    {
        Open(level: 25);
        App.Managers.m_PopupManager.PushPopup(PopupManager.PopupType.SETTINGS);
        Host.Advance(1);
        // Layers below the popups stand still. Null means that nothing is frozen.
        Assert.Equal(PopupManager.LAYER_ORDER, Host.World.Layers.FrozenBelow);
        App.Managers.m_PopupManager.PopPopup();
        Host.Advance(0.2);
        Assert.Null(Host.World.Layers.FrozenBelow);
        // The menus don't flash up before the next popup.
        App.Managers.m_PopupManager.PushPopup(PopupManager.PopupType.SETTINGS);
        Host.RunFrames(2);
        Assert.NotNull(Host.World.Layers.FrozenBelow);
        Host.Advance(1);
        App.Managers.m_PopupManager.PopPopup();
        Host.Advance(1);
        Assert.Null(Host.World.Layers.FrozenBelow);
        // A picture that is taken while the screen is dark would stay black.
        App.Run(Scene.PerformFade(() => App.Managers.m_PopupManager.PushPopup(PopupManager.PopupType.SETTINGS), null, duration: 0.2f, waitTime: 0));
        Host.Advance(1);
        // The popup is open, but it was pushed during the fade, so no picture has been taken and
        // the menus stay live.
        Assert.Null(Host.World.Layers.FrozenBelow);
        App.Managers.m_PopupManager.PopPopup();
        Host.Advance(1);

        Menus.ShowPlayLevelPopup();
        Host.Advance(1);
        Assert.NotNull(Host.World.Layers.FrozenBelow);
        // The level starts straight from the open popup, without PopPopup, so the start itself has
        // to release the picture.
        Scene.StartLevel();
        Host.RunFrames(2);
        Assert.Null(Host.World.Layers.FrozenBelow);
    }

    [Fact]
    public void SectionsComeInFromTheirSideOfTheBarAndLeaveOnTheOther()
    {
        Open(level: 25, isOnline: true);
        (Section To, int From, Element Screen)[] way =
        [
            (Section.COLLECTION, -1, Menus.m_SetsController), (Section.GALLERY, -1, Menus.m_GalleryCreatorManager),
            (Section.SOCIAL, 1, Menus.m_LeaderboardController),
            (Section.CLUBS, 1, Menus.m_TeamController), (Section.SOCIAL, -1, Menus.m_LeaderboardController),
        ];
        Element? last = null;
        // The side is where the new screen comes from, -1 for left and 1 for right. It depends on
        // the order in the bar: the social section comes from the right after the gallery, but
        // from the left after the clubs.
        foreach (var (section, side, screen) in way)
        {
            Tap(section);
            Host.Advance(0.05);
            // After 0.05 s both screens are still on their way, and the old one leaves on the
            // opposite side. In the first round there is no old screen, so the expected value
            // stands in for it.
            Assert.Equal((side, -side), (Math.Sign(screen.Position.X), last == null ? -side : Math.Sign(last.Position.X)));
            // The player can't choose another section during the transition.
            Host.Tap(PlaceOf(Section.HOME));
            Host.Advance(1);
            // An offset of 0 means that the new screen has arrived. The tap on home has changed
            // nothing.
            Assert.Equal((section, section, 0), (Menus.m_CurrentSection, SelectedSection, screen.Position.X));
            // Once the transition is over, the old screen must be inactive and the content of home
            // hidden, or they would remain behind the new screen.
            Assert.False(last?.Active == true || Menus.m_HomeScreenController.m_ContainerContent.IsVisible);
            last = screen;
        }

        Tap(Section.HOME);
        Host.Advance(0.05);
        // Home lies to the left of the social section, so that screen leaves to the right while
        // the content of home is already visible.
        Assert.True(last!.Position.X > 0 && Menus.m_HomeScreenController.m_ContainerContent.IsVisible);
        Host.Advance(1);
        Assert.False(last.Active || Menus.m_ContainerBackground.Active);
    }

    [Fact]
    public void SectionsAreNotPreparedWhileTheViewerHidesTheMenus()
    {
        Open(level: 25);
        Menus.ShowViewer();
        // Throws if a routine cannot start.
        Host.Advance(15);
    }

    [Fact]
    public void ASectionCanBeOpenedWhileItIsPrepared()
    {
        Open(level: 25);
        var screen = Menus.m_SetsController;
        // The screen becomes active by itself while the player is still at home. Until it is
        // opened it must not block touches, or it would take the taps meant for home.
        App.WaitFor(() => screen.IsActive);
        Assert.Equal((Section.HOME, false), (Menus.m_CurrentSection, screen.BlocksTouches));
        Menus.SetSection(Section.COLLECTION);
        Host.Advance(1);
        // Opening has to complete what the preparation left undone: the screen takes touches and
        // is fully opaque.
        Assert.Equal((Section.COLLECTION, true, true, 1), (Menus.m_CurrentSection, screen.IsActive, screen.BlocksTouches, screen.Alpha));
    }

    [Fact]
    public void TheButtonsOfTheMenusCannotBeTappedBehindTheBench()
    {
        Open(level: 12);
        Menus.m_ViewerController.OnCraftButtonClicked(fromGallery: false);
        Host.Advance(1.5);
        // Play is transparent now. The sections are below the picture, where a narrow window has a black bar.
        foreach (var button in new[] { Host["Play"].CanvasPosition, PlaceOf(Section.COLLECTION) })
        {
            // While the jewel turns, the bench lets touches through.
            Host.Drag(new Vector2(440, 900), new Vector2(200, 0));
            Host.Advance(0.5);
            Host.Tap(button);
            // Six seconds give a section or popup that was opened by mistake time to show up
            // before the check.
            Host.Advance(6);
            Assert.Equal((Section.HOME, $"{PopupManager.PopupType.UPGRADE_JEWEL}"),
                (Menus.m_CurrentSection, App.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name));
        }
        Host.Tap(App.Managers.m_PopupManager.GetCurrentPopup()!.GetCloseButton()!);
        Host.Advance(1);
        // The same button works once the bench is closed, so it was the bench that kept the taps
        // away.
        Host.Tap("Play");
        Host.Advance(1);
        Assert.Equal($"{PopupManager.PopupType.LEVEL_PLAY}", App.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name);
    }

    /// <summary>
    /// Most rows are one level below the limit and lead to playing. At level 7 the gallery and at
    /// level 4 the collection are open by level but lack a finished jewel, so their notice leads to
    /// crafting instead.
    /// </summary>
    [Theory]
    [InlineData(3, Section.CLUBS, "Teams open at level 21", "Play", PopupManager.PopupType.LEVEL_PLAY)]
    [InlineData(7, Section.SOCIAL, "Friends open at level 8", "Play", PopupManager.PopupType.LEVEL_PLAY)]
    [InlineData(6, Section.GALLERY, "This opens at level 7", "Play", PopupManager.PopupType.LEVEL_PLAY)]
    [InlineData(7, Section.GALLERY, "Finish your first jewel", "Craft", PopupManager.PopupType.DIAMONDS)]
    [InlineData(3, Section.COLLECTION, "Opens at level 4, with your first jewel", "Play", PopupManager.PopupType.LEVEL_PLAY)]
    [InlineData(4, Section.COLLECTION, "Opens at level 4, with your first jewel", "Craft", PopupManager.PopupType.DIAMONDS)]
    public void ALockedSectionSaysWhyAndOffersTheNextStep(int level, Section section, string reason, string button, PopupManager.PopupType popup)
    {
        // The server is there, so the notice can't be the one about being offline.
        Open(level, isOnline: true);
        Tap(section);
        Host.Advance(1);
        Pictures.Save(Host, $"section-{section}-{level}");
        Assert.True(Host.Shows(reason));

        // Looks only inside the active notice, because home has a button with the text "Play" too
        // and a search by text could find that one.
        Host.Tap(Host.Root.GetComponentsInChildren<SectionNotice>().Single(notice => notice.IsActive)
            .GetComponentsInChildren<Button>().Single(found => found.IsActive && found.Text == button));
        Host.Advance(1);
        Assert.Equal(Section.HOME, Menus.m_CurrentSection);
        Assert.Equal($"{popup}", App.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name);
    }

    [Fact]
    public void ALevelStartsAndEndsOnceDespiteRepeatedTaps()
    {
        Open(level: 12);
        // If the player taps twice, only one level starts.
        Scene.StartLevel();
        Scene.StartLevel();
        // Leaving is requested while the level still loads. It must be ignored, since the wait
        // below ends only in gameplay.
        Scene.GoToMenus();
        App.WaitFor(() => Scene.IsInGameplay, m_Errors);
        // Just one of the two scenes is active at a time. If both were, menus and level would run
        // together.
        Assert.Equal((false, true), (Menus.Owner.Active, GameplayManagers.Instance.Owner.Active));
        Assert.Equal(1, EventsOf(PlayerData.PLAYER_EVENTS.GAMEPLAY_START_LEVEL));

        Scene.GoToMenus();
        Scene.GoToMenus();
        // A start during the way back is ignored in the same way, so the wait can end in the
        // menus.
        Scene.StartLevel();
        App.WaitFor(() => Scene.IsInMenus && !Scene.IsHandlingMenusOnShowScene, m_Errors);
        Assert.Equal((true, false), (Menus.Owner.Active, GameplayManagers.Instance.Owner.Active));
        Assert.Equal((1, false), (EventsOf(PlayerData.PLAYER_EVENTS.GAMEPLAY_END_LEVEL), GameUtils.PlayerData.m_Playing));
        Assert.False(Scene.m_Curtain.IsClosed || Scene.IsLoadingScene);
        // Opening a section shows that input works again after the ignored calls.
        Tap(Section.COLLECTION);
        Host.Advance(1);
        Assert.Equal(Section.COLLECTION, Menus.m_CurrentSection);
    }

    [Fact]
    public void ALevelThatCannotBeOpenedLeavesThePlayerAtHome()
    {
        Open(level: 12);
        // Changed only after the app has started, so the menus open normally and it is the level
        // that fails to load.
        GameUtils.PlayerData.m_Level = 5000;
        Scene.StartLevel();
        App.WaitFor(() => Host.Shows(LocalizedTexts.ErrorLoadingLevel));
        App.WaitFor(() => Scene.IsInMenus);
        Host.Advance(2);
        Assert.False(Scene.m_Curtain.IsClosed || GameUtils.PlayerData.m_Playing);

        Pictures.Save(Host, "broken-level");
        Host.Tap(LocalizedTexts.Accept);
        // Waits for the reload to begin first. Otherwise the next wait could succeed before
        // anything has happened.
        App.WaitFor(() => App.Managers.m_Reloading);
        App.WaitFor(() => !App.Managers.m_Reloading && (!App.Managers.m_SceneController.IsChangingScene || Scene.IsHandlingMenusOnShowScene));
        App.CloseWhatWaitsAtHome();
        // The popup of the level opens again, so the failed start has left no state behind that
        // blocks home.
        Host.Tap("Play");
        Host.Advance(1);
        Assert.Equal($"{PopupManager.PopupType.LEVEL_PLAY}", App.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name);
    }

    /// <summary>The popup of the level is in front of the loading screen.</summary>
    [Fact]
    public void NoLevelStartsWhileThePlayerIsLoadedAgain()
    {
        Open(level: 12);
        App.Managers.m_PopupManager.PushPopup(PopupManager.PopupType.LEVEL_PLAY);
        Host.Advance(1);
        App.Managers.Reload();
        // The reload has already begun when the button is tapped, so the tap must have no effect
        // although the popup is still in front.
        Host.Tap(LevelTexts.Play);
        App.WaitFor(() => !App.Managers.m_Reloading && App.IsInside(), m_Errors);
        App.CloseWhatWaitsAtHome();
        // The empty log also shows that the tap didn't cause an error on the way.
        Assert.Equal((true, ""), (Scene.IsInMenus, $"{m_Errors}"));
    }

    /// <summary>Before the player is loaded again, the game waits for the server, which can take long.</summary>
    [Fact]
    public void ALevelCanStartWhileAReloadWaitsForTheServer()
    {
        var server = new ScriptedServer();
        m_App = new TestApp(server);
        App.StartWithSave(player => player.m_Level = 12);
        server.On("PUT players/self/recover", ScriptedServer.Answer.Ok());
        // The answer is held back until SetResult, so the reload stays in its waiting phase for as
        // long as the test needs. This has to be set up before Reload sends its request.
        var reply = server.Delay("POST players/self/validate");
        App.Managers.HandlePlayerDataValidation(forceNotValidate: true);
        App.Managers.Reload();
        Host.Tap("Play");
        Host.Advance(1);
        Host.Tap(LevelTexts.Play);
        App.WaitFor(() => Scene.IsInGameplay, m_Errors);
        reply.SetResult();
        Host.Advance(2);
        // The answer has arrived, but the reload must not pull the player out of the level. It
        // stays pending until the player is back in the menus.
        Assert.True(Scene.IsInGameplay && App.Managers.m_Reloading);
        Scene.GoToMenus();
        App.WaitFor(() => !App.Managers.m_Reloading && App.IsInside(), m_Errors);
    }

    [Fact]
    public void StartingTheNextLevelStopsTheRewardAnimationsAtHome()
    {
        Open(level: 12);
        var (local, home) = (GameUtils.PlayerLocalState, Menus.m_HomeScreenController);
        (local.m_WonLastGame, local.m_CoinsLastGame, local.m_CustomizationCurrencyLastGame) = (true, 150, 90);
        // Runs the arrival at home directly with the rewards of a won game, so that no level has
        // to be played first.
        Scene.StartRoutine(Scene.OnShowSceneMenus());
        // The level may start only once the coins are moving, or there would be no animation to
        // stop.
        App.WaitFor(() => home.m_CoinsAnimationInProgress);
        Scene.StartLevel();
        App.WaitFor(() => Scene.IsInGameplay, m_Errors);
        // All three flags must be cleared. One that stayed set would make home seem busy on the
        // next return.
        Assert.False(Scene.IsHandlingMenusOnShowScene || home.m_CoinsAnimationInProgress || home.m_CustomizationAnimationInProgress);
        Assert.Equal(0, m_Errors.Count("Routine"));
    }

    [Fact]
    public void ReturningToTheMenusCanBeRetriedAfterAnError()
    {
        Open(level: 12);
        Scene.StartLevel();
        App.WaitFor(() => Scene.IsInGameplay, m_Errors);
        // Keeps the present manager, so that the end of the test can tell whether a new one has
        // replaced it.
        var (player, level) = (GameUtils.PlayerData, Scene);
        var jewel = player.m_CurrentJewel;
        // Without a current jewel the menus can't be shown, which causes the error. It is put back
        // before the retry, so the second attempt can succeed.
        player.m_CurrentJewel = null;
        Host.World.Faults.Reported += (_, _) => { };
        Scene.GoToMenus();
        App.WaitFor(() => Host.Shows(LocalizedTexts.MenusTryAgain), m_Errors);
        Host.Advance(1);

        player.m_CurrentJewel = jewel;
        Host.Tap(LocalizedTexts.MenusTryAgain);
        // The pattern is false for null, so the wait also works if there is no manager for a
        // moment while the scene is replaced.
        App.WaitFor(() => Scene is { IsHandlingMenusOnShowScene: true }, m_Errors);
        App.CloseWhatWaitsAtHome();
        Assert.True(Scene.IsInMenus && Scene != level);
        Assert.Equal((false, -1), (player.m_Playing, player.m_Streak));
    }

    /// <summary>
    /// Single throws unless exactly one button is selected, so each use also checks that the bar
    /// never marks two sections or none.
    /// </summary>
    private static Section SelectedSection => Menus.m_BottomHomeBar.m_Buttons.Single(button => button.m_IsSelected).m_Section;

    /// <summary>
    /// Counts events that still wait for validation. The list must exist, which the tests ensure by
    /// starting or ending a level first.
    /// </summary>
    private static int EventsOf(PlayerData.PLAYER_EVENTS kind) =>
        GameUtils.PlayerData.m_PendingEventsToValidate!.Count(entry => entry.m_Event == kind);

    /// <summary>
    /// Gives the place on the canvas, so a tap goes through whatever lies above the button, as a
    /// finger would.
    /// </summary>
    private static Vector2 PlaceOf(Section section) => Menus.m_BottomHomeBar.m_Buttons.Single(button => button.m_Section == section).CanvasPosition;

    private void Tap(Section section) => Host.Tap(PlaceOf(section));

    /// <summary>
    /// Without a server the app is offline. Call it once per test, since Dispose only ends the app
    /// that was made last.
    /// </summary>
    private void Open(int level, bool isOnline = false)
    {
        m_App = new TestApp(isOnline ? new ScriptedServer() : null);
        App.StartWithSave(player => player.m_Level = level);
    }
}
