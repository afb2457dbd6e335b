namespace Starveil.Events;

/// <summary>The button of a contest of teams. What the player's own points have reached on the way is claimed by itself.</summary>
public sealed class AutoClaimEventHandler : HomeEventHandler
{
    public override IEnumerator ShowEventIncrease(float animSpeed) =>
        ClaimSteps(() => GameUtils.GameLogic.ClaimRankingTeamsVsStep(m_EventId).reward, $"{m_EventDataDef.m_NameTID}");
}
