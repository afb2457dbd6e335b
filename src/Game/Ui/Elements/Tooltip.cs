/*
 * Paints a plate and a triangular arrow on the edge that faces the target. The padding holds the
 * arrow's height above and below, and Paint takes the same height off the area for the plate.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A dark box with an arrow that explains what it points at.</summary>
public sealed class Tooltip : TooltipBase
{
    private const float Arrow = 18;

    public Tooltip() => Padding = new Edges(Space.M, Space.S + Arrow);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var body = SKRect.Inflate(area, 0, -Arrow);
        canvas.Plate(body, Radius.TILE);
        var (edge, tip) = IsAbove ? (body.Bottom - 4, area.Bottom) : (body.Top + 4, area.Top);
        // Keeps the arrow off the round corners, 30 + 18 = 48 from the sides. Math.Clamp throws if
        // area.Right is below 96.
        var x = Math.Clamp(ArrowX, Radius.TILE + Arrow, area.Right - Radius.TILE - Arrow);
        using var builder = new SKPathBuilder();
        builder.AddPoly([new(x - Arrow, edge), new(x, tip), new(x + Arrow, edge)], close: true);
        using var path = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = IsAbove ? Palette.GoldDeep : Palette.GoldLight };
        canvas.DrawPath(path, paint);
    }
}
