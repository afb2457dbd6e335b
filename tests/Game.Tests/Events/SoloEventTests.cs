/*
 * Checks that popups for season passes and solo events follow the player's data through claims,
 * purchases, expiry and reopening. Join writes an event straight into that data, Open shows its
 * popup, and a test then changes points or claimed steps between one visit and the next. StepsOf
 * and Shown read the elements of the current popup, so they need one to be open. xUnit creates the
 * class anew for each test, which gives each its own bench.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Game.Tests.Jewels;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using CardType = Starveil.Events.CardsMinigameData.CardType;
using PopupType = Starveil.Ui.PopupManager.PopupType;
using State = Starveil.Events.BattlepassRewardHandler.RewardClaimState;

namespace Starveil.Game.Tests.Events;

/// <summary>The popups of events for a single player must show the state in the player's document whenever they are opened.</summary>
public sealed class SoloEventTests : IDisposable
{
    private readonly Bench m_Bench = new(diamonds: 0);
    private readonly ErrorLog m_Errors = new();

    private HeadlessHost Host => m_Bench.Host;
    private PopupManager Popups => m_Bench.Managers.m_PopupManager;
    private static PlayerData Player => GameUtils.PlayerData;

    public void Dispose()
    {
        // The reverse of the order of creation: the error log ends before the bench that it
        // watches is taken down.
        m_Errors.Dispose();
        m_Bench.Dispose();
    }

    [Fact]
    public void TheSeasonPassShowsTheSavedStateOfEveryStep()
    {
        var id = Player.Join("pass_rain", points: 3);
        var pass = Player.m_SubscribedBattlepass[id];
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        Host.Advance(4);
        // The first visit to the pass greets the player, and the greeting has to be tapped away;
        // later visits in this test go straight to the steps.
        Host.Tap("Welcome");
        Host.Advance(1);
        // The first step needs no points and the next two need 5 each, so 3 points open only the
        // first and leave 3/5 towards the second.
        CheckSteps(State.CLAIMEABLE, State.LOCKED, State.LOCKED);
        Assert.True(Host.Shows("3/5"));
        Close();

        // The player has reached two more steps, which are shown one after the other.
        pass.m_State.m_CurrentPoints = 12;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        // Right after opening, the popup still shows the steps as they were at the last visit; the
        // new ones follow while time advances.
        Assert.Equal([State.CLAIMEABLE, State.LOCKED, State.LOCKED], StepsOf(isFree: true).Take(3));
        Host.Advance(3);
        CheckSteps(State.CLAIMEABLE, State.CLAIMEABLE, State.CLAIMEABLE);
        // 12 points less the 10 for the first three steps leave 2 towards the fourth.
        Assert.True(Host.Shows("2/5"));

        var coins = Player.GetCurrentSoftCurrency();
        ClaimAt(0, isFree: true);
        Assert.Equal(coins + 100, Player.GetCurrentSoftCurrency());
        CheckSteps(State.CLAIMED, State.CLAIMEABLE, State.CLAIMEABLE);
        // Without the premium pass this tap must pay nothing, even though the points suffice. It
        // brings up the offer instead, where BuyPass is found next.
        ClaimAt(1, isFree: false);
        Assert.Equal(coins + 100, Player.GetCurrentSoftCurrency());
        // Not the extra moves, which need a level.
        var rewards = Host["BuyPass"].GetComponentInParents<PassPremium>()!.GetComponentsInChildren<RewardHandler>();
        Assert.Equal(["2h", ""], rewards.Take(2).Select(reward => reward.m_TextAmount));
        Host.Tap(new Vector2(20, 960));
        Close();

        // The first premium step comes with the purchase.
        Assert.True(GameUtils.GameLogic.ProcessServerEventTracked(new PlayerData.PendingServerEvents
        {
            m_Id = 1,
            m_Event = PlayerData.SERVER_EVENTS.EVENT_PURCHASE,
            m_PurchaseDef = pass.m_Def!.m_SecondaryProgression![0].f,
            m_StringData = [id, pass.GetPurchaseDefId()],
        }));
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        Host.Advance(1);
        // The expected states of the free steps are unchanged by the purchase. That the first
        // premium step is now claimed is checked inside, against the list in the player's data.
        CheckSteps(State.CLAIMED, State.CLAIMEABLE, State.CLAIMEABLE);
        ClaimAt(1, isFree: false);
        Assert.Equal([State.CLAIMED, State.CLAIMED, State.CLAIMEABLE, State.LOCKED], StepsOf(isFree: false).Take(4));
        Close();

        // The player is replaced by the saved document, so the steps below are right only if the
        // claims and the purchase were saved.
        GameUtils.GameLogic.SetPlayerData(m_Bench.Saved, playerDataPath: null, OnSave: null, saveLocal: false);
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        CheckSteps(State.CLAIMED, State.CLAIMEABLE, State.CLAIMEABLE);

        // Compares the free steps with the given states, then every step of both tracks with what
        // the player's data implies.
        void CheckSteps(params State[] first)
        {
            // The state is read from the current player at each call, because the variable "pass"
            // still refers to the event from before the saved document was loaded. Only its
            // definition is used below.
            var (state, needed) = (Player.m_SubscribedBattlepass[id].m_State, 0);
            Assert.Equal(first, StepsOf(isFree: true).Take(first.Length));
            foreach (var (step, (_, keys)) in pass.m_Def!.m_MainProgression!.Select(pair => (pair.f, pair.s)).Index())
            {
                // A step's own number of keys is added to those of all steps before it: 0, 5 and 5
                // become 0, 5 and 10, so 12 points reach the third step.
                needed += keys;
                Assert.Equal(Expected(state.m_ClaimedStepsMain, true), StepsOf(isFree: true)[step]);
                Assert.Equal(Expected(state.m_ClaimedStepsSecondary, state.m_IsPremium), StepsOf(isFree: false)[step]);

                // A claimed step stays claimed whatever the points are. Otherwise both an open
                // track and enough points are needed, so premium steps without the purchase are
                // locked at any score.
                State Expected(List<int> claimed, bool isOpen) =>
                    claimed.Contains(step) ? State.CLAIMED : isOpen && state.m_CurrentPoints >= needed ? State.CLAIMEABLE : State.LOCKED;
            }
        }
    }

    [Fact]
    public void TheSeasonPassOpensAgainAfterItsJewelIsCelebrated()
    {
        // Enough points to claim the step at index 20, whose premium reward completes a jewel.
        var id = Player.Join("pass_rain", points: 135);
        Player.m_SubscribedBattlepass[id].m_State.m_IsPremium = true;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        Host.Advance(1);
        ClaimAt(20, isFree: false);
        Host.RunUntil(() => m_Bench.OpenPopup == PopupType.JEWEL_COMPLETED);
        Host.Advance(3);
        Pictures.Save(Host, "pass-jewel");
        Assert.Equal(29, m_Bench.Viewer.m_JewelViewManager.GetJewelData()!.defId);
        // The jewel must also be marked as new in the collection, not only be celebrated.
        Assert.True(MenusScreenManager.Instance.m_SetsController.m_JewelNotificationsHandler.JewelHasPendingNotification(101, 29));

        // The hint awaited below is part of a tutorial, so tutorials have to be on before the
        // celebration is left.
        GameUtils.AreTutorialsSkipped = false;
        Host.Tap(new Vector2(540, 400));
        Host.RunUntil(() => Host.Shows("Look at it in the light first. Then put it on."));
        Assert.Equal(PopupType.BATTLE_PASS, m_Bench.OpenPopup);
        Pictures.Save(Host, "pass-after-jewel");
        Assert.Equal(State.CLAIMED, StepsOf(isFree: false)[20]);
        // The celebrated jewel must be gone from the viewer once the pass is back.
        Assert.Equal(0, m_Bench.Viewer.m_JewelViewManager.GetJewelData()!.defId);
        Assert.False(GameUtils.IsInputDisabled());
    }

    [Fact]
    public void APassThatCouldNotBeBoughtStaysOnOffer()
    {
        // For an event that the player doesn't have, the offer must not stay open.
        Offer("unknown");
        Host.Advance(1);
        Assert.Null(m_Bench.OpenPopup);

        Offer(Player.Join("pass_ember"));
        Host.Advance(1);
        Host.Tap("BuyPass");
        Host.Advance(1);
        Assert.Equal(PopupType.CONFIRMATION, m_Bench.OpenPopup);
        Close();
        Host.Advance(1);
        // Closing the message must uncover the offer again, with its button enabled and input
        // working, so that the player can try once more.
        Assert.Equal(PopupType.BATTLEPASS_ACTIVATION, m_Bench.OpenPopup);
        Assert.Equal((ButtonState.ENABLED, false), (Host.Get<Button>("BuyPass").State, GameUtils.IsInputDisabled()));
        Close();

        // Some servers sell nothing for money.
        GameUtils.DataManager.SetAvailablePurchases([]);
        // The id that Join returned above: the template, a hyphen and the default number 1.
        Open(PopupType.BATTLE_PASS, "pass_ember-1", EVENT_TYPE.BATTLEPASS);
        Assert.False(Host.Shows("ActivatePass"));

        void Offer(string id) => m_Bench.Managers.StartRoutine(Popups.Show(PopupType.BATTLEPASS_ACTIVATION,
            popup => popup.GetComponent<PopupBattlePassActivationHandler>()!.Setup(id, "test", onActivated: null)));
    }

    [Fact]
    public void ATaskEventShowsTheProgressSinceThePlayersLastVisit()
    {
        var id = Player.Join("moths", points: 2);
        var state = Player.m_SubscribedGenericEvents[id].m_State;
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, id, EVENT_TYPE.SOLO_PROGRESSION);
        Assert.True(Host.Shows("Task 1/5") && Host.Shows("2/6"));
        Close();

        (state.m_CurrentPoints, state.m_LastClaimedSlot) = (20, 2);
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, id, EVENT_TYPE.SOLO_PROGRESSION);
        // The popup begins with the 2/6 of the last visit although the data has moved on, and only
        // then counts up.
        Assert.True(Host.Shows("Task 1/5") && Host.Shows("2/6"));
        Host.RunUntil(() => Host.Shows("Task 2/5"));
        // The first two tasks take 6 and 10 points, so 4 of the 20 are left for the third, which
        // needs 14.
        Host.RunUntil(() => Host.Shows("4/14"));
        Close();

        // The next event of the same kind has its own progress.
        var next = Player.Join("moths", points: 1, number: 9);
        // The number 9 gives this event an id of its own, so its popup must not begin with the
        // progress shown for the first one.
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, next, EVENT_TYPE.SOLO_PROGRESSION);
        Assert.True(Host.Shows("Task 1/5") && Host.Shows("1/6"));
        Close();

        (state.m_CurrentPoints, state.m_LastClaimedSlot) = (100, 5);
        // All five steps count as claimed, so there is no next task to show.
        Open(PopupType.EVENT_CATCHING_BUTTERFLIES, id, EVENT_TYPE.SOLO_PROGRESSION);
        Assert.True(Host.Shows("All tasks done"));
    }

    [Fact]
    public void EventStepsAreShownAsClaimedClaimableOrLocked()
    {
        var id = Player.Join("hoard", points: 115);
        var state = Player.m_SubscribedGenericEvents[id].m_State;
        // This counts claimed steps: with 1 only the first is claimed, and the second, already
        // reached, can be.
        state.m_LastClaimedSlot = 1;
        Open(PopupType.GENERIC_BREAK_EVENT_POPUP, id, EVENT_TYPE.SOLO_PROGRESSION);
        Assert.Equal([(1, "Claimed"), (1, "Claimeable"), (0, "Locked")], Steps().Take(3));
        Close();

        state.m_LastClaimedSlot = 2;
        state.m_CurrentPoints = 165;
        Open(PopupType.GENERIC_BREAK_EVENT_POPUP, id, EVENT_TYPE.SOLO_PROGRESSION);
        // The first two steps take 115 points together, which is why the third was empty before.
        // The 50 points since then fill half of the 100 that it needs.
        Assert.Equal([(1, "Claimed"), (1, "Claimed"), (0.5f, "Locked")], Steps().Take(3));

        // A slot's state is the name of its active sign. First throws if a slot shows none of the
        // three, so such a slot fails the test.
        IEnumerable<(float Fill, string State)> Steps() =>
            from step in Shown<GenericBreakSlotHandler>()
            let parts = step.GetComponentsInChildren<Element>().FindAll(part => part.IsActive)
            let sign = new[] { "Claimed", "Claimeable", "Locked" }.First(name => parts.Exists(part => part.Name == name))
            select (step.GetComponentInChildren<ProgressBar>()!.Value, sign);
    }

    /// <summary>
    /// The cards are counted by type, so their order doesn't matter. Three different ones give 100.
    /// The type counts as well as the number: two rubies and a sapphire give 195, more than the 180
    /// for three emeralds.
    /// </summary>
    [Theory]
    [InlineData(100, CardType.GREEN_EMERALD, CardType.BLUE_SAPPHIRE, CardType.RED_RUBY)]
    [InlineData(195, CardType.RED_RUBY, CardType.BLUE_SAPPHIRE, CardType.RED_RUBY)]
    [InlineData(180, CardType.GREEN_EMERALD, CardType.GREEN_EMERALD, CardType.GREEN_EMERALD)]
    public void EqualCardsRaiseThePrize(int prize, params CardType[] picked) =>
        Assert.Equal(prize, GameUtils.DataManager.GetCardsMinigameData()!.GetPrize(picked.CountBy(card => card).ToDictionary()));

    [Theory]
    [InlineData(PopupType.BATTLE_PASS, "pass_sun", "The season is over")]
    [InlineData(PopupType.EVENT_SHORT_FUSS, "fuse", "This event is over")]
    [InlineData(PopupType.GENERIC_BREAK_EVENT_POPUP, "glints", "This event is over")]
    public void AnEventPopupClosesWhenItsEventEnds(PopupType popup, string template, string message)
    {
        var type = popup == PopupType.BATTLE_PASS ? EVENT_TYPE.BATTLEPASS : EVENT_TYPE.SOLO_PROGRESSION;
        Open(popup, "unknown", type);
        Host.Advance(1);
        Assert.Null(m_Bench.OpenPopup);

        // Join takes days, so the four seconds are converted. That is long enough to see the popup
        // open first and then close by itself.
        var id = Player.Join(template, points: 1, days: TimeSpan.FromSeconds(4).TotalDays);
        Open(popup, id, type);
        Host.Advance(1);
        Assert.Equal(popup, m_Bench.OpenPopup);
        Host.RunUntil(() => m_Bench.OpenPopup == null);
        Host.Advance(0.4);
        Assert.True(Host.Shows(message));
    }

    /// <summary>The server may not know the pass, for example if the player comes from another one.</summary>
    [Fact]
    public void AnOpenSeasonPassCanBeTappedAfterASignInHasRemovedIt()
    {
        var id = Player.Join("pass_rain", points: 12);
        Player.m_SubscribedBattlepass[id].m_State.m_IsPremium = true;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        Host.Advance(2);
        Player.m_SubscribedBattlepass.Clear();
        // The buttons are copied to an array first, as a click may change the elements that are
        // being searched. Their handlers are called directly, without a tap on the screen.
        foreach (var button in Shown<ButtonBase>().Where(button => button.Name is "About" or "Claim").ToArray()) button.OnClick?.Invoke();
        Host.Advance(1);
        Assert.DoesNotContain(State.CLAIMED, StepsOf(isFree: true));
    }

    [Fact]
    public void TheSeasonPassFollowsAChangeOfLanguage()
    {
        var id = Player.Join("pass_rain", points: 12);
        Player.m_SubscribedBattlepass[id].m_State.m_IsPremium = true;
        // The popup is shown once in the first language, so that the second visit has to replace
        // texts that were already set.
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        Close();

        Localization.CurrentLanguage = (int)SettingsManager.GameLanguage.German;
        Open(PopupType.BATTLE_PASS, id, EVENT_TYPE.BATTLEPASS);
        // Distinct leaves one entry only if all claim buttons have the same text, and an empty
        // list fails too. The 12 points and the premium pass make sure that there are rewards to
        // claim.
        Assert.Equal(["Abholen"], Shown<Button>().Where(button => button.Name == "Claim").Select(button => button.Text).Distinct());
    }

    /// <summary>
    /// Runs just three frames and no longer, so that a test can still see what the popup shows
    /// before its animations move on.
    /// </summary>
    private void Open(PopupType popup, string id, EVENT_TYPE type)
    {
        m_Bench.Managers.StartRoutine(Popups.Show(popup, shown => shown.GetComponent<EventPopupBase>()!.Initialize(id, type)));
        Host.RunFrames(3);
    }

    /// <summary>
    /// Waits for a running transition before it removes the top popup; one beneath it stays open.
    /// </summary>
    private void Close()
    {
        Host.RunUntil(() => !Popups.m_IsInTransition);
        Popups.PopPopup(skipAnimation: true);
    }

    /// <summary>
    /// Steps count from 0. The time after the tap lets the claim take effect before the test reads
    /// the result.
    /// </summary>
    private void ClaimAt(int step, bool isFree)
    {
        Host.Tap(Shown<BattlepassSlotHandler>()[step].GetComponentsInChildren<BattlepassRewardHandler>()[isFree ? 0 : 1]);
        Host.Advance(0.5);
    }

    private List<State> StepsOf(bool isFree) =>
        Shown<BattlepassSlotHandler>().ConvertAll(step => step.GetComponentsInChildren<BattlepassRewardHandler>()[isFree ? 0 : 1].m_ClaimState);

    /// <summary>
    /// Inactive elements are left out, so an index into the list counts only what is shown.
    /// </summary>
    private List<T> Shown<T>() where T : Element => Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<T>().FindAll(element => element.IsActive);
}
