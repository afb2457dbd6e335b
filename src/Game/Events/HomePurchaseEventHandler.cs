using Starveil.Content;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The button of a limited offer. It is removed when the offer ends or has been bought for good.</summary>
public sealed class HomePurchaseEventHandler : EventTile, IHomeEventHandler
{
    private static readonly Dictionary<PurchaseEventType, (IPicture Sign, Tone Tone)> Looks = new()
    {
        [PurchaseEventType.GENERIC] = (ItemPictures.Gift, Palette.Craft),
        [PurchaseEventType.STARTER_PACK] = (new PiecePicture(Sprite.CASKET), Palette.Craft),
        [PurchaseEventType.ATELIER_PACK] = (new PiecePicture(Sprite.TICKET), Palette.Prize),
    };

    private string m_PurchaseServerId = "";

    // Looked up each time, because the list of offers is replaced now and then.
    private ShopApi.PurchaseResponse? Offer => GameUtils.DataManager.GetAvailablePurchases()?.Find(offer => offer.id == m_PurchaseServerId);

    public IEnumerator InitializeEvent(string purchaseServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation, float animSpeed)
    {
        Name = m_PurchaseServerId = purchaseServerId;
        if (Offer is not { } offer) return Hide();
        (Sign, Tone) = Looks.GetValueOrDefault(offer.eventType, Looks[PurchaseEventType.GENERIC]);
        OnClick = OpenOffer;
        UpdateView();
        return skipAppearAnimation ? Nothing() : Appear(animSpeed);
    }

    public void UpdateView()
    {
        // The server no longer lists an offer that has been bought for good, even on another device.
        if (Offer == null) Remove();
        else if (Offer.endDate is { } end) ShowTime(end, Remove);
    }

    /// <summary>Always 0, because levels earn nothing for an offer.</summary>
    public int GetEventIncrease() => 0;

    public IEnumerator ShowEventIncrease(float animSpeed) => Nothing();

    public IEnumerator EndEvent() => Disappear();

    private void Remove() => MenusScreenManager.Instance?.m_HomeScreenController.RemoveEvent(m_PurchaseServerId);

    private void OpenOffer()
    {
        if (Offer is not { } offer) return;
        OpenPopup(PopupManager.PopupType.PURCHASE_EVENT,
            popup => popup.GetComponent<PopupPurchaseEventHandler>()!.Setup(offer, banner: null, GameUtils.DataManager.GetDiscount(offer.id)));
    }
}
