/*
 * Checks the stack, the queue and the transitions of PopupManager with four stand-alone popups
 * that write each call they receive into a shared diary. Define replaces the game's popup
 * definitions, and each popup it builds gets a Diarist, kept in m_Behaviours so that tests can
 * change its answers, and a Partner that reads its answer from the Diarist. Tests push and pop,
 * let the transitions run out with Settle, and compare the diary and the popup on top. The order
 * of words in the diary is the order of calls, so a changed order fails a test.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Ui.Popups;

public sealed class PopupManagerTests : IDisposable
{
    private const PopupType A = PopupType.SETTINGS, B = PopupType.SHOP, C = PopupType.LANGUAGE, RARE = PopupType.ACCEPT_EULA;

    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    private readonly List<string> m_Diary = [];
    /// <summary>
    /// Filled when a popup is built, not when it is defined, and overwritten if the same type is
    /// built again. Look a popup up here only after it was loaded.
    /// </summary>
    private readonly Dictionary<PopupType, Diarist> m_Behaviours = [];

    public PopupManagerTests()
    {
        m_App.Host.RunFrames();
        Popups.m_PopupDefs =
        [
            Define(A, PopupMemoryMode.MENU_ONLY), Define(B, PopupMemoryMode.GAMEPLAY_ONLY), Define(C, PopupMemoryMode.PERSISTENT),
            Define(RARE, PopupMemoryMode.ON_DEMAND),
        ];
        GoTo(SceneType.MENUS);
        m_App.Managers.m_InputManager.EnableInput();
    }

    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private string Diary => string.Join(' ', m_Diary);

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void APopupIsSetUpBeforeTheCallersCallbackAndOpensAfterwards()
    {
        Assert.NotNull(Popups.PushPopup(A, onSetup: _ => m_Diary.Add("opener")));
        Assert.Equal("SETTINGS:setup opener", Diary);
        // A push during a transition is refused: it returns null and its callback is not called.
        Assert.Null(Popups.PushPopup(B, onSetup: _ => Assert.Fail("Another one is coming.")));
        Settle();
        Assert.Equal("SETTINGS:setup opener SETTINGS:open", Diary);

        // Opening the popup again only calls the callback of its opener.
        Popups.PushPopup(A, onSetup: _ => m_Diary.Add("again"));
        Assert.Equal("SETTINGS:setup opener SETTINGS:open again", Diary);
    }

    [Fact]
    public void AReplacementOpensAfterThePreviousPopupHasClosed()
    {
        Push(C, A);
        m_Diary.Clear();
        // The callback of the replacement runs at once, while the old popup is still closing, and
        // so before the replacement's own setup. With a plain push it runs after the setup.
        Assert.NotNull(Popups.PopAndPushPopup(B, onSetup: _ => m_Diary.Add("opener")));
        Settle();
        Assert.Equal("SETTINGS:ask opener SETTINGS:closed SHOP:setup SHOP:open", Diary);
        Pop();
        Assert.Equal(C, Current);
        // C is on top already and can't replace itself.
        Assert.Null(Popups.PopAndPushPopup(C));
    }

    [Fact]
    public void PushingACoveredPopupBringsItToTheFrontUnchanged()
    {
        Push(A, B, C);
        m_Diary.Clear();
        // The stack goes from A, B, C to B, C, A without a transition or any call to the popups.
        Popups.PushPopup(A);
        Assert.Equal((A, false, ""), (Current, Popups.m_IsInTransition, Diary));
        Pop();
        Assert.Equal(C, Current);
        // B already lies below C, so closing C uncovers it and it is not set up a second time. One
        // more pop then empties the stack.
        Popups.PopAndPushPopup(B);
        Settle();
        Assert.Equal((B, "SETTINGS:ask SETTINGS:closed LANGUAGE:ask LANGUAGE:closed"), (Current, Diary));
        Pop();
        Assert.False(Popups.HasAnyPopup());
    }

    [Fact]
    public void QueuedPopupsWaitForAnEmptyStack()
    {
        Push(A, B);
        Popups.EnqueuePopup(C);
        Pop();
        Assert.Equal(A, Current);
        m_Diary.Clear();
        Pop();
        Assert.Equal((C, "SETTINGS:ask SETTINGS:closed LANGUAGE:setup LANGUAGE:open"), (Current, Diary));
    }

    [Fact]
    public void ClosingACoveredPopupTakesEffectWhenItIsUncovered()
    {
        Push(C, A, B);
        // A lies under B, so the request is only remembered. When B closes, A goes with it, and C
        // is next.
        Popups.PopPopup(m_Behaviours[A].m_PopupHandler);
        Assert.Equal(B, Current);
        Pop();
        Assert.Equal(C, Current);
    }

    /// <summary>Answers of the server arrive at any time, while players can tap again.</summary>
    [Theory]
    [InlineData("opening")]
    [InlineData("uncovered")]
    [InlineData("replacing")]
    public void APopupThatIsAskedToCloseDuringATransitionClosesAfterwards(string transition)
    {
        // Each transition is tried twice: a tap beside the popup during it is ignored and A stays,
        // while a request to close A is kept and carried out at the end.
        foreach (var isAsked in new[] { false, true })
        {
            if (transition == "uncovered") Push(A, B);
            else if (transition == "replacing") Push(B);
            if (transition == "uncovered") Popups.PopPopup();
            else if (transition == "replacing") Popups.PopAndPushPopup(A);
            else Popups.PushPopup(A);
            m_App.Host.RunFrames();
            if (isAsked) Popups.PopPopup(Popups.GetPopupFromType(A));
            else m_App.Host.Tap(new Vector2(20, 20));
            Settle();
            Assert.Equal(isAsked ? null : A, Current);
            Popups.PopAllPopups();
        }
    }

    [Fact]
    public void APopupClosesIfAnyOfItsBehavioursAgrees()
    {
        Push(A);
        m_Behaviours[A].Agrees = false;
        Pop();
        Assert.Equal(A, Current);
        Assert.Null(Popups.PopAndPushPopup(B));

        // The Diarist still refuses, but one behaviour that agrees is enough.
        m_Behaviours[A].PartnerAgrees = true;
        m_Diary.Clear();
        Pop();
        Assert.Equal((null, "SETTINGS:ask SETTINGS:closed"), (Popups.GetCurrentPopup(), Diary));
    }

    [Fact]
    public void PopupsWithoutAnimationOpenAndCloseImmediately()
    {
        // No frame runs between these calls, so the whole diary is written synchronously. Without
        // animation the popup is open before the callback of its opener is called, and the queued
        // popup follows without animation too.
        Popups.PushPopup(A, skipAnimation: true, _ => m_Diary.Add("opener"));
        Popups.EnqueuePopup(B);
        Popups.PopPopup(skipAnimation: true);
        Assert.Equal("SETTINGS:setup SETTINGS:open opener SETTINGS:ask SETTINGS:closed SHOP:setup SHOP:open", Diary);
        Assert.False(Popups.m_IsInTransition);
    }

    [Theory]
    [InlineData("scene")]
    [InlineData("all")]
    [InlineData("setup")]
    public void AnInterruptedTransitionDoesNotBlockLaterPopups(string interruption)
    {
        // Makes sure that A is built, because its entry in m_Behaviours is used below before A is
        // pushed.
        Assert.NotNull(Popups.GetPopupFromType(A));
        foreach (var isClosing in new[] { false, true })
        {
            Push(C);
            // The queued popup must be dropped with the rest, or it would open as soon as the
            // stack is empty.
            Popups.EnqueuePopup(B);
            if (isClosing) Popups.PopPopup();
            else if (interruption == "setup") m_Behaviours[A].DuringSetup = Popups.PopAllPopups;
            if (!isClosing) Popups.PushPopup(A);
            m_App.Host.RunFrames(3);
            if (interruption == "scene") GoTo(SceneType.MENUS);
            else Popups.PopAllPopups();
            Assert.Equal((false, false), (Popups.HasAnyPopup(), Popups.m_IsInTransition));
            m_Behaviours[A].DuringSetup = null;

            // The popup that was interrupted doesn't come back, either.
            m_App.Host.Advance(1);
            Push(A);
            Assert.Equal(A, Current);
            // A fade that was cut short must not leave the popup invisible or deaf to taps when it
            // opens again.
            Assert.True(m_Behaviours[A].m_PopupHandler.m_CanvasGroup is { Interactable: true, IsVisible: true });
            Pop();
        }
    }

    [Fact]
    public void AllPopupsCloseEvenIfTheyRefuseOrReopen()
    {
        Push(A, B);
        m_Behaviours[A].Agrees = false;
        // B opens itself again while everything is being closed, and A refuses to close. Neither
        // may keep the stack from getting empty.
        m_Behaviours[B].AfterClose = () => Popups.PushPopup(B);
        Popups.PopAllPopups();
        Assert.Equal((false, false), (Popups.HasAnyPopup(), Popups.m_IsInTransition));
    }

    [Fact]
    public void APopupOpenedByAClosingPopupComesBeforeQueuedOnes()
    {
        Push(A);
        Popups.EnqueuePopup(C);
        // The push happens while A closes, with C already waiting, and B must still come first.
        m_Behaviours[A].AfterClose = () => Popups.PushPopup(B);
        Pop();
        Assert.Equal(B, Current);
        m_Diary.Clear();
        Pop();
        Assert.Equal((C, "SHOP:ask SHOP:closed LANGUAGE:setup LANGUAGE:open"), (Current, Diary));
    }

    [Fact]
    public void RoutinesShowTheirPopupsInTurnAndWaitUntilTheyClose()
    {
        foreach (var name in new[] { "first", "second" }) m_App.Managers.StartRoutine(Ask(name));
        m_App.Host.Advance(1);
        Assert.Equal("ACCEPT_EULA:setup first ACCEPT_EULA:open", Diary);
        m_Diary.Clear();
        Pop();
        // Only the start and the end are compared exactly, since the first routine may notice the
        // closing at any point between them.
        Assert.StartsWith("ACCEPT_EULA:ask ACCEPT_EULA:closed", Diary, StringComparison.Ordinal);
        Assert.EndsWith("ACCEPT_EULA:setup second ACCEPT_EULA:open", Diary, StringComparison.Ordinal);
        Assert.Contains("first gone", Diary, StringComparison.Ordinal);

        // A change of scene closes the popup, and the caller stops waiting.
        GoTo(SceneType.MENUS);
        Settle();
        Assert.EndsWith("second gone", Diary, StringComparison.Ordinal);

        IEnumerator Ask(string name)
        {
            yield return Popups.Show(RARE, _ => m_Diary.Add(name));
            m_Diary.Add($"{name} gone");
        }
    }

    [Fact]
    public void PopupsAreLoadedWhereTheyAreNeeded()
    {
        m_App.Managers.StartRoutine(Popups.LoadOnDemandPopup(RARE));
        // B is found in the menus although it is GAMEPLAY_ONLY, whereas A and RARE are gone once
        // the gameplay scene starts.
        Assert.Equal([A, B, C, RARE], Loaded());
        GoTo(SceneType.GAMEPLAY);
        Assert.Equal([B, C], Loaded());
        GoTo(SceneType.PERSISTENT);
        Assert.Equal([C], Loaded());

        m_App.Managers.StartRoutine(Popups.LoadOnDemandPopup(PopupType.DIAMONDS, () => Assert.Fail("There is no such popup.")));
        Assert.Equal(1, m_Errors.Count("[PopupManager] Trying to load an on-demand popup that is not defined in the popup manager (DIAMONDS)"));

        PopupType[] Loaded() => [.. new[] { A, B, C, RARE }.Where(type => Popups.GetPopupFromType(type) != null)];
    }

    [Fact]
    public void ATapOutsideAPopupClosesItOnlyIfItIsClosable()
    {
        Push(A);
        var popup = m_Behaviours[A].m_PopupHandler;
        popup.SetClosable(false);
        m_App.Host.Tap(new Vector2(20, 20));
        Settle();
        Assert.Equal(A, Current);
        popup.SetClosable(true);
        m_App.Host.Tap(new Vector2(20, 20));
        Settle();
        Assert.Null(Popups.GetCurrentPopup());
        // Nothing may be left that catches taps beside the closed popup.
        Assert.Null(m_App.Host.World.Input.At(new Vector2(20, 20)));
    }

    /// <summary>
    /// Relies on the owner of a popup being named after its PopupType; any other name makes
    /// Enum.Parse throw.
    /// </summary>
    private PopupType? Current => Popups.GetCurrentPopup() is { } popup ? Enum.Parse<PopupType>(popup.Owner.Name) : null;

    private PopupDef Define(PopupType type, PopupMemoryMode memory) => new(type, new(() =>
    {
        var behaviour = m_Behaviours[type] = new Diarist(type, m_Diary);
        return PopupHandler.Make(behaviour, new Partner(behaviour));
    }), memory);

    private void GoTo(SceneType scene) => Popups.OnSceneChanged(scene);

    /// <summary>
    /// Settles after each push, because the next one would be refused during the transition.
    /// </summary>
    private void Push(params PopupType[] popups)
    {
        foreach (var popup in popups)
        {
            Assert.NotNull(Popups.PushPopup(popup));
            Settle();
        }
    }

    private void Pop()
    {
        Popups.PopPopup();
        Settle();
    }

    /// <summary>
    /// The first frames let a requested transition begin. The second round is for one that follows
    /// from it, such as a queued popup opening after the last one closed.
    /// </summary>
    private void Settle()
    {
        m_App.Host.RunFrames(2);
        m_App.Host.RunUntil(() => !Popups.m_IsInTransition);
        m_App.Host.RunFrames(2);
        m_App.Host.RunUntil(() => !Popups.m_IsInTransition);
    }

    /// <summary>Writes down what it is told.</summary>
    private sealed class Diarist(PopupType type, List<string> diary) : CustomPopupBehaviour
    {
        /// <summary>
        /// By default the Diarist agrees to close and its Partner does not, so a test can make the
        /// popup refuse by changing Agrees alone.
        /// </summary>
        public bool Agrees = true, PartnerAgrees;
        public Action? DuringSetup, AfterClose;

        protected internal override Element Layout(PopupHandler popup) => new PopupPaper { Title = type.ToString() };

        protected internal override void Setup()
        {
            diary.Add($"{type}:setup");
            DuringSetup?.Invoke();
        }

        protected internal override bool OnClose()
        {
            diary.Add($"{type}:ask");
            return Agrees;
        }

        protected internal override void OnAfterOpen() => diary.Add($"{type}:open");

        protected internal override void OnAfterClose()
        {
            diary.Add($"{type}:closed");
            AfterClose?.Invoke();
        }
    }

    /// <summary>
    /// A second behaviour on the same popup, which shows how differing answers to closing are
    /// combined.
    /// </summary>
    private sealed class Partner(Diarist diarist) : CustomPopupBehaviour
    {
        protected internal override bool OnClose() => diarist.PartnerAgrees;
    }
}
