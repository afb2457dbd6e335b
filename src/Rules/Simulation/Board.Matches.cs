namespace Starveil.Simulation;

/// <content>Finds the match through a cell and decides which booster it makes.</content>
/// <remarks>
/// If a search has the parameter <c>bestGeneric</c>, it can skip the cells of cached matches: those whose cached match is at least as strong as that.
/// </remarks>
public sealed partial class Board
{
    /// <summary>The match through the piece of a cell; no pieces when there is none.</summary>
    internal (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) TryMatchAt(int x, int y, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric)
    {
        if (m_Board[x, y, layer] is not Block { m_BlockType: Block.BLOCK_TYPE.STANDARD, m_IsBlocked: false, m_DiscoBlocked: false } piece ||
            !HasMatchingNeighbour(piece, x, y, layer) || HasBlockMatchBlockerAbove(x, y, layer) ||
            IsPieceOnItsWayTo(piece))
        {
            return (m_PieceListsPool.GetItem(), Booster.BOOSTER_TYPE.UNDEFINED);
        }

        var vertical = GetVerticalMatch(piece, x, y, layer, checkCache, bestGeneric);
        var horizontalBest = bestGeneric;
        if (checkCache && bestGeneric >= Booster.BOOSTER_TYPE_GENERIC.BOMB)
        {
            horizontalBest =
                vertical.Count < 3 ? Booster.BOOSTER_TYPE_GENERIC.ROCKET
                : bestGeneric == Booster.BOOSTER_TYPE_GENERIC.BOMB || vertical.Count < 5 ? Booster.BOOSTER_TYPE_GENERIC.BOMB
                : Booster.BOOSTER_TYPE_GENERIC.DISCO;
        }
        var horizontal = GetHorizontalMatch(piece, x, y, layer, checkCache, horizontalBest);

        var (pieces, type) = ChooseMatch(piece, x, y, layer, checkCache, vertical, horizontal);
        ReturnUnless(pieces, vertical);
        ReturnUnless(pieces, horizontal);

        if (checkCache && GetHighestGenericInCache(pieces) > GetGenericType(type))
        {
            m_PieceListsPool.ReturnItem(pieces);
            return TryMatchAt(x, y, layer, true, GetGenericType(type));
        }
        return (pieces, type);
    }

    /// <summary>Whether a match is possible at all: lines and squares contain a cell beside the piece. Most cells have none that matches.</summary>
    private bool HasMatchingNeighbour(Piece piece, int x, int y, int layer) =>
        (x > 0 && piece.Matches(m_Board[x - 1, y, layer])) || (x < m_BoardSizeX - 1 && piece.Matches(m_Board[x + 1, y, layer])) ||
        (y > 0 && piece.Matches(m_Board[x, y - 1, layer])) || (y < m_BoardSizeY - 1 && piece.Matches(m_Board[x, y + 1, layer]));

    /// <summary>The cell is on the board and takes pieces.</summary>
    internal bool IsInBoundsAndNotBlocked(int x, int y) => IsInBounds(x, y) && !m_BlockedPositions[x, y];

    /// <summary>Some piece in a higher layer of the cell lets nothing below it match.</summary>
    internal bool HasBlockMatchBlockerAbove(int x, int y, int layer)
    {
        for (var above = m_BoardSizeZ - 1; above > layer; above--)
        {
            if (m_Board[x, y, above] is { } piece && !piece.AllowsMatchBelow()) return true;
        }
        return false;
    }

    /// <summary>Adds the pieces under a blocker that may match once it is gone.</summary>
    internal void HasBlockMatchBlockerBelow(Piece p, List<Piece> matchablePieces)
    {
        var cell = p.m_TilePosition;
        if (p is Block block && block.IsNxM())
        {
            for (var i = 0; i < block.CellCount; i++)
            {
                var covered = block.GetCell(i, cell);
                AddMatchablePiecesBelow(covered.x, covered.y, p.m_Layer, matchablePieces);
            }
        }
        else if (p.m_IsGrouped)
        {
            foreach (var member in p.m_GroupPositions)
            {
                AddMatchablePiecesBelow(member.m_TilePosition.x, member.m_TilePosition.y, member.m_Layer, matchablePieces);
            }
        }
        else
        {
            AddMatchablePiecesBelow(cell.x, cell.y, p.m_Layer, matchablePieces);
        }
    }

