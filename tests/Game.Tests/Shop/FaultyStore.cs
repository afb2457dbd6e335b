/*
 * Stands on both sides of a PracticeStore: the game sees it as the store and its controller, the
 * practice store as the listener. Initialize keeps the game's listener and hands itself down, so a
 * callback passes through here before the game hears it. The fault given to the constructor
 * decides which call or callback is dropped, repeated, altered or held back. Initialize must come
 * before a purchase, because m_Game is null until then.
 */
using Starveil.Shop;

namespace Starveil.Game.Tests.Shop;

/// <summary>The practice store with a customer who buys everything, and with the faults of real ones.</summary>
internal sealed class FaultyStore : IDeviceStore, IStoreController, IStoreListener
{
    private readonly PracticeStore m_Store;
    private readonly StoreFault m_Fault;
    private readonly List<Action> m_Late = [];
    private IStoreListener m_Game = null!;

    public FaultyStore(DataFolder folder, StoreFault fault = StoreFault.NONE)
    {
        m_Fault = fault;
        // Answers in place of a person when the practice store asks for payment. The payment is
        // counted before the answer, so Payments already includes it when the answer leads to a
        // delivery.
        m_Store = new PracticeStore(folder, (_, answer) =>
        {
            if (fault != StoreFault.PLAYER_CANCELS) Payments++;
            answer(fault != StoreFault.PLAYER_CANCELS);
        });
    }

    /// <summary>How often the customer has paid.</summary>
    public int Payments { get; private set; }

    public IReadOnlyCollection<StoreProduct> Products => m_Store.Products;
    public bool IsAskingPlayer => m_Store.IsAskingPlayer;

    /// <summary>Calls the callbacks that were held back.</summary>
    public void AnswerAtLast()
    {
        foreach (var answer in m_Late) answer();
    }

    public void Initialize(IReadOnlyCollection<string> products, int mostAttempts, IStoreListener listener)
    {
        m_Game = listener;
        // With NEVER_OPENS the game hears neither success nor failure.
        if (m_Fault != StoreFault.NEVER_OPENS) m_Store.Initialize(products, mostAttempts, this);
    }

    public void FetchAdditionalProducts(IReadOnlyCollection<string> products, Action onSuccess, Action<string> onFailure) =>
        m_Store.FetchAdditionalProducts(products, onSuccess, onFailure);

    public void InitiatePurchase(string productId, string payload)
    {
        // The practice store never learns of a declined purchase, so its customer is not asked and
        // Payments stays 0.
        if (m_Fault == StoreFault.DECLINES) m_Game.OnPurchaseFailed(productId, PurchaseFailureReason.PAYMENT_DECLINED);
        else m_Store.InitiatePurchase(productId, payload);
    }

    public void ConfirmPendingPurchase(StorePurchase purchase)
    {
        if (m_Fault != StoreFault.LOSES_CONFIRMATION) m_Store.ConfirmPendingPurchase(purchase);
        if (m_Fault == StoreFault.ANSWERS_TWICE) m_Game.ProcessPurchase(purchase);
    }

    /// <summary>
    /// Hands the game this object instead of the inner controller; otherwise later purchases and
    /// confirmations would bypass the faults.
    /// </summary>
    void IStoreListener.OnInitialized(IStoreController controller) => m_Game.OnInitialized(this);
    void IStoreListener.OnInitializeFailed(string reason) => m_Game.OnInitializeFailed(reason);
    void IStoreListener.OnServiceDisconnected() => m_Game.OnServiceDisconnected();
    void IStoreListener.OnQueryProductDetailsFailed(int count) => m_Game.OnQueryProductDetailsFailed(count);

    void IStoreListener.ProcessPurchase(StorePurchase purchase)
    {
        if (m_Fault == StoreFault.ANSWERS_LATE)
        {
            m_Late.Add(() => m_Game.ProcessPurchase(purchase));
            return;
        }
        // The "with" expression changes a copy, so the purchase held by the practice store keeps
        // its receipt.
        m_Game.ProcessPurchase(m_Fault == StoreFault.SENDS_NO_RECEIPT ? purchase with { Receipt = null } : purchase);
        if (m_Fault == StoreFault.ANSWERS_TWICE) m_Game.ProcessPurchase(purchase);
    }

    void IStoreListener.OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message) =>
        m_Game.OnPurchaseFailed(productId, reason, message);
}

/// <summary>What a store can do wrong.</summary>
public enum StoreFault
{
    NONE,
    PLAYER_CANCELS,
    DECLINES,
    NEVER_OPENS,

    /// <summary>The store responds only after the game has given up.</summary>
    ANSWERS_LATE,

    ANSWERS_TWICE,

    /// <summary>The store sends the receipt only when it is opened again.</summary>
    SENDS_NO_RECEIPT,

    LOSES_CONFIRMATION,
}
