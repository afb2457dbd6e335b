/*
 * Leads players through the menu lessons, with a scripted server behind the program and a Pupil
 * who does what the hand shows. A typical test loads a save whose lesson flags are -1, which marks
 * them as seen, clears the flag it is about, and goes where that lesson begins; Teach bundles this
 * with the checks afterwards. Other tests disturb a lesson with popups, restarts, failed requests
 * or a change of section, or make up a lesson of their own. The player and the managers are looked
 * up at each use, because a restart replaces them.
 */
using System.Net;
using System.Numerics;
using Starveil.App;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Gallery;
using Starveil.Game.Tests.Events;
using Starveil.Game.Tests.Net;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Menus.MenusScreenManager;
using static Starveil.Tutorials.TutorialStep;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>The lessons of the menus, for players who only do what the hand shows.</summary>
public sealed class MenuLessonsTests : IDisposable
{
    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly Pupil m_Pupil;

    public MenuLessonsTests()
    {
        // The order matters: the TestApp takes its connection from the server, the Pupil needs the
        // app, and lessons are allowed last because TestApp's constructor switches them off.
        m_App = new TestApp(m_Server);
        m_Pupil = new Pupil(m_App);
        GameUtils.AreTutorialsSkipped = false;
    }

    /// <summary>Lessons of more than a remark. If the player closes the window in the middle, they must come again.</summary>
    private static readonly int[] Repeated = [4, 5, 6, 11, 14, 17, 26, 27, 28];

    /// <summary>
    /// Made anew at each use, so its time is the program's time when the test scripts the answer,
    /// not when the request arrives.
    /// </summary>
    private static Answer LikeOfCorvin =>
        Answer.Ok(new GiveSocialPointResponse
        {
            lastSocialPointTime = GameClock.UtcNow,
            dailySocialPoints = [new() { m_OwnerId = MadeUpFriends.CORVIN }],
        });

    private static PlayerData Player => GameUtils.PlayerData;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    /// <summary>
    /// Restart replaces the host, so it is asked for each time; a stored one would belong to the
    /// program that has ended.
    /// </summary>
    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private TutorialManager Tutorials => m_App.Managers.m_TutorialManager;

    public void Dispose()
    {
        // The program goes first, so that the log is still there while it shuts down.
        m_App.Dispose();
        m_Errors.Dispose();
    }

    [Fact]
    public void TheFirstLessonsLeadToAFinishedRingANewLookAndTheNextJewel()
    {
        // The lesson flags keep their defaults here, so the lessons have to follow one another by
        // themselves, as for a new player.
        m_App.BeginWithSave(player => (player.m_Level, player.m_RealHardCurrency) = (2, 1));
        m_Pupil.Follow("menus-9");
        ComeHomeWithDiamond();
        m_Pupil.Follow("menus-10");
        ComeHomeWithDiamond();
        m_App.WaitFor(() => CraftingPopup != null);
        Host.Advance(1);
        Host.Tap(Host.Get<Button>("Craft"));
        m_App.WaitFor(() =>
        {
            // Taps once per check, so it doesn't matter how many screens come before the next
            // lesson.
            Host.Tap(new Vector2(540, 1376));
            return Tutorials.InProgress;
        });
        // The finished ring, its looks, and what they are worth: one leads to the next.
        m_Pupil.Follow("menus-0-1-13");
        m_Pupil.AssertFree();
        Assert.True(Player.HasCustomizationsUnlocked());
        Menus.CloseViewer();
        Host.Advance(2);
        GoHome();
        Arrive();
        m_Pupil.Follow("menus-2");
        m_Pupil.AssertFree();
        Assert.All([9, 10, 0, 1, 13, 2], lesson => Assert.True(Player.GetMenusTutorialFlag(lesson)));
    }

