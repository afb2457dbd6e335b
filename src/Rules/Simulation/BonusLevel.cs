/*
 * Lets the player act as long as moves remain, even with the goals complete; the game is over once
 * the moves are spent and the board is stable, and it counts as won if the goals are complete by
 * then.
 */
namespace Starveil.Simulation;

/// <summary>A coin level: it runs until the moves are spent, and the coins broken are its reward.</summary>
public sealed class BonusLevel : Simulator
{
    public BonusLevel(List<Piece> allPieces, Piece?[,,] boardPieces, GameConstants gameConstants, List<Goal> goals, int movesAllowed,
        List<int> refillLayers, Board.RefillData refillData, int levelId, int seed, bool doubleDiscoEnabled, Level.DIFFICULTY difficulty,
        Board.GameDifficulty difficultySetup, bool goldenBoostersEnabled)
        : base(allPieces, boardPieces, gameConstants, goals, movesAllowed, refillLayers, refillData, levelId, seed, doubleDiscoEnabled,
            difficulty, difficultySetup, isBonusLevel: true, goldenBoostersEnabled)
    {
        foreach (var goal in goals.Where(goal => goal.m_Target.m_ExternalID == COIN_ID)) goal.m_IsCounter = true;
    }

    /// <summary>
    /// The count is capped by the constants: with a cap of 50, 63 broken coins give 50. A level in
    /// which no coin was broken has no entry and gives 0.
    /// </summary>
    public override int GetCoinsBroken() =>
        Math.Min(m_Board.m_CurrentGameConstants.m_MaxGoldCoins, m_GameStats.m_BrokenPieces.GetValueOrDefault(COIN_ID));

    /// <summary>Completed goals do not stop the player.</summary>
    public override bool UserCanMakeAction() => HasMovesLeft();

    public override bool GameIsOver() => !HasMovesLeft() && IsBoardStable();

    public override bool WinConditionMet() => GoalsCompleted() && GetMovesMade() == GetMovesAllowed();

    public override bool IsBonusLevel() => true;

    protected override bool IsWon() => GoalsCompleted() && !HasMovesLeft();
}
