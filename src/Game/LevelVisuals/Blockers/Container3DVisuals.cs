using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.LevelVisuals;

/// <summary>
/// A blocker over several cells, each of which has a visual and a value of its own inside it. The board names the cells that are hit, and in
/// which waves they break. The inner visuals belong to the container and go with it.
/// </summary>
public sealed class Container3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    /// <summary>What lies behind each cell of a row, and of a column.</summary>
    private readonly List<PieceSprite> m_Tiles = [];

    /// <summary>In the order of the group's cells.</summary>
    private readonly List<Piece3DVisuals> m_Pieces = [];

    /// <summary>Makes the visual inside a cell.</summary>
    public required Func<Piece3DVisuals> m_ContainedPieceVisual { get; init; }

    /// <summary>The picture behind the cells; null for none.</summary>
    public int? m_TileRules { get; init; }

    /// <summary>By how much the pictures of a column follow those of a row.</summary>
    public int m_ColumnPhase { get; init; }

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        foreach (var visual in m_Pieces) visual.SetLogicPiece(null);
        if (piece == null) return;

        var cells = piece.m_GroupPositions;
        while (m_Pieces.Count < cells.Count) AddCell();
        for (var i = 0; i < m_Pieces.Count; i++)
        {
            m_Pieces[i].Owner.Active = i < cells.Count;
            m_Tiles[i].Active = i < cells.Count && m_TileRules != null;
        }
        ShowCells(cells, piece.m_TilePosition);
    }

    /// <summary>It stays where it was placed.</summary>
    public override void UpdateState(bool force) { }

    /// <summary>Its cells are hit, not the whole.</summary>
    public override IEnumerator OnHit(bool playEffect)
    {
        yield break;
    }

    public override IEnumerator OnBreak(bool instant, bool playEffect)
    {
        BreakCells(instant, playEffect, onlyWhole: true);
        yield return base.OnBreak(instant, playEffect);
    }

    public override IEnumerator OnBreakByBooster(bool instant, bool playEffect)
    {
        BreakCells(instant, playEffect, onlyWhole: false);
        yield return base.OnBreakByBooster(instant, playEffect);
    }

    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        var piece = GetLogicPiece();
        if (Number(values, Names.ExtraTime) is > 0 and var delay) yield return Wait.Seconds(delay * Clock.FIXED_STEP);
        if (Number(values, Names.Iter) is >= 0 and var hit && GetLogicPiece() == piece) yield return Worn(m_Pieces[hit]);

        if (Number(values, Names.Time) is not (>= 0 and var time)) yield break;
        yield return Wait.Seconds(time * Clock.FIXED_STEP);
        if (GetLogicPiece() != piece) yield break;
        foreach (var cell in JsonSerializer.Deserialize<int[]>(values[Names.Iters])!) StartOnSelf(Worn(m_Pieces[cell]));
    }

    protected override void AddParts() => m_Picture.Active = false;

    /// <summary>What a cell shows after a hit.</summary>
    private static IEnumerator Worn(Piece3DVisuals cell) =>
        cell.GetLogicPiece()!.GetBreakValue(0, 0) > 0 ? cell.OnHit(true) : cell.OnBreak(true, true);

    private static int Number(IReadOnlyDictionary<string, string> values, string name) =>
        values.TryGetValue(name, out var text) ? int.Parse(text, CultureInfo.InvariantCulture) : -1;

    private void AddCell()
    {
        m_Tiles.Add(m_Model.Add(new PieceSprite(m_Picture.Sprite, m_TileRules ?? 0)));
        var visual = m_ContainedPieceVisual();
        visual.Build();
        m_Model.Add(visual.Owner);
        m_Pieces.Add(visual);
    }

    private void ShowCells(List<Piece> cells, Vector2Int anchor)
    {
        var phase = cells.Count > 1 && cells[0].m_TilePosition.x == cells[1].m_TilePosition.x ? m_ColumnPhase : 0;
        // It breaks around its middle.
        var (first, last) = (cells[0].m_TilePosition - anchor, cells[^1].m_TilePosition - anchor);
        m_Model.Position = new Vector3(first.x + last.x, first.y + last.y, 0) / 2;
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i].m_TilePosition - anchor;
            var place = new Vector3(cell.x, cell.y, 0) - m_Model.Position;
            (m_Tiles[i].Position, m_Tiles[i].Phase) = (place, phase);
            m_Pieces[i].Reset();
            m_Pieces[i].SetLogicPiece(cells[i]);
            m_Pieces[i].m_Picture.Phase = phase;
            m_Pieces[i].GetTransform().Position = place;
            RegisterInside(cells[i], m_Pieces[i]);
        }
    }

    private void BreakCells(bool instant, bool playEffect, bool onlyWhole)
    {
        foreach (var cell in m_Pieces)
            if (cell.GetLogicPiece() is { } piece && !(onlyWhole && piece.GetBreakValue(0, 0) < 1)) StartOnSelf(cell.OnBreak(instant, playEffect));
    }
}
