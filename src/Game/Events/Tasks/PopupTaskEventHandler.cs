using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>
/// A chain of tasks, to be done one at a time. Rewards are given automatically at home; here the player sees their progress, including what has been
/// done since they last looked.
/// </summary>
[Popup(PopupType.EVENT_CATCHING_BUTTERFLIES, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_ONDINES_PURSE, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_MONACO_GRAND_PRIX, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_NIGHT_PARTY, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_ROYAL_CHARITY, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_SHORT_FUSS, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_WORLD_TRAVEL, PopupMemoryMode.ON_DEMAND)]
[Popup(PopupType.EVENT_ART_EXHIBITION, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupTaskEventHandler : EventPopupBase
{
    private const float BarsInSecond = 1.25f, SecondsBeforeProgress = 0.1f;

    private string m_ServerEventId = "";
    private EventDataDef m_EventDataDef = new();
    private IReadOnlyList<Level.Pair<PurchaseDef, int>> m_Tasks = [];
    private Standing m_Shown;
    private Routine? m_ProgressRoutine;

    /// <summary>Whether every task is done.</summary>
    private bool m_Completed;

    public override void Initialize(string serverEventId, EVENT_TYPE type)
    {
        m_ProgressRoutine?.Stop();
        m_Completed = false;
        var isSameAgain = m_ServerEventId == serverEventId;
        m_ServerEventId = serverEventId;
        if (GameUtils.PlayerData.GetGenericEvent(serverEventId) is not { m_Def: { m_MainProgression: { } tasks } definition } tasksEvent
            || GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is not { } template)
        {
            Leave();
            return;
        }
        (m_Tasks, m_EventDataDef) = (tasks, template);
        m_RewardSlots.DestroyChildren();
        SetupTexts();
        m_Paper.Banner.SetTime(tasksEvent.m_State.m_EndDate, OnEventEnded);

        var standing = new Standing(tasksEvent.m_State.m_LastClaimedSlot, Math.Max(0, tasksEvent.GetNextClaimCost().collected));
        if (isSameAgain && standing.IsBeyond(m_Shown)) m_ProgressRoutine = StartRoutine(AnimateProgress(standing));
        else ShowTask(standing);
    }

    /// <summary>Removes the event's button from the home screen if every task is done.</summary>
    protected internal override void OnAfterClose()
    {
        if (m_Completed && Menus.MenusScreenManager.Instance is { } menus)
            PersistentManagers.Instance.StartRoutine(menus.m_HomeScreenController.m_EventContainerManager.EndAndRemoveEvent(m_ServerEventId));
    }

    /// <summary>Fills the bar task by task. However the animation ends, the popup then shows the current state.</summary>
    private IEnumerator AnimateProgress(Standing now)
    {
        try
        {
            ShowTask(m_Shown);
            yield return PersistentManagers.Instance.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
            yield return Wait.Seconds(SecondsBeforeProgress);
            while (m_Shown.Index < now.Index)
            {
                yield return FillTo(m_Tasks[m_Shown.Index].s);
                m_ParticlesSlider.Particles.Play();
                ShowTask(new Standing(m_Shown.Index + 1, 0));
            }
            if (!m_Completed) yield return FillTo(now.Progress);
        }
        finally
        {
            // The program can also end meanwhile.
            if (!m_RewardSlots.IsDestroyed) ShowTask(now);
        }
    }

    private IEnumerator FillTo(int progress)
    {
        var (task, from) = (m_Shown.Index, m_Shown.Progress);
        var share = (progress - from) / (float)Math.Max(m_Tasks[task].s, 1);
        yield return ValueTween.Number(m_Paper, from, progress, Math.Min(share, 1) / BarsInSecond, value => ShowTask(new Standing(task, (int)value)));
    }

    private void OnEventEnded()
    {
        GameUtils.ShowToast(LocalizedTexts.EventEnded);
        Leave(skipAnimation: false);
    }

    /// <summary>How far the player is: the task in progress, counted from 0, and what is done of it.</summary>
    private readonly record struct Standing(int Index, int Progress)
    {
        public bool IsBeyond(Standing other) => Index > other.Index || (Index == other.Index && Progress > other.Progress);
    }
}
