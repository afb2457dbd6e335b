/*
 * Draws the same text three times with one paint, from back to front: a blurred shadow, a solid
 * rim and a gradient face. The order matters, because each pass covers the middle of the one
 * before.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>The festive look for titles: gold letters with a dark rim and a bright upper edge.</summary>
public static class FestiveText
{
    public static void GoldText(this SKCanvas canvas, string text, float x, float middle, TextStyle style, SKTextAlign align = SKTextAlign.Center)
    {
        var size = style.Size;
        using var paint = new SKPaint { Color = Palette.Night.Fade(0.55), IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        using (paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.06f))
        {
            canvas.Text(text, x, middle + size * 0.10f, style with { Swell = style.Swell + 0.10f }, paint, align);
        }
        // The using has disposed the blur; taking it off the paint keeps the rim and the face
        // sharp.
        paint.MaskFilter = null;
        paint.Color = Palette.Umber;
        canvas.Text(text, x, middle + size * 0.025f, style with { Swell = style.Swell + 0.115f }, paint, align);
        // Under a shader only the colour's alpha counts, so opaque white shows the gradient at
        // full strength.
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, middle - size * 0.42f), new(0, middle + size * 0.42f),
            [Palette.Ivory, Palette.GoldLight, Palette.Gold, Palette.GoldShade, Palette.Gold], [0, 0.35f, 0.56f, 0.80f, 1], SKShaderTileMode.Clamp);
        canvas.Text(text, x, middle, style, paint, align);
    }
}
