namespace Starveil.Simulation;

/// <content>The search for the moves that the player can make.</content>
public sealed partial class Board
{
    /// <summary>
    /// Fills a list with the possible moves: taps on boosters, fusions of neighbouring ones, and swaps that make a match; true when
    /// there is one. Every piece is back in its cell afterwards.
    /// </summary>
    internal bool AnyActionPossible(List<PossibleMatchData> possibleMatchesHints)
    {
        foreach (var hint in possibleMatchesHints) m_PieceListsPool.ReturnItem(hint.m_MatchPieces);
        possibleMatchesHints.Clear();

        FindBoostersAndSwappablePieces(possibleMatchesHints);
        MergeNeighbouringBoosters(possibleMatchesHints);
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (m_AuxPiecesBoard2D[x, y] is { } piece) FindSwaps(piece, x, y, possibleMatchesHints);
            }
        }
        OnPossibleMovesGenerated?.Invoke(possibleMatchesHints);
        return possibleMatchesHints.Count > 0;
    }

    private void FindBoostersAndSwappablePieces(List<PossibleMatchData> hints)
    {
        Array.Clear(m_AuxPiecesBoard2D);
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                var piece = GetTopPieceAt(x, y);
                if (!IsPieceInteractable(piece)) continue;
                if (piece is Booster)
                {
                    hints.Add(new PossibleMatchData(piece, piece, m_PieceListsPool.GetItem(piece), PossibleMatchData.MATCH_TYPE.CLICK,
                        Booster.BOOSTER_TYPE.UNDEFINED));
                }
                else if (piece is Block { m_Swapable: true })
                {
                    m_AuxPiecesBoard2D[x, y] = piece;
                }
            }
        }
    }

    /// <summary>Turns the taps on neighbouring boosters into one fusion each.</summary>
    private void MergeNeighbouringBoosters(List<PossibleMatchData> hints)
    {
        for (var i = 0; i < hints.Count; i++)
        {
            var hint = hints[i];
            if (hint.m_MatchPieces.Count >= 2) continue;
            for (var j = i + 1; j < hints.Count; j++)
            {
                var other = hints[j];
                if (other.m_MatchPieces.Count > 1 || hint.m_Piece1.m_TilePosition.Distance(other.m_Piece1.m_TilePosition) != 1) continue;
                hint.m_MatchPieces.AddRange(other.m_MatchPieces);
                hint.m_Piece2 = other.m_Piece1;
                hint.m_MatchType = PossibleMatchData.MATCH_TYPE.FUSION;
                m_PieceListsPool.ReturnItem(other.m_MatchPieces);
                hints.RemoveAt(j--);
            }
            hints[i] = hint;
        }
    }

    /// <summary>
    /// Tries a piece with its right and its upper neighbour. A right neighbour of the same colour ends the search for the piece: the
    /// upper one is then not tried either.
    /// </summary>
    private void FindSwaps(Piece piece, int x, int y, List<PossibleMatchData> hints)
    {
        var hasRealColor = IsRealColor(piece.m_Color);
        if (x + 1 < m_BoardSizeX && m_AuxPiecesBoard2D[x + 1, y] is { } right && right.m_Layer == piece.m_Layer)
        {
            if (hasRealColor && right.m_Color == piece.m_Color) return;
            TrySwap(piece, x, y, right, x + 1, y, hints);
        }
        if (y + 1 < m_BoardSizeY && m_AuxPiecesBoard2D[x, y + 1] is { } upper && upper.m_Layer == piece.m_Layer &&
            !(hasRealColor && upper.m_Color == piece.m_Color))
        {
            TrySwap(piece, x, y, upper, x, y + 1, hints);
        }
    }

    private void TrySwap(Piece piece, int x, int y, Piece neighbour, int neighbourX, int neighbourY, List<PossibleMatchData> hints)
    {
        ref var cell = ref m_Board[x, y, piece.m_Layer];
        ref var neighbourCell = ref m_Board[neighbourX, neighbourY, piece.m_Layer];
        (cell, neighbourCell) = (neighbour, piece);
        // For the other cell, both pieces are first put back, so that this doesn't create a separate hint.
        if (AddHintForMatchAt(x, y, neighbour, piece, hints)) (cell, neighbourCell) = (piece, neighbour);
        AddHintForMatchAt(neighbourX, neighbourY, piece, neighbour, hints);
        (cell, neighbourCell) = (piece, neighbour);
    }

    private bool AddHintForMatchAt(int x, int y, Piece arriving, Piece leaving, List<PossibleMatchData> hints)
    {
        var (match, type) = TryMatchAt(x, y, arriving.m_Layer, false, Booster.BOOSTER_TYPE_GENERIC.DISCO);
        if (match.Count < 3)
        {
            m_PieceListsPool.ReturnItem(match);
            return false;
        }
        hints.Add(new PossibleMatchData(arriving, leaving, match, PossibleMatchData.MATCH_TYPE.MATCH, type));
        return true;
    }
}
