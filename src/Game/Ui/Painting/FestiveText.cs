using SkiaSharp;

namespace Starveil.Ui;

/// <summary>The festive look for titles: gold letters with a dark rim and a bright upper edge.</summary>
public static class FestiveText
{
    public static readonly TextFinish Gold = new()
    {
        Coats = [new(Palette.Night.Fade(0.55), Swell: 0.10f, Drop: 0.10f, Blur: 0.06f), new(Palette.Umber, Swell: 0.115f, Drop: 0.025f)],
        Gradient = [Palette.Ivory, Palette.GoldLight, Palette.Gold, Palette.GoldShade, Palette.Gold],
        Stops = [0, 0.35f, 0.56f, 0.80f, 1],
    };

    public static void GoldText(this SKCanvas canvas, string text, float x, float middle, TextStyle style,
        SKTextAlign align = SKTextAlign.Center) =>
        canvas.Text(text, x, middle, style, SKColors.White, align, Gold);
}
