namespace Starveil.Simulation;

/// <content>Tests whether the settled board can be played, and shuffles it when not.</content>
public sealed partial class Board
{
    private const int ShufflesPerTest = 3;

    /// <summary>
    /// Looks for possible moves and, if there are none, shuffles the board until there are. Each test counts and announces one shuffle, however many
    /// it needed. When too many tests in a row have failed, the level ends.
    /// </summary>
    internal void CheckIfBoardPlayable()
    {
        // A won board needs no more moves. Continuing to shuffle it would turn the win into a loss.
        var isPlayable = AnyActionPossible(m_PossibleMatchesHints);
        if (isPlayable || IsWon()) return;
        for (var shuffles = 0; shuffles < ShufflesPerTest && !isPlayable; shuffles++)
        {
            ApplyShuffleInBoard();
            isPlayable = AnyActionPossible(m_PossibleMatchesHints);
        }
        m_CurrentAtuoShuffleCount = isPlayable ? 0 : m_CurrentAtuoShuffleCount + 1;
        if (MaxShufflesReached()) return;
        m_IsBoardStable = false;
        m_AtuoShuffleCount++;
        OnShuffleOccurred?.Invoke();
    }

    /// <summary>Shuffles the pieces that can move, layer by layer; false, with nothing done, while the board is not stable.</summary>
    internal bool ApplyShuffleInBoard()
    {
        if (!m_IsBoardStable) return false;
        foreach (var pieces in m_ShuffledPieces) pieces.Clear();
        foreach (var piece in GetTopPieces())
        {
            if (piece is Booster or Block { m_BlockType: Block.BLOCK_TYPE.STANDARD }) m_ShuffledPieces[piece.m_Layer].Add(piece);
        }
        foreach (var pieces in m_ShuffledPieces) ShufflePieces(pieces);
        m_ShuffleOcurred = true;
        return true;
    }

    /// <summary>The automatic shuffles are exhausted.</summary>
    public bool MaxShufflesReached() => m_CurrentAtuoShuffleCount >= m_MaxAutoShuffles;

    /// <summary>The goals are reached; a bonus level also goes on until its moves are spent.</summary>
    private bool IsWon() => GoalsCompleted() && (!m_IsBonusLevel || m_MovesMade >= m_MovesAllowed);

    /// <summary>Exchanges each piece of a layer with another one, at once; false when there is nothing to exchange.</summary>
    private bool ShufflePieces(List<Piece> pieces)
    {
        if (pieces.Count < 2) return false;
        for (var i = 0; i < pieces.Count; i++)
        {
            int other;
            do
            {
                other = m_Random.Next(pieces.Count);
            }
            while (other == i);

            var (cell, otherCell) = (pieces[i].m_TilePosition, pieces[other].m_TilePosition);
            PlaceShuffled(pieces[other], cell, pieces[i].m_Layer);
            PlaceShuffled(pieces[i], otherCell, pieces[i].m_Layer);
        }
        foreach (var piece in pieces) ResetCacheMatchesAt(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer);
        return true;
    }

    private void PlaceShuffled(Piece piece, Vector2Int cell, int layer)
    {
        m_Board[cell.x, cell.y, layer] = piece;
        MoveByPlayer(piece, cell.x, cell.y);
    }
}
