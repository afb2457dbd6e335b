/*
 * Builds the floor of the level from layer 0 of m_SetupPieces and moves its ground between the
 * board and highlight layers. TypeAt decides what each cell is, for both the BoardGround and the
 * loop in BuildCells.
 */
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>The floor that the pieces lie on.</summary>
public sealed partial class SimulatorManager
{
    private BoardGround? m_Ground;

    private void BuildCells()
    {
        var floor = Gameplay.m_GameManager.m_BoardLayerTransforms[0];
        var (columns, rows) = (m_SetupPieces.GetLength(0), m_SetupPieces.GetLength(1));
        m_Ground = floor.Add(new BoardGround((x, y) => TypeAt(x, y) == TileView.TileType.STANDARD, columns, rows));
        for (var x = 0; x < columns; x++)
        {
            for (var y = 0; y < rows; y++)
            {
                var type = TypeAt(x, y);
                if (type != TileView.TileType.UNDEFINED) floor.Add(new TileView(x, y, type));
                // Obstacles alternate between two colours like a chessboard: (0,0) passes true,
                // (0,1) false, (1,1) true. The `!` holds because TypeAt returns OBSTACLE only for
                // a matched Tile, never for null.
                if (type != TileView.TileType.OBSTACLE) continue;
                (GetOrCreatePieceVisual(m_SetupPieces[x, y, 0]!, appears: false) as Obstacle3DVisuals)?.SetColor((x + y) % 2 == 0);
            }
        }
    }

    /// <summary>
    /// The order matters: a STANDARD tile stays standard even with a nonzero m_ExternalID. An empty
    /// cell, another kind of piece or a nonstandard tile with ID 0 is UNDEFINED and gets no
    /// TileView.
    /// </summary>
    private TileView.TileType TypeAt(int x, int y) => m_SetupPieces[x, y, 0] switch
    {
        Tile { m_TileType: Tile.TILE_TYPE.STANDARD } => TileView.TileType.STANDARD,
        Tile { m_ExternalID: not 0 } => TileView.TileType.OBSTACLE,
        _ => TileView.TileType.UNDEFINED,
    };

    /// <summary>Lifts the whole floor in front of the fade, or puts it back.</summary>
    private void HighlightCells(bool on)
    {
        var game = Gameplay.m_GameManager;
        // Before BuildCells has run there is no ground, and the call does nothing.
        m_Ground?.SetParent((on ? game.m_HighlightLayerTransform : game.m_BoardLayerTransforms)[0], 0);
    }
}
