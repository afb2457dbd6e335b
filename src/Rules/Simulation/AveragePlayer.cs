namespace Starveil.Simulation;

/// <summary>
/// A model of an ordinary player, by which levels are balanced. They know the goals and mostly take the move that looks best for them,
/// but do not think ahead; and now and then they take any move at all.
/// </summary>
public class AveragePlayer(Simulator currentGame, Random random) : GameAI(currentGame, default, random)
{
    private const int PercentOfBlindMoves = 15;

    // What a move is worth to them.
    private const int WantedGem = 10;
    private const int WantedBlocker = 14;
    private const int MakerOfWanted = 16;
    private const int OtherBlocker = 4;
    private const int StepTogether = 20;
    private const int Fusion = 60;
    private const int DroneTap = 15;
    private const int DiscoTap = 32;
    private const int BombRadius = 2;

    private readonly Random m_Random = random;
    private readonly HashSet<int> m_Wanted = [];

    /// <summary>Goal pieces that leave when two of them touch, such as wedding rings.</summary>
    private readonly List<Piece> m_Partners = [];

    /// <summary>The blocks that the move in question has touched already: each counts once.</summary>
    private readonly HashSet<long> m_Touched = [];

    private Board Board => m_CurrentGame.m_Board;

    public override bool Act()
    {
        NoteWants();
        return base.Act();
    }

    protected override bool IsNextMoveBlind() => m_Random.Next(100) < PercentOfBlindMoves;

    protected override int GetValue(Board.PossibleMatchData hint)
    {
        m_Touched.Clear();
        return hint.m_MatchType switch
        {
            Board.PossibleMatchData.MATCH_TYPE.FUSION => Fusion,
            Board.PossibleMatchData.MATCH_TYPE.CLICK => GetTapValue((Booster)hint.m_Piece1),
            _ => GetMatchValue(hint) + GetMadeValue(hint.m_BoosterType) + GetMeetingPoints(hint),
        };
    }

    private static int GetMadeValue(Booster.BOOSTER_TYPE made) => made switch
    {
        Booster.BOOSTER_TYPE.UNDEFINED => 0,
        Booster.BOOSTER_TYPE.BOMB => 26,
        Booster.BOOSTER_TYPE.DISCO => 45,
        _ => 18,
    };

    /// <summary>
    /// Collects the pieces that the open goals need, and those that block them, such as the gems that a curtain collects or the guards of a vault.
    /// </summary>
    private void NoteWants()
    {
        m_Wanted.Clear();
        m_Partners.Clear();
        foreach (var goal in Board.m_Goals)
        {
            if (goal.m_IsCounter || !goal.IsCompleted()) m_Wanted.Add(goal.m_Target.m_ExternalID);
        }
        foreach (var piece in Board.m_Board)
        {
            if (piece?.m_ExtraProperties is { } properties && m_Wanted.Contains(piece.m_ExternalID) &&
                (properties.TryGetValue(Global.BLOCK_PROPERTIES_NAMES.GoalId, out var id) ||
                    properties.TryGetValue(Global.BLOCK_PROPERTIES_NAMES.CompanionID, out id)))
            {
                m_Wanted.Add(int.Parse(id));
                if (int.Parse(id) == piece.m_ExternalID) m_Partners.Add(piece);
            }
        }
    }

    private int GetMatchValue(Board.PossibleMatchData hint)
    {
        var value = 0;
        foreach (var gem in hint.m_MatchPieces)
        {
            var (x, y) = gem == hint.m_Piece1
                ? (hint.m_Piece2.m_TilePosition.x, hint.m_Piece2.m_TilePosition.y)
                : (gem.m_TilePosition.x, gem.m_TilePosition.y);
            value += GetPoints(gem) + GetFallPoints(x, y, gem.m_Layer) + GetBlockerPoints(x, y, gem.m_Layer - 1, gem.m_Layer - 1, gem)
                + GetNeighbourPoints(x + 1, y, gem) + GetNeighbourPoints(x - 1, y, gem)
                + GetNeighbourPoints(x, y + 1, gem) + GetNeighbourPoints(x, y - 1, gem);
        }
        return value;
    }

