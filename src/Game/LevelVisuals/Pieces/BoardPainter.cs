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

    /// <summary>Frame and cells. Any outline works: both outer and inner corners come out rounded.</summary>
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

    /// <summary>Cloth under the gems: one layer or two in each cell, sewn together with the neighbours.</summary>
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

    /// <summary>A velvet curtain over several cells, with the number of pieces that still have to be collected.</summary>
    public void DrawCurtain(SKCanvas canvas, PieceAtlas atlas, int column, int row, int width, int height, Sprite wanted, int left)
    {
        var area = Area(column, row, width, height);
        var cloth = new SKRect(area.Left, area.Top + 6, area.Right, area.Bottom);
        canvas.Shadow(cloth, 12, 8, 7, 0.6);
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(cloth, 12), antialias: true);
        var cells = Enumerable.Range(row, height).SelectMany(y => Enumerable.Range(column, width).Select(x => new Placed(Sprite.CURTAIN, x, y)));
        DrawPieces(canvas, atlas, cells);
        canvas.Round(cloth, 12, Palette.Night.Fade(0.5), Palette.Night.Fade(0), Palette.Night.Fade(0), Palette.Night.Fade(0.25));
        canvas.Restore();
        DrawPieces(canvas, atlas, Enumerable.Range(0, width * 6)
            .Select(i => new Placed(Sprite.TASSEL, column - 0.42f + i / 6f, row + height - 0.60f, 0.24f)));
        DrawPieces(canvas, atlas, Enumerable.Range(column, width).Select(x => new Placed(Sprite.CURTAIN_RAIL, x, row - 0.40f)));
        DrawPieces(canvas, atlas,
            [new(Sprite.TASSEL, column - 0.28f, row + 0.02f, 0.7f), new(Sprite.TASSEL, column + width - 0.72f, row + 0.02f, 0.7f)]);
        canvas.Plate(SKRect.Create(area.MidX - 88, area.MidY - 34, 176, 82), 41);
        atlas.Draw(canvas, wanted, area.MidX - 42, area.MidY + 6, 72);
        canvas.Text(left.ToString(), area.MidX + 32, area.MidY + 7, TypeScale.Heading with { Size = 44 }, Palette.Ivory);
    }

    private SKPath Outline(Func<int, int, bool> exists, int columns, int rows)
    {
        using var cells = new SKPathBuilder();
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
                if (exists(column, row)) cells.AddRect(Area(column, row, 1, 1));
        }

        using var raw = cells.Detach();
        return raw.Simplify();
    }
}
