namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>What earns gold in a level.</summary>
    public enum REWARDED_ACTION
    {
        UNDEFINED = 0,

        /// <summary>The player's match made a booster.</summary>
        PLAYER_BOOSTER = 1,

        /// <summary>A match that came about by itself.</summary>
        AUTO_MATCH = 2,

        /// <summary>A match that came about by itself made a booster.</summary>
        AUTO_BOOSTER = 3,
        BOOSTER_COMBINATION = 4,
        CHAIN1_GLEAMING = 5,
        CHAIN2_OPULENT = 6,
        CHAIN3_FLAWLESS = 7,
        GOAL_COMPLETED = 8,
    }
}
