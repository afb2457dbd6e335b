/*
 * Checks buying and offering in the middle of a level, where the counters of the menus are put
 * away. LevelSession supplies a running game at level 30 with 1,000 coins and 300 Lustre, and is
 * disposed of after each test. The tests put purchases or a season into the game's data, open
 * popups over the level, and move time on with Host.Advance before they look at the screen.
 */
using Starveil.App;
using Starveil.Economy;
using Starveil.Game.Tests.LevelPlay;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Game.Tests.Shop;

/// <summary>What is bought in the middle of a level, while the menus are put away.</summary>
public sealed class ShopInLevelTests : IDisposable
{
    private readonly LevelSession m_Session = new(level: 30, player => (player.m_RealSoftCurrency, player.m_RealCustomizationCurrency) = (1000, 300));

    private HeadlessHost Host => m_Session.App.Host;
    private PopupManager Popups => m_Session.App.Managers.m_PopupManager;

    public void Dispose() => m_Session.Dispose();

    [Fact]
    public void BoughtItemsFlyToTheCountersOfTheShop()
    {
        var jar = new PurchaseDef
        {
            m_Id = "Jar",
            m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Currency.CUSTOMIZATION, 120)],
            m_Source = new ShopSource { m_CurrencyType = Currency.SOFT, m_Price = 400 },
        };
        // The price is taken from the coins and the item is added to the Lustre: 1000 - 400 = 600
        // and 300 + 120 = 420, as compared below.
        GameUtils.DataManager.SetAvailablePurchases([new ShopApi.PurchaseResponse { id = "Jar", purchaseDef = jar }]);
        ShopPopupHandler.Open(PopupType.SHOP, "shop_fromOutOfMoves");
        Host.Advance(2);
        Host.Tap(Host.Get<ShopOfferHandler>("Jar").GetComponentsInChildren<Button>()[0]);
        Host.Advance(1);
        Host.Tap(EconomyTexts.Collect);
        // The picture is taken while the items are still flying. The four seconds after it let
        // them land before the counters are read.
        Host.Advance(0.6);
        Pictures.Save(Host, "shop-in-level");
        Host.Advance(4);
        Assert.Equal(("600", "420"), (Host["SOFT"].ShownText, Host["CUSTOMIZATION"].ShownText));
        Popups.PopPopup();
        Host.Advance(1);
        // Input that stayed disabled after the purchase would leave the level unplayable, so this
        // is checked as well as the popups.
        Assert.False(Popups.HasAnyPopup() || GameUtils.IsInputDisabled());
    }

    [Fact]
    public void TheSeasonPassIsOfferedWhereMovesOrLivesRunOut()
    {
        var now = Host.Clock.UtcNow;
        var season = new BattlePassEvent();
        season.InitializeData(RulesContent.ReadForPlayers(ContentFiles.Folder).m_BattlePassEvents[0], now, now.AddDays(9));
        GameUtils.PlayerData.m_SubscribedBattlepass["season"] = season;
        // The season is registered twice under the id "season": in the player's data and here
        // among the active events.
        m_Session.App.Managers.m_EventManager.GetActiveEvents()
            .Add(new EventsApi.Event { id = "season", type = EVENT_TYPE.BATTLEPASS, available = true, endDate = now.AddDays(9) });
        foreach (var popup in new[] { PopupType.OUT_OF_MOVES, PopupType.MORE_LIVES })
        {
            Popups.PushPopup(popup);
            Host.Advance(1);
            Pictures.Save(Host, $"season-{popup}");
            Assert.True(Host.Shows("Season of Rime"));
            Popups.PopAllPopups();
        }
        // The first pass has the season pass bought already. The second has it unbought, but with
        // an empty list of purchases, so each reason for hiding the offer is tested alone.
        foreach (var isBought in new[] { true, false })
        {
            // Not every server sells it.
            season.m_State.m_IsPremium = isBought;
            if (!isBought) GameUtils.DataManager.SetAvailablePurchases([]);
            Popups.PushPopup(PopupType.OUT_OF_MOVES);
            Host.Advance(1);
            Assert.False(Host.Shows("Season of Rime"));
            Popups.PopAllPopups();
        }
    }
}