    public static Booster.BOOSTER_TYPE_GENERIC GetGenericType(Booster.BOOSTER_TYPE type) =>
        (Booster.BOOSTER_TYPE_GENERIC)(type > Booster.BOOSTER_TYPE.ROCKET_H ? type - 1 : type);

    /// <summary>The pieces of a line or shape, strongest booster first. A line of four makes the rocket that fires across it.</summary>
    private (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) ChooseMatch(Piece piece, int x, int y, int layer, bool checkCache,
        List<Piece> vertical, List<Piece> horizontal)
    {
        if (vertical.Count >= 5) return (horizontal.Count == 3 ? AddUnique(vertical, horizontal) : vertical, Booster.BOOSTER_TYPE.DISCO);
        if (horizontal.Count >= 5) return (vertical.Count == 3 ? AddUnique(horizontal, vertical) : horizontal, Booster.BOOSTER_TYPE.DISCO);
        if (horizontal.Count is 3 or 4 && vertical.Count is 3 or 4) return (AddUnique(vertical, horizontal), Booster.BOOSTER_TYPE.BOMB);
        if (horizontal.Count == 4) return (horizontal, Booster.BOOSTER_TYPE.ROCKET_V);
        if (vertical.Count == 4) return (vertical, Booster.BOOSTER_TYPE.ROCKET_H);

        var line = horizontal.Count == 3 ? horizontal : vertical.Count == 3 ? vertical : null;
        if (GetRectangleMatch(piece, x, y, 2, 2, layer, checkCache, Booster.BOOSTER_TYPE_GENERIC.DRONE) is { } square)
        {
            return (line == null ? square : AddUnique(square, line), Booster.BOOSTER_TYPE.DRONE);
        }
        if (line == null || (checkCache && m_CacheMatches[x, y, layer] is { Pieces: not null, Generic: Booster.BOOSTER_TYPE_GENERIC.UNDEFINED }))
        {
            return (m_PieceListsPool.GetItem(), Booster.BOOSTER_TYPE.UNDEFINED);
        }
        return (line, Booster.BOOSTER_TYPE.UNDEFINED);
    }

    private List<Piece> GetVerticalMatch(Piece piece, int x, int y, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric)
    {
        var match = m_PieceListsPool.GetItem();
        if (IsCellAvailable(x, y, layer, checkCache, bestGeneric))
        {
            match.Add(piece);
            CheckMatchesDirectional(piece, x, y, 0, -1, layer, checkCache, bestGeneric, match);
            CheckMatchesDirectional(piece, x, y, 0, 1, layer, checkCache, bestGeneric, match);
        }
        return match;
    }

    private List<Piece> GetHorizontalMatch(Piece piece, int x, int y, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric)
    {
        var match = m_PieceListsPool.GetItem();
        if (IsCellAvailable(x, y, layer, checkCache, bestGeneric))
        {
            match.Add(piece);
            CheckMatchesDirectional(piece, x, y, 1, 0, layer, checkCache, bestGeneric, match);
            CheckMatchesDirectional(piece, x, y, -1, 0, layer, checkCache, bestGeneric, match);
        }
        return match;
    }

    /// <summary>Adds the matching pieces from the next cell in a direction onwards.</summary>
    private void CheckMatchesDirectional(Piece piece, int x, int y, int xd, int yd, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric, List<Piece> match)
    {
        for (int i = x + xd, j = y + yd; IsMatchAt(piece, i, j, layer, checkCache, bestGeneric); i += xd, j += yd)
        {
            match.Add(m_Board[i, j, layer]!);
        }
    }

