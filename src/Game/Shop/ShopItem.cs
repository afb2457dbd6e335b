namespace Starveil.Shop;

/// <summary>Something that the game sells or grants by itself, without an offer of the server.</summary>
public sealed class ShopItem
{
    public PurchaseDef m_ShopItem { get; init; } = new();
}
