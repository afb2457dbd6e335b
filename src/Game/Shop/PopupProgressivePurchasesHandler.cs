/*
 * Runs an offer whose steps are taken in order, with the next one in slot 0. Initialize stores the
 * event id and RefreshSlots fills the slots. A click on slot 0 leads to BuyNextStep or straight to
 * ClaimNextStep, and a completed purchase goes on to ClaimNextStep too. After a claim, GoUp moves
 * the slots down and calls RefreshSlots again. The offer is looked up through m_EventId each time,
 * so the id has to be set first, and the popup leaves if a refresh finds no offer.
 */
using Starveil.Analytics;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Shop;

/// <summary>
/// An offer in steps that can only be taken in order. Some cost money and unlock the free steps after them. The next step is at the bottom, and steps
/// that have been taken disappear.
/// </summary>
[Popup(PopupType.PROGRESSIVE_PURCHASES, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupProgressivePurchasesHandler : EventPopupBase
{
    private const string Source = "popup_progressivePurchaseEvent";

    private string m_EventId = "";

    /// <summary>The offer in the player's document; null if it is gone. Looked up each time, because the server may replace it.</summary>
    private ProgressivePurchaseEvent? m_ProgressivePurchase => GameUtils.PlayerData.GetProgressivePurchaseEvent(m_EventId);

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    /// <summary>
    /// Empty if the offer or its definition is gone, which RefreshSlots treats like an offer with
    /// all steps taken.
    /// </summary>
    private IReadOnlyList<Level.Pair<PurchaseDef, int>> Steps => m_ProgressivePurchase?.GetEventDef()?.m_MainProgression ?? [];

    private bool IsAnySlotAnimating => Array.Exists(m_Slots, slot => slot.m_PlayingAnim);

    public override void Initialize(string eventId, EVENT_TYPE type)
    {
        m_EventId = eventId;
        if (m_ProgressivePurchase == null)
        {
            Leave();
            return;
        }
        TrackingService.SendGameTracking(GameTrackingRequest.ProgressivePurchaseView(eventId));
        ShowTexts();
        foreach (var slot in m_Slots) slot.ResetAnim();
        RefreshSlots();
        m_TimerHandler.Setup(m_ProgressivePurchase.GetEventState().m_EndDate, OnEventEnded, TimerHandler.TimerStyle.DEFAULT,
            CountdownTimer.CountdownEndState.ENDED);
    }

    private void RefreshSlots()
    {
        if (m_ProgressivePurchase is not { } offer)
        {
            Leave();
            return;
        }
        var next = offer.GetNextStep();
        var areAllTaken = next >= Steps.Count;
        (m_ContainerNoRewards.Active, m_ContainerSlots.Active) = (areAllTaken, !areAllTaken);
        foreach (var (i, slot) in m_Slots.Index())
        {
            // With six steps and next at 4, slots 0 and 1 show steps 4 and 5, and the other two
            // are hidden.
            slot.Active = next + i < Steps.Count;
            if (!slot.Active) continue;
            // The bundle index is the number of earlier steps with more than three items; a step
            // without an item list does not count. It depends on the whole offer and not on the
            // slot, so a step keeps its index as it moves down.
            slot.Setup(Steps[next + i].f, bundleIndex: Steps.Take(next + i).Count(step => step.f.m_Items?.Count > 3));
            slot.SetGlow(i == 0);
        }
    }

    private void OnEventEnded()
    {
        GameUtils.ShowToast(LocalizedTexts.EventEnded);
        Leave();
    }

    private void OnSlotClicked(int place)
    {
        if (IsAnySlotAnimating || m_ProgressivePurchase is not { } offer) return;
        // Only place 0 can be taken. Its step has to be bought while the last open step lies
        // before it: with lastOpen 2 and next step 3 it is bought, with lastOpen 3 it is claimed.
        if (place > 0) GameUtils.ShowToast(LocalizedTexts.ProgressivePurchasesClaimPrevRewards);
        else if (offer.GetMaxProgression().lastOpen < offer.GetNextStep()) BuyNextStep(Steps[offer.GetNextStep()].f);
        else ClaimNextStep();
    }

    private void BuyNextStep(PurchaseDef step)
    {
        if (step.m_Id == "")
        {
            Log.Error("Trying to buy a slot with a null purchase def id", withStackTrace: true);
            GameUtils.ShowToast(LocalizedTexts.ErrorBuyReward);
            return;
        }
        var button = m_Slots[0].m_ButtonHandler;
        // MoneyPurchase calls onEnd before the result is passed on, so the button is enabled again
        // by the time ClaimNextStep runs or the error is shown.
        MoneyPurchase.Buy(step, Source, m_EventId, reason => GameUtils.ShowErrorPopup(ResponseCode.UNKNOWN, reason), ClaimNextStep,
            onStart: () => button.State = ButtonState.BUSY, onEnd: () => button.State = ButtonState.ENABLED);
    }

    /// <summary>Claims the next step, which is free or has just been bought.</summary>
    private void ClaimNextStep()
    {
        // Claimed before IsActive is checked, so that a step that has been paid for is claimed
        // even if the popup is closed by then. Only the animation is left out in that case.
        var (claimed, step, offer) = GameUtils.GameLogic.ClaimProgressivePurchaseStep(m_EventId);
        if (!claimed)
        {
            GameUtils.ShowToast(LocalizedTexts.ErrorClaim);
            return;
        }
        // The popup may have been closed while the store was busy.
        if (!IsActive) return;
        m_Slots[0].OnClaimed();
        StartRoutine(GoUp(step!, offer!));
    }

    private IEnumerator GoUp(PurchaseDef step, ProgressivePurchaseEvent offer)
    {
        if (m_Slots[0].m_IsBundle)
        {
            var template = GameUtils.DataManager.GetEventDataDef(offer.GetEventDef()!.m_TemplateId);
            // Not waited for: the slots begin to move while the rewards popup is being shown.
            PersistentManagers.Instance.StartRoutine(Popups.Show(PopupType.GENERIC_REWARDS,
                popup => popup.GetComponent<PopupGenericRewardsHandler>()!.Setup("", "", step.m_Items!, showFlyingRewards: false, template)));
        }
        // Active slots are the lowest ones, so i is also the place, and four slots get 0, 0.06,
        // 0.12 and 0.18. ToList starts each routine exactly once; a lazy query would start them
        // again whenever it was read.
        var moves = m_Slots.Where(slot => slot.Active)
            .Select((slot, i) => slot.StartRoutine(slot.PlayAnim(WayDown, i * SecondsBetweenSteps))).ToList();
        yield return Wait.Until(() => moves.TrueForAll(move => move.IsDone));
        foreach (var slot in m_Slots) slot.ResetAnim();
        RefreshSlots();
    }
}
