using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Shows at the right edge of a list which part of it is visible. A list that fits has no bar.</summary>
public sealed class ScrollBar : Element
{
    private const float Thickness = 10;

    public ScrollBar() => (Floating, Width, AlignX) = (true, Thickness, Align.END);

    private ScrollView List => (ScrollView)Parent!;

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        var hidden = List.MaxOffset.Y;
        if (hidden <= 0) return;
        canvas.Round(area, Thickness / 2, Palette.GoldDeep.Fade(0.16));
        var length = area.Height * area.Height / (area.Height + hidden);
        var top = (area.Height - length) * Math.Clamp(List.Offset.Y / hidden, 0, 1);
        canvas.Round(SKRect.Create(area.Left, area.Top + top, area.Width, length), Thickness / 2, Palette.Gold, Palette.GoldShade);
    }
}
