/*
 * Sells one kind of item for coins in a popup that stands above the current screen. Offer pushes
 * the popup and passes the purchase id to Setup, which looks the purchase up and fills the
 * picture, texts and price. Layout arranges those same elements and connects the buy button. A
 * click buys by the id that Setup stored, so Setup has to run before the button is of use.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.Economy;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>Offers more of a power-up or a booster for coins, when the player wants to use one and has none.</summary>
[Popup(PopupManager.PopupType.PURCHASE_GAMEPLAY, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupPurchaseWithSoftCurrencyHandler : CustomPopupBehaviour
{
    /// <summary>
    /// Names this popup as the place from which the shop was opened, both by a tap on the purse and
    /// after a purchase that did not go through.
    /// </summary>
    private const string Source = "shop_fromGameplayItemPopup";

    private readonly PopupPaper m_Paper = new() { Width = 888 };
    private readonly PictureElement m_BoosterImage = new() { Width = 270, Height = 270, Anchors = Anchors.Middle };
    private readonly Label m_AmountText = new()
    {
        Style = TypeScale.Title with { Size = 76 },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Middle,
        Position = new(176, 102),
    };

    private readonly Label m_Description = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = new Edges(Space.S, 0) };
    private readonly Button m_BuyButton = new() { Name = "Buy", Tone = Palette.Craft, Width = 540, Height = 156, Style = TypeScale.Title };
    private readonly CurrencyTracker m_GoldTracker = new(Global.CURRENCY_TYPE.SOFT) { Name = "Purse", OnClick = () => ShopPopupHandler.Open(Source) };
    /// <summary>
    /// Empty until Setup stores an id; the buy button reads it at the moment of the click.
    /// </summary>
    private string m_PurchaseId = "";

    /// <summary>
    /// Looked up at each use instead of being kept in a field.
    /// </summary>
    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>Opens the popup above whatever is open.</summary>
    /// <param name="purchaseId">The id of a purchase that contains a single kind of item.</param>
    public static void Offer(string purchaseId) => PersistentManagers.Instance.m_PopupManager.PushPopup(PopupManager.PopupType.PURCHASE_GAMEPLAY,
        onSetup: popup => popup.GetComponent<PopupPurchaseWithSoftCurrencyHandler>()!.Setup(purchaseId));

    /// <summary>Shows what is for sale. Called by the opener at every showing.</summary>
    public void Setup(string purchaseId)
    {
        m_PurchaseId = purchaseId;
        // The list pattern needs at least one item and takes the first, so further items would not
        // be shown. With an unknown id, an empty purchase or no assets, the method ends before it
        // touches a text or picture.
        if (Rules.GetPurchaseDef(purchaseId) is not { m_Items: [var item, ..] } offer || GameUtils.DataManager.GetGenericAssets() is not { } assets)
            return;
        var name = assets.GetItemName(item.m_ItemId, item.m_ItemType);
        var description = assets.GetItemDescription(item.m_ItemId, item.m_ItemType);
        m_Paper.Title = name;
        m_BoosterImage.Picture = assets.GetItemSprite(item.m_ItemId, item.m_ItemType);
        m_AmountText.Text = $"+{TextFormatter.FormatNumber(item.m_Amount)}";
        // Only the text of a gameplay booster has the item's name filled in; for other types the
        // description is shown unchanged.
        m_Description.Text = item.m_ItemType == Global.ITEM_TYPE.GAMEPLAY_BOOSTER ? Texts.Fill(description, name) : description;
        m_BuyButton.Text = TextFormatter.FormatPrice(offer);
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_BuyButton.OnClick = OnPuchaseClicked;
        m_Paper.Rows = [new ShowWindow { Height = 338, Children = [m_BoosterImage, m_AmountText] }, m_Description];
        m_Paper.Foot = m_BuyButton;
        m_GoldTracker.Anchors = Anchors.Point(0.5f, 396 / Canvas.HEIGHT);
        return new Element { Children = [m_Paper, m_GoldTracker] };
    }

    /// <summary>
    /// The result of the purchase decides what follows: true closes this popup, while false opens
    /// the shop with the notice about missing coins and leaves this popup unclosed.
    /// </summary>
    private void OnPuchaseClicked()
    {
        if (Rules.PurchaseInGameItem(m_PurchaseId, save: true, trackAsEvent: true)) m_PopupHandler.ClosePopup();
        else ShopPopupHandler.Open(Source, LocalizedTexts.NotEnoughCoins);
    }
}
