using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A line through points in the body's own coordinates. Its width and colour may change along the way.</summary>
public class LineBody : Body
{
    [ThreadStatic] private static SKPaint? t_Paint;

    public List<Vector2> Points { get; } = [];
    public float StartWidth { get; set; } = 0.1f;
    public float EndWidth { get; set; } = 0.1f;
    public SKColor StartColor { get; set; } = SKColors.White;
    public SKColor EndColor { get; set; } = SKColors.White;

    /// <summary>Whether the line adds its light to what is behind it instead of covering that.</summary>
    public bool Glows { get; set; }

    internal override bool IsVisible => Points.Count > 1;

    internal override void Paint(SKCanvas canvas, float alpha)
    {
        // Round ends would overlap, and be too bright there.
        var paint = t_Paint ??= new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Butt };
        paint.BlendMode = Glows ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        for (var i = 1; i < Points.Count; i++)
        {
            var share = (i - 0.5f) / (Points.Count - 1);
            paint.StrokeWidth = float.Lerp(StartWidth, EndWidth, share);
            paint.Color = StartColor.Blend(EndColor, share).Scaled(alpha);
            canvas.DrawLine(Points[i - 1].X, -Points[i - 1].Y, Points[i].X, -Points[i].Y, paint);
        }
    }
}
