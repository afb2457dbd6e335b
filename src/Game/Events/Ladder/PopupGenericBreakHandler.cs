/*
 * Fills a popup with the steps of one event's ladder and scrolls to the step the player is working
 * on. Initialize looks up the event and its template, sets up banner, head and slots, then hands
 * over to UpdateSlots for the progress. The stored event id ties calls together: it tells whether
 * the same event is shown again, and the info popup is opened with it.
 */
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>A ladder of rewards for breaking gems. Rewards are given automatically at home; here the player only sees the steps.</summary>
[Popup(PopupType.GENERIC_BREAK_EVENT_POPUP, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupGenericBreakHandler : EventPopupBase
{
    private string m_ServerEventId = "";

    public override void Initialize(string eventId, EVENT_TYPE eventType)
    {
        // Must be compared before the next line overwrites the id; the result decides whether the
        // slots treat their change as news.
        var isSameEventAgain = eventId == m_ServerEventId;
        m_ServerEventId = eventId;
        if (GameUtils.PlayerData.GetGenericEvent(eventId) is not { m_Def: { m_MainProgression: { } steps } definition } ladder
            || GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is not { } template)
        {
            // Forgets the id, so a later successful call for this event counts as a first showing.
            m_ServerEventId = "";
            Leave();
            return;
        }
        m_Paper.Banner.Setup(template, "");
        m_Paper.Banner.SetTime(ladder.m_State.m_EndDate, OnEventEnded);
        SetupHead(ladder);
        m_Slots.Fill(steps, (slot, index, step) => slot.Setup(step.f, index, template.Tone));
        UpdateSlots(ladder, isSameEventAgain);
    }

    private void UpdateSlots(GenericEvent ladder, bool isNews)
    {
        var ((needed, collected), current) = (ladder.GetNextClaimCost(), ladder.m_State.m_LastClaimedSlot);
        GenericBreakSlotHandler? target = null;
        foreach (var (index, slot) in m_Slots.Shown.Index())
        {
            // Slots before the current one are full and later ones empty. The current one shows
            // its share, capped at 1: 30 collected of 40 needed gives 0.75.
            var fill = index < current ? 1 : index > current ? 0 : Math.Min(collected / (float)needed, 1);
            slot.UpdateValue(fill, isClaimed: index < current, isCurrent: index == current, isNews);
            if (index == current) target = slot;
        }
        // With no current slot, as when the last step has been claimed, the offset falls back to
        // its default.
        m_ScrollRect.Offset = target == null ? default : m_ScrollRect.OffsetOf(target);
    }

    private void OnEventEnded()
    {
        GameUtils.ShowToast(LocalizedTexts.EventEnded);
        Leave(skipAnimation: false);
    }

    private void OnInfoButtonClicked() => PersistentManagers.Instance.StartRoutine(PersistentManagers.Instance.m_PopupManager.Show(
        PopupType.GENERIC_BREAK_EVENT_INFO_POPUP, popup => popup.GetComponent<EventPopupBase>()!.Initialize(m_ServerEventId,
            EVENT_TYPE.SOLO_PROGRESSION)));
}
