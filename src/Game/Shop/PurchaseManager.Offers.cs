using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.ShopApi;

namespace Starveil.Shop;

/// <summary>What there is to buy: the offers of the server with the prices of the store.</summary>
public sealed partial class PurchaseManager
{
    /// <summary>The longest time that a login waits for the shop. After that, the shop continues to load in the background.</summary>
    private const float MostSecondsToWait = 8;

    private readonly Hold m_Activation = new();
    private Routine? m_Setup;

    /// <summary>Offers that become available when something happens in the game; null if they are not known yet.</summary>
    private List<PurchaseTriggerResponse>? m_PurchaseTriggers;

    /// <summary>The store of the device. Tests bring their own before the login.</summary>
    public IDeviceStore m_DeviceStore { get; set; } = null!;

    /// <summary>Null until there has been a connection.</summary>
    public IStoreProvider? m_StoreProvider { get; private set; }

    /// <summary>Whether the server did not answer when it was last asked for the offers.</summary>
    public bool AreOffersMissing { get; private set; }

    /// <summary>The currency of the store's prices, such as EUR.</summary>
    public string m_CurrencyCode
    {
        get;
        set
        {
            field = value.ToUpperInvariant();
            m_CurrencySymbol = field switch { "EUR" => "€", "GBP" => "£", "USD" => "$", _ => field };
        }
    } = "USD";

    public string m_CurrencySymbol { get; private set; } = "$";

    /// <summary>The store that the game is sold in, one of <see cref="Global.Platform"/>.</summary>
    public static string GetPaymentPlatform() => Global.Platform.GOOGLE;

    /// <summary>Opens the store and asks for the offers: at a login, and when the connection is back.</summary>
    public IEnumerator Initialize()
    {
        if (!Managers.IsOnline()) yield break;
        m_StoreProvider ??= Owner.AddComponent(new OrrinIAPManager(m_DeviceStore));
        m_Setup?.Stop();
        m_Setup = StartRoutine(SetupStoreAndOffers());
        var end = World.Clock.RealTime + MostSecondsToWait;
        yield return Wait.Until(() => m_Setup.IsDone || World.Clock.RealTime > end);
    }

    /// <summary>Removes all offers for money, which cannot be bought without a store. Changes the list and returns it.</summary>
    public static List<PurchaseResponse> RemoveMoneyPurchases(List<PurchaseResponse> offers)
    {
        offers.RemoveAll(IsForMoney);
        return offers;
    }

    /// <summary>
    /// Whether an offer is for sale. Not every server sells something for money. As long as the offers are not known, this is true.
    /// </summary>
    public static bool MaySell(string id) => GameUtils.DataManager.GetAvailablePurchases() == null || FindOffer(id) != null;

    internal static bool IsForMoney(PurchaseResponse offer) => offer.purchaseDef.m_Source?.m_CurrencyType == Global.CURRENCY_TYPE.MONEY;

    /// <summary>Requests the current offers from the server.</summary>
    public IEnumerator UpdateOffers()
    {
        m_PurchaseTriggers = null;
        PurchasesResponse? reply = null;
        yield return ShopApi.GetPurchases((code, answer, _) => (AreOffersMissing, reply) = (code.IsAway, answer));
        m_PurchaseTriggers = reply?.purchaseTriggers;
        if (reply?.purchases is not { } offers || m_StoreProvider == null) yield break;
        m_StoreProvider.FetchItems(offers, m_PurchaseTriggers?.ConvertAll(trigger => trigger.GetStoreProductId()) ?? [],
            GameUtils.DataManager.SetAvailablePurchases);
    }

    /// <summary>Activates the offers whose condition is met.</summary>
    public IEnumerator TryToTriggerPendingClientPurchases()
    {
        if (!Managers.IsOnline() || m_Activation.IsHeld) yield break;
        using var activation = m_Activation.Take(nameof(TryToTriggerPendingClientPurchases));
        foreach (var trigger in m_PurchaseTriggers?.ToArray() ?? [])
        {
            if (!IsTriggerConditionMet(trigger)) continue;
            PurchaseResponse? offer = null;
            yield return ShopApi.ActivatePurchase(trigger.id, (_, reply, _) => offer = reply);
            if (offer == null) continue;
            if (m_StoreProvider?.GetPrice(offer.GetStoreProductId()) is { } price) offer.purchaseDef.m_Source!.m_Price = price;
            // A new list of offers may have come in between.
            if (FindOffer(offer.id) == null) GameUtils.DataManager.AddAvailablePurchase(offer);
            m_PurchaseTriggers?.Remove(trigger);
            MenusScreenManager.Instance?.m_HomeScreenController.RefreshEventsDisplay();
        }
    }

    protected override void OnCreated()
    {
        // Like the window of a real store, this one covers everything, including notices.
        var window = new PracticeStoreWindow();
        Owner.Add(new Canvas { Name = "PracticeStore", Order = PopupManager.LAYER_ORDER + 200, Children = [window] });
        m_DeviceStore = new PracticeStore(Managers.DataFolder, window.Ask);
    }

    private IEnumerator SetupStoreAndOffers()
    {
        yield return Wait.Until(Managers.m_CloudManager.m_CloudHandler.IsUserLogged);
        yield return m_StoreProvider!.Setup();
        yield return UpdateOffers();
    }

    private static bool IsTriggerConditionMet(PurchaseTriggerResponse trigger) => trigger.trigger switch
    {
        PurchaseClientTrigger.LEVEL => GameUtils.PlayerData.m_Level >= trigger.triggerValue,
        PurchaseClientTrigger.ATELIERS_EQ_OR_LOWER_TO => GameUtils.PlayerData.GetCurrentAITickets() <= trigger.triggerValue,
        _ => false,
    };
}
