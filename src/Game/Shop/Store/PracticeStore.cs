using Starveil.Net;

namespace Starveil.Shop;

/// <summary>
/// Replaces the store of a device on desktops, which have none. No money is paid: players have a purse with practice dollars, which the
/// server keeps and charges. Everything else works as in a real store.
/// </summary>
/// <param name="ask">Lets the player decide about a purchase.</param>
public sealed class PracticeStore(DataFolder folder, Action<ShopItem, Action<bool>> ask) : IDeviceStore, IStoreController
{
    private const string Currency = "USD";

    private readonly string m_Path = folder.PathOf("practice-store.json");
    private readonly Dictionary<string, StoreProduct> m_Products = [];
    private List<StorePurchase> m_Unconfirmed = [];
    private IStoreListener? m_Listener;

    public IReadOnlyCollection<StoreProduct> Products => m_Products.Values;

    public bool IsAskingPlayer { get; private set; }

    public void Initialize(IReadOnlyCollection<string> products, int mostAttempts, IStoreListener listener)
    {
        m_Listener = listener;
        m_Unconfirmed = SafeFile.Read(m_Path, MessageJson.FromJson<List<StorePurchase>>,
            (message, cause) => Log.Error($"[PracticeStore] {message}: {cause.Message}")) ?? [];
        AddProducts(products);
        listener.OnInitialized(this);
        foreach (var purchase in m_Unconfirmed.ToArray()) listener.ProcessPurchase(purchase);
    }

    public void FetchAdditionalProducts(IReadOnlyCollection<string> products, Action onSuccess, Action<string> onFailure)
    {
        AddProducts(products);
        onSuccess();
    }

    /// <summary>
    /// Asks the player whether to buy a product. If they have already paid for it and not received it, it is delivered again instead.
    /// </summary>
    public void InitiatePurchase(string productId, string payload)
    {
        if (m_Unconfirmed.Find(purchase => purchase.ProductId == productId) is { } paid)
        {
            m_Listener!.ProcessPurchase(paid);
            return;
        }
        IsAskingPlayer = true;
        ask(Find(productId)!, isWanted =>
        {
            IsAskingPlayer = false;
            if (isWanted) Sell(productId);
            else m_Listener!.OnPurchaseFailed(productId, PurchaseFailureReason.USER_CANCELLED);
        });
    }

    public void ConfirmPendingPurchase(StorePurchase purchase)
    {
        m_Unconfirmed.Remove(purchase);
        Save();
    }

    private static ShopItem? Find(string productId) =>
        GameUtils.DataManager.GetShopItems().FirstOrDefault(offer => offer.IsSoldForMoney && offer.StoreProductId == productId);

    private void AddProducts(IEnumerable<string> ids)
    {
        foreach (var id in ids)
            if (Find(id) is { } offer) m_Products[id] = new(id, (decimal)offer.m_Source!.m_Price, Currency);
    }

    /// <summary>Sells a product. The purchase only counts once it has been saved to disk.</summary>
    private void Sell(string productId)
    {
        var token = $"{Guid.NewGuid():N}";
        var purchase = new StorePurchase(token, productId, Receipt: $"practice:{token}:{productId}");
        m_Unconfirmed.Add(purchase);
        if (Save())
        {
            m_Listener!.ProcessPurchase(purchase);
            return;
        }
        m_Unconfirmed.Remove(purchase);
        m_Listener!.OnPurchaseFailed(productId, PurchaseFailureReason.PURCHASING_UNAVAILABLE);
    }

    private bool Save()
    {
        try
        {
            SafeFile.Write(m_Path, MessageJson.ToJson(m_Unconfirmed));
            return true;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[PracticeStore] {m_Path} cannot be written: {cause.Message}");
            return false;
        }
    }
}
