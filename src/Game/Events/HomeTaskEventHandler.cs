using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The button of a task event. Tasks that the last level has finished are claimed automatically.</summary>
public sealed class HomeTaskEventHandler : HomeEventHandler
{
    public override void UpdateView()
    {
        base.UpdateView();
        if (Joined is GenericEvent tasks && tasks.GetNextClaimCost().target == -1) ShowCompleted();
    }

    public override IEnumerator ShowEventIncrease(float animSpeed)
    {
        yield return ClaimSteps(() => GameUtils.GameLogic.ClaimGenericStep(m_EventId).reward,
            LocalizedTexts.GenericEventTaskRewardTitle, LocalizedTexts.GenericEventTaskRewardSubtitle);
        UpdateView();
    }
}
