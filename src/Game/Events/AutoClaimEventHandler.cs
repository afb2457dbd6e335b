namespace Starveil.Events;

/// <summary>The button of a team contest. Rewards for the player's own points are claimed automatically.</summary>
public sealed class AutoClaimEventHandler : HomeEventHandler
{
    public override IEnumerator ShowEventIncrease(float animSpeed) =>
        ClaimSteps(() => GameUtils.GameLogic.ClaimRankingTeamsVsStep(m_EventId).reward, $"{m_EventDataDef.m_NameTID}");
}
