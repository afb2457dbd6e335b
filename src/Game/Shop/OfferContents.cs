using SkiaSharp;
using Starveil.Ui;
using Item = Starveil.Rules.PurchaseDef.Item;

namespace Starveil.Shop;

/// <summary>The contents of an offer: one panel for each kind of item, with thin lines in between.</summary>
public sealed class OfferContents : Element
{
    private const float Gap = 16, LineWidth = 3;

    private readonly Row m_Panels = new() { Gap = Gap };
    private readonly float m_SizeOfThing, m_Room;

    /// <param name="sizeOfThing">The size of an item. Items are smaller if there is not enough room.</param>
    public OfferContents(float sizeOfThing, float room, Justify justify = Justify.START)
    {
        (m_SizeOfThing, m_Room, m_Panels.Justify) = (sizeOfThing, room, justify);
        Children = [m_Panels];
    }

    public void Show(IReadOnlyList<List<Item>> kinds)
    {
        m_Panels.DestroyChildren();
        var things = kinds.Sum(items => items.Count);
        var size = MathF.Min(m_SizeOfThing, (m_Room - (kinds.Count - 1) * (2 * Gap + LineWidth)) / MathF.Max(things, 1));
        foreach (var (i, items) in kinds.Index())
        {
            if (i > 0) m_Panels.Add(new Separator { Width = LineWidth, Margin = new Edges(0, Space.S / 2) });
            m_Panels.Add(new ShopOfferPanelHandler(TypeScale.Number with { Size = 34 }, Palette.Ink)).Setup(items, size);
        }
    }

    private sealed class Separator : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 1, Palette.Sand.Fade(0.7));
    }
}
