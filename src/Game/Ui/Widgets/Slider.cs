/*
 * Draws the bar and the knob for the Share that SliderBase supplies.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A value on a bar, with a knob to drag.</summary>
public sealed class Slider : SliderBase
{
    private const float Bar = 44;

    public Slider() => (Height, Padding) = (88, new Edges(Bar / 2, 0));

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var bar = new SKRect(area.Left, area.MidY - Bar / 2, area.Right, area.MidY + Bar / 2);
        canvas.Progress(bar, Share, Palette.Calm);
        // The padding of 22 at either end shortens the knob's path: on a bar 400 wide, a Share of
        // 0.25 lands at 22 + 356 * 0.25 = 111.
        canvas.Knob(bar.Left + Padding.Left + (bar.Width - Padding.Horizontal) * Share, bar.MidY, Bar * 0.86f);
    }
}
