using System.Collections;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests.Shop;

/// <summary>
/// Whatever goes wrong between the player, the store and the real server, and even if the program is killed: players get what they have paid for,
/// exactly once.
/// </summary>
public sealed class PurchaseFaultTests : IDisposable
{
    private const int CoinsOfBeginner = 600, CoinsOfPurse = 300, CentsOfMonth = 1000, Price = 99;

    private readonly TestApp m_App = new();
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();
    private readonly List<string> m_Ends = [];
    private FaultyStore m_Store = null!;
    private int m_Payments;

    public PurchaseFaultTests()
    {
        m_Server = RealServer.Start(m_App.Calendar);
        m_App.CreateClient = m_Server.CreateClient;
        m_App.IsInRealTime = () => m_Server.IsAtWork;
        // After the date of the newest licence agreement.
        m_App.Restart(TimeSpan.FromDays(1000));
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        m_Server.Dispose();
    }

    /// <param name="store">What the store does wrong.</param>
    /// <param name="receipt">What happens to the request that hands in the receipt.</param>
    /// <param name="killed">The program ends at that moment, else it goes on.</param>
    /// <param name="end">What the player is told; null when they are told nothing any more.</param>
    /// <param name="coins">What they have at once, before the program starts again.</param>
    /// <param name="payments">How often they have paid.</param>
    [Theory]
    [InlineData(StoreFault.NONE, null, false, "done", 900, 1)]
    [InlineData(StoreFault.PLAYER_CANCELS, null, false, "", 600, 0)]
    [InlineData(StoreFault.DECLINES, null, false, "PAYMENT_DECLINED", 600, 0)]
    [InlineData(StoreFault.NEVER_OPENS, null, false, "This offer is no longer available", 600, 0)]
    [InlineData(StoreFault.ANSWERS_LATE, null, false, "The store didn't answer. Try again in a moment.", 900, 1)]
    [InlineData(StoreFault.ANSWERS_TWICE, null, false, "done", 900, 1)]
    [InlineData(StoreFault.SENDS_NO_RECEIPT, null, false, "The store sent no receipt. You have not been charged.", 600, 1)]
    [InlineData(StoreFault.LOSES_CONFIRMATION, null, false, "done", 900, 1)]
    [InlineData(StoreFault.NONE, LineFault.SILENCE, false, "", 900, 1)]
    [InlineData(StoreFault.NONE, LineFault.SILENCE, true, null, 600, 1)]
    [InlineData(StoreFault.NONE, LineFault.SERVER_GONE, true, "", 600, 1)]
    [InlineData(StoreFault.NONE, LineFault.SERVER_FAILED, false, "", 900, 1)]
    [InlineData(StoreFault.NONE, LineFault.SERVER_FAILED, true, "", 600, 1)]
    [InlineData(StoreFault.NONE, LineFault.TOKEN_REFUSED, false, "done", 900, 1)]
    [InlineData(StoreFault.ANSWERS_TWICE, LineFault.SILENCE, false, "", 900, 1)]
    [InlineData(StoreFault.LOSES_CONFIRMATION, LineFault.SILENCE, true, null, 600, 1)]
    public void GoodsGrantedEqualMoneyTaken(StoreFault store, LineFault? receipt, bool killed, string? end, int coins, int payments)
    {
        Open(store);
        if (receipt is { } fault) m_Server.BreakAfter(0, fault, "shop/google/purchase");

        Buy();
        WaitFor(() => m_Ends.Count > 0 || killed && receipt == LineFault.SILENCE && m_Server.HasBroken);
        m_Server.Mend();
        if (!killed)
        {
            m_Store.AnswerAtLast();
            WaitFor(() => Coins == coins);
            m_App.Host.Advance(seconds: 1);
        }
        Assert.Equal((end, coins), (m_Ends.SingleOrDefault(), Coins));

        for (var start = 0; start < 2; start++)
        {
            Open();
            WaitFor(() => Coins == CoinsOfBeginner + payments * CoinsOfPurse);
            m_App.Host.Advance(seconds: 1);
            WaitFor(() => GameUtils.PlayerData.m_PendingEventsToValidate is [] or null);
            PlayerData? there = null;
            m_App.Run(PlayerApi.GetSession((_, session, _) => there = session?.player), m_Errors);
            Assert.Equal((payments, CoinsOfBeginner + payments * CoinsOfPurse, Coins), (m_Payments, Coins, there!.m_RealSoftCurrency));
            var cents = 0L;
            m_App.Run(ShopApi.GetPurse((_, purse, _) => cents = purse!.cents), m_Errors);
            Assert.Equal(CentsOfMonth - payments * Price, cents);
        }
    }

    [Fact]
    public void KillingTheGameDuringAPurchaseLosesNothing()
    {
        // On a slow computer, the purse is empty before a purchase is over.
        for (var (frames, isOver) = (0, false); !isOver && m_Payments < CentsOfMonth / Price; frames += 1 + frames / 3)
        {
            Open();
            Buy();
            // Much faster than the server.
            for (var frame = 0; frame < frames && m_Ends.Count == 0; frame++) m_App.Host.RunFrames(seconds: 0.0001);
            isOver = m_Ends.Count > 0;

            Open();
            WaitFor(() => Coins >= CoinsOfBeginner + m_Payments * CoinsOfPurse);
            m_App.Host.Advance(seconds: 1);
            Assert.Equal((frames, CoinsOfBeginner + m_Payments * CoinsOfPurse), (frames, Coins));
        }
    }

