/*
 * Paints a switch whose colours and knob both follow KnobPlace, so they change together.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A switch whose knob can be tapped or dragged.</summary>
public sealed class Toggle : ToggleBase
{
    public Toggle() => (Width, Height, TouchMargin) = (124, 66, new Edges(0, 11));

    protected override void Switched()
    {
        base.Switched();
        ClickFeedback.Give();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var (off, on) = (Palette.Off, Palette.Go);
        canvas.Round(area, 33, off.Deep.Blend(on.Deep, KnobPlace), off.Base.Blend(on.Base, KnobPlace));
        canvas.Outline(area, 33, 3, Palette.Night.Fade(0.35), SKColors.White.Fade(0.3));
        // The centre stays 33 from either end: at a width of 124 it runs from 33 to 91, and a
        // KnobPlace of 0.5 puts it at 62.
        canvas.Knob(area.Left + 33 + (area.Width - 66) * KnobPlace, area.MidY, 28);
    }
}
