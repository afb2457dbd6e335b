/*
 * Checks the two jobs of ShopShelf without opening a shop: Sort, which puts offers in order, and
 * IsVisible, which leaves out those that cannot be shown. The offers come from the content files
 * or from the small factories Sell and Coins. Expected lists are written in their final order, and
 * the input is reversed so that a Sort that does nothing would fail.
 */
using Starveil.Net;
using Starveil.Shop;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;
using SourceType = Starveil.Rules.Global.SOURCE_TYPE;

namespace Starveil.Game.Tests.Shop;

/// <summary>What the shop lists, under which headings, and in which order.</summary>
public sealed class ShopShelfTests
{
    private static readonly Item Rocket = new(ItemType.GAMEPLAY_BOOSTER, 2, 1), Hammer = new(ItemType.GAMEPLAY_POWERUP, 1, 1);
    private static readonly Item Lives = new(ItemType.INF_LIFES, 0, 60);

    [Fact]
    public void OffersAreListedInTheOrderOfTheirSections()
    {
        var offers = RulesContent.ReadForPlayers(ContentFiles.Folder).m_Offers.ConvertAll(offer =>
            new ShopOfferEntry(offer.m_ShopItem, offer.m_Priority, offer.m_NameTID, offer.m_IsOneTimePurchase, m_Flag: offer.m_Flag));
        offers.Reverse();
        // Sort runs before the hidden offers are filtered out, so the expected ids cover both
        // steps.
        Assert.Equal(
            [
                "Starter_Bench", "Atelier_Box", "Apprentice_Case", "Friday_Hamper", "Evening_Box", "Master_Case", "House_Trunk",
                "Coins_1", "Coins_2", "Coins_3", "Coins_4", "Coins_5", "Coins_6", "Ticket_One", "Tickets_5", "Tickets_15",
                "Bench_Trio", "Tool_Roll", "Quiet_Hour", "Diamond_Dust", "Lustre_Jar", "Lustre_Chest",
            ],
            ShopShelf.Sort(offers).FindAll(ShopShelf.IsVisible).Select(offer => offer.m_PurchaseDef.m_Id));
    }

    [Fact]
    public void LimitedOffersComeFirstAmongOffersOfEqualPriority()
    {
        var now = GameClock.UtcNow;
        // No priority is given, so other rules decide. An earlier end beats a lower price, and a
        // limited offer without an end follows those with one. Then come the one-time offer, the
        // box with two items, and single items. Coins go by price, and at 4.99 the 500 come before
        // the 1000. Tickets stay last although they cost only 1.
        ShopOfferEntry[] sorted =
        [
            new(Sell("ends soon", 5, Coins(100)), m_LimitedTime: true, m_EndDate: now.AddHours(1)),
            new(Sell("ends later", 1, Coins(100)), m_LimitedTime: true, m_EndDate: now.AddHours(9)),
            new(Sell("ends some time", 1, Coins(100)), m_LimitedTime: true),
            new(Sell("once", 9, Coins(100)), m_OneTime: true),
            new(Sell("box", 9, Coins(100), Rocket)),
            new(Sell("cheap", 4.49f, Coins(900))),
            new(Sell("dear", 4.99f, Coins(500))),
            new(Sell("as dear", 4.99f, Coins(1000))),
            new(Sell("tickets", 1, new Item(ItemType.CURRENCY, (int)Currency.AI_TICKETS, 5))),
        ];
        Assert.Equal(sorted, ShopShelf.Sort(sorted.Reverse()));
    }

    [Fact]
    public void UnavailableOffersAreNotListed()
    {
        var (now, ofEvent) = (GameClock.UtcNow, Sell("step", 1));
        // Sell makes offers of the shop; this one is turned into an offer that belongs to an
        // event.
        ofEvent.m_Source!.m_SourceType = SourceType.EVENT;
        ShopOfferEntry[] hidden =
        [
            new(ofEvent),
            new(Sell("over", 1, Coins(1)), m_LimitedTime: true, m_EndDate: now.AddSeconds(-1)),
            new(Sell("had", 1, Coins(1)), m_OneTime: true, m_Bought: true),
        ];
        Assert.DoesNotContain(hidden, ShopShelf.IsVisible);

        // The log starts after the first group of hidden offers, so it counts errors from the two
        // calls below alone.
        using var log = new ErrorLog();
        Assert.False(ShopShelf.IsVisible(new(Sell("nothing", 1))));
        // Neither an offer without items nor one with five can be set up. Each is hidden and
        // reported once, which makes the two errors.
        Assert.False(ShopShelf.IsVisible(new(Sell("five kinds", 1, Coins(1), Rocket, Hammer, Lives, new Item(ItemType.JEWEL, 1, 1)))));
        Assert.Equal(2, log.Count("Trying to setup an offer"));
    }

    private static Item Coins(int amount) => new(ItemType.CURRENCY, (int)Currency.SOFT, amount);

    /// <summary>
    /// Without items, the params list is empty and not null, as in the offer "nothing".
    /// </summary>
    private static PurchaseDef Sell(string id, float price, params List<Item> items) =>
        new()
        {
            m_Id = id,
            m_Items = items,
            m_Source = new ShopSource { m_SourceType = SourceType.SHOP, m_CurrencyType = Currency.MONEY, m_Price = price },
        };
}
