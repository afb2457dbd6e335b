/*
 * Builds a level's starting board and its refill tables by copying the piece templates in
 * m_LoadedPieces, so the templates must be loaded first. GenerateBoard resolves each cell id
 * through a piece mapping, adjusts the copy to that mapping and finally spreads large blocks over
 * their cells. GenerateRefillData looks up goals and drops by piece id directly, without a
 * mapping. A cell id without a mapping or a block that leaves the grid throws, whereas a goal or
 * drop that can't be copied makes the refill result not ok.
 */
namespace Starveil.Rules;

/// <summary>Turns a level's definition into the pieces of its board and the tables from which new pieces drop.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>Returns a copy of a piece at the same position; null if its type is unknown.</summary>
    public static Piece? GetPieceCopy(Piece p)
    {
        var (position, cell) = (p.m_Position, p.m_TilePosition);
        return p.GetPieceType() == Piece.TYPE.UNDEFINED
            ? null
            : p.GetCopy(position.x, position.y, cell.x, cell.y, p.m_SimulationID, p.m_CreationTickTime, p.m_Layer);
    }

    /// <summary>The pieces of a level's grid by column, row and layer. A large block stands in every cell that it covers.</summary>
    public Piece?[,,] GenerateBoard(Level level, PieceMappingContainer container)
    {
        var ids = level.BIDs;
        var board = new Piece?[ids.GetLength(0), ids.GetLength(1), ids.GetLength(2)];
        var largeBlocks = new List<Block>();
        int nextId = 0;
        for (int x = 0; x < board.GetLength(0); x++)
        {
            for (int y = 0; y < board.GetLength(1); y++)
            {
                for (int layer = 0; layer < board.GetLength(2); layer++)
                {
                    if (ids[x, y, layer] == 0) continue;

                    var mapping = FindMapping(level, container, ids[x, y, layer]);
                    // A mapped piece that isn't loaded leaves its cell null and uses up no
                    // simulation id.
                    if (!m_LoadedPieces.TryGetValue(mapping.edId, out var template)) continue;

                    var piece = template.GetCopy(x, y, x, y, nextId++, tick: 1, (byte)layer);
                    Configure(piece, mapping);
                    board[x, y, layer] = piece;
                    // Spreading waits until the whole grid is read, as later cells would otherwise
                    // overwrite the block. Done last, the block replaces whatever its cells hold
                    // in its layer.
                    if (piece is Block block && block.IsNxM()) largeBlocks.Add(block);
                }
            }
        }

        foreach (var block in largeBlocks) SpreadOverCells(board, block);

        return board;
    }

    /// <summary>The goals of a level and what drops into it; not ok when a piece that it names isn't loaded.</summary>
    public (bool ok, List<Goal>? goals, Board.RefillData refill) GenerateRefillData(Level level)
    {
        var refill = new Board.RefillData
        {
            m_BlockVsGoalRate = level.BvsGRate,
            m_StandardVsBlockerRate = level.SvsBRate,
            m_MaxGoalInScreen = level.MGIS,
            m_ColumnCustomRates = [.. Enumerable.Repeat<Board.RefillStructure?>(null, level.w)],
        };
        var goals = new List<Goal>();

        foreach (var goal in level.g.Where(goal => goal.ID != 0))
        {
            // This also rejects a loaded piece that is not a block.
            if (CopyTemplate(goal.ID) is not Block target) return (false, null, default);

            goals.Add(new Goal { m_Target = target, m_NeededAmount = goal.amount });
            // The goal and the refill table share this one copy of the piece.
            AddDrop(refill.m_Goal, target, goal.rate);
        }

        foreach (var drop in level.StdDrops)
        {
            if (CopyTemplate(drop.ID) is not { } piece) return (false, null, default);

            AddDrop(refill.m_Standard, piece, drop.rt);
        }

        foreach (var drop in level.BlkDrops)
        {
            if (CopyDrop(drop.ID, drop.bV) is not { } piece) return (false, null, default);

            AddDrop(refill.m_Block, piece, drop.rt);
        }

        foreach (var custom in level.CustDrops)
        {
            foreach (int column in custom.col)
            {
                // Each column gets its own table and copies. If two custom drops name the same
                // column, the later one replaces the earlier table. The lists ids, bV and rt are
                // read in parallel by index.
                var drops = refill.m_ColumnCustomRates[column] = new Board.RefillStructure();
                for (int i = 0; i < custom.ids.Count; i++)
                {
                    if (CopyDrop(custom.ids[i], custom.bV[i]) is not { } piece) return (false, null, default);

                    AddDrop(drops, piece, custom.rt[i]);
                }
            }
        }

        return (true, goals, refill);
    }

    /// <summary>
    /// The level's own mapping takes precedence over the shared one.
    /// </summary>
    private static PieceMappingContainer.PieceMapping FindMapping(Level level, PieceMappingContainer container, int cellId) =>
        level.PM.GetValueOrDefault(cellId) ?? container.PM.GetValueOrDefault(cellId)
        ?? throw new InvalidDataException($"Level {level.LvlIdx} holds the cell id {cellId}, which is in no piece mapping.");

    private static void Configure(Piece piece, PieceMappingContainer.PieceMapping mapping)
    {
        var properties = mapping.extrProp;
        if (piece is Block block)
        {
            block.m_BreakableValue = Math.Max(1, mapping.bVal);
            // Without properties in the mapping, the template's own stay.
            block.m_ExtraProperties = properties ?? block.m_ExtraProperties;
            // The mapping can add a lock but not remove one that the template has.
            block.m_Locked |= block.GetExtraProperty(Global.BLOCK_PROPERTIES_NAMES.Locked) == "1";
            if (block.IsNxM()) block.CheckInternalSize();
        }
        else if (piece is Booster booster)
        {
            // A missing or unreadable level counts as not golden and keeps the template's level.
            bool isGolden = int.TryParse(properties?.GetValueOrDefault(Global.BLOCK_PROPERTIES_NAMES.Lvl), out int level) && level == 1;
            booster.m_BoosterLevel = isGolden ? 1 : booster.m_BoosterLevel;
        }
    }

    // The cell that names a large block is its top left corner.
    private static void SpreadOverCells(Piece?[,,] board, Block block)
    {
        var corner = block.m_TilePosition;
        // Rows count downwards to 0: a block of height 3 fits with its corner at y = 2 (2 - 3 =
        // -1), but not at y = 1 (-2).
        if (corner.x + block.m_Width > board.GetLength(0) || corner.y - block.m_Height < -1)
        {
            throw new InvalidDataException(
                $"{block.Describe()} covers {block.m_Width} x {block.m_Height} cells to the right and down, and leaves the grid.");
        }

        for (int i = 0; i < block.CellCount; i++)
        {
            var cell = block.GetCell(i, corner);
            // Every covered cell refers to the same object, so a change to the block shows in all
            // of them.
            board[cell.x, cell.y, block.m_Layer] = block;
        }
    }

    private Piece? CopyTemplate(int id) => m_LoadedPieces.TryGetValue(id, out var template) ? GetPieceCopy(template) : null;

    /// <summary>
    /// The break value applies only to blocks; other pieces ignore it.
    /// </summary>
    private Piece? CopyDrop(int id, int breakValue)
    {
        var piece = m_LoadedPieces.GetValueOrDefault(id)?.GetCopy(0, 0, 0, 0, id: 0, tick: 0, layer: 0);
        if (piece is Block block) block.m_BreakableValue = breakValue;

        return piece;
    }

    /// <summary>
    /// Piece and rate share an index, and the total must stay the sum of the rates: 30 and 70 give
    /// 100.
    /// </summary>
    private static void AddDrop(Board.RefillStructure drops, Piece piece, int rate)
    {
        drops.m_Pieces.Add(piece);
        drops.m_RefillRates.Add(rate);
        drops.m_TotalRefillRate += rate;
    }
}
