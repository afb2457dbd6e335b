/*
 * Paints a glowing outline around a group of board cells, fades it in, holds it and fades it out.
 * Show paints a new picture on each call, so this sprite owns the sheet and disposes of it before
 * the next one and on destruction. Hide ends a hint early, without a fade.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Outlines the shape of a match that would make a booster.</summary>
public sealed class HintEffect : SpriteBody
{
    private const int Cell = 56, Border = 14, InFrontOfPieces = 55;
    private const float Corner = 14;

    public HintEffect()
    {
        (Name, Active, Order) = ("Hint", false, InFrontOfPieces);
        PixelsPerUnit = Cell;
    }

    /// <param name="cells">The cells of the match as they will be after the move.</param>
    public void Show(IEnumerable<Vector2Int> cells, float seconds)
    {
        Picture?.Sheet.Dispose();
        // The set drops duplicates. It needs at least one cell, because Min and Max throw on an
        // empty set.
        var places = cells.ToHashSet();
        int left = places.Min(cell => cell.x), right = places.Max(cell => cell.x), low = places.Min(cell => cell.y), top = places.Max(cell => cell.y);
        // Board rows count upwards, picture rows downwards: with left 2 and top 5, cell (3, 4)
        // goes to column 1, row 1.
        Picture = Paint(places.Select(cell => new SKPoint(cell.x - left, top - cell.y)), right - left + 1, top - low + 1);
        Position = new Vector3((left + right) / 2f, (low + top) / 2f, 0);

        this.KillTweens();
        (Active, Alpha) = (true, 0);
        // The fade-out starts once the given seconds have passed: 2 seconds make 0.25 + 1.75, then
        // 0.5 to fade.
        new Sequence(this)
            .Append(this.FadeTo(1, 0.25f))
            .AppendDelay(seconds - 0.25f)
            .Append(this.FadeTo(0, 0.5f))
            .OnFinished(() => Active = false)
            .Play();
    }

    public void Hide()
    {
        this.KillTweens();
        Active = false;
    }

    protected override void OnDestroyed() => Picture?.Sheet.Dispose();

    private static SpritePicture Paint(IEnumerable<SKPoint> cells, int columns, int rows)
    {
        using var shape = new SKPath();
        foreach (var cell in cells)
        {
            using var square = new SKPathBuilder();
            square.AddRect(SKRect.Create(Border + cell.X * Cell, Border + cell.Y * Cell, Cell, Cell));
            using var path = square.Detach();
            // The union removes the edges between neighbouring squares, so the stroke follows the
            // outline of the whole group.
            shape.Op(path, SKPathOp.Union, shape);
        }

        using var corners = SKPathEffect.CreateCorner(Corner);
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 9, Color = Palette.Gold, PathEffect = corners };
        return SpritePicture.Paint(columns * Cell + 2 * Border, rows * Cell + 2 * Border, canvas =>
        {
            using (line.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4)) canvas.DrawPath(shape, line);
            (line.MaskFilter, line.StrokeWidth, line.Color) = (null, 3.5f, SKColors.White);
            canvas.DrawPath(shape, line);
        });
    }
}
