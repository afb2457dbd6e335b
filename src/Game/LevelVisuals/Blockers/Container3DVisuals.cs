using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.LevelVisuals;

/// <summary>
/// A blocker made of cells: a single one, a rectangle, or a group in which every cell has its own visual and value. For a group, the board reports
/// which cells are hit and in what order they break. The inner visuals are part of the container and are released with it.
/// </summary>
public sealed class Container3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    /// <summary>The background of each cell.</summary>
    private readonly List<PieceSprite> m_Tiles = [];

    /// <summary>The inner visuals, in the order of the group's cells.</summary>
    private readonly List<Piece3DVisuals> m_Pieces = [];

    /// <summary>Creates the visual inside a cell of a group; null if the cells are only background.</summary>
    public Func<Piece3DVisuals>? m_ContainedPieceVisual { get; init; }

    /// <summary>The frame of the sprite that is the background of each cell; null for none.</summary>
    public int? m_TileRules { get; init; }

    /// <summary>The number of frames between the pictures for a row and those for a column.</summary>
    public int m_ColumnPhase { get; init; }

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        foreach (var visual in m_Pieces) visual.SetLogicPiece(null);
        if (piece == null) return;

        var cells = CellsOf(piece);
        // Animations scale and turn the blocker around its centre.
        m_Model.Position = new Vector3(cells[0].x + cells[^1].x, cells[0].y + cells[^1].y, 0) / 2;
        var phase = cells.Count > 1 && cells[0].x == cells[1].x ? m_ColumnPhase : 0;
        ShowGround(cells, phase);
        ShowInside(IsGroup(piece) && m_ContainedPieceVisual != null ? piece.m_GroupPositions : [], cells, phase);
    }

    /// <summary>Does nothing, because the blocker never moves.</summary>
    public override void UpdateState(bool force) { }

    /// <summary>Does nothing, because the cells show the hits.</summary>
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

    /// <summary>Plays the animation for a cell that has been hit: a hit, or a break if no value is left.</summary>
    private static IEnumerator Worn(Piece3DVisuals cell) =>
        cell.GetLogicPiece()!.GetBreakValue(0, 0) > 0 ? cell.OnHit(true) : cell.OnBreak(true, true);

    private static int Number(IReadOnlyDictionary<string, string> values, string name) =>
        values.TryGetValue(name, out var text) ? int.Parse(text, CultureInfo.InvariantCulture) : -1;

    private static bool IsGroup(Piece piece) => piece.m_IsGrouped && !piece.IsNxM();

    /// <summary>Returns the cells that a piece covers, relative to its own cell, which is the upper left one of a rectangle.</summary>
    private static List<Vector2Int> CellsOf(Piece piece)
    {
        if (IsGroup(piece)) return [.. piece.m_GroupPositions.Select(member => member.m_TilePosition - piece.m_TilePosition)];
        if (piece is not Block block || !block.IsNxM()) return [default];
        return [.. Enumerable.Range(0, block.CellCount).Select(index => block.GetCell(index, default))];
    }

    private void ShowGround(List<Vector2Int> cells, int phase)
    {
        while (m_Tiles.Count < cells.Count) m_Tiles.Add(m_Model.Add(new PieceSprite(m_Picture.Sprite, m_TileRules ?? 0)));
        for (var i = 0; i < m_Tiles.Count; i++)
        {
            m_Tiles[i].Active = i < cells.Count && m_TileRules != null;
            if (i < cells.Count) (m_Tiles[i].Position, m_Tiles[i].Phase) = (PlaceOf(cells[i]), phase);
        }
    }

    private void ShowInside(IReadOnlyList<Piece> members, List<Vector2Int> cells, int phase)
    {
        while (m_Pieces.Count < members.Count)
        {
            var visual = m_ContainedPieceVisual!();
            visual.Build();
            m_Model.Add(visual.Owner);
            m_Pieces.Add(visual);
        }
        for (var i = 0; i < m_Pieces.Count; i++)
        {
            var visual = m_Pieces[i];
            visual.Owner.Active = i < members.Count;
            if (!visual.Owner.Active) continue;
            visual.Reset();
            visual.SetLogicPiece(members[i]);
            visual.m_Picture.Phase = phase;
            visual.GetTransform().Position = PlaceOf(cells[i]);
            RegisterInside(members[i], visual);
        }
    }

    private Vector3 PlaceOf(Vector2Int cell) => new Vector3(cell.x, cell.y, 0) - m_Model.Position;

    private void BreakCells(bool instant, bool playEffect, bool onlyWhole)
    {
        foreach (var cell in m_Pieces)
            if (cell.GetLogicPiece() is { } piece && !(onlyWhole && piece.GetBreakValue(0, 0) < 1)) StartOnSelf(cell.OnBreak(instant, playEffect));
    }
}
