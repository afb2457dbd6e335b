/*
 * Paints the shop and the popups that sell something on a headless host and saves them as four
 * named sheets. Paint builds one instance and runs its four passes on the same player data and
 * offers, so their order counts: PaintShops calls Offer, which fills the list that PaintOffers
 * searches later. A pass puts its state into the static game data, opens a popup, lets time run,
 * takes pictures, pops the popup without animation and ends with Save under a sheet name.
 */
using Starveil.App;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Sheets;

/// <summary>The shop and the popups that sell something, in all their states.</summary>
internal sealed class ShopSheets : IDisposable
{
    /// <summary>
    /// Exclusive upper bound of the language indices: the second sheet runs from 1 to 8, and index
    /// 0 is put back afterwards.
    /// </summary>
    private const int Languages = 9;

    private readonly MenuPictures m_Pictures;
    /// <summary>
    /// Filled by Offer and searched by id in PaintOffers, which changes the found entries in place.
    /// </summary>
    private readonly List<ShopApi.PurchaseResponse> m_Offers = [];
    private readonly ServerDatabase m_Content = RulesContent.ReadForPlayers(ContentFiles.Folder);

    private ShopSheets(Paper paper)
    {
        m_Pictures = new MenuPictures(paper, player =>
        {
            (player.m_Level, player.m_RealSoftCurrency, player.m_RealHardCurrency) = (30, 4350, 18);
            (player.m_RealCustomizationCurrency, player.m_RealAITickets) = (320, 2);
        });
    }

    private HeadlessHost Host => m_Pictures.Host;
    private PopupManager Popups => m_Pictures.Managers.m_PopupManager;

    public static void Paint(Paper paper)
    {
        using var sheets = new ShopSheets(paper);
        sheets.PaintShops();
        sheets.PaintOffers();
        sheets.PaintStairs();
        sheets.PaintSmallPopups();
    }

    public void Dispose() => m_Pictures.Dispose();

    /// <summary>Puts on sale what the server sells, some of it for a while.</summary>
    private void Offer()
    {
        // Emptied first, so that a second call would replace the offers and not double them.
        m_Offers.Clear();
        foreach (var item in m_Content.m_Offers)
        {
            // A limited offer ends its priority minus 33 hours from now: priority 40 leaves 7
            // hours, while 33 or less gives an end that is not in the future. Other offers have no
            // end date.
            m_Offers.Add(new ShopApi.PurchaseResponse
            {
                id = item.m_ShopItem.m_Id,
                name = item.m_NameTID,
                purchaseDef = item.m_ShopItem,
                priority = item.m_Priority,
                flag = item.m_Flag,
                oneTime = item.m_IsOneTimePurchase,
                limitedTime = item.m_IsLimitedTimePurchase,
                endDate = item.m_IsLimitedTimePurchase ? GameClock.UtcNow.AddHours(item.m_Priority - 33) : null,
            });
        }
        GameUtils.DataManager.SetAvailablePurchases(m_Offers);
    }

    /// <summary>Lets a season run that the player takes part in.</summary>
    private void BeginSeason(int index)
    {
        var season = m_Content.m_BattlePassEvents[index];
        var pass = new BattlePassEvent();
        pass.InitializeData(season, GameClock.UtcNow, GameClock.UtcNow.AddDays(12));
        // The whole dictionary is replaced, so a second call leaves the new season as the one
        // subscribed pass.
        GameUtils.PlayerData.m_SubscribedBattlepass = new() { ["season"] = pass };
        var announced = m_Pictures.Managers.m_EventManager.GetActiveEvents();
        announced.Clear();
        // The id equals the key of the subscribed pass and the end is again twelve days away, so
        // that both describe the same season.
        announced.Add(new EventsApi.Event { id = "season", type = EVENT_TYPE.BATTLEPASS, available = true, endDate = GameClock.UtcNow.AddDays(12) });
    }

    private void PaintShops()
    {
        // Shown once before Offer and BeginSeason have run, so that the sheet also has the shop as
        // it is without them.
        Show(PopupType.SHOP);
        Offer();
        BeginSeason(0);
        foreach (var shop in new[] { PopupType.SHOP, PopupType.SHOP_AI_TICKETS, PopupType.SHOP_CUSTOMIZATION_CURRENCY }) Show(shop);
        m_Pictures.Save("shop");
        for (var language = 1; language < Languages; language++)
        {
            Localization.CurrentLanguage = language;
            Show(PopupType.SHOP);
        }
        // Later passes share this static setting and would otherwise be painted in language 8.
        Localization.CurrentLanguage = 0;
        m_Pictures.Save("shop-languages");
    }

