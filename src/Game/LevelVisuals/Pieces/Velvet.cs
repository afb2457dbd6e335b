using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>
/// Draws the cloth under the gems for any outline of cells: an embroidered layer, and over it a quilted one with golden seams and buttons. The
/// threads show between the gems. The cloth rarely changes, so draw it into a picture that is kept.
/// </summary>
internal static class Velvet
{
    private const int CellPixels = 96;

    private static readonly SKColor Cloth = Colors.Blend(Palette.Go.Deep, Palette.Info.Deep, 0.5f);

    /// <summary>The loose cloth of a single cell.</summary>
    public static SpritePicture PaintCell(bool quilted) => SpritePicture.Paint(CellPixels, CellPixels, canvas =>
    {
        using var cell = new SKPathBuilder();
        cell.AddRect(SKRect.Create(CellPixels, CellPixels));
        using var outline = cell.Detach();
        Draw(canvas, outline, CellPixels, quilted);
    });

    /// <param name="quilted">Whether to draw the upper layer, which is quilted and a little smaller.</param>
    public static void Draw(SKCanvas canvas, SKPath cells, float cell, bool quilted)
    {
        using var corners = SKPathEffect.CreateCorner(cell * 0.16f);
        using SKPath cut = Shrink(cells, cell * (quilted ? 0.085f : 0.025f)), piece = Round(cut, corners), seam = Shrink(cut, cell * 0.055f);
        using var stitches = SKPathEffect.CreateCompose(SKPathEffect.CreateDash([cell * 0.07f, cell * 0.05f], 0), corners);
        using var paint = new SKPaint { IsAntialias = true };

        paint.ImageFilter = SKImageFilter.CreateDropShadow(cell * 0.02f, cell * 0.04f, cell * 0.03f, cell * 0.03f, Palette.Night.Fade(0.6));
        paint.Color = quilted ? Colors.Blend(Cloth, Palette.Ivory, 0.1f) : Colors.Blend(Cloth, Palette.Night, 0.12f);
        canvas.DrawPath(piece, paint);
        paint.ImageFilter = null;
        if (quilted) Quilt(canvas, cut, cells.Bounds, cell);
        else Embroider(canvas, cut, cells.Bounds, cell);

        paint.Style = SKPaintStyle.Stroke;
        (paint.StrokeWidth, paint.Color) = (cell * 0.035f, Colors.Blend(Cloth, Palette.Ivory, quilted ? 0.45f : 0.6f));
        canvas.DrawPath(piece, paint);
        if (!quilted) return;
        (paint.StrokeWidth, paint.Color, paint.PathEffect) = (cell * 0.03f, Palette.Gold, stitches);
        canvas.DrawPath(seam, paint);
    }

    /// <summary>Draws a running stitch between the cells and a small flower at their corners, where no gem hides them.</summary>
    private static void Embroider(SKCanvas canvas, SKPath piece, SKRect area, float cell)
    {
        float near = cell * 0.08f, far = cell * 0.15f;
        using SKPathBuilder seams = new(), flowers = new();
        for (var x = area.Left; x <= area.Right; x += cell)
        {
            AddLine(seams, x, area.Top, x, area.Bottom);
            for (var y = area.Top; y <= area.Bottom; y += cell)
            {
                AddLine(flowers, x - far, y - far, x - near, y - near);
                AddLine(flowers, x + near, y + near, x + far, y + far);
                AddLine(flowers, x - far, y + far, x - near, y + near);
                AddLine(flowers, x + near, y - near, x + far, y - far);
            }
        }
        for (var y = area.Top; y <= area.Bottom; y += cell) AddLine(seams, area.Left, y, area.Right, y);

        using SKPath seam = seams.Detach(), flower = flowers.Detach();
        using var stitches = SKPathEffect.CreateDash([cell * 0.08f, cell * 0.12f], cell * 0.04f);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        canvas.Save();
        canvas.ClipPath(piece, antialias: true);
        (paint.StrokeWidth, paint.Color, paint.PathEffect) = (cell * 0.03f, Colors.Blend(Cloth, Palette.Ivory, 0.35f), stitches);
        canvas.DrawPath(seam, paint);
        (paint.StrokeWidth, paint.Color, paint.PathEffect) = (cell * 0.045f, Colors.Blend(Cloth, Palette.GoldLight, 0.8f), null);
        canvas.DrawPath(flower, paint);
        canvas.Restore();

        static void AddLine(SKPathBuilder path, float x1, float y1, float x2, float y2)
        {
            path.MoveTo(x1, y1);
            path.LineTo(x2, y2);
        }
    }

    /// <param name="area">The bounds of whole cells, so that the seams stay in place when a part of the cloth is removed.</param>
    private static void Quilt(SKCanvas canvas, SKPath piece, SKRect area, float cell)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = cell * 0.02f, Color = Palette.Night.Fade(0.4) };
        canvas.Save();
        canvas.ClipPath(piece, antialias: true);
        for (var x = area.Left - area.Height; x < area.Right; x += cell / 2)
        {
            canvas.DrawLine(x, area.Top, x + area.Height, area.Bottom, paint);
            canvas.DrawLine(x + area.Height, area.Top, x, area.Bottom, paint);
        }
        paint.Color = Palette.Gold;
        for (var x = area.Left; x <= area.Right; x += cell)
            for (var y = area.Top; y <= area.Bottom; y += cell) canvas.DrawCircle(x, y, cell * 0.045f, paint);
        canvas.Restore();
    }

    private static SKPath Shrink(SKPath path, float by)
    {
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = by * 2 };
        using var border = pen.GetFillPath(path);
        return path.Op(border, SKPathOp.Difference);
    }

    private static SKPath Round(SKPath path, SKPathEffect corners)
    {
        using var paint = new SKPaint { PathEffect = corners };
        var rounded = paint.GetFillPath(path);
        // The outline of a hole can run in the same direction as the others.
        rounded.FillType = SKPathFillType.EvenOdd;
        return rounded;
    }
}
