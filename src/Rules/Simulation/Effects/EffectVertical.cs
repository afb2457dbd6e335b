namespace Starveil.Simulation;

/// <summary>A rocket that sweeps its column up and down; each width above 1 adds a column on either side.</summary>
public sealed class EffectVertical(
    int x, int y, short initial, short interval, Piece? source1, Piece? source2, long identifier, int width)
    : TravellingEffect(x, y, initial, interval, EFFECT_TYPE.COLUMN, source1, source2, identifier)
{
    public int m_Width = width;

    public int GetEffectWidth() => m_Width;

    protected override void Step(Board board, float fraction, List<Vector2Float> reached)
    {
        fraction += Nudge;
        for (var i = 1 - m_Width; i < m_Width; i++)
        {
            Report(board, m_StartTile.x + i, m_StartTile.y + m_CurrentSize + fraction, reached);
            Report(board, m_StartTile.x + i, m_StartTile.y - m_CurrentSize - fraction, reached);
        }
        if (reached.Count == 0) m_EffectState = EFFECT_STATE.REMOVE;
    }
}
