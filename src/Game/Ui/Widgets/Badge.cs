/*
 * Paints a body in its tone and the label's content over it, measured to be at least as wide as
 * high.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A small number on the corner of something that has news.</summary>
public sealed class Badge : BadgeBase
{
    public Badge() => (Style, Color) = (TypeScale.Label with { Size = 29 }, SKColors.White);

    public Tone Tone { get; set => Repaint(ref field, value); } = Palette.Craft;

    /// <summary>
    /// Text 10 wide gives the minimum of 52; text 40 wide gives 70.
    /// </summary>
    protected override Vector2 MeasureContent(Vector2 available) => new(MathF.Max(52, base.MeasureContent(available).X + 30), 52);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.BadgeBody(area, Tone);
        base.Paint(canvas, area);
    }
}
