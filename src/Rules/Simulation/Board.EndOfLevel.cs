namespace Starveil.Simulation;

/// <content>Boosters from outside the board: leftover moves, pre-level boosters and gifts; and what power-ups may do.</content>
public sealed partial class Board
{
    /// <summary>Turns the leftover moves of a won level into boosters and prices all boosters that will now fire.</summary>
    internal void EndGameAction() => throw new NotImplementedException();

    /// <summary>Places boosters now or, with <paramref name="first"/>, when the board has settled.</summary>
    internal void AddBoostersToBoard(List<Booster.BOOSTER_TYPE_GENERIC> boosters, string id, bool fromEvent, bool first) =>
        throw new NotImplementedException();

    public bool CanApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE type) => throw new NotImplementedException();

    /// <summary>The coins of the boosters that fired at the end.</summary>
    public int GetEndOfLevelExtraGold() => m_MovesToBoostersGold;

    /// <summary>The coins of rewarded actions.</summary>
    public int GetActionsExtraGold() => m_ActionExtraGold;
}
