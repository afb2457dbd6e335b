using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Ivory paper in a gold frame: popups and large cards.</summary>
public sealed class Panel : Element
{
    public Panel() => (Solid, Padding) = (true, Space.L);

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area);
}

/// <summary>A card lying on paper.</summary>
public sealed class Card : Element
{
    public Card() => (Solid, Padding) = (true, Space.S);

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Card(area);
}

/// <summary>A hollow pressed into paper, in which things lie.</summary>
public sealed class Hollow : Element
{
    public Hollow() => Padding = Space.S;

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Inset(area);
}

/// <summary>Dark velvet in a thin gold frame: counters, title plates.</summary>
public sealed class Plate : Element
{
    public Plate() => Padding = new Edges(Space.M, Space.S / 2);

    /// <summary>If null, the ends are round.</summary>
    public float? Corner { get; set => Repaint(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, Corner ?? area.Height / 2);
}

/// <summary>A recess of velvet in the light, in which something precious is shown.</summary>
public sealed class ShowWindow : Element
{
    public float Corner { get; set => Repaint(ref field, value); } = 44;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, Corner, Palette.Velvet, Palette.Plum, Palette.Plum);
        canvas.Save();
        using var edge = new SKRoundRect(area, Corner);
        canvas.ClipRoundRect(edge, antialias: true);
        canvas.Glow(area.MidX, area.MidY - area.Height * 0.04f, MathF.Max(area.Width, area.Height) * 0.62f, Palette.Candle.Fade(0.62));
        canvas.Restore();
        canvas.Outline(area, Corner, 3, Palette.Gold, Palette.GoldDeep);
    }
}
