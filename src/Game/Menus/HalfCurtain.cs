/*
 * Paints a pleated curtain in fixed coordinates, whatever area it is given. Paint works from back
 * to front: a blurred shadow, then the cloth and hem of each fold, then one tint over everything,
 * hems included. Across makes the horizontal gradients for cloth and hem, and its callers dispose
 * of the paints.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>The left half of a curtain, as wide as half of the screen and painted once. The right one is its mirror image.</summary>
internal sealed class HalfCurtain : Element
{
    private const int Folds = 8;
    private const float Half = 556, Bottom = 1912;

    private static readonly SKColor Sheen = Palette.Craft.Base.Blend(Palette.Craft.Light, 0.38f);

    public HalfCurtain() => Pivot = new Vector2(0, 0.5f);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        using (var shade = new SKPaint
        {
            Color = Palette.Night.Fade(0.7),
            IsAntialias = true,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 26),
        })
            canvas.DrawRect(new SKRect(-40, -40, Half + 14, Bottom), shade);
        for (var i = 0; i < Folds; i++)
        {
            // A fold is 556 / 8 = 69.5 wide and reaches 1 further, under the fold painted next, so
            // that no seam shows between them. Fold 1 spans 69.5 to 140.
            var fold = new SKRect(Half * i / Folds, 0, Half * (i + 1) / Folds + 1, Bottom);
            SKColor[] light = [Palette.Craft.Deep, Palette.Craft.Base, Sheen, Palette.Craft.Base, Palette.Craft.Deep, Palette.Umber];
            using var cloth = Across(fold, light, [0, 0.22f, 0.38f, 0.56f, 0.84f, 1]);
            canvas.DrawRect(fold, cloth);
            PaintHem(canvas, fold);
        }
        canvas.Round(new SKRect(0, 0, Half, Bottom), 0,
            Palette.Night.Fade(0.62), Palette.Night.Fade(0.05), Palette.Night.Fade(0), Palette.Night.Fade(0.1), Palette.Night.Fade(0.45));
    }

    private static void PaintHem(SKCanvas canvas, SKRect fold)
    {
        var band = fold with { Top = Bottom - 92, Bottom = Bottom - 50 };
        SKColor[] shine = [Palette.GoldDeep, Palette.Gold, Palette.GoldLight, Palette.GoldShade, Palette.GoldDeep];
        using var gold = Across(fold, shine, [0, 0.25f, 0.4f, 0.7f, 1]);
        canvas.DrawRect(band, gold);
        (gold.StrokeWidth, gold.StrokeCap) = (5, SKStrokeCap.Round);
        // Threads 5 wide and 9 apart leave gaps of 4. The round caps add 2.5, so the threads end
        // at 1910.5, just above Bottom.
        for (var x = fold.Left + 4; x < fold.Right; x += 9) canvas.DrawLine(x, band.Bottom + 4, x, Bottom - 4, gold);
        canvas.Round(band with { Bottom = band.Top + 5 }, 0, Palette.GoldLight.Fade(0.8));
    }

    /// <summary>
    /// The gradient spans exactly this area, so every fold repeats the same light. Colors and stops
    /// must have equal lengths.
    /// </summary>
    private static SKPaint Across(SKRect area, SKColor[] colors, float[] stops) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateLinearGradient(new SKPoint(area.Left, 0), new SKPoint(area.Right, 0), colors, stops, SKShaderTileMode.Clamp),
    };
}
