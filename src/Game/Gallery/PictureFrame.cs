/*
 * Draws a golden frame from its shadow inwards, with padding that keeps children off the rail.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>A heavy golden frame around a painting.</summary>
internal sealed class PictureFrame : Element
{
    private const float Corner = 40, Rail = 34;

    public PictureFrame() => Padding = Rail;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, Corner, 26, 34, 0.75);
        canvas.Round(area, Corner, Palette.GoldLight, Palette.Gold, Palette.GoldShade, Palette.GoldDeep);
        canvas.Outline(SKRect.Inflate(area, -9, -9), Corner - 8, 4, Palette.Bronze.Fade(0.6), Palette.GoldLight);
        // Inset by 34 - 7 = 27, so 7 units of dark edge stay visible around the padded content.
        canvas.Round(SKRect.Inflate(area, 7 - Rail, 7 - Rail), 12, Palette.Bronze, Palette.Umber);
    }
}
