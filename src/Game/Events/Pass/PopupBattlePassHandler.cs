/*
 * Drives the season pass popup. Initialize checks the pass, then fills the texts, the slots and
 * the progress in that order, and starts the introduction on a first visit. Claims, purchases and
 * clicks come back through the handlers below, which look the pass up again by its id and do not
 * keep a copy. Longer scenes are coroutines that wait for each other.
 */
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>
/// The season pass: steps that players reach with keys, each with a free reward and a premium one. Whatever has changed since the player last looked
/// is animated.
/// </summary>
[Popup(PopupType.BATTLE_PASS, PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupBattlePassHandler : EventPopupBase
{
    private static PersistentManagers Managers => PersistentManagers.Instance;

    public string m_ServerEventId { get; private set; } = "";

    /// <summary>How the pass is shown.</summary>
    public EventDataDef m_EventDataDef { get; private set; } = new();

    /// <summary>The pass in the player's document. Looked up each time, because a login replaces the document.</summary>
    public BattlePassEvent? m_EventLogicLoaded => GameUtils.PlayerData.GetBattlePassEvent(m_ServerEventId);

    /// <summary>
    /// A second call with the same id is a refresh: it animates what has changed and does not
    /// introduce the pass again.
    /// </summary>
    public override void Initialize(string serverEventId, EVENT_TYPE eventType)
    {
        // Must be read before the id is replaced. The id in turn must be set before the checks,
        // because m_EventLogicLoaded looks the pass up by it.
        var isRefresh = m_ServerEventId == serverEventId;
        m_ServerEventId = serverEventId;
        HidePanels();
        if (m_EventLogicLoaded is not { m_Def: { } definition } pass
            || GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is not { } template
            || !HasTwoTracks(definition))
        {
            // Forgets the pass, so that a later call for it counts as a new opening and not as a
            // refresh.
            m_ServerEventId = "";
            Leave();
            return;
        }
        m_EventDataDef = template;
        SetupTexts();
        m_Paper.Banner.SetTime(pass.m_State.m_EndDate, OnEventEnded);
        // SetupProgress reads the slots, so they have to exist first.
        BuildSlots();
        SetupProgress(isNews: isRefresh);
        // IsFirstVisit also records the visit, so it must not be asked on a refresh.
        if (!isRefresh && IsFirstVisit()) StartRoutine(PlayFirstTimeIntro());
    }

    /// <summary>Called when a step has been claimed.</summary>
    /// <param name="jewel">The finished jewel among the rewards; null for none.</param>
    public void HandleOnClaim(int stepIndex, bool isFree, int? jewel)
    {
        // Unequal flags mean the same track: a free claim, with isFree true, matches a line whose
        // m_Premium is false.
        var remark = m_EventDataDef.m_BattlepassDialoguesOnClaim
            .FirstOrDefault(said => said.m_Index == stepIndex && said.m_Premium != isFree)?.m_Dialogue;
        // Runs on the managers and not on this popup, which ShowClaimedJewel pops.
        Managers.StartRoutine(jewel is { } id ? ShowClaimedJewel(id, remark) : Say(remark));
    }

    /// <summary>Explains where keys come from.</summary>
    public void ShowEarnSeasonPoints()
    {
        m_ContainerEarnSeasonPoints.Setup(m_Header.Collected, m_EventDataDef.m_EventCurrencyIcon);
        m_KeysLayer.Show();
    }

    /// <summary>Offers the premium side of the pass.</summary>
    public void OnActivateClicked()
    {
        // The layer stays hidden if the offer could not be set up.
        if (m_ContainerActivate.Setup(m_ServerEventId, "popup_battlepass", OnPremiumPurchased)) m_ActivateLayer.Show();
    }

    /// <summary>Scrolls to the first free reward, for a lesson.</summary>
    public IEnumerator HandleScrollToFreeReward()
    {
        yield return Wait.Seconds(SecondsBeforeScroll);
        yield return m_ScrollRect.ScrollTo(default, SecondsOfScroll);
    }

    /// <summary>Scrolls to the season's jewel, for a lesson.</summary>
    public IEnumerator HandleScrollToPremiumJewel()
    {
        yield return Wait.Seconds(SecondsBeforeScroll);
        // An index outside the slots gives null, and then nothing scrolls.
        if (m_Slots.Shown.ElementAtOrDefault(m_EventDataDef.m_IndexHighlightedPremiumReward) is { } slot)
            yield return m_ScrollRect.CenterOn(slot, SecondsOfScroll);
    }

    /// <summary>
    /// Slots are made from the premium track but valued by progress on the free one, so both must
    /// exist and have equally many steps. The null cases come first because the third reads both
    /// counts.
    /// </summary>
    private static bool HasTwoTracks(BattlePassEvent.BattlePassDef definition)
    {
        var (free, premium) = (definition.m_MainProgression, definition.m_SecondaryProgression);
        var problem = (free, premium) switch
        {
            (null, _) => "free progression cannot be null",
            (_, null) => "premium progression cannot be null",
            _ when free.Count != premium.Count => "free and premium progression must have same size",
            _ => null,
        };
        if (problem != null) Log.Error($"Error setting up battlepass: {problem}", withStackTrace: true);
        return problem == null;
    }

    private void BuildSlots()
    {
        // Running count of premium steps that do not hold exactly one item, including the current
        // one. Steps with 1, 3, 1 and 2 items pass 0, 1, 1 and 2 to their slots.
        var bundles = 0;
        m_Slots.Fill(m_EventLogicLoaded!.m_Def!.m_SecondaryProgression!, (slot, index, premium) =>
        {
            if (premium.f.m_Items is not { Count: 1 }) bundles++;
            slot.Setup(index, bundles);
        });
    }

    private void SetupProgress(bool isNews)
    {
        var pass = m_EventLogicLoaded!;
        // The index of the last step reached, which may be below zero before the first one, and
        // the keys needed and still missing for the next.
        var (reached, needed, missing) = pass.GetMaxProgression(mainProgression: true);
        var steps = pass.m_Def!.m_MainProgression!.Count;
        var isFinished = reached == steps - 1;
        // With 10 needed and 4 missing this is 0.6. The cast keeps the division from dropping the
        // fraction.
        var fill = isFinished ? 1 : 1 - missing / (float)needed;
        // If step 2 is the last one reached, slots 0 to 2 get 1, slot 3 gets the fill and is
        // current, and later ones get 0. On a finished pass no slot is current.
        foreach (var (index, slot) in m_Slots.Shown.Index())
            slot.UpdateValue(index <= reached ? 1 : index == reached + 1 ? fill : 0, isCurrent: index == reached + 1, isNews);

        (m_ButtonActivate.Active, m_ContainerActivated.Active) =
            (!pass.m_State.m_IsPremium && PurchaseManager.MaySell(pass.GetPurchaseDefId()), pass.m_State.m_IsPremium);
        m_BonusSlot.Setup(isFinished && pass.m_State.m_IsPremium, pass, m_EventDataDef);
        if (isFinished) m_Header.ShowLoopableReward(pass);
        else m_Header.ShowNextReward(reached + 1, needed - missing, needed, isNews);
        // Brings the last reached step into view, or the first slot if none has been reached.
        m_ScrollRect.Offset = m_ScrollRect.OffsetOf(m_Slots.Shown.ElementAt(Math.Max(reached, 0)));
    }

    /// <summary>Whether to introduce the pass. This happens once on a device, unless the player already knows the pass.</summary>
    private bool IsFirstVisit()
    {
        var (state, key) = (m_EventLogicLoaded!.m_State, $"BattlePass_{m_ServerEventId}_firstTimeSeen");
        if (state.m_IsPremium || state.m_ClaimedStepsMain.Count > 0 || Managers.Preferences.GetInt(key) != 0) return false;
        // Saved before the introduction plays, so leaving early does not bring it back.
        Managers.Preferences.Set(key, 1);
        Managers.Preferences.Save();
        // The player has found the pass, so the lesson that leads here is no longer needed.
        var tutorials = GameUtils.DataManager.GetTutorialData().m_MenusTutorials;
        // The position in the list is what identifies the lesson's flag; -1 means there is no such
        // lesson.
        var tutorial = tutorials.FindIndex(tutorial => tutorial.m_Trigger == TutorialConfigMenus.TutorialTrigger.FIRST_BATTLEPASS_ACCESSIBLE);
        if (tutorial >= 0) GameUtils.GameLogic.SetMenusTutorialFlag(tutorial, true);
        return true;
    }

    private IEnumerator PlayFirstTimeIntro()
    {
        yield return m_ContainerFirstTime.Play(m_EventDataDef);
        yield return Say(m_EventDataDef.m_BattlepassFirstTimeDialogue);
        GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.FIRST_BATTLEPASS_OPENED, markDone: false);
    }

    /// <summary>
    /// Finishes at once without a remark, so callers need not check for one. Otherwise it lasts
    /// until no tutorial is in progress.
    /// </summary>
    private static IEnumerator Say(TutorialConfigMenus? remark)
    {
        if (remark == null) yield break;
        Managers.m_TutorialManager.LaunchCustomTutorial(remark);
        yield return Wait.Until(() => !Managers.m_TutorialManager.InProgress);
    }

    private void OnPremiumPurchased()
    {
        HidePanels();
        // The pass may be gone by now. The slots are kept and only get new values, without
        // animating them as news.
        if (m_EventLogicLoaded != null) SetupProgress(isNews: false);
    }

    private void OnPlayClicked()
    {
        Managers.m_PopupManager.PopAllPopups();
        MenusScreenManager.Instance.OnPlayClickedFromLockedSection();
    }

    private void OnEventEnded()
    {
        GameUtils.ShowToast(LocalizedTexts.DiamondPassEnded);
        Leave(skipAnimation: false);
    }
}
