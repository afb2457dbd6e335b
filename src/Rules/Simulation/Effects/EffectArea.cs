/*
 * Waits out its initial delay, then reports in one step the cells of its rectangle that are on the
 * board and not blocked, and marks itself for removal.
 */
namespace Starveil.Simulation;

/// <summary>A blast that strikes a rectangle in a single tick.</summary>
public sealed class EffectArea(
    int x, int y, short initial, short interval, int areaXPos, int areaXNeg, int areaYPos, int areaYNeg,
    Piece? source1, Piece? source2, long identifier)
    : EffectBase(x, y, initial, interval, EFFECT_TYPE.AREA, source1, source2, identifier)
{
    public int m_AreaSizeX_Pos = areaXPos;
    public int m_AreaSizeX_Neg = areaXNeg;
    public int m_AreaSizeY_Pos = areaYPos;
    public int m_AreaSizeY_Neg = areaYNeg;

    public override List<Vector2Float> TickEffect(Board board)
    {
        var reached = Nowhere;
        if (HasStarted())
        {
            reached = Strike(board);
            // The board must drop the effect after this, as a further call would strike again.
            m_EffectState = EFFECT_STATE.REMOVE;
        }
        m_CurrentTick++;
        return reached;
    }

    private List<Vector2Float> Strike(Board board)
    {
        if (m_SourcePiece1 is { } source)
        {
            // The bomb may have fallen since it was set off.
            var position = source.GetPosition();
            m_StartTile = new Vector2Int(position.x, position.y);
        }
        var reached = new List<Vector2Float>();
        // The sizes count cells beyond the centre, so 1 on all four sides gives 3 by 3. Columns go
        // from left to right, each from the bottom up; the list keeps this order, which must not
        // vary between machines.
        for (var x = m_StartTile.x - m_AreaSizeX_Neg; x <= m_StartTile.x + m_AreaSizeX_Pos; x++)
        {
            for (var y = m_StartTile.y - m_AreaSizeY_Neg; y <= m_StartTile.y + m_AreaSizeY_Pos; y++)
            {
                if (board.IsInBoundsAndNotBlocked(x, y)) reached.Add(new Vector2Float(x, y));
            }
        }
        return reached;
    }
}
