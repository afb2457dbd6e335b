namespace Starveil.Simulation;

/// <content>What the player does: switches and taps.</content>
public sealed partial class Board
{
    /// <summary>Fires the booster on top of a cell; false when refused.</summary>
    public bool Click(int x, int y)
    {
        if (IsInputBlocked() || !IsInBounds(x, y) || GetTopPieceAt(x, y) is not Booster booster || !IsPieceInteractable(booster) ||
            !TryDrawTarget(booster))
        {
            return false;
        }
        HandleBoosterSimple(booster, x, y, null, m_CurrentGameConstants.m_PiecesBreakTime, isDroneTriggered: false,
            onlyEffects: false);
        BeginMove();
        return true;
    }

    /// <summary>Switches two neighbouring cells; false when refused or undone.</summary>
    public bool TrySwitch(int x1, int y1, int x2, int y2)
    {
        if (IsInputBlocked() || !IsInBounds(x1, y1) || !IsInBounds(x2, y2)) return false;
        var piece1 = GetSwitchTopPieceAt(x1, y1);
        var piece2 = GetSwitchTopPieceAt(x2, y2);
        if ((piece1 != null && IsPieceOnItsWayTo(piece1)) || (piece2 != null && IsPieceOnItsWayTo(piece2))) return false;
        if (piece1 != null && piece2 != null)
        {
            if (IsRealColor(piece1.m_Color) && piece1.m_Color == piece2.m_Color) return false;
            if (piece1.m_Layer == piece2.m_Layer) return Switch(x1, y1, x2, y2, piece1, piece2);
        }

        // One piece moves over the other, or into an empty cell.
        if (CanAirSwitch(piece1, piece2, x2, y2)) return AirSwitch(x1, y1, x2, y2, piece1!);
        return CanAirSwitch(piece2, piece1, x1, y1) && AirSwitch(x2, y2, x1, y1, piece2!);
    }

    internal static bool IsPieceInteractable(Piece? piece) =>
        piece is { m_IsBlocked: false, m_DiscoBlocked: false } and not Booster { m_IsInmune: true } && !piece.IsMoving() && !piece.IsAnimBlocked();

    public bool IsInBounds(int x, int y) => x >= 0 && y >= 0 && x < m_BoardSizeX && y < m_BoardSizeY;

    /// <summary>The highest piece of a cell of the board, never its floor.</summary>
    public Piece? GetTopPieceAt(int x, int y)
    {
        for (var layer = m_BoardSizeZ - 1; layer >= 1; layer--)
        {
            if (m_Board[x, y, layer] is { } piece) return piece;
        }
        return null;
    }

    /// <summary>The piece that a switch aimed at a cell moves.</summary>
    public Piece? GetSwitchTopPieceAt(int x, int y)
    {
        if (!IsInBounds(x, y)) return null;
        for (var layer = m_BoardSizeZ - 1; layer >= 1; layer--)
        {
            if (m_Board[x, y, layer] is { } piece && !piece.TransmitSwitch()) return piece;
        }
        return null;
    }