    private void Show(PopupType type)
    {
        ShopPopupHandler.Open(type, "shop_fromMenus");
        Host.Advance(3.5);
        m_Pictures.Take();
        // The first ScrollView below the popup counts as its list; one placed before it would be
        // scrolled in its stead.
        var list = Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<ScrollView>()[0];
        // Scrolls by the visible height less 100, so that neighbouring pictures overlap. With a
        // height of 1500 the steps are 1400. A list that is inactive or already at its end gets no
        // further picture; the height must be above 100 for the offset to grow.
        for (var seen = list.Size.Y; list.IsActive && list.Offset.Y < list.MaxOffset.Y; m_Pictures.Take(0.3))
            list.Offset += new System.Numerics.Vector2(0, seen - 100);
        Popups.PopPopup(skipAnimation: true);
        Host.Advance(0.3);
    }

    private void PaintOffers()
    {
        foreach (var id in new[] { "Friday_Hamper", "Starter_Bench", "Atelier_Box" })
        {
            // Find gives null for an id that is not on sale, and the next line would then throw,
            // so these ids must be in the content.
            var offer = m_Offers.Find(offer => offer.id == id)!;
            // Set before the popup is set up, so that the bench is handed over as bought and the
            // other two as still to buy.
            offer.bought = id == "Starter_Bench";
            m_Pictures.Managers.StartRoutine(Popups.Show(PopupType.PURCHASE_EVENT, popup =>
                popup.GetComponent<PopupPurchaseEventHandler>()!.Setup(offer, null, 25)));
            m_Pictures.Take(2);
            Popups.PopPopup(skipAnimation: true);
            Host.Advance(0.3);
        }
        m_Pictures.Save("shop-offers");
    }

    private void PaintStairs()
    {
        var offer = new ProgressivePurchaseEvent();
        offer.InitializeData(m_Content.m_ProgressivePurchaseEvents[0], GameClock.UtcNow, GameClock.UtcNow.AddDays(2.7));
        GameUtils.PlayerData.m_SubscribedProgressivePurchase = new() { ["stairs"] = offer };
        m_Pictures.Managers.StartRoutine(Popups.Show(PopupType.PROGRESSIVE_PURCHASES,
            popup => popup.GetComponent<PopupProgressivePurchasesHandler>()!.Initialize("stairs", EVENT_TYPE.PROGRESIVE_PURCHASES)));
        m_Pictures.Take(2);
        for (var step = 0; step < 7; step++)
        {
            // As the server does when the step is paid.
            offer.ApplyPurchase(offer.GetEventDef()!.m_MainProgression![step].f.m_Id);
            Host.Tap("Take0");
            m_Pictures.Take(0.15);
            if (step == 0) m_Pictures.Take(0.2);
            Host.Advance(1);
            // The fifth step gets one more picture, then the top popup goes before the usual last
            // picture. The two steps that follow still tap Take0.
            if (step == 4)
            {
                m_Pictures.Take(1);
                Popups.PopPopup(skipAnimation: true);
            }
            m_Pictures.Take(1);
        }
        Popups.PopAllPopups();
        Host.Advance(0.3);
        m_Pictures.Save("shop-stairs");
    }

    private void PaintSmallPopups()
    {
        GameUtils.PlayerData.AddTries(-5);
        // The content must have at least four battle pass events, as index 3 is used. The season
        // is begun before the popup opens, so that the popup can take it into account.
        foreach (var season in new[] { 0, 3 })
        {
            BeginSeason(season);
            Popups.PushPopup(PopupType.MORE_LIVES);
            m_Pictures.Take(1.5);
            Popups.PopPopup(skipAnimation: true);
            Host.Advance(0.3);
        }
        PopupPurchaseWithSoftCurrencyHandler.Offer("PowerUp_Hammer");
        m_Pictures.Take(1);
        Popups.PopPopup(skipAnimation: true);
        Host.Advance(0.3);
        // Two setups of the same popup type, run through one loop so that both are opened,
        // pictured and closed alike.
        foreach (var show in new Action<PopupNotEnoughDiamonds>[] { popup => popup.SetNotEnoughDiamonds(2), popup => popup.SetEarnDiamonds() })
        {
            Popups.PushPopup(PopupType.DIAMONDS, onSetup: popup => show(popup.GetComponent<PopupNotEnoughDiamonds>()!));
            m_Pictures.Take(1);
            Popups.PopPopup(skipAnimation: true);
            Host.Advance(0.3);
        }
        Popups.PushPopup(PopupType.VISIT_MARKETPLACE);
        m_Pictures.Take(1.5);
        Popups.PopPopup(skipAnimation: true);
        m_Pictures.Save("shop-popups");
    }
}
