namespace Starveil.Simulation;

/// <content>Tests whether the settled board can be played, and shuffles it when not.</content>
public sealed partial class Board
{
    internal void CheckIfBoardPlayable() => throw new NotImplementedException();

    /// <summary>Shuffles the pieces that can move; false, with nothing done, while the board is not stable.</summary>
    internal bool ApplyShuffleInBoard() => throw new NotImplementedException();

    /// <summary>The automatic shuffles are exhausted.</summary>
    public bool MaxShufflesReached() => m_CurrentAtuoShuffleCount >= m_MaxAutoShuffles;
}
