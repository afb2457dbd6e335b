namespace Starveil.Simulation;

/// <summary>A rocket that sweeps its row to both sides; each width above 1 adds a row above and one below.</summary>
public sealed class EffectHorizontal(
    int x, int y, short initial, short interval, Piece? source1, Piece? source2, long identifier, int width)
    : TravellingEffect(x, y, initial, interval, EFFECT_TYPE.ROW, source1, source2, identifier)
{
    public int m_Width = width;

    public int GetEffectWidth() => m_Width;

    protected override void Step(Board board, float fraction, List<Vector2Float> reached)
    {
        for (var i = 1 - m_Width; i < m_Width; i++)
        {
            Report(board, m_StartTile.x + m_CurrentSize + fraction, m_StartTile.y + i, reached);
            Report(board, m_StartTile.x - m_CurrentSize - fraction, m_StartTile.y + i, reached);
        }
        if (reached.Count == 0) m_EffectState = EFFECT_STATE.REMOVE;
    }
}
