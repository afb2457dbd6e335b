namespace Starveil.Simulation;

/// <summary>Two heads that leave a cell along one diagonal.</summary>
public sealed class EffectDiagonal(
    EffectDiagonal.DIRECTION direction, int x, int y, short initial, short interval, Piece? source1, Piece? source2, long identifier,
    int diagonalWidth)
    : TravellingEffect(x, y, initial, interval, EFFECT_TYPE.DIAGONAL, source1, source2, identifier)
{
    public enum DIRECTION
    {
        UNDEFINED = 0,
        /// <summary>Rising to the right.</summary>
        UP = 1,
        /// <summary>Falling to the right.</summary>
        DOWN = 2,
    }

    public int m_DiagonalWidth = diagonalWidth;
    public DIRECTION m_Direction = direction;

    public DIRECTION GetDirection() => m_Direction;

    protected override void Step(Board board, float fraction, List<Vector2Float> reached)
    {
        var right = m_StartTile.x + m_CurrentSize + fraction;
        var left = m_StartTile.x - m_CurrentSize - fraction;
        var up = m_StartTile.y + m_CurrentSize + fraction;
        var down = m_StartTile.y - m_CurrentSize - fraction;
        var rising = m_Direction == DIRECTION.UP;
        var first = ReportHead(board, right, rising ? up : down, reached);
        var second = ReportHead(board, left, rising ? down : up, reached);
        if (!first && !second) m_EffectState = EFFECT_STATE.REMOVE;
    }

    /// <summary>Reports the cells across the path of a head when it is exactly on a cell. False if the head has left the board.</summary>
    private bool ReportHead(Board board, float x, float y, List<Vector2Float> reached)
    {
        if (!board.IsInBounds(x, y)) return false;
        var half = m_DiagonalWidth * 0.5f;
        if (x % 1 == 0 && y % 1 == 0) ReportAcross(board, x, y, half, reached);
        var inner = half - 0.5f;
        if (inner % 1 == 0.5f) ReportAcross(board, x, y, inner, reached);
        return true;
    }

    private void ReportAcross(Board board, float x, float y, float half, List<Vector2Float> reached)
    {
        for (var r = -half; r <= half; r++) Report(board, x + r, m_Direction == DIRECTION.UP ? y - r : y + r, reached);
    }
}