    /// <summary>The player loses a level with a new rocket, and is in the next one before the server has received all that.</summary>
    [Fact]
    public void KillingTheGameInALevelAfterAPurchaseLosesNothing()
    {
        Open();
        m_Server.Change(GameUtils.PlayerData.id, player => player.m_Level = 12);
        Open();
        Buy("Apprentice_Case");
        WaitFor(() => m_Ends.Count > 0);
        var (rules, player) = (GameUtils.GameLogic, GameUtils.PlayerData);
        Assert.True(rules.PurchaseInGameItem("PreBooster_Rocket", save: true, trackAsEvent: true));
        Assert.Equal("", rules.StartSimulation([Booster.BOOSTER_TYPE_GENERIC.ROCKET], player.abSelection).error);
        Assert.Equal("", rules.StartSimulation([], player.abSelection).error);
        WaitFor(() => player.m_PendingEventsToValidate is [{ m_Event: PlayerData.PLAYER_EVENTS.GAMEPLAY_START_LEVEL }]);

        Open();
        Assert.Equal((player.m_RealSoftCurrency, player.m_PreBoosters[0]), (Coins, GameUtils.PlayerData.m_PreBoosters[0]));
    }

    [Fact]
    public void APurchaseThatThePurseCannotPayIsRefused()
    {
        Open();
        Buy("Coins_4");
        WaitFor(() => m_Ends.Count == 1);
        Buy();
        WaitFor(() => m_Ends.Count == 2);
        Assert.Equal(["done", "Your practice purse can't pay for this yet. It gets 10 dollars more each month."], m_Ends);

        Open();
        m_App.Host.Advance(seconds: 5);
        Assert.Equal(CoinsOfBeginner + 4000, Coins);
        Buy();
        WaitFor(() => m_Ends.Count == 3);
        Assert.Equal(1, m_Store.Payments);
    }

    [Theory]
    [InlineData("Coins_1", 300)]
    [InlineData("Apprentice_Case", 800)]
    [InlineData("Stairs_A", 400)]
    public void RetryingAFailedPurchaseDoesNotChargeAgain(string purchase, int coins)
    {
        Open();
        m_App.Run(EnterStairs(), m_Errors);
        var before = Coins;
        m_Server.BreakAfter(0, LineFault.SILENCE, "shop/google/purchase");
        Buy(purchase);
        WaitFor(() => m_Ends.Count > 0);
        m_Server.Mend();

        Buy(purchase);
        WaitFor(() => m_Ends.Count > 1);

        // The purchase has opened a step of the event. The player gets its reward by claiming it.
        GameUtils.GameLogic.ClaimProgressivePurchaseStep("stairs-now");
        Assert.Equal(("", "done", 1, before + coins), (m_Ends[0], m_Ends[1], m_Store.Payments, Coins));
    }

    [Fact]
    public void AnOfferThatCanBeBoughtOnceIsOffTheShelfEvenIfItArrivesLate()
    {
        Open();
        m_Server.BreakAfter(0, LineFault.SILENCE, "shop/google/purchase");
        Buy("Apprentice_Case");
        WaitFor(() => m_Ends.Count > 0);
        m_Server.Mend();
        WaitFor(() => Coins == CoinsOfBeginner + 800);

        Buy("Apprentice_Case");
        Assert.Equal(["", LocalizedTexts.AlreadyPurchased], m_Ends);
    }

    /// <summary>Enters the player for a progressive offer and claims its first slot, which is free.</summary>
    private IEnumerator EnterStairs()
    {
        var (now, isAnnounced) = (m_App.Host.Clock.UtcNow, false);
        EventsApi.CreateEvent(new()
        {
            id = "stairs-now",
            type = EVENT_TYPE.PROGRESIVE_PURCHASES,
            progressiveEventDef = new() { m_TemplateId = "stairs" },
            startDate = now,
            endDate = now.AddDays(1),
            requiredLevel = 1,
        }, (_, _) => isAnnounced = true);
        yield return Wait.Until(() => isAnnounced);
        // The update of the login may still be under way.
        while (GameUtils.PlayerData.GetProgressivePurchaseEvent("stairs-now") == null)
        {
            yield return m_App.Managers.m_EventManager.UpdateEvents(forceUpdate: true, isSetup: false);
            yield return null;
        }
        Assert.True(GameUtils.GameLogic.ClaimProgressivePurchaseStep("stairs-now").claimed);
    }

    private static int Coins => GameUtils.PlayerData.m_RealSoftCurrency;

    /// <summary>Starts the program, after a kill if it was running.</summary>
    private void Open(StoreFault fault = StoreFault.NONE)
    {
        m_Payments += m_Store?.Payments ?? 0;
        m_App.Restart(TimeSpan.FromSeconds(10));
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        m_App.Managers.m_PurchaseManager.m_DeviceStore = m_Store = new FaultyStore(m_App.Managers.DataFolder, fault);
        m_App.LogIn(m_Errors);
        WaitFor(() => GameUtils.DataManager.GetAvailablePurchases() != null && m_App.Managers.m_EventManager.m_Initialized);
    }

    private void Buy(string purchase = "Coins_1")
    {
        var item = GameUtils.GameLogic.GetPurchaseDef(purchase)!;
        m_App.Managers.m_PurchaseManager.BuyShopItem(item, "test", eventId: "stairs-now", onStart: () => { }, m_Ends.Add, () => m_Ends.Add("done"));
    }

    private void WaitFor(Func<bool> condition) => m_App.WaitFor(() =>
    {
        // Nothing happens in real time while the game waits for an answer that will not come.
        if (m_Server.IsSilent) m_App.Host.World.Frame(1);
        return condition();
    }, m_Errors);
}
