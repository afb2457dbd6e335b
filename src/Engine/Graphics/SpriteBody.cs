using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A flat picture in the 3D world, centred on the body's position.</summary>
public class SpriteBody : Body
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    [ThreadStatic] private static SKPaint? t_Paint;

    private SKColorFilter? m_Filter;

    public SpritePicture? Picture { get; set; }

    /// <summary>How many pixels of the full-size sheet make one unit of the world.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    /// <summary>How much brighter than normal the sprite is, from 0 to 1, as for selected pieces and hints.</summary>
    public float Glow { get; set; }

    /// <summary>Colours the picture: white leaves it as it is, black makes a shadow of it.</summary>
    public SKColor Tint
    {
        get;
        set
        {
            field = value;
            m_Filter = value == SKColors.White ? null : SKColorFilter.CreateBlendMode(value, SKBlendMode.Modulate);
        }
    } = SKColors.White;

    /// <summary>The height, in the body's own units, above which nothing is drawn. For sprites that come out from behind an edge.</summary>
    public float Top { get; set; } = float.PositiveInfinity;

    internal override bool IsVisible => Picture != null;

    internal override void Paint(SKCanvas canvas, float alpha)
    {
        if (Picture is not { } picture) return;
        var place = canvas.TotalMatrix;
        picture.Sheet.ShownAt(MathF.Sqrt(MathF.Abs(place.ScaleX * place.ScaleY - place.SkewX * place.SkewY)) / PixelsPerUnit, canvas);
        var (area, scale) = (picture.Area, picture.Sheet.Scale);
        var source = new SKRect(area.Left * scale, area.Top * scale, area.Right * scale, area.Bottom * scale);
        float x = area.Width / PixelsPerUnit / 2, y = area.Height / PixelsPerUnit / 2;
        var hidden = Math.Clamp((y - Top) / (2 * y), 0, 1);
        if (hidden == 1) return;
        source.Top += source.Height * hidden;
        var paint = t_Paint ??= new SKPaint();
        Draw(SKBlendMode.SrcOver, alpha);
        if (Glow > 0) Draw(SKBlendMode.Plus, alpha * Glow);

        void Draw(SKBlendMode blend, float strength)
        {
            (paint.BlendMode, paint.ColorFilter) = (blend, m_Filter);
            paint.Color = SKColors.White.Scaled(strength);
            canvas.DrawImage(picture.Sheet.Fitted, source, new SKRect(-x, y * (2 * hidden - 1), x, y), Smooth, paint);
        }
    }
}
