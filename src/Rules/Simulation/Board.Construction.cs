namespace Starveil.Simulation;

public sealed partial class Board
{
    public Board(Piece?[,,] board, Simulator.GameConstants currentGameConstants, List<Piece> allPieces, List<Goal> goals,
        List<int> refillLayers, RefillData refillData, int seed, bool doubleDiscoEnabled, Level.DIFFICULTY levelDifficulty,
        GameDifficulty difficultySetup, bool isBonusLevel, bool goldenBoostersEnabled) => throw new NotImplementedException();

    /// <summary>The obstacle cells at the top of a column.</summary>
    public int CountUnavaliableAtTop(int i) => throw new NotImplementedException();

    /// <summary>The obstacle cells at the bottom of a column.</summary>
    public int CountUnavaliableAtBottom(int i) => throw new NotImplementedException();

    /// <summary>Registers the behaviours of a block.</summary>
    internal void AddBlockEvents(Block block) => throw new NotImplementedException();

    /// <summary>Turns a chain of grouped pieces that starts at a piece into one group.</summary>
    internal void ProcessGroupAt(Piece p) => throw new NotImplementedException();
}
