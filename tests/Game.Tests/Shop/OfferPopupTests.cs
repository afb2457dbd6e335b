/*
 * Plays one offer, Starter_Bench, through its popup against scripted server answers: bought after
 * a cancelled try, interrupted by a login, and stopped at the PIN question. The constructor waits
 * for the game data, scripts the answers, logs in and waits until the offers are there. Each test
 * then calls Open to show the popup, and taps from there on.
 */
using Starveil.App;
using Starveil.Economy;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Shop;

/// <summary>The popup of a limited offer, bought for what is money elsewhere.</summary>
public sealed class OfferPopupTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();
    private readonly ShopApi.PurchaseResponse m_Bench = new()
    {
        id = "Starter_Bench",
        name = "SHOP/OFFERS/TID_STARTER_BENCH",
        iapPurchaseId = "starveil.starter_bench",
        available = true,
        oneTime = true,
    };

    public OfferPopupTests()
    {
        m_App = new TestApp(m_Server);
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        // Needs the data collection awaited above, and must precede the scripted answers: the
        // answer to the receipt copies the reference to purchaseDef when it is built, and would
        // otherwise carry null.
        m_Bench.purchaseDef = GameUtils.GameLogic.GetPurchaseDef(m_Bench.id)!;
        m_Server.On("GET shop/purse", Answer.Ok(new ShopApi.PurseResponse { cents = 1000 }));
        m_Server.On("GET players/self/rewards", Answer.Ok(new List<PlayerData.PendingServerEvents>()));
        m_Server.On("GET shop/purchases", Answer.Ok(new ShopApi.PurchasesResponse { purchases = [m_Bench], purchaseTriggers = [] }));
        m_Server.On($"GET shop/purchases/{m_Bench.id}", Answer.Ok(m_Bench));
        m_Server.On("POST shop/google/purchase", Answer.Ok(new PlayerData.PendingServerEvents { m_Id = 7, m_PurchaseDef = m_Bench.purchaseDef }));
        m_App.StartWithSave(player => (player.m_Level, player.m_SaveTimeTicks) = (12, 1));
        m_App.WaitFor(() => GameUtils.DataManager.GetAvailablePurchases() != null);
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void AnOfferStaysOpenDuringPaymentAndDisappearsFromHomeOnceBought()
    {
        Open();
        Host.Tap("Buy");
        Host.RunUntil(() => Host.Shows("StoreBuy"));
        // Tries to close the offer while the store window is open. The title must still be there
        // afterwards.
        Popups.PopPopup();
        Host.Advance(1);
        Assert.True(Host.Shows("The First Bench"));
        Host.Tap("StoreCancel");
        Host.Advance(1);
        // A cancelled payment has to give the input back, or the second tap on Buy could not work.
        Assert.False(GameUtils.IsInputDisabled());

        Host.Tap("Buy");
        Host.RunUntil(() => Host.Shows("StoreBuy"));
        Host.Tap("StoreBuy");
        Host.RunUntil(() => Host.Shows(EconomyTexts.Collect));
        Host.Advance(1);
        Host.Tap(EconomyTexts.Collect);
        Host.Advance(2);
        Assert.True(Host.Shows("Bought"));
        // Asks the home screen for an entry of the offer although it is bought, so the last check
        // can't pass merely because nobody asked for one.
        MenusScreenManager.Instance.m_HomeScreenController.m_EventContainerManager.CreateOrUpdatePurchaseEvent(m_Bench);
        Popups.PopPopup();
        Host.Advance(2);
        Assert.False(MenusScreenManager.Instance.m_HomeScreenController.m_EventContainerManager.HasEvent(m_Bench.id));
    }

    /// <summary>The store delivers a purchase again at every login until it is settled.</summary>
    [Fact]
    public void APurchaseIsSettledEvenIfALoginHasClosedThePopup()
    {
        const string receipt = "POST shop/google/purchase";
        m_Server.On("PUT players/self/recover", Answer.Ok());
        Open();
        Host.Tap("Buy");
        Host.RunUntil(() => Host.Shows("StoreBuy"));
        // Holds back the answer to the receipt until SetResult, so the login comes before the
        // purchase is settled.
        var delivery = m_Server.Delay(receipt);
        Host.Tap("StoreBuy");
        m_App.LogInAgain();
        delivery.SetResult();
        m_App.WaitFor(() => Host.Shows(EconomyTexts.Collect), m_Errors);
        m_App.LogInAgain();
        // One receipt across both logins: the second login must not hand in a purchase that is
        // already settled.
        Assert.Single(m_Server.Sent(receipt));
    }

    [Fact]
    public void ClosingThePinPopupCancelsThePurchase()
    {
        // No PIN is typed in this test, so the hash need not match one. It only makes the game
        // ask.
        GameUtils.PlayerLocalState.m_ParentalControlPinHash = "somebody's";
        Open();
        Host.Tap("Buy");
        Host.RunUntil(() => Popups.GetCurrentPopup()!.Owner.Name == $"{PopupType.ENTER_PARENTAL_CONTROL_PIN}");
        Host.Advance(1);
        Popups.PopPopup();
        Host.Advance(1);
        // The purchase stops before the game even requests the details of the offer. The first
        // PopPopup closed the question, the next one closes the offer beneath it.
        Assert.Empty(m_Server.Sent($"GET shop/purchases/{m_Bench.id}"));
        Popups.PopPopup();
        Host.Advance(1);
        Assert.False(Popups.HasAnyPopup() || GameUtils.IsInputDisabled());
    }

    private void Open()
    {
        // The script lists m_Bench as the only purchase, so the first available offer is the
        // bench.
        m_App.Managers.StartRoutine(Popups.Show(PopupType.PURCHASE_EVENT,
            popup => popup.GetComponent<PopupPurchaseEventHandler>()!.Setup(GameUtils.DataManager.GetAvailablePurchases()![0], null, 45)));
        Host.Advance(1);
    }
}
