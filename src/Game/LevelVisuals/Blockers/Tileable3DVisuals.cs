namespace Starveil.LevelVisuals;

/// <summary>A blocker that never moves and joins with its neighbours. If its layer has a <see cref="Tilemap"/>, the tilemap draws it.</summary>
public sealed class Tileable3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    private Tilemap? m_BoardTilemap;
    private Vector2Int m_Cell;

    public override void SetLogicPiece(Piece? piece)
    {
        Highlight(false);
        if (piece == null) m_BoardTilemap?.SetTile(m_Cell, 0);
        base.SetLogicPiece(piece);
        if (piece == null) return;
        m_Cell = piece.m_TilePosition;
        m_BoardTilemap = Game?.GetTilemap(piece.m_Layer);
        m_Picture.Active = m_BoardTilemap == null;
        m_BoardTilemap?.SetTile(m_Cell, piece.GetBreakValue(0, 0));
    }

    public override void UpdateState(bool force) { }

    /// <summary>Lifts the tilemap, too, once all of its cells are highlighted, because it is drawn as one picture.</summary>
    public override void Highlight(bool on)
    {
        var before = m_Highlighted;
        base.Highlight(on);
        if (m_Highlighted != before) m_BoardTilemap?.Highlight(on);
    }

    public override IEnumerator OnHit(bool playEffect)
    {
        m_BoardTilemap?.SetTile(m_Cell, GetLogicPiece()?.GetBreakValue(0, 0) ?? 0);
        yield return base.OnHit(playEffect);
    }
}
