/*
 * Drives the shop popups from the menus: buying, refusals, one-time and limited offers, shops for
 * one currency, and shops opened over or instead of other popups. RewardsScreen supplies the host,
 * the popups and the player. The constructor only prepares four offers; Open hands them to the
 * DataManager, opens a shop and waits for it. Cards are found by the id of their offer, and Buy
 * taps the first button of a card.
 */
using Starveil.App;
using Starveil.Economy;
using Starveil.Game.Tests.Economy;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.Shop;

/// <summary>The shops as somebody with 1,000 coins and 300 Lustre uses them.</summary>
public sealed class ShopTests : IDisposable
{
    private readonly RewardsScreen m_Screen = new();
    /// <summary>
    /// The constructor reaches "Kit" and "Flash" by their positions, 2 and 3, so a new offer
    /// belongs at the end.
    /// </summary>
    private readonly List<ShopApi.PurchaseResponse> m_Offers;

    public ShopTests()
    {
        // Taken from the clock of the host, because Host.Advance has to be able to pass the end of
        // "Flash".
        var now = m_Screen.Host.Clock.UtcNow;
        m_Offers =
        [
            Offer("Jar", 400, new Item(ItemType.CURRENCY, (int)Currency.CUSTOMIZATION, 120)),
            Offer("Chest", 1500, new Item(ItemType.CURRENCY, (int)Currency.CUSTOMIZATION, 500)),
            Offer("Kit", 300, new Item(ItemType.GAMEPLAY_BOOSTER, 2, 2), new Item(ItemType.GAMEPLAY_POWERUP, 1, 1)),
            Offer("Flash", 10, RewardsScreen.Coins(20)),
        ];
        m_Offers[2].oneTime = true;
        (m_Offers[3].limitedTime, m_Offers[3].endDate) = (true, now.AddSeconds(30));
    }

    private HeadlessHost Host => m_Screen.Host;

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void AnOfferForCoinsIsBoughtAtOnceAndFliesToTheCounters()
    {
        Open(PopupType.SHOP);
        Buy("Jar");
        Host.Advance(1);
        // The player already has the new balance, but the counter doesn't show it yet.
        Assert.Equal((600, 420), (RewardsScreen.Player.GetCurrentSoftCurrency(), RewardsScreen.Player.GetCurrentCustomizationCurrency()));
        // The price has left the coin counter already: 1000 - 400 = 600. The 120 Lustre are added
        // to the counter only after Collect.
        Assert.Equal(("600", "300"), (Host["SOFT"].ShownText, Host["CUSTOMIZATION"].ShownText));
        Host.Tap(EconomyTexts.Collect);
        Host.Advance(4);
        Assert.Equal("420", Host["CUSTOMIZATION"].ShownText);

        // The chest costs 1500 and 600 coins are left, so the balance must stay as it is.
        Buy("Chest");
        Host.Advance(0.3);
        Assert.True(Host.Shows("Not enough coins"));
        Assert.Equal((600, 420), (RewardsScreen.Player.GetCurrentSoftCurrency(), RewardsScreen.Player.GetCurrentCustomizationCurrency()));
    }

    /// <summary>Just after the start, the shop can open before the server has sent its offers.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheShopCanReplaceAnotherPopup(bool isEarly)
    {
        // In the early case the shop opens with no offers from this test. In the other case the
        // same list arrives a second time while the shop is open.
        if (!isEarly) GameUtils.DataManager.SetAvailablePurchases(m_Offers);
        m_Screen.Popups.PushPopup(PopupType.SETTINGS);
        Host.Advance(1);
        // This way doesn't go through ShopPopupHandler.Open, so Setup has to be called on the new
        // popup here.
        m_Screen.Popups.PopAndPushPopup(PopupType.SHOP, onSetup: popup => popup.GetComponent<ShopPopupHandler>()!.Setup("menus"));
        Host.Advance(1);
        GameUtils.DataManager.SetAvailablePurchases(m_Offers);
        Host.Advance(1);
        Assert.True(Host.Get<ShopOfferHandler>("Kit").IsVisible);
    }

