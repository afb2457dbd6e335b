namespace Starveil.Simulation;

/// <summary>A coin level: it runs until the moves are spent, and the coins broken are its reward.</summary>
public sealed class BonusLevel(List<Piece> allPieces, Piece?[,,] boardPieces, Simulator.GameConstants gameConstants, List<Goal> goals,
    int movesAllowed, List<int> refillLayers, Board.RefillData refillData, int levelId, int seed, bool doubleDiscoEnabled,
    Level.DIFFICULTY difficulty, Board.GameDifficulty difficultySetup, bool goldenBoostersEnabled)
    : Simulator(allPieces, boardPieces, gameConstants, goals, movesAllowed, refillLayers, refillData, levelId, seed, doubleDiscoEnabled,
        difficulty, difficultySetup, isBonusLevel: true, goldenBoostersEnabled);
