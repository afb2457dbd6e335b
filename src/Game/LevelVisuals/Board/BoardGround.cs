using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>The frame of a level's board with all its cells. It never changes, so it is a single picture.</summary>
public sealed class BoardGround : SpriteBody
{
    /// <summary>The size of a cell in pixels, and how far the frame and its shadow extend beyond the cells.</summary>
    private const int Cell = 112, Border = 64;

    /// <param name="exists">Whether there is a cell in a column and row. Row 0 is the lowest.</param>
    public BoardGround(Func<int, int, bool> exists, int columns, int rows)
    {
        (Name, PixelsPerUnit) = ("Ground", Cell);
        Position = new Vector3(columns - 1, rows - 1, 0) / 2;
        Picture = SpritePicture.Paint(columns * Cell + 2 * Border, rows * Cell + 2 * Border, canvas =>
            new BoardPainter(new SKPoint(Border, Border), Cell).DrawGround(canvas, (column, row) => exists(column, rows - 1 - row), columns, rows));
    }

    protected override void OnDestroyed() => Picture?.Sheet.Dispose();
}