    /// <summary>Chooses cells in a layer that are empty or contain a free standard piece of another kind, up to a maximum number.</summary>
    internal List<Vector2Int> GetAvaliableRandomPositionStandardDifferentPiece(int amount, int layer, Piece block,
        HashSet<long>? excludedSimIDs)
    {
        List<Vector2Int> cells = [];
        List<Vector2Int> occupiedCells = [];
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (m_BlockedPositions[x, y] || IsReserved(x, y, layer)) continue;
                if (m_Board[x, y, layer] is not { } piece)
                {
                    cells.Add(new Vector2Int(x, y));
                }
                else if (piece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD, m_DiscoBlocked: false } && !piece.IsAnimBlocked() &&
                    piece.m_ExternalID != block.m_ExternalID && m_CacheMatches[x, y, layer].Type == Booster.BOOSTER_TYPE.UNDEFINED &&
                    excludedSimIDs?.Contains(piece.m_SimulationID) != true)
                {
                    occupiedCells.Add(new Vector2Int(x, y));
                }
            }
        }
        cells.AddRange(occupiedCells);

        List<Vector2Int> chosen = [];
        DrawCells(cells, amount, chosen);
        return chosen;
    }

    internal long GetNextEffectIDAndAdvance() => ++m_CurrentEffects;

    private static bool IsRealColor(Piece.COLOR color) => color is > Piece.COLOR.NONE and < Piece.COLOR.COUNT;

    private bool IsInputBlocked()
    {
        foreach (var effect in m_EffectEvents)
        {
            if (effect.BlocksInput()) return true;
        }
        return false;
    }

    /// <summary>Whether a disco has any target; true for all other pieces. Draws a random number.</summary>
    private bool TryDrawTarget(Piece piece) =>
        piece is not Booster { m_BoosterType: Booster.BOOSTER_TYPE.DISCO } ||
        GetAvaliableRandomPositionStandardDifferentPiece(1, piece.m_Layer, piece, null).Count > 0;

    /// <summary>The swap of two pieces of one layer. It stays only when it makes a match or sets off a booster.</summary>
    private bool Switch(int x1, int y1, int x2, int y2, Piece piece1, Piece piece2)
    {
        if (!IsPieceInteractable(piece1) || !IsPieceInteractable(piece2)) return false;
        if (!piece1.m_Swapable)
        {
            OnPieceCantMove?.Invoke(piece1);
            return false;
        }
        if (!piece2.m_Swapable)
        {
            OnPieceHitWall?.Invoke(piece1, new Vector2Int(x2, y2));
            return false;
        }

        var isGolden = IsSpecialBoosterCharged();
        var layer = piece1.m_Layer;
        var (booster1, booster2) = (piece1 as Booster, piece2 as Booster);
        if ((booster1 == null) != (booster2 == null) && !TryDrawTarget(booster1 ?? piece2)) return false;

        m_Board[x1, y1, layer] = piece2;
        m_Board[x2, y2, layer] = piece1;
        var match1 = FindPlayerMatch(piece1, x2, y2);
        var match2 = FindPlayerMatch(piece2, x1, y1);
        if (booster1 == null && booster2 == null && match1.Pieces.Count == 0 && match2.Pieces.Count == 0)
        {
            m_Board[x1, y1, layer] = piece1;
            m_Board[x2, y2, layer] = piece2;
            m_PieceListsPool.ReturnItem(match1.Pieces);
            m_PieceListsPool.ReturnItem(match2.Pieces);
            OnPiecesCantSwitch?.Invoke(piece1, piece2);
            return false;
        }

        MoveByPlayer(piece2, x1, y1);
        MoveByPlayer(piece1, x2, y2);
        if (booster1 == null || booster2 == null) OnPiecesSwitch?.Invoke(piece1, piece2, match1.Pieces, match2.Pieces);
        BeginMove();

        var switchTime = m_CurrentGameConstants.m_PieceSwitchTime;
        if (booster1 != null && booster2 != null) HandleBoosterFusion(booster1, booster2, x2, y2, switchTime);
        else if (booster1 != null) HandleBoosterSimple(booster1, x2, y2, piece2, switchTime, isDroneTriggered: false, onlyEffects: false);
        else if (booster2 != null) HandleBoosterSimple(booster2, x1, y1, piece1, switchTime, isDroneTriggered: false, onlyEffects: false);
        HandleOrReturnMatch(x1, y1, piece2, match2, 1, isGolden);
        HandleOrReturnMatch(x2, y2, piece1, match1, 0, isGolden);
        CountPlayerBoosters(isGolden, match1.Type, match2.Type);
        return true;
    }

    /// <summary>Moves a piece into a cell that is empty at its layer.</summary>
    private bool AirSwitch(int x1, int y1, int x2, int y2, Piece piece)
    {
        var isGolden = IsSpecialBoosterCharged();
        var layer = piece.m_Layer;
        if (!TryDrawTarget(piece)) return false;

        m_Board[x1, y1, layer] = null;
        m_Board[x2, y2, layer] = piece;
        var match = FindPlayerMatch(piece, x2, y2);
        if (piece is not Booster && match.Pieces.Count == 0)
        {
            m_Board[x1, y1, layer] = piece;
            m_Board[x2, y2, layer] = null;
            m_PieceListsPool.ReturnItem(match.Pieces);
            return false;
        }

        MoveByPlayer(piece, x2, y2);
        BeginMove();
        if (piece is Booster booster)
        {
            HandleBoosterSimple(booster, x2, y2, null, m_CurrentGameConstants.m_PieceSwitchTime, isDroneTriggered: false,
                onlyEffects: false);
        }
        else
        {
            HandlePlayerMatch(x2, y2, piece, match, 1, isGolden);
        }
        CountPlayerBoosters(isGolden, match.Type);
        OnPiecesAirSwitch?.Invoke(piece, match.Pieces, new Vector2Int(x1, y1));
        (m_AirSwitchClear[0], m_AirSwitchClear[1], m_AirSwitchClear[2]) = (x1, y1, layer);
        return true;
    }

    /// <summary>
    /// Whether a piece can move into a cell. Its own layer must be free there: the cell can contain a piece that doesn't take part in switches, or a
    /// generated piece may be about to arrive.
    /// </summary>
    private bool CanAirSwitch(Piece? piece, Piece? other, int x, int y) =>
        IsPieceInteractable(piece) && piece!.m_Swapable && !m_BlockedPositions[x, y] && m_Board[x, y, piece.m_Layer] == null &&
        !IsReserved(x, y, piece.m_Layer) && (other == null || piece.m_Layer > other.m_Layer);

    /// <summary>The match of a piece that was just moved to a cell; no pieces when it would have to wait for one that falls.</summary>
    private (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) FindPlayerMatch(Piece piece, int x, int y)
    {
        if (piece is Booster) return (m_PieceListsPool.GetItem(), Booster.BOOSTER_TYPE.UNDEFINED);
        var match = TryMatchAt(x, y, piece.m_Layer, false, Booster.BOOSTER_TYPE_GENERIC.DISCO);
        if (match.Pieces.Exists(matched => matched.IsMoving()))
        {
            match.Pieces.Clear();
            match.Type = Booster.BOOSTER_TYPE.UNDEFINED;
        }
        return match;
    }

    private void MoveByPlayer(Piece piece, int x, int y)
    {
        piece.SetPosition(x, y, m_MovesMade);
        piece.SetTilePosition(x, y, m_CurrentTick, 0, true);
    }

    /// <summary>Begins a move. If the board is stable, the hints become invalid; otherwise, this ends the previous move.</summary>
    private void BeginMove()
    {
        if (m_IsBoardStable)
        {
            m_IsBoardStable = false;
            OnPossibleMovesGenerated?.Invoke([]);
        }
        else
        {
            EndAction(m_ActionsMade - 1);
        }
    }

    private void HandleOrReturnMatch(int x, int y, Piece piece, (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) match, int matchID, bool isGolden)
    {
        if (match.Pieces.Count > 0) HandlePlayerMatch(x, y, piece, match, matchID, isGolden);
        else m_PieceListsPool.ReturnItem(match.Pieces);
    }

    /// <summary>Turns a player's match into a board update that the next tick queues.</summary>
    private void HandlePlayerMatch(int x, int y, Piece piece, (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) match, int matchID,
        bool specialBoosterEnabled)
    {
        var constants = m_CurrentGameConstants;
        Booster? booster = null;
        int neededTicks;
        if (match.Type != Booster.BOOSTER_TYPE.UNDEFINED)
        {
            booster = GetBoosterCopy(match.Type, x, y, piece.m_Layer, trackAsCreated: true, specialBoosterEnabled);
            neededTicks = constants.m_PieceSwitchTime + constants.m_PieceFusionTime;
            OnBoosterCreated?.Invoke(booster, piece, match.Pieces, (short)(constants.m_PieceSwitchTime - 2), constants.m_PieceFusionTime, true);
            IncreaseActionGold(REWARDED_ACTION.PLAYER_BOOSTER, [booster], null, (short)neededTicks);
        }
        else
        {
            neededTicks = constants.m_PieceSwitchTime + constants.m_PiecesBreakTime;
            OnMatch?.Invoke(match.Pieces, constants.m_PieceSwitchTime);
        }

        // A second move before the next tick must not lose the match of the first.
        if (m_MatchesDone[matchID] is { } waiting) m_CurrentBreakEvents.Add(waiting);
        m_MatchesDone[matchID] =
            GenerateBoardUpdateEvent(BREAK_TRIGGER.MATCH, match.Pieces, m_PieceListsPool.GetItem(piece), neededTicks, booster);
    }

    /// <summary>Counts the boosters created by one move. If the counter was full, they reset it together; otherwise, each adds to it.</summary>
    private void CountPlayerBoosters(bool wasCharged, Booster.BOOSTER_TYPE type1, Booster.BOOSTER_TYPE type2 = Booster.BOOSTER_TYPE.UNDEFINED)
    {
        if (wasCharged && (type1 != Booster.BOOSTER_TYPE.UNDEFINED || type2 != Booster.BOOSTER_TYPE.UNDEFINED))
        {
            ResetBoosterCountIfApplicable();
            return;
        }
        IncrementBoosterCount(type1, isPlayerBooster: true);
        IncrementBoosterCount(type2, isPlayerBooster: true);
    }
}
