/*
 * Runs purchases of Coins_1 through the PIN question and the store window, and checks which offers
 * a login activates. The constructor scripts the shop of the server; Start then logs in with the
 * level and session a test needs. Buy begins a purchase whose callbacks write to m_Ends, which
 * grows through the whole test and so reads as its history: "start", then how it ended.
 */
using System.Net;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Ui;
using static Starveil.Net.ShopApi;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Shop;

/// <summary>Offers that begin, and a purchase by taps: past the parents and the window of the store.</summary>
public sealed class PurchaseManagerTests : IDisposable
{
    private const string Pin = "2468";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly List<string> m_Ends = [];

    public PurchaseManagerTests()
    {
        m_App = new TestApp(m_Server);
        // Starter_Bench waits for level 12 and Atelier_Box for a count of 0. Master_Case names no
        // trigger, and no test expects it among the offers.
        m_Server.On("GET shop/purchases", Answer.Ok(new PurchasesResponse
        {
            purchases = [Offer("Coins_1")],
            purchaseTriggers =
            [
                new() { id = "Starter_Bench", trigger = PurchaseClientTrigger.LEVEL, triggerValue = 12 },
                new() { id = "Atelier_Box", trigger = PurchaseClientTrigger.ATELIERS_EQ_OR_LOWER_TO, triggerValue = 0 },
                new() { id = "Master_Case" },
            ],
        }));
        m_Server.On("GET shop/purchases/Coins_1", Answer.Ok(Offer("Coins_1")));
        m_Server.On("GET shop/purse", Answer.Ok(new PurseResponse { cents = 601 }));
        m_Server.On("PUT shop/purchases/Starter_Bench/activate", Answer.Ok(Offer("Starter_Bench")));
        m_Server.On("POST shop/google/purchase", Answer.Ok(new PlayerData.PendingServerEvents
        {
            m_Id = 7,
            m_Event = PlayerData.SERVER_EVENTS.SERVER_ITEM,
            m_PurchaseDef = Offer("Coins_1").purchaseDef,
        }));
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void APurchaseNeedsTheParentalPin()
    {
        // The session carries the hash of the PIN, so the typed digits have to lead to the same
        // hash.
        Start(level: 5, session => session.parentalControlPinHash = PinTries.GenerateSha512(Pin));
        var coins = GameUtils.PlayerData.m_RealSoftCurrency;

        // If the player closes the question, they can simply continue.
        Buy();
        Host.Tap("Close");
        Host.Advance(1);
        // Closing the question calls neither onStart nor onEnd. As OnStart is what blocks the
        // input here, the input must still be enabled.
        Assert.Empty(m_Ends);
        Assert.True(m_App.Managers.m_InputManager.IsInputEnabled() && !Popups.HasAnyPopup());

        Buy();
        Host.Type("1111");
        Host.Tap("Continue");
        Host.Advance(1);
        Assert.False(Host.Shows("StoreBuy"));
        // The question stays open after a wrong PIN, so the right one is typed without another
        // Buy.
        Host.Tap("Pin");
        Host.Type(Pin);
        Host.Tap("Continue");
        Host.Advance(1);
        Assert.True(Host.Shows("StoreBuy"));
        Pictures.Save(Host, "practice-store");
        Host.Tap("StoreCancel");
        Host.Advance(1);
        // There is one "start" for two typed PINs: the purchase starts only once the PIN is
        // accepted.
        Assert.Equal(["start", ""], m_Ends);
        Assert.Empty(m_Server.Sent("POST shop/google/purchase"));

        Buy();
        Host.Type(Pin);
        Host.Tap("Continue");
        Host.Advance(1);
        Host.Tap("StoreBuy");
        Host.Advance(1);
        Assert.Equal(["start", "", "start", "done"], m_Ends);
        Assert.Equal(coins + 300, GameUtils.PlayerData.m_RealSoftCurrency);
    }

    [Fact]
    public void TheStoreHidesItsBuyButtonIfThePlayerCannotPay()
    {
        // Two tickets keep the trigger of Atelier_Box, which is met at 0, out of this test.
        Start(level: 5, session => session.player!.m_RealAITickets = 2);
        (Answer, string)[] replies = [(Answer.Ok(new PurseResponse { cents = 98 }), "purse"), (HttpStatusCode.InternalServerError, "no-answer")];
        foreach (var (purse, picture) in replies)
        {
            // Takes the place of the 601 cents from the constructor. The first reply is one cent
            // short of the price of 99, the second leaves the balance unknown; both must hide the
            // button.
            m_Server.On("GET shop/purse", purse);
            Buy();
            Pictures.Save(Host, $"practice-store-{picture}");
            Assert.False(Host.Shows("StoreBuy"));
            Host.Tap("StoreCancel");
            Host.Advance(1);
        }
        Assert.Equal(["start", "", "start", ""], m_Ends);
    }

    /// <summary>
    /// Level 11 is one short of the bench and level 12 just enough. With 0 tickets the box is
    /// requested too, but no answer is scripted for its activation, so it stays off the list.
    /// </summary>
    [Theory]
    [InlineData(11, 2, "Coins_1")]
    [InlineData(12, 2, "Coins_1 Starter_Bench")]
    [InlineData(30, 0, "Coins_1 Starter_Bench")]    // The server refuses the box.
    public void OffersAreActivatedWhenTheirConditionIsMet(int level, int tickets, string offers)
    {
        Start(level, session => session.player!.m_RealAITickets = tickets);
        Assert.Equal(offers, string.Join(' ', GameUtils.DataManager.GetAvailablePurchases()!.Select(offer => offer.id)));
        // The refused box is requested exactly once; with tickets left it is not requested at all.
        Assert.Equal(tickets == 0 ? 1 : 0, m_Server.Sent("PUT shop/purchases/Atelier_Box/activate").Count);
    }

    private static PurchaseResponse Offer(string id)
    {
        // Takes the offer from the game's own content, so product id and goods match the rules. An
        // id missing there throws on the next line.
        var offer = RulesContent.ReadForPlayers(ContentFiles.Folder).m_Offers.Find(offer => offer.m_ShopItem.m_Id == id)!;
        return new() { id = id, iapPurchaseId = offer.StoreProductId, purchaseDef = offer.m_ShopItem };
    }

    private void Start(int level, Action<SessionResponse> extend)
    {
        m_App.BeginWithSave(player => (player.m_Level, player.m_SaveTimeTicks) = (level, 1), extend);
        // Popups left over from the login would cover the buttons and spoil the check that no
        // popup is open.
        m_App.CloseWhatWaitsAtHome();
        Host.Advance(1);
    }

    private void Buy()
    {
        m_App.Managers.m_PurchaseManager.BuyShopItem(GameUtils.GameLogic.GetPurchaseDef("Coins_1")!, "test", eventId: null, OnStart, OnEnd,
            () => OnEnd("done"));
        Host.Advance(1);

        void OnStart()
        {
            m_Ends.Add("start");
            // Blocks the input from start to end, so a purchase that never reported its end would
            // leave the game blocked.
            GameUtils.BlockInput(true);
        }

        void OnEnd(string end)
        {
            m_Ends.Add(end);
            GameUtils.BlockInput(false);
        }
    }
}
