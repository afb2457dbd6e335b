/*
 * Checks how bought or granted items reach the player and when a sale is refused. Tests that only
 * need the items call ProcessPurchase, directly or through Grant, and no price is involved. Tests
 * of a sale first add a purchase to the catalogue and then call PurchaseInGameItem, which also
 * checks the price, takes the currency, writes the journal and saves. Expected values build on the
 * starting balances of TestGame, such as 600 soft currency and 300 customization currency.
 */
using static Starveil.Rules.Global.CURRENCY_TYPE;
using static Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Rules.Tests;

public class PurchaseTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    [Fact]
    public void EveryKindOfItemReachesThePlayer()
    {
        Player.m_RealTries = 2;
        int movesAdded = 0;
        // Added moves are not stored in the player's balances, so the event is the only trace of
        // them here. It is counted once for the item, not once for each of its 5 moves.
        Logic.OnMovesAdded += () => movesAdded++;

        Assert.True(Grant(
            new(ItemType.GAMEPLAY_BOOSTER, (int)BOMB, 3),
            new(ItemType.GAMEPLAY_POWERUP, (int)PowerUp.POWERUP_TYPE.ROW, 2),
            new(ItemType.INF_GAMEPLAY_BOOSTER, (int)DISCO, 15),
            new(ItemType.GALLERY_SLOT, 0, 2),
            new(ItemType.JEWEL, 50, 3),
            TestGame.Currency(SOFT, 10),
            TestGame.Currency(HARD, 11),
            TestGame.Currency(TRIES, 1),
            TestGame.Currency(WEALTH, 12),
            TestGame.Currency(AI_TICKETS, 13),
            TestGame.Currency(CUSTOMIZATION, 14),
            TestGame.Currency(MOVES, 5),
            TestGame.Currency(MONEY, 5)));

        // Every booster starts at 4, so 3 bombs make 7. The 15 minutes of DISCO leave its count at
        // 4 and set only an end time, checked below.
        Assert.Equal([4, 7, 4], Player.m_PreBoosters);
        Assert.Equal([4, 6, 4, 4, 4], Player.m_PowerUps);
        Assert.Equal(TestGame.Noon.AddMinutes(15).Ticks, Player.GetBoosterAmount(DISCO).InfiniteUntil);
        // Two slots join the initial four, and one try joins the two set above.
        Assert.Equal((6, 3), (Player.m_GallerySlots.Count, Player.GetCurrentTries()));
        Assert.Equal([50], Player.GetFinishedJewels(false, false).Select(jewel => jewel.defId));
        // Wealth is the initial 100, plus 1000 for the granted jewel, plus the 12 of the WEALTH
        // item.
        Assert.Equal((610, 11, 100 + 1000 + 12), (Player.m_RealSoftCurrency, Player.m_RealHardCurrency, Player.GetTotalWealth()));
        Assert.Equal((15, 314), (Player.m_RealAITickets, Player.m_RealCustomizationCurrency));
        Assert.Equal(1, movesAdded);
    }

    [Fact]
    public void AnItemOfUnknownTypeCannotBeBoughtAndStopsAGrant()
    {
        // The unknown type comes second on purpose: the valid first item must not be granted
        // either. The sale is refused before anything is charged, journaled or saved.
        m_Game.AddPurchase("Broken", 100, SOFT, TestGame.Currency(HARD, 1), new((ItemType)7, 0, 1));
        Assert.False(Logic.PurchaseInGameItem("Broken", save: true, trackAsEvent: true));
        Assert.Equal((600, 0, 0, 0), (Player.m_RealSoftCurrency, Player.m_RealHardCurrency, m_Game.Journal.Count, m_Game.Saves));

        // ProcessPurchase works through the items in order and does not roll back. The 100 before
        // the unknown item stay (600 + 100 = 700), and the item after it is never reached.
        Assert.False(Grant(TestGame.Currency(SOFT, 100), new((ItemType)7, 0, 1), TestGame.Currency(HARD, 2)));
        Assert.Equal((700, 0), (Player.m_RealSoftCurrency, Player.m_RealHardCurrency));
    }

    [Fact]
    public void ItemsMissingFromTheCatalogueAreSkippedWithAWarning()
    {
        var warnings = new List<string>();
        // The handler is static and is assigned, not added, so it replaces the one set before.
        RulesLog.OnWarning = warnings.Add;

        // Unlike an unknown type, an unknown id doesn't stop the grant: 77 and 78 are skipped,
        // avatar 1 between them is unlocked, and the result is still true.
        Assert.True(Grant(new(ItemType.AVATAR, 77, 1), new(ItemType.AVATAR, 1, 1), new(ItemType.REMOVE_AVATAR, 78, 1)));

        Assert.Equal([1], Player.m_UnlockedVisualElements.Select(element => element.m_Id));
        Assert.Contains("Purchase test names the AVATAR 77, which the catalogue lacks. It is skipped.", warnings);
    }

    /// <summary>
    /// A frame from an event keeps the event's id, and a marketplace avatar keeps the id of its
    /// purchase, "test". An avatar from an event stores no origin, even when an event id is passed.
    /// </summary>
    [Theory]
    [InlineData(ItemType.FRAME, "pass", Global.SOURCE_TYPE.EVENT, "pass")]
    [InlineData(ItemType.FRAME, null, Global.SOURCE_TYPE.EVENT, null)]
    [InlineData(ItemType.AVATAR, "pass", Global.SOURCE_TYPE.EVENT, null)]
    [InlineData(ItemType.AVATAR, "pass", Global.SOURCE_TYPE.MARKETPLACE, "test")]
    public void EventFramesAndMarketplaceAvatarsStoreTheirOrigin(ItemType type, string? eventId, Global.SOURCE_TYPE source, string? expected)
    {
        Logic.ProcessPurchase(new() { m_Id = "test", m_Items = [new(type, 1, 1)], m_Source = new() { m_SourceType = source } }, eventId);

        Assert.Equal(expected, Assert.Single(Player.m_UnlockedVisualElements).m_EventId);
        // A granted frame also becomes the temporal frame at once, even without an event id. An
        // avatar leaves that at -1.
        Assert.Equal(type == ItemType.FRAME ? 1 : -1, Player.m_AvatarVisuals.m_TemporalFrameId);
    }

    [Fact]
    public void RemovingABuffKeepsTheSameBuffOfOtherPurchases()
    {
        const int Buff = (int)PlayerData.ACCOUNT_BUFFS.INF_LIFES;
        Item add = new(ItemType.ADD_BUFF, Buff, 0), remove = new(ItemType.REMOVE_BUFF, Buff, 0);
        Logic.ProcessPurchase(new() { m_Id = "a", m_Items = [add] });
        Logic.ProcessPurchase(new() { m_Id = "b", m_Items = [add] });

        // A buff is stored with the id of the purchase that gave it. Removal matches that id as
        // well as the kind of buff, so the one from "b" survives.
        Logic.ProcessPurchase(new() { m_Id = "a", m_Items = [remove] });

        Assert.Equal("b", Assert.Single(Player.m_AccountBuffs).m_SourceId);
    }

    /// <summary>
    /// A price equal to the balance is accepted: 600 of 600 sells, 601 does not. FREE ignores its
    /// price, while MONEY is refused even at 0, because real money is not an in-game currency.
    /// </summary>
    [Theory]
    [InlineData(SOFT, 600, true)]
    [InlineData(SOFT, 601, false)]
    [InlineData(CUSTOMIZATION, 300, true)]
    [InlineData(HARD, 1, false)]
    [InlineData(AI_TICKETS, 2, true)]
    [InlineData(FREE, 999, true)]
    [InlineData(MONEY, 0, false)]
    public void APurchaseNeedsEnoughOfItsInGameCurrency(Global.CURRENCY_TYPE currency, int price, bool sold)
    {
        m_Game.AddPurchase("Slot", price, currency, new Item(ItemType.GALLERY_SLOT, 0, 1));
        // Hard currency can be left out of the sum because its only case is refused. The sum is
        // taken before and after the sale, and the difference must be the price, or 0 for FREE.
        int Wealth() => Player.m_RealSoftCurrency + Player.m_RealCustomizationCurrency + Player.m_RealAITickets;
        int before = Wealth();

        Assert.Equal(sold, Logic.PurchaseInGameItem("Slot", save: true, trackAsEvent: true));

        Assert.Equal(sold ? 5 : 4, Player.m_GallerySlots.Count);
        Assert.Equal(sold && currency != FREE ? price : 0, before - Wealth());
        Assert.Equal(sold ? ["PURCHASE_PROCESS Slot null"] : [], m_Game.Journal);
        Assert.Equal(sold ? 1 : 0, m_Game.Saves);
    }

    private bool Grant(params Item[] items) => Logic.ProcessPurchase(new() { m_Id = "test", m_Items = [.. items] });
}
