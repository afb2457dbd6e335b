using Starveil.Analytics;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Shop;

/// <summary>
/// The shop: season passes, offers of the server, and what the game itself sells for its own currencies. Two smaller shops derive from it and sell
/// only what the player is short of. The shelves are filled again at every opening.
/// </summary>
[Popup(PopupType.SHOP, PopupMemoryMode.MENU_ONLY)]
public partial class ShopPopupHandler : CustomPopupBehaviour
{
    /// <summary>Which shop it is. The names are sent to our statistics.</summary>
    public enum ShopType { DEFAULT = 0, AI_TICKETS = 1, CUSTOMIZATION = 2 }

    /// <summary>Where the player comes from. The server is told with every purchase.</summary>
    private string m_SourceTag = "";

    private Routine? m_LateSetup;

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    public ShopPopupHandler() : this(ShopType.DEFAULT, Currency.SOFT, Currency.CUSTOMIZATION, Currency.AI_TICKETS) { }

    /// <summary>Opens the shop. Most of what it sells needs the server.</summary>
    /// <param name="source">Where the player comes from.</param>
    /// <param name="reason">The text that tells the player what they are missing, if that is why the shop opens.</param>
    public static void Open(string source, string? reason = null)
    {
        if (PersistentManagers.Instance.IsOnline()) Open(PopupType.SHOP, source, reason);
        else if (PersistentManagers.Instance.TryPostponeForHomeServer(() => Open(source, reason))) return;
        else if (reason == null) GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
        else TellOfShortage($"{reason}\n{LocalizedTexts.OnlineRequired}");
    }

    /// <summary>Opens one of the shops, even without a connection.</summary>
    public static void Open(PopupType shop, string source, string? reason = null)
    {
        Popups.PushPopup(shop, onSetup: Fill(source));
        if (reason != null) TellOfShortage(reason);
    }

    /// <summary>Tells the player that they cannot pay.</summary>
    public static void TellOfShortage(string text)
    {
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.NO_CURRENCY);
        GameUtils.ShowToast(text);
    }

    /// <summary>Opens the shop in place of the popup that leads to it.</summary>
    public static void OpenInPlace(string source)
    {
        if (PersistentManagers.Instance.IsOnline()) Popups.PopAndPushPopup(PopupType.SHOP, onSetup: Fill(source));
        else GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
    }

    /// <summary>Fills the shelves. Called by the opener at every showing.</summary>
    public void Setup(string source)
    {
        ShowTexts();
        if (GameUtils.DataManager.GetAvailablePurchases() is not { } offers)
        {
            Log.Error("No offers found", withStackTrace: true);
            ShowNoItems(true);
            m_LateSetup?.Stop();
            m_LateSetup = PersistentManagers.Instance.StartRoutine(SetupLater());
            return;
        }
        m_ContainerSlots.DestroyChildren();
        var entries = ShopShelf.Collect(offers, GameUtils.GameLogic.GetPurchaseDefList());
        ShowNoItems(entries.Count == 0);
        if (entries.Count == 0) return;

        m_SourceTag = source;
        FillShelves(ShopShelf.Sort(entries));
        TrackingService.SendGameTracking(GameTrackingRequest.ShopView($"{m_ShopType}"));
        m_ScrollView.Alpha = 0;
        // Otherwise, this happens when the popup appears.
        if (IsActive) StartRoutine(Reveal());

        // The player has been faster than the server.
        IEnumerator SetupLater()
        {
            yield return Wait.Until(() => GameUtils.DataManager.GetAvailablePurchases() != null);
            if (m_PopupHandler.IsOpen) Setup(source);
        }
    }

    private static Action<PopupHandler> Fill(string source) => popup => popup.GetComponent<ShopPopupHandler>()!.Setup(source);
}