    /// <summary>The pieces of a full block of matching pieces that contains the cell, or none.</summary>
    private List<Piece>? GetRectangleMatch(Piece piece, int x, int y, int sizeX, int sizeY, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric)
    {
        if (!IsCellAvailable(x, y, layer, checkCache, bestGeneric)) return null;
        int left = x - sizeX + 1, bottom = y - sizeY + 1;
        return TryGetRectangleMatchAt(piece, x, y, sizeX, sizeY, layer, checkCache, bestGeneric) ??
            TryGetRectangleMatchAt(piece, left, y, sizeX, sizeY, layer, checkCache, bestGeneric) ??
            TryGetRectangleMatchAt(piece, left, bottom, sizeX, sizeY, layer, checkCache, bestGeneric) ??
            TryGetRectangleMatchAt(piece, x, bottom, sizeX, sizeY, layer, checkCache, bestGeneric);
    }

    /// <summary>The full rectangle whose lowest column and row are given, or none.</summary>
    private List<Piece>? TryGetRectangleMatchAt(Piece piece, int x, int y, int sizeX, int sizeY, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric)
    {
        if (!IsInBoundsAndNotBlocked(x, y) || !piece.Matches(m_Board[x, y, layer])) return null;

        // The others are compared with the piece in this corner, because a locked piece can be part of a match but doesn't match others itself.
        var origin = m_Board[x, y, layer]!;
        var match = m_PieceListsPool.GetItem();
        for (var i = x; i < x + sizeX; i++)
        {
            for (var j = y; j < y + sizeY; j++)
            {
                if (!IsMatchAt(origin, i, j, layer, checkCache, bestGeneric))
                {
                    m_PieceListsPool.ReturnItem(match);
                    return null;
                }
                match.Add(m_Board[i, j, layer]!);
            }
        }
        return match;
    }

    private bool IsMatchAt(Piece piece, int x, int y, int layer, bool checkCache, Booster.BOOSTER_TYPE_GENERIC bestGeneric) =>
        IsInBoundsAndNotBlocked(x, y) && piece.Matches(m_Board[x, y, layer]) && !HasBlockMatchBlockerAbove(x, y, layer) &&
        IsCellAvailable(x, y, layer, checkCache, bestGeneric);

    private bool IsCellAvailable(int x, int y, int layer, bool checkCache, Booster.BOOSTER_TYPE_GENERIC bestGeneric) =>
        !checkCache || m_CacheMatches[x, y, layer].Generic < bestGeneric;

    private Booster.BOOSTER_TYPE_GENERIC GetHighestGenericInCache(List<Piece> pieces)
    {
        var highest = Booster.BOOSTER_TYPE_GENERIC.UNDEFINED;
        foreach (var piece in pieces)
        {
            var cached = CachedMatchOf(piece).Generic;
            if (cached > highest) highest = cached;
        }
        return highest;
    }

    /// <summary>A generated piece will take the piece's place.</summary>
    private bool IsPieceOnItsWayTo(Piece piece) =>
        IsReserved(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer);

    /// <summary>Appends the pieces that the first list does not hold yet.</summary>
    private List<Piece> AddUnique(List<Piece> list1, List<Piece> list2)
    {
        m_AuxHashSet.Clear();
        foreach (var piece in list1) m_AuxHashSet.Add(piece.m_SimulationID);
        foreach (var piece in list2)
        {
            if (m_AuxHashSet.Add(piece.m_SimulationID)) list1.Add(piece);
        }
        return list1;
    }

    private void AddMatchablePiecesBelow(int x, int y, int layer, List<Piece> matchablePieces)
    {
        for (var below = layer - 1; below >= 1; below--)
        {
            switch (m_Board[x, y, below])
            {
                case null:
                    break;
                case Block { m_BlockType: Block.BLOCK_TYPE.STANDARD } piece:
                    matchablePieces.Add(piece);
                    break;
                case { } other when !other.AllowsMatchBelow():
                    return;
            }
        }
    }

    private void ReturnUnless(List<Piece> kept, List<Piece> list)
    {
        if (!ReferenceEquals(kept, list)) m_PieceListsPool.ReturnItem(list);
    }
}
