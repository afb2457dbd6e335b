using SkiaSharp;
using Starveil.Characters;

namespace Starveil.Ui;

/// <summary>A character who stands behind the paper of a popup, in the light.</summary>
public sealed class PopupGuest(Picture who) : Element
{
    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Glow(area.MidX, area.MidY, 620, Palette.Plum);
        canvas.Glow(area.MidX, area.MidY, 560, Palette.Candle.Fade(0.7));
        canvas.Scale(area.Height / Figure.HEIGHT);
        Figure.Draw(canvas, who);
    }
}
