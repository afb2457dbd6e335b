using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>Darkens the bottom of a picture, so that a name on it is always legible.</summary>
internal sealed class Dusk(float height) : Element
{
    protected override void Paint(SKCanvas canvas, SKRect area) =>
        canvas.Round(area with { Top = area.Bottom - height }, 0, Palette.Night.Fade(0), Palette.Night.Fade(0.82), Palette.Night.Fade(0.95));
}