    /// <summary>Half of what the booster will reach.</summary>
    private int GetTapValue(Booster booster)
    {
        var (x, y) = (booster.m_TilePosition.x, booster.m_TilePosition.y);
        var (width, height) = (Board.m_BoardSizeX, Board.m_BoardSizeY);
        return booster.m_BoosterType switch
        {
            Booster.BOOSTER_TYPE.DRONE => DroneTap,
            Booster.BOOSTER_TYPE.DISCO => DiscoTap,
            Booster.BOOSTER_TYPE.ROCKET_H => GetBlastPoints(0, y, width - 1, y) / 2,
            Booster.BOOSTER_TYPE.ROCKET_V => GetBlastPoints(x, 0, x, height - 1) / 2,
            _ => GetBlastPoints(Math.Max(0, x - BombRadius), Math.Max(0, y - BombRadius), Math.Min(width - 1, x + BombRadius),
                Math.Min(height - 1, y + BombRadius)) / 2,
        };
    }

    private int GetBlastPoints(int left, int bottom, int right, int top)
    {
        var points = 0;
        for (var x = left; x <= right; x++)
        {
            for (var y = bottom; y <= top; y++)
            {
                for (var layer = Board.m_BoardSizeZ - 1; layer > 0; layer--)
                {
                    if (Board.m_Board[x, y, layer] is not { } piece) continue;
                    if (piece.HasHitByBoosterBehaviour() && m_Touched.Add(piece.m_SimulationID))
                    {
                        points += GetPoints(piece) + GetFallPoints(x, y, layer);
                    }
                    if (!piece.TransmitsHitByBooster()) break;
                }
            }
        }
        return points;
    }

    private int GetNeighbourPoints(int x, int y, Piece gem) =>
        Board.IsInBoundsAndNotBlocked(x, y) ? GetBlockerPoints(x, y, Board.m_BoardSizeZ - 1, gem.m_Layer, gem) : 0;

    /// <summary>The block that a match would touch in a cell: the highest one keeps the hit.</summary>
    private int GetBlockerPoints(int x, int y, int top, int bottom, Piece gem)
    {
        for (var layer = top; layer >= bottom; layer--)
        {
            if (Board.m_Board[x, y, layer] is { } piece)
            {
                return piece is Block { m_BlockType: Block.BLOCK_TYPE.BLOCK } block && block.AnswersMatch(gem) && m_Touched.Add(block.m_SimulationID)
                    ? GetPoints(block)
                    : 0;
            }
        }
        return 0;
    }

    /// <summary>Returns the value of removing a gem that lies under a goal piece which must be brought down.</summary>
    private int GetFallPoints(int x, int y, int layer)
    {
        for (var above = y + 1; above < Board.m_BoardSizeY; above++)
        {
            if (Board.m_Board[x, above, layer] is { m_DroneTargetType: Piece.DRONE_TARGET_TYPE.BELOW } piece && m_Wanted.Contains(piece.m_ExternalID))
            {
                return WantedGem;
            }
        }
        return 0;
    }

    /// <summary>Returns the value of bringing partners nearer to each other. It is negative if the move parts them.</summary>
    private int GetMeetingPoints(Board.PossibleMatchData hint)
    {
        return StepTogether * (GetDistance(piece => piece.m_TilePosition) - GetDistance(GetNextCell)) / 2;

        // From each partner to the nearest other one.
        int GetDistance(Func<Piece, Vector2Int> getCell) => m_Partners.Sum(piece => m_Partners.Where(other => other != piece)
            .Select(other => getCell(other) - getCell(piece)).Select(way => Math.Abs(way.x) + Math.Abs(way.y)).DefaultIfEmpty().Min());

        // The move may switch the piece with a gem, and then take gems from under it.
        Vector2Int GetNextCell(Piece piece)
        {
            var cell = piece == hint.m_Piece2 ? hint.m_Piece1.m_TilePosition : piece.m_TilePosition;
            var falls = hint.m_MatchPieces.Count(gem => IsBelow(gem == hint.m_Piece1 ? hint.m_Piece2.m_TilePosition : gem.m_TilePosition));
            return new(cell.x, cell.y - falls);

            bool IsBelow(Vector2Int gem) => gem.x == cell.x && gem.y < cell.y;
        }
    }

    private int GetPoints(Piece piece)
    {
        if (piece is not Block block) return 0;
        var isGem = block.m_BlockType == Block.BLOCK_TYPE.STANDARD;
        return m_Wanted.Contains(block.m_ExternalID) ? isGem ? WantedGem : WantedBlocker
            : isGem ? 0
            : m_Wanted.Contains(block.m_GenerationSpecs.m_GeneratedPieceId) ? MakerOfWanted : OtherBlocker;
    }
}
