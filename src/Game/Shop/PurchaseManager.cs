using Starveil.Menus;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Ui;
using static Starveil.Net.ShopApi;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Shop;

/// <summary>
/// Handles all purchases for money: checks the parental PIN, lets the server confirm the offer, and then asks the store. The server grants the items
/// when it has seen the store's receipt.
/// </summary>
public sealed partial class PurchaseManager : Component
{
    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Buys an offer. None of the callbacks is called if the player closes the popup for the parental PIN.</summary>
    /// <param name="source">Where in the game it is bought, such as "popup_battlepass".</param>
    /// <param name="eventId">The live event that the offer belongs to.</param>
    /// <param name="onStart">Called when the purchase has started. Afterwards, one of the next two callbacks is called.</param>
    /// <param name="onFail">Called with the reason, which is empty if the player has cancelled the purchase.</param>
    /// <param name="onComplete">Called when the player has received what they paid for.</param>
    /// <param name="onBeforePurchase">Called after the correct PIN has been entered.</param>
    public void BuyShopItem(PurchaseDef item, string source, string? eventId, Action onStart, Action<string> onFail, Action onComplete,
        Action? onBeforePurchase = null, FlyingCurrencies? flyingCurrenciesData = null)
    {
        if (Managers.m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.PURCHASES)) Buy();
        else StartRoutine(AskForPin());

        void Buy() => BuyShopItemAfterParentalControlClear(item, source, eventId, onStart, onFail, onComplete, flyingCurrenciesData);

        IEnumerator AskForPin()
        {
            yield return Managers.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
            Managers.m_PopupManager.PushPopup(PopupManager.PopupType.ENTER_PARENTAL_CONTROL_PIN, onSetup: popup =>
                popup.GetComponent<PopupEnterPinHandler>()!.Setup(PopupEnterPinHandler.PinPopupMode.PURCHASE, OnRightPin, OnNewPin,
                    popOnSuccess: true));
        }

        void OnRightPin()
        {
            onBeforePurchase?.Invoke();
            Buy();
        }

        void OnNewPin()
        {
            Managers.m_PopupManager.PopPopup(Managers.m_PopupManager.GetPopupFromType(PopupManager.PopupType.SET_PIN), skipAnimation: true);
            BuyShopItem(item, source, eventId, onStart, onFail, onComplete, onBeforePurchase: null, flyingCurrenciesData);
        }
    }

    /// <summary>Buys an offer without asking for the parental PIN.</summary>
    public void BuyShopItemAfterParentalControlClear(PurchaseDef item, string source, string? eventId, Action onStart, Action<string> onFail,
        Action onComplete, FlyingCurrencies? flyingCurrenciesData = null)
    {
        if (FindOffer(item.m_Id) is not { } offer) onFail(LocalizedTexts.NotFound);
        else if (offer.bought) onFail(LocalizedTexts.AlreadyPurchased);
        else StartRoutine(Buy(item.m_Id, source, eventId ?? "", onStart, onFail, onComplete, flyingCurrenciesData));
    }

    /// <summary>Shows the result of a purchase with a currency of the game, which needs no store.</summary>
    public void ShowPurchaseSuccessful(PurchaseDef purchase, FlyingCurrencies? flyingCurrenciesData) =>
        ShowSuccess(purchase, showFlyingRewards: flyingCurrenciesData is { Count: > 0 }, flyingCurrenciesData);

    /// <summary>Takes an offer that can be bought only once off the shelf, until the server lists the offers again.</summary>
    public static void MarkAsBought(string id)
    {
        if (FindOffer(id) is { oneTime: true } offer) offer.bought = true;
    }

    private static PurchaseResponse? FindOffer(string id) => GameUtils.DataManager.GetAvailablePurchases()?.Find(offer => offer.id == id);

    private IEnumerator Buy(string id, string source, string eventId, Action onStart, Action<string> onFail, Action onComplete,
        FlyingCurrencies? flyingCurrenciesData)
    {
        onStart();
        var (code, offer, message) = (ResponseCode.UNDEFINED, (PurchaseResponse?)null, "");
        yield return ShopApi.GetPurchase(id, source, eventId, (result, reply, text) => (code, offer, message) = (result, reply, text));
        if (code != ResponseCode.SUCCESS)
        {
            onFail(message);
        }
        else if (offer?.id != id)
        {
            Log.Error("Error validation on server");
            onFail(LocalizedTexts.UnhandledError);
        }
        else if (m_StoreProvider == null)
        {
            Log.Error("Store manager not found");
            onFail(LocalizedTexts.ErrorInitialize);
        }
        else
        {
            m_StoreProvider.PurchaseItem(offer, OnBought, onFail);
        }

        void OnBought()
        {
            MenusScreenManager.Instance?.m_OneTimeRewardsController.HasPaidThisSession();
            ShowSuccess(offer!.purchaseDef, showFlyingRewards: false, flyingCurrenciesData);
            MarkAsBought(id);
            onComplete();
        }
    }

    private void ShowSuccess(PurchaseDef purchase, bool showFlyingRewards, FlyingCurrencies? flyingCurrenciesData)
    {
        if (purchase.m_Items is not { Count: > 0 } items)
        {
            GameUtils.ShowToast(LocalizedTexts.PurchaseSuccessful);
        }
        else if (MenusScreenManager.Instance is { } menus)
        {
            // Runs on this manager, because the menus are inactive during a level.
            StartRoutine(menus.ShowPendingReward(
                LocalizedTexts.PurchaseSuccessful, "", items, showFlyingRewards, flyingCurrenciesData: flyingCurrenciesData));
        }
    }
}
