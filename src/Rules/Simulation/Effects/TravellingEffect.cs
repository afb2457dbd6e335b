namespace Starveil.Simulation;

/// <summary>
/// An effect with heads that leave the start cell and move by one cell per interval. Their positions are reported in every tick, even between two
/// cells. All arithmetic is in single precision, because at half a cell, rounding decides which piece is hit.
/// </summary>
public abstract class TravellingEffect(
    int x, int y, short initial, short interval, EffectBase.EFFECT_TYPE type, Piece? source1, Piece? source2, long identifier)
    : EffectBase(x, y, initial, interval, type, source1, source2, identifier)
{
    /// <summary>Pushes heads that move up or down off the exact half cell.</summary>
    protected const float Nudge = 0.001f;

    public sealed override List<Vector2Float> TickEffect(Board board)
    {
        var reached = Nowhere;
        if (HasStarted())
        {
            reached = [];
            var step = (m_CurrentTick - m_InitialTime) % m_IntervalTime;
            Step(board, 1f / m_IntervalTime * step, reached);
            if (step == m_IntervalTime - 1) m_CurrentSize++;
        }
        m_CurrentTick++;
        return reached;
    }

    /// <summary>Reports the heads, which are a fraction of a cell beyond the cells travelled, and ends the effect when none is left.</summary>
    protected abstract void Step(Board board, float fraction, List<Vector2Float> reached);

    protected static bool Report(Board board, float x, float y, List<Vector2Float> reached)
    {
        if (!board.IsInBounds(x, y)) return false;
        reached.Add(new Vector2Float(x, y));
        return true;
    }
}
