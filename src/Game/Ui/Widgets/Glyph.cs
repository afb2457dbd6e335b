/*
 * Paints one path in one colour, centred in a square and sized by its width; a new path or colour
 * goes through Repaint.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A flat sign for an action.</summary>
public sealed class Glyph : Element
{
    public Glyph(SKPath path, float size)
    {
        Path = path;
        Width = Height = size;
    }

    public SKPath Path { get; set => Repaint(ref field, value); }
    public SKColor Color { get; set => Repaint(ref field, value); } = Palette.Ink;

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Icon(Path, area.MidX, area.MidY, area.Width, Color);
}
