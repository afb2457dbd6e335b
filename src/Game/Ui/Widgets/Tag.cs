using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A short remark on the edge of an element, such as "Hard level" on the button of a level.</summary>
public sealed class Tag : Label
{
    public Tag() => (Style, Color) = (TypeScale.Label, SKColors.White);

    public Tone Tone { get; set => Repaint(ref field, value); } = Palette.Craft;

    protected override Vector2 MeasureContent(Vector2 available) => new(base.MeasureContent(available).X + 56, 54);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.TagBody(area, Tone);
        base.Paint(canvas, area);
    }
}
