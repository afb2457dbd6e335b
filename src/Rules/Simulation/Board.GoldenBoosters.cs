namespace Starveil.Simulation;

/// <content>Boosters made by matches fill a counter; once it is full, the player's next boosters are golden.</content>
public sealed partial class Board
{
    public bool IsSpecialBoosterCharged() => throw new NotImplementedException();

    internal void IncrementBoosterCount(Booster.BOOSTER_TYPE boosterType, bool isPlayerBooster) => throw new NotImplementedException();

    internal void ResetBoosterCountIfApplicable() => throw new NotImplementedException();
}
