using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>
/// The cloth on a layer of the board. It joins across cells, so it is a single picture, of which only the area around a change is painted again.
/// </summary>
public sealed class Tilemap : Body
{
    private const int PixelsPerCell = 96;

    /// <summary>
    /// The most cells to repaint in one frame after a change, so that no frame takes too long. The other cells follow in the next frames.
    /// </summary>
    private const int LargestChange = 20;

    /// <summary>The number of cloth layers in each cell.</summary>
    private readonly Dictionary<Vector2Int, int> m_Tiles = [];
    private readonly SpriteBody m_Picture = new() { PixelsPerUnit = PixelsPerCell };
    private readonly Body m_Home, m_HighlightLayer;
    private readonly List<Vector2Int> m_Changed = [];
    private int m_HighlightedCells;
    private SKSurface? m_Sheet;

    /// <summary>The cells that the sheet covers: its first column, its top row, and its size.</summary>
    private (int Left, int Top, int Columns, int Rows) m_Area;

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
        m_Changed.Add(cell);
    }

    /// <summary>
    /// Lifts the cloth once all of its cells are highlighted. If only some are, it stays, because it would cover the pieces on the others. Cloth that
    /// is gone stays, too, because whatever is left in the highlight layer is destroyed with the level.
    /// </summary>
    public void Highlight(bool on)
    {
        m_HighlightedCells += on ? 1 : -1;
        SetParent(m_HighlightedCells > 0 && m_HighlightedCells == m_Tiles.Count ? m_HighlightLayer : m_Home);
    }

    protected override void OnLateUpdate()
    {
        if (m_Changed.Count == 0) return;
        m_Picture.Picture?.Sheet.Dispose();
        if (m_Tiles.Count == 0) ThrowAway();
        else if (m_Sheet == null || !m_Changed.TrueForAll(IsInside)) PaintAll();
        else Paint(m_Sheet, TakeChange());
        m_Picture.Picture = m_Sheet == null ? null : new SpritePicture(new SpriteSheet(m_Sheet.Snapshot()), SheetArea);
    }

    protected override void OnDestroyed()
    {
        m_Picture.Picture?.Sheet.Dispose();
        ThrowAway();
    }

    private SKRect SheetArea => SKRect.Create(m_Area.Columns * PixelsPerCell, m_Area.Rows * PixelsPerCell);

    private void ThrowAway()
    {
        m_Changed.Clear();
        m_Sheet?.Dispose();
        m_Sheet = null;
    }

    private bool IsInside(Vector2Int cell) =>
        cell.x > m_Area.Left && cell.x < m_Area.Left + m_Area.Columns - 1 && cell.y < m_Area.Top && cell.y > m_Area.Top - m_Area.Rows + 1;

    private void PaintAll()
    {
        // A free cell all around leaves room for shadows.
        var (left, right) = (m_Tiles.Keys.Min(cell => cell.x) - 1, m_Tiles.Keys.Max(cell => cell.x) + 1);
        var (bottom, top) = (m_Tiles.Keys.Min(cell => cell.y) - 1, m_Tiles.Keys.Max(cell => cell.y) + 1);
        m_Area = (left, top, right - left + 1, top - bottom + 1);
        m_Picture.Position = new Vector3(left + right, bottom + top, 0) / 2;
        ThrowAway();
        m_Sheet = SKSurface.Create(new SKImageInfo((int)SheetArea.Width, (int)SheetArea.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Paint(m_Sheet, SheetArea);
    }

    /// <summary>Returns an area of the sheet that one frame can repaint, and removes the changed cells inside it from the list.</summary>
    private SKRect TakeChange()
    {
        var area = Around(m_Changed[^1]);
        for (var i = m_Changed.Count - 1; i >= 0; i--)
        {
            var both = SKRect.Union(area, Around(m_Changed[i]));
            if (both.Width * both.Height > LargestChange * PixelsPerCell * PixelsPerCell) continue;
            area = both;
            m_Changed.RemoveAt(i);
        }
        return area;
    }

    /// <summary>Returns the area of a cell and its neighbours, whose edges and shadows change with it.</summary>
    private SKRect Around(Vector2Int cell) =>
        SKRect.Create((cell.x - m_Area.Left - 1) * PixelsPerCell, (m_Area.Top - cell.y - 1) * PixelsPerCell, 3 * PixelsPerCell, 3 * PixelsPerCell);

    private void Paint(SKSurface sheet, SKRect area)
    {
        var canvas = sheet.Canvas;
        canvas.Save();
        canvas.ClipRect(area);
        canvas.Clear();
        new BoardPainter(SKPoint.Empty, PixelsPerCell).DrawVelvet(
            canvas, (column, row) => m_Tiles.GetValueOrDefault(new Vector2Int(m_Area.Left + column, m_Area.Top - row)), m_Area.Columns, m_Area.Rows);
        canvas.Restore();
    }
}
