namespace Starveil.Simulation;

/// <content>The gold that the player's actions earn during a level.</content>
public sealed partial class Board
{
    /// <summary>What earned gold.</summary>
    public enum REWARDED_ACTION
    {
        UNDEFINED = 0,

        /// <summary>The player's match made a booster.</summary>
        PLAYER_BOOSTER = 1,

        /// <summary>A cascade's match made no booster.</summary>
        AUTO_MATCH = 2,

        /// <summary>A cascade's match made a booster.</summary>
        AUTO_BOOSTER = 3,
        BOOSTER_COMBINATION = 4,
        CHAIN1_GLEAMING = 5,
        CHAIN2_OPULENT = 6,
        CHAIN3_FLAWLESS = 7,
        GOAL_COMPLETED = 8,
    }

    internal void IncreaseActionGold(REWARDED_ACTION action, List<Piece>? piecesImplied, Goal? goal, short delay) =>
        throw new NotImplementedException();
}
