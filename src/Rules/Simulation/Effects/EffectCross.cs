/*
 * Reports, at each step, the cells at the current distance from the start on both sides along the
 * row and along the column, until a step reaches nothing or both lengths are used up.
 */
namespace Starveil.Simulation;

/// <summary>Four arms that start from a cell. Their widths and lengths are given separately for each axis.</summary>
public sealed class EffectCross(
    int x, int y, short initial, short interval, int areaXPos, int areaXNeg, int areaYPos, int areaYNeg,
    Piece? source1, Piece? source2, long identifier, int maxSizeX, int maxSizeY)
    : TravellingEffect(x, y, initial, interval, EFFECT_TYPE.CROSS, source1, source2, identifier)
{
    public int m_AreaSizeX_Pos = areaXPos;
    public int m_AreaSizeX_Neg = areaXNeg;
    public int m_AreaSizeY_Pos = areaYPos;
    public int m_AreaSizeY_Neg = areaYNeg;
    public int m_MaxSizeX = maxSizeX;
    public int m_MaxSizeY = maxSizeY;

    /// <summary>
    /// This is the largest reach to one side, not the full breadth: sizes of 1 and 1 give 1, though
    /// the arm covers three lines.
    /// </summary>
    public int GetEffectWidth() => Math.Max(Math.Max(m_AreaSizeX_Pos, m_AreaSizeX_Neg), Math.Max(m_AreaSizeY_Pos, m_AreaSizeY_Neg));

    protected override void Step(Board board, float fraction, List<Vector2Float> reached)
    {
        fraction += Nudge;
        // The left and right arms take their length from m_MaxSizeY, and the m_AreaSizeX values
        // spread them over rows.
        if (m_CurrentSize <= m_MaxSizeY)
        {
            for (var i = -m_AreaSizeX_Neg; i <= m_AreaSizeX_Pos; i++)
            {
                Report(board, m_StartTile.x + m_CurrentSize + fraction, m_StartTile.y + i, reached);
                Report(board, m_StartTile.x - m_CurrentSize - fraction, m_StartTile.y + i, reached);
            }
        }
        // The up and down arms take their length from m_MaxSizeX and spread over columns.
        if (m_CurrentSize <= m_MaxSizeX)
        {
            for (var i = -m_AreaSizeY_Neg; i <= m_AreaSizeY_Pos; i++)
            {
                Report(board, m_StartTile.x + i, m_StartTile.y + m_CurrentSize + fraction, reached);
                Report(board, m_StartTile.x + i, m_StartTile.y - m_CurrentSize - fraction, reached);
            }
        }
        // With lengths 3 and 5, the shorter pair stops after size 3 and the effect ends at size 5.
        if (reached.Count == 0 || (m_CurrentSize >= m_MaxSizeX && m_CurrentSize >= m_MaxSizeY)) m_EffectState = EFFECT_STATE.REMOVE;
    }
}
