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

    /// <summary>Round ends by default.</summary>
    public float? Corner { get; set => Repaint(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, Corner ?? area.Height / 2);
}
