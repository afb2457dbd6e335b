using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The pattern of the second colour on a banner.</summary>
public enum Division { PLAIN, HALVES, SASH, CHEVRON, PALE }

/// <summary>The banner of a team: a pennant on a golden rod, with an emblem.</summary>
public sealed record TeamBanner(Tone Cloth, Tone Second, Division Division, Sprite Emblem) : IPicture
{
    private const float Width = 200, Height = 240;

    private static readonly Tone Dusk = new(Palette.Mauve, Palette.Velvet, Palette.Night), Linen = new(SKColors.White, Palette.Cream, Palette.Sand);
    private static readonly SKPath Pennant = SKPath.ParseSvgPathData("M22 22H178V180Q178 190 169 194L108 226Q100 230 92 226L31 194Q22 190 22 180Z");
    private static readonly SKRect Whole = new(0, 0, Width, Height);

    /// <summary>Teams store the index of their banner, so add new ones only at the end.</summary>
    public static readonly TeamBanner[] All =
    [
        new(Palette.Info, Dusk, Division.CHEVRON, Sprite.LAMP),
        new(Palette.Craft, Palette.Prize, Division.PALE, Sprite.LION),
        new(Palette.Go, Linen, Division.SASH, Sprite.TEA_POT),
        new(Palette.Calm, Palette.Info, Division.HALVES, Sprite.SONGBIRD),
        new(Palette.Prize, Palette.Craft, Division.CHEVRON, Sprite.BOMB),
        new(Linen, Palette.Craft, Division.PALE, Sprite.HEART),
        new(Dusk, Palette.Calm, Division.SASH, Sprite.DISCO),
        new(Palette.Info, Linen, Division.HALVES, Sprite.ROCKET),
        new(Palette.Craft, Dusk, Division.PLAIN, Sprite.WEDDING_RING),
        new(Palette.Go, Palette.Prize, Division.PALE, Sprite.PIGGY),
        new(Palette.Copper, Linen, Division.CHEVRON, Sprite.VASE),
        new(Palette.Prize, Palette.Calm, Division.SASH, Sprite.EGG),
        new(Palette.Calm, Palette.Prize, Division.CHEVRON, Sprite.PADLOCK),
        new(Palette.Info, Palette.Go, Division.SASH, Sprite.HEAVY_PEARL),
        new(Linen, Palette.Go, Division.HALVES, Sprite.CASKET),
        new(Dusk, Palette.Craft, Division.PALE, Sprite.SWEET_JAR),
        new(Palette.Craft, Linen, Division.SASH, Sprite.DRONE),
        new(Palette.Go, Dusk, Division.CHEVRON, Sprite.BOUQUET),
        new(Palette.Calm, Linen, Division.PALE, Sprite.BIRD_HOUSE),
        new(Palette.Copper, Dusk, Division.HALVES, Sprite.COIN),
    ];

    public void Draw(SKCanvas canvas, SKRect area)
    {
        var scale = MathF.Min(area.Width / Width, area.Height / Height);
        canvas.Save();
        canvas.Translate(area.MidX - Width / 2 * scale, area.MidY - Height / 2 * scale);
        canvas.Scale(scale);
        using (var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6))
        using (var shadow = new SKPaint { Color = Palette.Night.Fade(0.45), IsAntialias = true, MaskFilter = soft })
        {
            canvas.Translate(0, 7);
            canvas.DrawPath(Pennant, shadow);
            canvas.Translate(0, -7);
        }
        DrawCloth(canvas);
        Braid(canvas, 9, Palette.Umber.Fade(0.8), Palette.Umber.Fade(0.8));
        Braid(canvas, 6, Palette.GoldLight, Palette.GoldDeep);
        new PiecePicture(Emblem).Draw(canvas, SKRect.Create(37, 47, 126, 126));
        DrawRod(canvas);
        canvas.Restore();
    }

    private void DrawCloth(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipPath(Pennant, antialias: true);
        canvas.Round(Whole, 0, Cloth.Light, Cloth.Base, Cloth.Base, Cloth.Deep);
        using (var second = Surfaces.Vertical(Whole, Second.Light, Second.Base, Second.Deep))
        using (var shape = Divide())
            canvas.DrawPath(shape, second);
        for (var fold = 22f; fold < 178; fold += 52)
        {
            SKColor[] shades = [Palette.Night.Fade(0.16), SKColors.White.Fade(0.16), Palette.Night.Fade(0.16)];
            using var waves = SKShader.CreateLinearGradient(new(fold, 0), new(fold + 52, 0), shades, SKShaderTileMode.Clamp);
            using var light = new SKPaint { Shader = waves };
            canvas.DrawRect(fold, 0, 52, Height, light);
        }
        canvas.Glow(100, 108, 78, SKColors.White.Fade(0.38));
        canvas.Restore();
    }

    private static void DrawRod(SKCanvas canvas)
    {
        canvas.Round(new SKRect(6, 12, 194, 28), 8, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        foreach (var end in new[] { 10, 190 })
        {
            canvas.Round(SKRect.Create(end - 13, 7, 26, 26), 13, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            canvas.Round(SKRect.Create(end - 7, 10, 9, 7), 4, SKColors.White.Fade(0.8));
        }
    }

    private static void Braid(SKCanvas canvas, float width, SKColor top, SKColor bottom)
    {
        using var line = Surfaces.Vertical(new SKRect(0, 22, 0, 228), top, bottom);
        line.Style = SKPaintStyle.Stroke;
        line.StrokeWidth = width;
        canvas.DrawPath(Pennant, line);
    }

    private SKPath Divide() => SKPath.ParseSvgPathData(Division switch
    {
        Division.HALVES => "M100 0H200V240H100Z",
        Division.SASH => "M0 30L48 0L200 150V210L150 240L0 92Z",
        Division.CHEVRON => "M0 130L100 190L200 130V240H0Z",
        Division.PALE => "M62 0H138V240H62Z",
        _ => "",
    });
}