    [Fact]
    public void EveryLaterFeatureIsExplainedWhenItOpens()
    {
        // The question for a rating counts as accepted, so it stays out of the way of the lessons.
        m_App.Preferences.Set(PopupRateUsHandler.ACCEPTED_KEY, 1);
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_MenusTutorialFlags) = (4, -1);
            // The gallery visit further down needs a finished jewel to put on show.
            FinishRing(player);
        });
        // The calls build on each other. Without a level, Teach keeps the last one, so lessons 18,
        // 19, 22 and 28 run at level 40, which was set for lesson 17; lesson 6 then goes back to
        // 21.
        Teach(8, () => Menus.ShowPlayLevelPopup());
        Teach(3, () => Menus.ShowPlayLevelPopup(), level: 6);
        Teach(4, Arrive, level: 7);
        VisitGallery();
        // Has to be scripted before lesson 5, in which the player gives Corvin a like.
        m_Server.On("PUT players/friend_1/social-points", LikeOfCorvin);
        Teach(5, Arrive, level: 8);
        Menus.CloseViewer();
        // Its levels are fetched long before a player comes there.
        m_App.Run(GameUtils.DataManager.GetLevel(25, _ => { }), m_Errors);
        Teach(7, () => Menus.ShowPlayLevelPopup(), level: 25);
        Player.m_Streak = 2;
        Teach(17, Arrive, level: 40);
        Teach(18, PopupViewProfileHandler.OpenOwnInPlace);
        Teach(19, () => PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.SOCIAL_POINTS));
        Teach(22, () => Popups.PushPopup(PopupManager.PopupType.DAILY_QUESTS_POPUP));
        Player.m_RealCollectionValue = Player.m_RealMaxCollectionValue = 2600;
        Teach(28, Arrive);
        Teach(6, Arrive, level: 21);
        Teach(23, () => Open(MenuSection.COLLECTION, "Exclusive"));
        // The server must know the team before the player belongs to it, because opening the
        // section asks for it.
        new ScriptedTeam(m_Server, "team", "ada", "bo").Serve();
        Player.m_CurrentTeamId = "team";
        Teach(21, () => Menus.SetSection(MenuSection.CLUBS));
    }

    [Fact]
    public void TheLessonAboutPresentsWaitsForMoreLevelsAfterTheLastOne()
    {
        // A streak of 2 brings lesson 17 at level 40 in another test, so here it is the level of
        // 1000 that holds it back.
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags, player.m_Streak) = (1000, -1, 2));
        Player.SetMenusTutorialFlag(17, false);
        Arrive();
        // Gives a lesson time to begin by mistake; without it, the next check would prove nothing.
        Host.Advance(2);
        Assert.False(Tutorials.InProgress);
    }

    [Fact]
    public void MissedLessonsAboutGalleriesAndTeamsAreShownLater()
    {
        m_App.Preferences.Set(PopupRateUsHandler.ACCEPTED_KEY, 1);
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (9, -1));
        // Lesson 14 is that of the first gallery visit, so with its flag cleared this player
        // hasn't been there yet.
        Player.SetMenusTutorialFlag(14, false);
        Teach(4, Arrive);
        Teach(6, Arrive, level: 23);

        // Players who have already used these features don't get the lessons.
        Player.SetMenusTutorialFlag(14, true);
        Player.m_CurrentTeamId = "team";
        // Both flags are cleared and still nothing is due: the visited gallery settles lesson 4,
        // the team lesson 6.
        foreach (var lesson in new[] { 4, 6 }) Player.SetMenusTutorialFlag(lesson, false);
        Assert.False(GameUtils.IsMenusTutorialDue());
    }

    /// <summary>The player closes the window between the choice of an entrance and that of a jewel.</summary>
    [Fact]
    public void TheLessonOfTheFirstGalleryVisitContinuesAfterARestart()
    {
        foreach (var request in new[] { "PUT players/self/gallery-entrance", "PUT players/self/recover" }) m_Server.On(request, Answer.Ok());
        Start(entrance: null);
        Menus.SetSection(MenuSection.GALLERY);
        m_Pupil.Look();
        Host.Tap(Host.Root.GetComponentsInChildren<GalleryCreatorButtonHandler>().First(offer => offer.IsActive));
        Host.Tap("Open");
        // Each Start builds a new player, so the chosen entrance has to be carried over by hand.
        var (entrance, isDone) = (Player.m_AvatarVisuals.m_GalleryId, Player.GetMenusTutorialFlag(14));
        // This is the state in between that matters: the entrance is chosen, but the lesson
        // doesn't count as done.
        Assert.Equal((true, false), (entrance != null, isDone));

        m_App.Restart(TimeSpan.FromMinutes(1));
        Start(entrance);
        Menus.SetSection(MenuSection.GALLERY);
        m_Pupil.Follow("menus-14-again");
        m_Pupil.AssertFree();
        Assert.True(Player.GetMenusTutorialFlag(14));
        // A single jewel can't be put in order.
        Assert.False(Player.GetMenusTutorialFlag(16));

        // Serves both starts, which differ only in the entrance. The save time of 1 replaces the 0
        // of CreatePlayer, which stands for a player who was never saved.
        void Start(string? entrance) => m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_MenusTutorialFlags, player.m_AvatarVisuals.m_GalleryId, player.m_SaveTimeTicks) = (7, -1, entrance, 1);
            foreach (var lesson in new[] { 14, 16 }) player.SetMenusTutorialFlag(lesson, false);
            FinishRing(player);
        });
    }

    [Fact]
    public void WaitingRewardsOpenAfterTheLesson()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (30, -1));
        Player.m_RealCollectionValue = Player.m_RealMaxCollectionValue = 2600;
        Player.SetMenusTutorialFlag(28, false);
        // The present is waiting before the player arrives, so both it and the lesson are due at
        // once and their order is tested.
        m_App.Managers.m_EventManager.AddPendingUpdateReward("gift", LocalizedTexts.WelcomeBackTitle, "",
            [new() { m_ItemType = Global.ITEM_TYPE.CURRENCY, m_ItemId = (int)Global.CURRENCY_TYPE.SOFT, m_Amount = 70 }],
            RewardUpdateSource.CLAIMED_REWARD, sourceId: null);
        Arrive();
        m_App.WaitFor(() => Tutorials.InProgress);
        Host.Advance(1);
        // As if new events arrived.
        Menus.RepeatHomeSequence();
        Host.Advance(1);
        // Repeating the home sequence must not put the present on top of the running lesson.
        Assert.False(Popups.HasAnyPopup());
        m_Pupil.Follow("menus-28-gift");
        Host.Advance(1);
        // The popup to which the lesson led is still open, so the present goes on waiting. It
        // comes once that popup is closed.
        Assert.False(Host.Shows(LocalizedTexts.WelcomeBackTitle));
        Popups.PopPopup();
        Host.Advance(3);
        Assert.True(Host.Shows(LocalizedTexts.WelcomeBackTitle));
    }

    [Fact]
    public void ALessonAboutHomeWaitsUntilThePlayerReturnsFromAnotherSection()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (30, -1));
        Player.m_RealCollectionValue = Player.m_RealMaxCollectionValue = 2600;
        Player.SetMenusTutorialFlag(28, false);
        // The player is elsewhere when the home sequence runs, so the lesson is due but its place
        // isn't on the screen.
        Menus.SetSection(MenuSection.COLLECTION);
        Menus.RepeatHomeSequence();
        Host.Advance(2);
        Assert.False(Tutorials.InProgress);
        // Coming back must be enough to begin the lesson; the sequence isn't started a second time
        // by the test.
        Menus.SetSection(MenuSection.HOME);
        m_Pupil.Follow("menus-28-return");
    }

    [Fact]
    public void ALessonAboutHomeDoesNotBeginWhileTheBenchOpens()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags, player.m_RealHardCurrency) = (30, -1, 1));
        Player.m_RealCollectionValue = Player.m_RealMaxCollectionValue = 2600;
        Player.SetMenusTutorialFlag(28, false);
        // No frame runs between this click and the repeated sequence, so the sequence finds the
        // bench asked for but not there yet.
        Menus.m_ViewerController.OnCraftButtonClicked(fromGallery: false);
        Menus.RepeatHomeSequence();
        m_App.WaitFor(() => CraftingPopup != null);
        Host.Advance(2);
        Pictures.Save(Host, "menus-28-bench");
        m_Pupil.AssertFree();
    }

    [Fact]
    public void ALessonAboutTheChatDoesNotBeginWhileThePlayerLeavesIt()
    {
        new ScriptedTeam(m_Server, "team", "ada", "bo").Serve();
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags, player.m_CurrentTeamId) = (30, -1, "team"));
        Player.SetMenusTutorialFlag(21, false);
        // Holds the team's answer back until SetResult, so that the chat's data arrives only when
        // the player has already gone home.
        var chat = m_Server.Delay("GET teams/team");
        Menus.SetSection(MenuSection.CLUBS);
        Host.Advance(1);
        Menus.SetSection(MenuSection.HOME);
        chat.SetResult();
        Host.Advance(2);
        Assert.False(Tutorials.InProgress);
        // Teach clears the flag again itself, so this shows that the lesson can still begin on a
        // normal visit, not that its flag was kept.
        Teach(21, () => Menus.SetSection(MenuSection.CLUBS));
    }

    [Fact]
    public void ALessonAboutTheChatDoesNotBeginWhileTheChatIsPaintedInAdvance()
    {
        new ScriptedTeam(m_Server, "team", "ada", "bo").Serve();
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_MenusTutorialFlags, player.m_CurrentTeamId) = (30, -1, "team");
            player.SetMenusTutorialFlag(21, false);
        });
        // Looks once a second for 15 seconds, because a single look at the end could miss a lesson
        // that came and went.
        for (var second = 0; second < 15; second++)
        {
            Host.Advance(1);
            Assert.False(Tutorials.InProgress);
        }
    }

    [Fact]
    public void OndineSpeaksForCorvinUntilHeHasIntroducedHimself()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (7, -1));
        Player.SetMenusTutorialFlag(19, false);
        // Corvin is there even if the server takes its time over the friends.
        m_Server.Delay("GET players/self/friends");
        PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.SOCIAL_POINTS);
        m_App.WaitFor(() => Tutorials.InProgress);
        m_Pupil.Look();
        // Does the first step; the text in question belongs to the second.
        m_Pupil.DoWhatIsShown();
        m_Pupil.Look();
        Pictures.Save(Host, "menus-19-stranger");
        Assert.True(Host.Shows(TextFormatter.Translate("TUTORIALS/MENUS/TID_19_1_ONDINE")));
    }

    [Fact]
    public void PlayersWhoHaveRemovedCorvinGetNoLessonAboutHim()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (24, -1));
        Player.SetMenusTutorialFlag(19, false);
        // Takes away the built-in friend who isn't the mascot, which is Corvin.
        GameUtils.ResetBuiltInFriendFlag(isMascot: false);
        PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.SOCIAL_POINTS);
        Host.Advance(2);
        // The popup itself must still open. Only the lesson on it is left out.
        Assert.True(Host.Shows(LocalizedTexts.MyPopularity));
        m_Pupil.AssertFree();
    }

    [Fact]
    public void TheLessonAboutLikesIsRepeatedIfTheLikeFails()
    {
        m_App.Preferences.Set(PopupRateUsHandler.ACCEPTED_KEY, 1);
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (8, -1));
        Player.SetMenusTutorialFlag(5, false);
        // The answers are used in turn: the first like fails with an error, and the one in the
        // repeated lesson succeeds.
        m_Server.On("PUT players/friend_1/social-points", HttpStatusCode.InternalServerError, LikeOfCorvin);
        Arrive();
        m_Pupil.Follow("menus-5-failed");
        m_Pupil.AssertFree();
        // Lesson 5 is one of those in Repeated, which are marked as seen at their end, so the
        // failed like leaves it due.
        Assert.False(Player.GetMenusTutorialFlag(5));
        Menus.CloseViewer();
        Teach(5, Arrive);
    }

    [Fact]
    public void EventsAreExplainedWhereTheyHappen()
    {
        m_App.Preferences.Set(PopupRateUsHandler.ACCEPTED_KEY, 1);
        var (contests, week) = (new ScriptedContests(m_Server), TimeSpan.FromDays(7));
        // The ids arise when the player joins, inside the callback, but are needed after it for
        // the server's answers and for Enter.
        string window = "", boats = "", strongbox = "";
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_MenusTutorialFlags, player.m_CurrentTeamId) = (40, -1, ScriptedContests.TEAM);
            foreach (var template in new[] { "pass_rain", "hoard", "tinboats" }) player.Join(template);
            window = ScriptedContests.Join(player, "window", week);
            boats = ScriptedContests.Join(player, "boats", week);
            strongbox = ScriptedContests.Join(player, "strongbox", week);
        });
        contests.ServePlayers(window, [9, 7, 5], ownPlace: 2);
        contests.ServePlayers(strongbox, [9, 7, 5], ownPlace: 2, ScriptedContests.TEAM);
        contests.ServeTeams(boats, [9, 7, 5], ownPlace: 2, [4, 3], ownPlaceInTeam: 1);
        Teach(26, Arrive);
        Teach(27, Arrive);
        Teach(20, () => Enter(window, PopupManager.PopupType.LUXURY_CHALLENGE));
        Teach(24, () => Enter(strongbox, PopupManager.PopupType.EVENT_TEAM_TREASURE));
        Teach(25, () => Enter(boats, PopupManager.PopupType.EVENT_TEAM_BATTLE));
        // The season's button leads to its pass, which introduces itself.
        Player.SetMenusTutorialFlag(12, false);
        Teach(11, Arrive);
        // The season's button has been followed in lesson 11; these taps clear what stands between
        // it and the pass's own lesson.
        m_App.WaitFor(() =>
        {
            Host.Tap(new Vector2(540, 960));
            return Tutorials.InProgress;
        });
        m_Pupil.Follow("menus-12");
        Assert.True(Player.GetMenusTutorialFlag(12));

        // Only starts the opening and returns, so that Teach can wait for the lesson while the
        // popup comes up.
        void Enter(string id, PopupManager.PopupType popup) => m_App.Managers.StartRoutine(ScriptedContests.Open(Popups, id, popup));
    }

    [Fact]
    public void LessonStepsCanWaitForATurnedJewelOrATimer()
    {
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_MenusTutorialFlags) = (4, -1);
            FinishRing(player);
        });
        // A lesson made up for this test, with one step for each kind of waiting. The first three
        // hide their text, so the speech box appearing is the sign that the timer's step has been
        // reached.
        Tutorials.LaunchCustomTutorial(new()
        {
            m_Steps =
            [
                Await(AdvanceRequirement.VIEWER_IS_OPEN),
                Await(AdvanceRequirement.ROTATE_JEWEL, HighlightedElement.JEWEL_DRAG_SURFACE),
                Await(AdvanceRequirement.STOP_ROTATING_JEWEL),
                new()
                {
                    m_AdvanceRequirement = AdvanceRequirement.TIMER,
                    m_Timer = 1,
                    m_BackgroundConfiguration = BackgroundConfiguration.WHITE,
                    m_DialogueImage = DialogueImage.NONE,
                },
            ],
        });
        Host.Advance(1);
        // Opening the viewer fulfils the first step, so the hand now belongs to the second.
        m_App.Run(Menus.OpenCollectionRoutine(Player.m_Jewels[0], MenuSection.COLLECTION));
        m_Pupil.Look();
        Pictures.Save(Host, "menus-turn");
        Assert.True(m_Pupil.Hand.IsActive);
        Host.Press(new Vector2(440, 900));
        Host.MovePointer(new Vector2(540, 900));
        // Together the two moves go 200 to the right with the pointer held down, which turns the
        // jewel and completes the second step.
        Host.MovePointer(new Vector2(640, 900));
        Host.Advance(1);
        // The pointer is still down, so the third step has to go on waiting. Only the release lets
        // the timer's step begin.
        Assert.False(m_Pupil.Speech.IsActive);
        Host.Release();
        m_App.WaitFor(() => m_Pupil.Speech.IsActive);
        Host.Advance(0.5);
        Pictures.Save(Host, "menus-timer");
        // With the half second before the picture, 1.5 seconds have passed, more than the timer's
        // 1.
        Host.Advance(1);
        m_Pupil.AssertFree();

        static MenuTutorialStep Await(AdvanceRequirement what, HighlightedElement element = HighlightedElement.NONE) =>
            new() { m_TextConfiguration = TextConfiguration.HIDE, m_AdvanceRequirement = what, m_HighlightedElement = element };
    }

    /// <summary>Some lessons belong to one level. A player who starts the next level too early would never see them.</summary>
    [Fact]
    public void ADueLessonComesBeforeTheNextLevel()
    {
        // Level 2 with one diamond is the situation in which lesson 9 begins, as in the test of
        // the first lessons.
        m_App.StartWithSave(player => (player.m_Level, player.m_RealHardCurrency, player.m_MenusTutorialFlags) = (2, 1, -1));
        Player.SetMenusTutorialFlag(9, false);
        GameUtils.PlayerLocalState.m_WonLastGame = true;
        Arrive();
        // Presses Play while the menus are still arriving and stops at whatever comes first. If it
        // is a popup, the player got past the lesson.
        m_App.WaitFor(() =>
        {
            Host.Tap(Host.Get<PlayButtonHandler>("Play"));
            return Tutorials.InProgress || Popups.HasAnyPopup();
        });
        Assert.False(Popups.HasAnyPopup());
        m_Pupil.Follow("menus-9-hurry");
        m_Pupil.AssertFree();
    }

    [Fact]
    public void AListCannotBeScrolledWhileALessonPointsAtAnEntry()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (8, -1));
        Tutorials.LaunchCustomTutorial(new()
        {
            m_Steps =
            [
                new()
                {
                    m_AdvanceRequirement = AdvanceRequirement.PLAYER_ACTION,
                    m_HighlightedElement = HighlightedElement.FRIEND_ENTRY,
                    m_BackgroundConfiguration = BackgroundConfiguration.DARK,
                    m_ShowHand = true,
                },
            ],
        });
        Menus.SetSection(MenuSection.SOCIAL);
        m_App.WaitFor(() => m_Pupil.Hand.IsActive);
        Host.Advance(1);
        // The hand points at the entry, so if the list moved, its place would change too.
        var place = m_Pupil.Hand.CanvasPosition;
        // Each of the four directions is tried alone, so that one drag can't undo the movement of
        // another.
        foreach (var way in new Vector2[] { new(-400, 0), new(400, 0), new(0, 400), new(0, -400) })
        {
            Host.Drag(place, way);
            Host.Advance(1);
            Assert.Equal((true, place), (Tutorials.InProgress, m_Pupil.Hand.CanvasPosition));
        }
        m_Pupil.DoWhatIsShown();
        Assert.False(Tutorials.InProgress);
    }

    [Fact]
    public void ALessonEndsIfItsButtonIsDisabled()
    {
        m_App.StartWithSave(player => (player.m_Level, player.m_MenusTutorialFlags) = (4, -1));
        Tutorials.LaunchCustomTutorial(new()
        {
            m_Steps =
            [
                new()
                {
                    m_AdvanceRequirement = AdvanceRequirement.PLAYER_ACTION,
                    m_HighlightedElement = HighlightedElement.TEAMS_BUTTON,
                    m_BackgroundConfiguration = BackgroundConfiguration.DARK,
                },
            ],
        });
        m_Pupil.Look();
        Host.Get<MenuNavigationButtonHandler>("Teams").State = ButtonState.DISABLED;
        m_Pupil.DoWhatIsShown();
        // The tap on the disabled button has no effect, so the lesson is still there at first. It
        // has to give up by itself in the seconds that follow.
        Assert.True(Tutorials.InProgress);
        Host.Advance(6);
        m_Pupil.AssertFree();
    }

    [Fact]
    public void ALessonPausesBehindPopupsAndEndsIfItsElementIsMissing()
    {
        m_App.BeginWithSave(player => (player.m_Level, player.m_RealHardCurrency) = (2, 1));
        m_App.WaitFor(() => Tutorials.InProgress);
        m_Pupil.Look();
        // Counts the confirmations, to show that the tap reached the popup exactly once although a
        // lesson is in progress.
        var answers = 0;
        Popups.PushPopup(PopupManager.PopupType.CONFIRMATION, onSetup: popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            "Question", "", () => answers++, null, showConfirm: true, showCancel: false, null, null,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true));
        Host.Advance(1);
        // The speech box gives way to the popup, but the lesson is only paused: after the answer
        // it is back at the same step.
        Assert.False(m_Pupil.Speech.IsActive);
        Host.Tap(LocalizedTexts.Accept);
        Host.Advance(1);
        Assert.Equal((1, true), (answers, m_Pupil.Speech.IsActive));

        // The step refers to an element that isn't on the screen.
        m_Pupil.DoWhatIsShown();
        m_Pupil.Look();
        // Hides the content of the home screen and with it the craft button at which the step
        // points.
        Menus.m_HomeScreenController.m_ContainerContent.Active = false;
        Host.Advance(6);
        m_Pupil.AssertFree();
        // A lesson that was broken off must not count as seen, or the player would never get it.
        Assert.False(Player.GetMenusTutorialFlag(9));
        Assert.Contains("TUTORIAL ABORTED: Trying to highlight the element CRAFT_BUTTON", $"{m_Errors}");
    }

    /// <summary>
    /// Starts what the menus do when their scene is shown, without waiting for it; the callers wait
    /// for what they expect from it.
    /// </summary>
    private static void Arrive() => GameMenusManager.Instance.StartRoutine(GameMenusManager.Instance.OnShowSceneMenus());

    /// <summary>As after a won level.</summary>
    private void ComeHomeWithDiamond()
    {
        Host.Advance(15);
        m_App.CloseWhatWaitsAtHome();
        // No level is played. The values change before Arrive, because the sequence it starts
        // decides by them which lesson is due.
        Player.m_Level++;
        Player.m_RealHardCurrency++;
        Arrive();
    }

    /// <summary>Lets the player do something that brings a lesson which they have not had.</summary>
    private void Teach(int lesson, Action open, int? level = null)
    {
        GoHome();
        Player.m_Level = level ?? Player.m_Level;
        // Cleared only after the way home, so that the lesson can't begin before its own action
        // brings it.
        Player.SetMenusTutorialFlag(lesson, false);
        open();
        m_App.WaitFor(() => Tutorials.InProgress);
        // Tells the two kinds apart while the lesson is running: lesson 8 is already marked as
        // seen at its beginning, but lesson 4, which is in Repeated, is not marked until its end.
        Assert.Equal(!Repeated.Contains(lesson), Player.GetMenusTutorialFlag(lesson));
        m_Pupil.Follow($"menus-{lesson}");
        m_Pupil.AssertFree();
        Assert.True(Player.GetMenusTutorialFlag(lesson), $"Lesson {lesson} was broken off. {m_Errors}");
    }

    private void GoHome()
    {
        m_App.CloseWhatWaitsAtHome();
        Menus.SetSection(MenuSection.HOME, force: true);
        Host.Advance(3);
        // Closes popups a second time, because arriving at home can bring new ones.
        m_App.CloseWhatWaitsAtHome();
    }

    private void VisitGallery()
    {
        GoHome();
        m_Server.On("PUT players/self/gallery-entrance", Answer.Ok());
        // Teach doesn't fit here: the player has to choose an entrance in the middle of the
        // lesson, so the test does that by hand and the Pupil follows the rest.
        Player.SetMenusTutorialFlag(14, false);
        Menus.SetSection(MenuSection.GALLERY);
        m_Pupil.Look();
        Pictures.Save(Host, "menus-14-entrance");
        Host.Tap(Host.Root.GetComponentsInChildren<GalleryCreatorButtonHandler>().First(offer => offer.IsActive));
        Host.Tap("Open");
        m_Pupil.Follow("menus-14");
        m_Pupil.AssertFree();
        // The favourites are taken from the local state if it has any and otherwise from the
        // player's document. The lesson must have put exactly one jewel there.
        Assert.Single(GameUtils.PlayerLocalState.m_FavouriteJewels ?? Player.m_FavouriteJewels);
        GoHome();
        // Lesson 16 is about the order of jewels, so a second one has to be on show before it can
        // begin.
        GiveExclusiveJewel();
        Player.m_FavouriteJewels.Add(Player.m_Jewels[^1].GetAssetId());
        Teach(16, () => Menus.SetSection(MenuSection.GALLERY));
        Teach(15, () => Open(MenuSection.GALLERY, "Change"));
    }

    private void Open(MenuSection section, string button)
    {
        Menus.SetSection(section);
        // Lets the section finish opening, so that the button is there to be tapped.
        Host.Advance(2);
        Host.Tap(button);
    }

    /// <summary>
    /// The three steps and the date together make the first jewel a finished one.
    /// </summary>
    private static void FinishRing(PlayerData player) =>
        (player.m_Jewels[0].steps, player.m_Jewels[0].completionDate) = ([0, 1, 2], GameClock.UtcNow);

    private static void GiveExclusiveJewel()
    {
        var jewel = GameUtils.DataManager.GetExclusiveSets().First().m_JewelDataDefs[0].m_JewelDef;
        // Takes over each step of the definition, however many there are, so that the jewel is
        // complete. It is added at the end, where VisitGallery finds it with [^1].
        Player.m_Jewels.Add(new() { defId = jewel.m_Id, steps = [.. jewel.m_StepDefs.Select(step => step.m_Id)], completionDate = GameClock.UtcNow });
    }
}
