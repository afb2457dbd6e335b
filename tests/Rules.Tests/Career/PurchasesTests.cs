/*
 * Checks that purchases, gifts, season passes and offers grant what they promise, once and for the
 * right price. The constructor stops the clock at noon, gives the player coins and starts a level,
 * since extra moves need a running game. The tests measure balances through StockOf before and
 * after, or check what a second claim returns. Buy plays the server's part and confirms a payment
 * for an event that the test has subscribed under Season or Offer.
 */
using Microsoft.Extensions.Time.Testing;
using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules.Tests;

/// <summary>A rich player in the middle of a level buys and claims everything that the game has.</summary>
public sealed class PurchasesTests
{
    /// <summary>
    /// Keys of the subscribed events. Buy has to name the same key under which the test stored the
    /// event.
    /// </summary>
    private const string Season = "season", Offer = "offer";

    private readonly GameLogicManager m_Logic = new(GameContent.Engine);
    private readonly PlayerData m_Player = new();

    /// <summary>
    /// The test framework creates a new instance for each test, so purchases of one test do not
    /// reach the next.
    /// </summary>
    public PurchasesTests()
    {
        // The clock stands still, which lets MinutesUntil measure timers from noon.
        GameClock.Source = new FakeTimeProvider(TestGame.Noon);
        m_Player.ResetToDefault(m_Logic.GetFirstJewelId());
        m_Logic.SetPlayerData(m_Player, "", OnSave: null, saveLocal: false);
        m_Player.m_Level = Global.BATTLEPASS_UNLOCK_LEVEL;
        m_Player.AddSoftCurrency(1_000_000);
        m_Logic.StartSimulation([], Global.ABTestingIDs.DEFAULT);
        // Takes the lives away, so that lives granted later can be counted.
        m_Player.AddTries(-5);
    }

    [Fact]
    public void EveryPurchaseGrantsItsItemsForItsPrice()
    {
        Assert.All(GameContent.Definitions.m_ShopItems, purchase =>
        {
            // Joins entries for the same item, because the stock shows their sum: 100 and 50 coins
            // in one purchase are expected as one gain of 150, where two separate entries would
            // each see 150.
            var items = purchase.m_Items!.GroupBy(item => (item.m_ItemType, item.m_ItemId)).ToList();
            var price = purchase.m_Source!;
            // ConvertAll reads the stock at once. A lazy Select would be evaluated after the
            // purchase and show no gain.
            var before = items.ConvertAll(group => StockOf(group.First()));
            int coins = m_Player.m_RealSoftCurrency;

            // Each kind of price has its own way in: money arrives as a server event, free items
            // are processed directly, and prices in game currency go through the shop by id.
            Assert.True(price.m_CurrencyType switch
            {
                Currency.MONEY => m_Logic.ProcessServerEvent(new() { m_Event = Change.SERVER_ITEM, m_PurchaseDef = purchase }),
                Currency.FREE => m_Logic.ProcessPurchase(purchase),
                _ => m_Logic.PurchaseInGameItem(purchase.m_Id, save: false, trackAsEvent: true),
            });

            // Zip is lazy: the new stock is read inside the next assertion, after the purchase and
            // before the lives are reset.
            var gained = items.Zip(before, (group, stock) => StockOf(group.First()) - stock);
            Assert.Equal(items.Select(group => group.Sum(item => item.m_Amount)), gained);
            if (price.m_CurrencyType == Currency.SOFT) Assert.Equal(coins - (int)price.m_Price, m_Player.m_RealSoftCurrency);
            // The same player makes the next purchase, so unlimited lives and granted lives are
            // cleared to measure it from the same base.
            m_Player.m_InfLifesTime = 0;
            m_Player.AddTries(-5);
        });
    }

    [Fact]
    public void EveryGiftIsGivenOnce()
    {
        // The value of each flag is its index in the list of rewards; flags without an entry there
        // are left out.
        var gifts = Enum.GetValues<Global.ONE_TIME_REWARD_FLAG>()
            .Where(gift => GameContent.Definitions.m_OneTimeRewards.ElementAtOrDefault((int)gift) != null).ToList();

        // Assert.All passes on an empty list, so the number is checked first.
        Assert.True(gifts.Count > 10);
        Assert.All(gifts, gift => Assert.True(m_Logic.ClaimOneTimeReward(gift, out _)));
        Assert.All(gifts, gift => Assert.False(m_Logic.ClaimOneTimeReward(gift, out _)));
    }

