namespace Starveil.Simulation;

/// <content>Boosters made by matches fill a counter; once it is full, the player's next boosters are golden.</content>
public sealed partial class Board
{
    public bool IsSpecialBoosterCharged() => m_BoostersCounter >= m_CurrentGameConstants.m_UpgradedBoosterRequirement;

    /// <summary>Counts the booster that a match makes, if it makes one.</summary>
    internal void IncrementBoosterCount(Booster.BOOSTER_TYPE boosterType, bool isPlayerBooster)
    {
        if (boosterType != Booster.BOOSTER_TYPE.UNDEFINED && m_GoldenBoostersEnabled &&
            (isPlayerBooster || !m_CurrentGameConstants.m_GoldenBoosterOnlyUserMatches))
        {
            m_BoostersCounter++;
        }
    }

    internal void ResetBoosterCountIfApplicable()
    {
        if (IsSpecialBoosterCharged()) m_BoostersCounter = 0;
    }
}
