using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>The background for rewards: the screen is darkened, and rays turn slowly around a warm light.</summary>
public sealed class RewardsBackdrop : Element
{
    public RewardsBackdrop()
    {
        BlocksTouches = false;
        Children = [new TurningRays(1150, Palette.Candle.Fade(0.42)) { Anchors = Anchors.Middle }];
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // Larger than the screen, because popups grow when they appear.
        canvas.Round(SKRect.Inflate(area, 400, 400), 0, Palette.Night.Fade(0.64));
        canvas.Glow(area.MidX, area.MidY, 900, Palette.Rose.Fade(0.5));
    }
}
