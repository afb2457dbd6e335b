using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>One thing on the board, in cell coordinates.</summary>
public readonly record struct Placed(Sprite Sprite, float Column, float Row, float Size = 1, float Degrees = 0, int Frame = 0);

/// <summary>The playing field: framed cells that never change during a level, and the pieces on them.</summary>
public sealed class BoardPainter(SKPoint corner, float cell)
{
    public SKPoint Centre(float column, float row) => new(corner.X + (column + 0.5f) * cell, corner.Y + (row + 0.5f) * cell);

    public SKRect Area(int column, int row, int width, int height) =>
        SKRect.Create(corner.X + column * cell, corner.Y + row * cell, width * cell, height * cell);

    /// <summary>Draws the frame and the cells of any outline. Both outer and inner corners are rounded.</summary>
    public void DrawGround(SKCanvas canvas, Func<int, int, bool> exists, int columns, int rows)
    {
        using var outline = Outline(exists, columns, rows);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            PathEffect = SKPathEffect.CreateCorner(cell * 0.30f),
            StrokeJoin = SKStrokeJoin.Round
        };

        paint.Style = SKPaintStyle.StrokeAndFill;
        paint.StrokeWidth = 34;
        paint.Color = Palette.Night.Fade(0.5);
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 14);
        canvas.Save();
        canvas.Translate(0, 14);
        canvas.DrawPath(outline, paint);
        canvas.Restore();
        paint.MaskFilter = null;

        var bounds = outline.Bounds;
        paint.StrokeWidth = 30;
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(bounds.Left, bounds.Top), new(bounds.Right, bounds.Bottom),
            [Palette.GoldLight, Palette.Gold, Palette.GoldDeep, Palette.Gold, Palette.GoldDeep], SKShaderTileMode.Clamp);
        canvas.DrawPath(outline, paint);
        paint.Shader = null;
        paint.StrokeWidth = 17;
        paint.Color = Palette.Bronze;
        canvas.DrawPath(outline, paint);
        paint.StrokeWidth = 12;
        paint.Color = Palette.Plum;
        canvas.DrawPath(outline, paint);

        canvas.Save();
        using (paint.PathEffect) canvas.ClipPath(outline, antialias: true);
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                if (!exists(column, row)) continue;
                var area = Area(column, row, 1, 1);
                area.Inflate(-2, -2);
                canvas.Round(area, 18, (column + row) % 2 == 0 ? Palette.CellLight : Palette.CellDark);
            }
        }

        canvas.Restore();
    }

    /// <summary>Draws the cloth under the gems: one or two layers in each cell, joined with the cloth of the neighbours.</summary>
    public void DrawVelvet(SKCanvas canvas, Func<int, int, int> layers, int columns, int rows)
    {
        for (var layer = 1; layer <= 2; layer++)
        {
            using var cells = Outline((column, row) => layers(column, row) >= layer, columns, rows);
            if (!cells.IsEmpty) Velvet.Draw(canvas, cells, cell, quilted: layer == 2);
        }
    }

    public void DrawPieces(SKCanvas canvas, PieceAtlas atlas, IEnumerable<Placed> pieces) =>
        atlas.DrawAll(canvas, [.. pieces.Select(p => (p.Sprite, Centre(p.Column, p.Row), cell * p.Size, p.Degrees, p.Frame))]);

    /// <summary>Returns the border of all cells. Holes run in the other direction, so that they stay open when corners are rounded.</summary>
    private SKPath Outline(Func<int, int, bool> exists, int columns, int rows)
    {
        using var cells = new SKRegion();
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
                if (exists(column, row)) cells.Op(SKRectI.Create(column, row, 1, 1), SKRegionOperation.Union);
        }

        // An empty region has no path.
        var outline = cells.GetBoundaryPath() ?? new SKPath();
        outline.Transform(SKMatrix.CreateScaleTranslation(cell, cell, corner.X, corner.Y));
        return outline;
    }
}
