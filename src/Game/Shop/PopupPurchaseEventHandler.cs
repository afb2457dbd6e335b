using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>
/// The popup of a single limited offer. It opens from a button on the home screen, which is removed when the offer has been bought for good.
/// </summary>
[Popup(PopupManager.PopupType.PURCHASE_EVENT, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupPurchaseEventHandler : CustomPopupBehaviour
{
    private const string Source = "popup_purchaseEvent";

    private ShopApi.PurchaseResponse m_Offer = new();
    private bool m_IsPurchasing;

    /// <summary>Called by the opener at every showing.</summary>
    /// <param name="banner">The picture on the banner; null to show the items of the offer.</param>
    /// <param name="discountPercent">What the player saves.</param>
    public void Setup(ShopApi.PurchaseResponse offer, IPicture? banner, int discountPercent)
    {
        (m_Offer, m_IsPurchasing) = (offer, false);
        m_Paper.Title = TextFormatter.Translate(offer.name);
        ShopOfferHandler.Show(offer.flag, m_Paper.Remark);
        ShowBanner(banner);
        m_TextDiscount.Text = $"-{discountPercent}%";
        ShowOffer();
    }

    protected internal override bool OnClose() => !m_IsPurchasing;

    protected internal override void OnAfterClose()
    {
        if (m_Offer is { bought: true, oneTime: true } && MenusScreenManager.Instance is { } menus)
            PersistentManagers.Instance.StartRoutine(menus.m_HomeScreenController.m_EventContainerManager.EndAndRemoveEvent(m_Offer.id));
    }

    private void OnBuyClicked()
    {
        // Set by onStart, because a player who closes the popup for the parental PIN has not started a purchase.
        if (!m_IsPurchasing)
            MoneyPurchase.Buy(m_Offer.purchaseDef, Source, eventId: null, GameUtils.ShowToast, OnBought, onStart: () => m_IsPurchasing = true,
                onEnd: () => m_IsPurchasing = false);
    }

    private void OnBought()
    {
        if (m_Offer.oneTime) m_Offer.bought = true;
        // A login may have closed the popup meanwhile.
        if (!m_ShopOffer.IsDestroyed) ShowOffer();
    }

    private void ShowOffer() => m_ShopOffer.Initialize(Source, m_Offer, onEnd: Leave);

    /// <summary>Closes the popup when the offer has ended, unless the player is just buying it.</summary>
    private void Leave()
    {
        if (m_IsPurchasing) return;
        GameUtils.ShowToast(LocalizedTexts.NotAvaliable);
        PersistentManagers.Instance.m_PopupManager.PopPopup(m_PopupHandler);
    }
}
