using Starveil.Ui;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Shop;

/// <summary>A purchase for money as the player sees it: from its start on they wait, and are told so, until the store has answered.</summary>
internal static class MoneyPurchase
{
    /// <param name="onFail">Gets what to tell the player. It is not called when they have changed their mind.</param>
    /// <param name="onEnd">Called after the purchase in any case, but not when it never began.</param>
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
