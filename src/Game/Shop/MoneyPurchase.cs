using Starveil.Ui;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Shop;

/// <summary>The player's side of a purchase for money: until the store has answered, input is blocked and a notice is shown.</summary>
internal static class MoneyPurchase
{
    /// <param name="onFail">Called with a text for the player. Not called if they have cancelled the purchase.</param>
    /// <param name="onEnd">Called at the end of every purchase that has started, whatever the result.</param>
    public static void Buy(PurchaseDef purchase, string source, string? eventId, Action<string> onFail, Action onComplete,
        FlyingCurrencies? flyingCurrenciesData = null, Action? onStart = null, Action? onEnd = null)
    {
        PersistentManagers.Instance.m_PurchaseManager.BuyShopItem(purchase, source, eventId, Start, Fail, Complete,
            flyingCurrenciesData: flyingCurrenciesData);

        void Start()
        {
            GameUtils.BlockInput(true);
            Notices.ShowWaiting(LocalizedTexts.Processing);
            onStart?.Invoke();
        }

        void Fail(string reason)
        {
            End();
            if (reason != "") onFail(LocalizedTexts.ErrorBuying + reason);
        }

        void Complete()
        {
            End();
            onComplete();
        }

        void End()
        {
            GameUtils.BlockInput(false);
            Notices.Hide();
            onEnd?.Invoke();
        }
    }

    private static AlertMessageManager Notices => PersistentManagers.Instance.m_AlertMessageManager;
}
