using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Shop;

/// <summary>The card of an offer: its contents, its price, the remaining time, and whether the player has already bought it.</summary>
public sealed partial class ShopOfferHandler : Element
{
    private string m_PurchaseId = "", m_SourceTag = "";
    private bool m_OneTime;
    private FlyingCurrencies? m_FlyingCurrenciesData;

    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>Shows a single offer of the server, without an animation.</summary>
    /// <param name="onEnd">Called when the offer has ended.</param>
    public void Initialize(string source, ShopApi.PurchaseResponse offer, Action onEnd) =>
        Initialize(source, position: -1, new ShopOfferEntry(offer), onEnd, null);

    /// <param name="source">The screen that makes the offer, for the server's records.</param>
    /// <param name="position">The position among the cards that appear one after another; negative to appear at once.</param>
    /// <param name="onEnd">Called when the offer has ended.</param>
    /// <param name="flyingCurrenciesData">Where bought currencies fly to.</param>
    public void Initialize(string source, int position, ShopOfferEntry entry, Action onEnd, FlyingCurrencies? flyingCurrenciesData)
    {
        var purchase = entry.m_PurchaseDef;
        (m_PurchaseId, m_SourceTag, m_OneTime, m_FlyingCurrenciesData) = (purchase.m_Id, source, entry.m_OneTime, flyingCurrenciesData);
        m_TextName.Text = entry.m_Name == "" ? purchase.m_Id : TextFormatter.Translate(entry.m_Name);
        if (entry.m_Bought) m_ContainerButtonBuy.ShowBought();
        else m_ContainerButtonBuy.ShowPrice(TextFormatter.FormatPrice(purchase));
        ShowContents(ShopOfferPanelHandler.Group(purchase.m_Items ?? []));
        m_TimerHandler.Active = entry is { m_LimitedTime: true, m_EndDate: not null };
        if (m_TimerHandler.Active)
            m_TimerHandler.Setup(entry.m_EndDate!.Value, onEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        Show(entry.m_Flag, m_ContainerBanner);
        m_Appearance.Begin(position);
    }

    private void OnClick()
    {
        if (Rules.GetPurchaseDef(m_PurchaseId) is not { m_Source: { } source } purchase) return;
        if (source.m_CurrencyType == Currency.MONEY)
            MoneyPurchase.Buy(purchase, m_SourceTag, eventId: null, GameUtils.ShowToast, OnBought, m_FlyingCurrenciesData);
        else BuyInGame(purchase, source.m_CurrencyType);
    }

    private void BuyInGame(PurchaseDef purchase, Currency currency)
    {
        // Currency that is still flying to a counter has to arrive before a purchase lowers the counter.
        var home = MenusScreenManager.Instance.m_HomeScreenController;
        if (home is { m_CoinsAnimationInProgress: true } or { m_CustomizationAnimationInProgress: true }) return;
        if (!Rules.PurchaseInGameItem(m_PurchaseId, save: true, trackAsEvent: true))
        {
            ShopPopupHandler.TellOfShortage(currency switch
            {
                Currency.HARD => LocalizedTexts.NotEnoughDiamonds,
                Currency.CUSTOMIZATION => LocalizedTexts.NotEnoughCustomizationCurrency,
                _ => LocalizedTexts.NotEnoughCoins,
            });
            return;
        }
        PurchaseManager.MarkAsBought(m_PurchaseId);
        PersistentManagers.Instance.m_PurchaseManager.ShowPurchaseSuccessful(purchase, m_FlyingCurrenciesData);
        OnBought();
    }

    private void OnBought()
    {
        if (m_OneTime) m_ContainerButtonBuy.ShowBought();
    }
}
