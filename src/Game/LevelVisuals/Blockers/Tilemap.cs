using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>The cloth of a layer of the board. It joins over neighbouring cells, so it is one picture, painted anew after a change.</summary>
public sealed class Tilemap : Body
{
    private const int PixelsPerCell = 96;

    /// <summary>By cell, how many cloths lie there.</summary>
    private readonly Dictionary<Vector2Int, int> m_Tiles = [];
    private readonly SpriteBody m_Picture = new() { PixelsPerUnit = PixelsPerCell };
    private readonly Body m_Home, m_HighlightLayer;
    private int m_HighlightedCells;
    private bool m_IsOutdated;

    public Tilemap(Body home, Body highlightLayer)
    {
        (m_Home, m_HighlightLayer) = (home, highlightLayer);
        Add(m_Picture);
        home.Add(this);
    }

    /// <param name="layers">0 clears the cell.</param>
    public void SetTile(Vector2Int cell, int layers)
    {
        if (m_Tiles.GetValueOrDefault(cell) == layers) return;
        if (layers > 0) m_Tiles[cell] = layers;
        else m_Tiles.Remove(cell);
        m_IsOutdated = true;
    }

    public void ClearAllTiles()
    {
        m_Tiles.Clear();
        m_IsOutdated = true;
    }

    /// <summary>It is lifted for as long as one of its cells is.</summary>
    public void Highlight(bool on)
    {
        m_HighlightedCells += on ? 1 : -1;
        SetParent(m_HighlightedCells > 0 ? m_HighlightLayer : m_Home);
    }

    protected override void OnLateUpdate()
    {
        if (!m_IsOutdated) return;
        m_IsOutdated = false;
        m_Picture.Picture?.Sheet.Dispose();
        m_Picture.Picture = m_Tiles.Count == 0 ? null : Paint();
    }

    protected override void OnDestroyed() => m_Picture.Picture?.Sheet.Dispose();

    private SpritePicture Paint()
    {
        // A free cell all around leaves room for shadows.
        var (left, right) = (m_Tiles.Keys.Min(cell => cell.x) - 1, m_Tiles.Keys.Max(cell => cell.x) + 1);
        var (bottom, top) = (m_Tiles.Keys.Min(cell => cell.y) - 1, m_Tiles.Keys.Max(cell => cell.y) + 1);
        var (columns, rows) = (right - left + 1, top - bottom + 1);
        m_Picture.Position = new Vector3(left + right, bottom + top, 0) / 2;

        return SpritePicture.Paint(columns * PixelsPerCell, rows * PixelsPerCell, canvas => new BoardPainter(SKPoint.Empty, PixelsPerCell).DrawVelvet(
            canvas, (column, row) => m_Tiles.GetValueOrDefault(new Vector2Int(left + column, top - row)), columns, rows));
    }
}
