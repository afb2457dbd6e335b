/*
 * Paints a sunken field and leaves the text to TextFieldBase; with focus, an outline is added
 * before PaintText draws on top.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A field to write in, pressed into paper.</summary>
public sealed class TextField : TextFieldBase
{
    public TextField() => (Style, Padding, MinHeight) = (TypeScale.Body, new Edges(Space.M, Space.S), 96);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Inset(area);
        if (HasFocus) canvas.Outline(area, Radius.TILE, 4, Palette.Info.Light, Palette.Info.Base);
        PaintText(canvas, area, Palette.Ink, Palette.InkSoft.Fade(0.7), Palette.Info.Light.Fade(0.5));
    }
}