    /// <summary>The first premium reward comes with the purchase, so it must not come a second time from the track.</summary>
    [Fact]
    public void EveryRewardOfAPremiumSeasonPassIsGrantedOnce()
    {
        Assert.All(GameContent.Definitions.m_BattlePassEvents, def =>
        {
            // Each pass in the content replaces the one before under the same key and starts
            // without progress.
            var pass = m_Player.m_SubscribedBattlepass[Season] = new();
            pass.InitializeData(def, TestGame.Noon, TestGame.Noon.AddDays(28));
            var steps = Enumerable.Range(0, def.m_MainProgression!.Count).ToList();
            // Single throws unless the premium track holds exactly one frame and one jewel.
            var (frame, jewel) = (Find(ItemType.FRAME), Find(ItemType.JEWEL));

            Buy(Season, def.m_PremiumPurchaseId!);
            // Advances by the sum of what all steps need, which opens the whole track.
            pass.AdvanceEvent(def.m_MainProgression.Sum(step => step.s));

            Assert.All(steps, step => Assert.True(m_Logic.ClaimBattlePassStep(Season, mainProgression: true, step).claimed));
            // Step 0 must be refused and each later step granted.
            Assert.All(steps, step => Assert.Equal(step > 0, m_Logic.ClaimBattlePassStep(Season, mainProgression: false, step).claimed));
            // Both a missing and a doubled grant would show in these counts.
            Assert.Equal((1, 1), (StockOf(frame), StockOf(jewel)));
            Assert.Equal(frame.m_ItemId, m_Player.m_AvatarVisuals.m_TemporalFrameId);

            Item Find(ItemType type) => def.m_SecondaryProgression!.SelectMany(step => step.f.m_Items!).Single(item => item.m_ItemType == type);
        });
    }

    [Fact]
    public void APaidStepOfAnOfferIsGrantedOnceAndOnlyAfterPayment()
    {
        var def = GameContent.Definitions.m_ProgressivePurchaseEvents[0];
        (m_Player.m_SubscribedProgressivePurchase[Offer] = new()).InitializeData(def, TestGame.Noon, TestGame.Noon.AddDays(3));
        int coins = m_Player.m_RealSoftCurrency;

        // The claim takes no step number, so the slots have to be worked through in order, each
        // claimed before the next.
        foreach (var slot in def.m_MainProgression!)
        {
            if (slot.f.m_Id != "")
            {
                // The refused claim must not use up the slot, as the same claim has to succeed
                // after the payment.
                Assert.False(m_Logic.ClaimProgressivePurchaseStep(Offer).claimed);
                Buy(Offer, slot.f.m_Id);
            }
            Assert.True(m_Logic.ClaimProgressivePurchaseStep(Offer).claimed);
        }

        // Adds up the coins in all slots, counting 0 for a slot without any; a slot granted twice
        // would push the balance above this sum.
        var won = def.m_MainProgression.Sum(slot => slot.f.GetItem(ItemType.CURRENCY, (int)Currency.SOFT)?.m_Amount ?? 0);
        Assert.Equal(coins + won, m_Player.m_RealSoftCurrency);
    }

    /// <summary>What a server does when a payment for an event is confirmed.</summary>
    private void Buy(string eventId, string purchaseId) => Assert.True(m_Logic.ProcessServerEvent(new()
    {
        m_Event = Change.EVENT_PURCHASE,
        m_StringData = [eventId, purchaseId],
        m_PurchaseDef = m_Logic.GetPurchaseDef(purchaseId),
    }));

    /// <summary>
    /// Gives one number per item, so that a difference of two readings is the amount granted.
    /// Pre-boosters are stored from index 0, hence the id less that of ROCKET. Timed items count in
    /// minutes. Everything not listed is looked up among the unlocked looks, where the two types
    /// are compared by name.
    /// </summary>
    private int StockOf(Item item) => item.m_ItemType switch
    {
        ItemType.CURRENCY => (Currency)item.m_ItemId switch
        {
            Currency.SOFT => m_Player.m_RealSoftCurrency,
            Currency.HARD => m_Player.m_RealHardCurrency,
            Currency.TRIES => m_Player.m_RealTries,
            Currency.MOVES => m_Logic.GetCurrentGame()!.GetMovesAllowed(),
            Currency.WEALTH => m_Player.m_RealPlayerExtraWealth,
            Currency.AI_TICKETS => m_Player.m_RealAITickets,
            _ => m_Player.m_RealCustomizationCurrency,
        },
        ItemType.GAMEPLAY_BOOSTER => m_Player.m_PreBoosters![item.m_ItemId - (int)PreBooster.ROCKET],
        ItemType.GAMEPLAY_POWERUP => m_Player.GetPowerUpAmount((PowerUp.POWERUP_TYPE)item.m_ItemId),
        ItemType.INF_GAMEPLAY_BOOSTER => MinutesUntil(m_Player.m_InfPreBoostersTimes![item.m_ItemId - (int)PreBooster.ROCKET]),
        ItemType.INF_LIFES => MinutesUntil(m_Player.m_InfLifesTime),
        ItemType.GALLERY_SLOT => m_Player.m_GallerySlots.Count,
        ItemType.JEWEL => m_Player.m_Jewels.Count(jewel => jewel.defId == item.m_ItemId),
        _ => m_Player.m_UnlockedVisualElements.Count(look => $"{look.m_Type}" == $"{item.m_ItemType}" && look.m_Id == item.m_ItemId),
    };

    /// <summary>
    /// Whole minutes from noon, rounded down: a timer at half past twelve gives 30, and one that is
    /// past or 0 gives 0.
    /// </summary>
    private static int MinutesUntil(long time) => (int)(Math.Max(0, time - TestGame.Noon.Ticks) / TimeSpan.TicksPerMinute);
}