    [Fact]
    public void AOneTimeOfferIsMarkedAsBoughtAndGoneTheNextTime()
    {
        Open(PopupType.SHOP);
        Buy("Kit");
        Host.Advance(1);
        Host.Tap(EconomyTexts.Collect);
        Host.Advance(3);
        // The card stays while the shop is open, but none of its buttons may be active.
        Assert.Null(Host.Get<ShopOfferHandler>("Kit").GetComponentsInChildren<Button>().Find(button => button.IsActive));
        Assert.Contains(Host.Get<ShopOfferHandler>("Kit").GetComponentsInChildren<Label>(), label => label.IsVisible && label.Text == "Bought");
        m_Screen.Popups.PopPopup();
        Host.Advance(1);
        Open(PopupType.SHOP);
        // Open has sent the same offers again, "Kit" included, so it is missing because the
        // purchase is remembered. Find gives null for a missing card.
        Assert.Null(Host.Find<ShopOfferHandler>("Kit"));
    }

    [Fact]
    public void AnOfferLeavesTheShelfWhenItsTimeIsUp()
    {
        Open(PopupType.SHOP);
        Assert.True(Host.Shows("Flash"));
        // "Flash" ends 30 seconds after the constructor has run. Open has used 2 of them, and 31
        // more pass the end while the shop stays open.
        Host.Advance(31);
        Assert.Null(Host.Find<ShopOfferHandler>("Flash"));
        Assert.True(Host.Shows("Jar"));
    }

    [Fact]
    public void TheShopForACurrencySellsOnlyThatCurrency()
    {
        Open(PopupType.SHOP_CUSTOMIZATION_CURRENCY);
        // "Kit" and "Flash" contain no Lustre. None of the four offers contains tickets, so the
        // other shop is empty.
        Assert.Equal(["Jar", "Chest"], Cards());
        m_Screen.Popups.PopPopup();
        Host.Advance(1);
        Open(PopupType.SHOP_AI_TICKETS);
        Assert.Empty(Cards());
    }

    [Fact]
    public void MovesFromASeasonPassCloseTheLivesPopupButNotTheShopAboveIt()
    {
        m_Screen.Popups.PushPopup(PopupType.MORE_LIVES);
        Host.Advance(1);
        Open(PopupType.SHOP);
        // The purchase is made directly in the game logic, while the shop lies above the popup for
        // lives.
        Assert.True(GameUtils.GameLogic.PurchaseInGameItem("Retry1", save: true, trackAsEvent: true));
        Host.Advance(1);
        Assert.True(Host.Shows("Jar"));
        m_Screen.Popups.PopPopup();
        Host.Advance(1);
        // A single pop has closed the shop. If the popup for lives had stayed beneath it, it would
        // be found here.
        Assert.False(m_Screen.Popups.HasAnyPopup());
    }

    /// <summary>
    /// Needs an open popup, and reads the cards of the topmost one in the order in which they are
    /// shown.
    /// </summary>
    private IEnumerable<string?> Cards() =>
        m_Screen.Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<ShopOfferHandler>().Select(card => card.Name);

    private void Open(PopupType shop)
    {
        // The offers have to be there before the shop opens; TheShopCanReplaceAnotherPopup covers
        // the other order.
        GameUtils.DataManager.SetAvailablePurchases(m_Offers);
        ShopPopupHandler.Open(shop, "shop_fromMenus");
        Host.Advance(2);
    }

    private void Buy(string id) => Host.Tap(Host.Get<ShopOfferHandler>(id).GetComponentsInChildren<Button>()[0]);

    /// <summary>
    /// The price is in coins, so a purchase needs no payment with money. The id is set on the
    /// response and on its definition alike.
    /// </summary>
    private static ShopApi.PurchaseResponse Offer(string id, int coins, params List<Item> items) => new()
    {
        id = id,
        purchaseDef = new PurchaseDef
        {
            m_Id = id,
            m_Items = items,
            m_Source = new ShopSource { m_SourceType = Global.SOURCE_TYPE.CUSTOM, m_CurrencyType = Currency.SOFT, m_Price = coins },
        },
    };
}
