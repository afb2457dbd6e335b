/*
 * Tests the shop over HTTP: which offers a player sees and when, how receipts are redeemed, and
 * what the purse can pay. Apart from the test without a store, each test starts a server through
 * Start, which switches the practice store on, and makes receipts with Pay. A test signs a player
 * up, moves the server's clock or edits the player's document with server.Change, and then
 * compares replies and status codes. After a jump of the clock a player has to log in again before
 * the next request, because the old token has expired by then.
 */
using System.Net;
using static Starveil.Net.ShopApi;
using static Starveil.Rules.PlayerData;

namespace Starveil.Backend.Tests.Shop;

public sealed class ShopRequestsTests
{
    /// <summary>
    /// The server's clock starts at noon on Monday, 2 March 2026. Friday_Hamper is tied to the
    /// calendar, while Atelier_Box runs for a day from its activation and then pauses, so the test
    /// follows both along one timeline.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task OffersAreAvailableOnlyAtTheirTimes(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var player = await server.SignUp();
        Assert.Equal((false, "Starter_Bench Atelier_Box Diamond_Dust"), await Look());
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Get, "shop/purchases/Friday_Hamper?source=test"));

        // From Monday noon to Friday.
        await Pass(TimeSpan.FromDays(4));
        // Four days later it is Friday noon, and the hamper stays until Monday, 9 March, 0:00 UTC.
        Assert.Equal((true, "Starter_Bench Atelier_Box Diamond_Dust"), await Look());
        Assert.Equal(new DateTimeOffset(2026, 3, 9, 0, 0, 0, TimeSpan.Zero),
            (await player.Get<PurchaseResponse>("shop/purchases/Friday_Hamper?source=test")).endDate);

        // Activation is refused until m_RealAITickets is 0.
        Assert.Equal(HttpStatusCode.Forbidden, await player.Try(HttpMethod.Put, "shop/purchases/Atelier_Box/activate"));
        await server.Change(player.Id, change => change.Document.m_RealAITickets = 0);
        var box = await player.Put<PurchaseResponse>("shop/purchases/Atelier_Box/activate");
        Assert.Equal(server.Clock.GetUtcNow().AddDays(1), box.endDate);
        // At 23 hours the offer still runs, so activating it again must return the same end
        // instead of a new day.
        await Pass(TimeSpan.FromHours(23));
        Assert.Equal(box.endDate, (await player.Put<PurchaseResponse>("shop/purchases/Atelier_Box/activate")).endDate);
        Assert.Equal((true, "Starter_Bench Diamond_Dust"), await Look());

        // It is now 14 days and 23 hours after the activation, a Saturday, so the hamper is back
        // but the box still pauses. Two days later, on Monday, it is the other way round.
        await Pass(TimeSpan.FromDays(14));
        Assert.Equal((true, "Starter_Bench Diamond_Dust"), await Look());
        Assert.Equal(HttpStatusCode.Forbidden, await player.Try(HttpMethod.Put, "shop/purchases/Atelier_Box/activate"));
        await Pass(TimeSpan.FromDays(2));
        Assert.Equal((false, "Starter_Bench Atelier_Box Diamond_Dust"), await Look());

        // The offer began when the clock was ahead.
        await player.Put<PurchaseResponse>("shop/purchases/Atelier_Box/activate");
        // The clock then goes back by seven days, which puts the start of the box in the future.
        // Such a start must not hold the offer back, so the trigger is there again.
        Assert.Equal((false, "Starter_Bench Diamond_Dust"), await Look());
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(-7));
        await player.Login();
        Assert.Equal((false, "Starter_Bench Atelier_Box Diamond_Dust"), await Look());

        // Longer than a token holds.
        Task Pass(TimeSpan time)
        {
            server.Clock.Advance(time);
            return player.Login();
        }

        // The ids are joined in the order of the reply, so the comparisons check the order of the
        // triggers too.
        async Task<(bool HasHamper, string Triggers)> Look()
        {
            var reply = await player.Get<PurchasesResponse>("shop/purchases");
            return (reply.purchases!.Exists(offer => offer.id == "Friday_Hamper"),
                string.Join(' ', reply.purchaseTriggers!.Select(trigger => trigger.id)));
        }
    }

    /// <summary>
    /// One receipt is sent six times at once, three times by each of two players on different
    /// servers. A single grant can come of it only if the servers agree on what is redeemed, so a
    /// lock within one process would not be enough.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task APurchaseReceiptCanBeRedeemedOnce(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        await using var other = await server.StartAnother();
        var (anna, ben) = (await server.SignUp(), await other.SignUp());
        var receipt = Pay("apprentice_case");

        var replies = await Task.WhenAll(Enumerable.Range(0, 6).Select(i =>
            (i % 2 == 0 ? anna : ben).Try(HttpMethod.Post, "shop/google/purchase", receipt)));

        Assert.Single(replies, HttpStatusCode.OK);
        Assert.Equal(5, replies.Count(status => status == HttpStatusCode.AlreadyReported));
        // Either player may have won, so the rewards of both are put together before they are
        // counted.
        var grants = (await anna.Get<List<PendingServerEvents>>("players/self/rewards"))
            .Concat(await ben.Get<List<PendingServerEvents>>("players/self/rewards"));
        Assert.Equal("Apprentice_Case", Assert.Single(grants).m_PurchaseDef!.m_Id);

        // A player who owns the offer can't buy it again. But if they have paid, they get it, whatever happened in between.
        await anna.Post<PendingServerEvents>("shop/google/purchase", Pay("apprentice_case"));
        // With the pending grants gone, the two checks below can't be met by a grant that still
        // waits in the document.
        await server.Change(anna.Id, change => change.Document.m_PendingServerEventsToValidate.Clear());
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Get, "shop/purchases/Apprentice_Case?source=test"));
        Assert.DoesNotContain((await anna.Get<PurchasesResponse>("shop/purchases")).purchases!, offer => offer.id == "Apprentice_Case");

        // In turn: a redeemed receipt claimed for another product, a token that is too short
        // although its receipt matches it, two products that can't be bought this way, and a token
        // without a receipt. The first must give Forbidden and not AlreadyReported, so the
        // mismatch counts for more than the earlier use.
        PurchaseRequest[] forged =
        [
            new() { token = receipt.token, productId = "starveil.coins_6", receipt = receipt.receipt },
            new() { token = "short", productId = "starveil.coins_6", receipt = "practice:short:starveil.coins_6" },
            Pay("lustre_jar"), Pay("nothing"), new() { token = Pay("coins_1").token, productId = "starveil.coins_1" },
        ];
        foreach (var request in forged) Assert.Equal(HttpStatusCode.Forbidden, await anna.Try(HttpMethod.Post, "shop/google/purchase", request));
    }

    /// <summary>
    /// The purse begins with 1000 cents and gains 1000 a month. The balances give the prices:
    /// coins_4 costs 999 (1000 to 1), and coins_5 costs 1999 (2001 to 2).
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task APlayerCannotSpendMoreThanThePurseHolds(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var player = await server.SignUp();
        Assert.Equal(1000, await Look());

        // Two at once: the purse can pay for one.
        var replies = await Task.WhenAll(Buy("coins_4"), Buy("coins_4"));
        // Sorting puts 200 before 412, so it doesn't matter which of the two requests won.
        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.PreconditionFailed], replies.Order());
        Assert.Equal(1, await Look());
        Assert.Single(await player.Get<List<PendingServerEvents>>("players/self/rewards"));

        // What is left stays, and each month brings more.
        server.Clock.Advance(TimeSpan.FromDays(61));
        await player.Login();
        // 61 days bring two months: 1 + 2 * 1000 = 2001.
        Assert.Equal(2001, await Look());
        // The elements of a tuple are evaluated from left to right, so the purse is read after the
        // purchase.
        Assert.Equal((HttpStatusCode.OK, 2), (await Buy("coins_5"), await Look()));

        // What is bought while the clock is ahead is paid by the months until then.
        var now = server.Clock.GetUtcNow();
        server.Clock.AdjustTime(now.AddYears(10));
        await player.Login();
        Assert.Equal(HttpStatusCode.OK, await Buy("coins_5"));
        server.Clock.AdjustTime(now);
        await player.Login();
        // The 1999 cents were taken from ten years of income that the clock has now taken back.
        // The balance is 2 as before, not a debt.
        Assert.Equal(2, await Look());

        async Task<long> Look() => (await player.Get<PurseResponse>("shop/purse")).cents;

        // Each call pays with a new receipt, so two calls are two purchases and compete for the
        // money, not for a token.
        Task<HttpStatusCode> Buy(string product) => player.Try(HttpMethod.Post, "shop/google/purchase", Pay(product));
    }

    /// <summary>
    /// 21 receipts are refused as a whole. If some of them had been redeemed nevertheless, the
    /// purse could not pay for ten afterwards.
    /// </summary>
    [Fact]
    public async Task UpToTwentyReceiptsCanBeRedeemedAtOnce()
    {
        await using var server = await Start(DatabaseKind.SQLITE);
        var player = await server.SignUp();
        PurchaseRequest[] receipts = [.. Enumerable.Range(0, 21).Select(_ => Pay("coins_1"))];
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Post, "shop/samsung/purchases", receipts));

        // The purse can pay for ten. If the reply gets lost, the store still learns which they are.
        Assert.Equal((10, 10), await Redeem());
        Assert.Equal((0, 10), await Redeem());

        async Task<(int Granted, int Consumed)> Redeem()
        {
            var reply = await player.Post<SamsungPurchasesResponse>("shop/samsung/purchases", receipts[..20]);
            return (reply.claimPurchases!.Count, reply.consumePurchaseRequests!.Count);
        }
    }

    /// <param name="years">How far ahead the clock was when the player registered; behind if negative.</param>
    [Theory]
    [InlineData(10)]
    [InlineData(-10)]
    public async Task ThePurseIsFilledCorrectlyEvenIfTheClockWasWrong(int years)
    {
        await using var server = await Start(DatabaseKind.SQLITE);
        var player = await server.SignUp();
        // The registration is moved while the clock stays right, as if the device had been
        // corrected since. Counting months from that date alone would give ten years too many or
        // too few.
        await server.Change(player.Id, change => { change.Notes.Registered = change.Now.AddYears(years); });
        await player.OpenSession();

        // The battery of the device is empty once.
        var later = server.Clock.GetUtcNow().AddDays(31);
        // The clock goes a month ahead, ten years back and ahead again. The month must count once,
        // so the purse ends at 1000 + 1000 = 2000.
        foreach (var time in new[] { later, later.AddYears(-10), later })
        {
            server.Clock.AdjustTime(time);
            await player.Login();
            await player.OpenSession();
        }
        Assert.Equal(2000, (await player.Get<PurseResponse>("shop/purse")).cents);
    }

    [Fact]
    public async Task WithoutAStoreNothingCostsMoney()
    {
        // This calls TestServer.Start directly, because the Start of this class would switch the
        // practice store on.
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var player = await server.SignUp();

        var reply = await player.Get<PurchasesResponse>("shop/purchases");

        Assert.All(reply.purchases!, offer => Assert.Equal(Global.CURRENCY_TYPE.SOFT, offer.purchaseDef.m_Source!.m_CurrencyType));
        Assert.Equal("Diamond_Dust", Assert.Single(reply.purchaseTriggers!).id);
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Get, "shop/purchases/Coins_1?source=test"));
        Assert.Equal(HttpStatusCode.NotFound, await player.Try(HttpMethod.Post, "shop/google/purchase", Pay("coins_1")));

        // On Saturdays steps are for sale elsewhere.
        server.Clock.Advance(TimeSpan.FromDays(5));
        await player.Login();
        var events = (await player.Get<GetActiveEventsResponse>("events")).events!;
        // This event shows that the list is filled on Saturday, so the absence of the stairs below
        // means something.
        Assert.Contains(events, any => any.GetTemplateId() == "squall");
        Assert.DoesNotContain(events, any => any.GetTemplateId() == "stairs");
    }

    /// <summary>
    /// The first payment for a step answers with the event and the step and carries no items,
    /// whereas another payment for the same step brings the items themselves.
    /// </summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task APaidStepIsUnlockedAndASecondPaymentGrantsItsItems(DatabaseKind kind)
    {
        await using var server = await Start(kind);
        var player = await server.SignUp();
        // One step is claimed beforehand, which makes Stairs_A the step to pay for. Stairs_B comes
        // too early, and stairs-2 is not the event that the player has entered.
        await server.Change(player.Id, change =>
        {
            var steps = (ProgressivePurchaseEvent)change.Document.EnterEvent("stairs-1", GameContent.Definitions.m_ProgressivePurchaseEvents[0],
                change.Now, change.Now.AddDays(3));
            steps.ClaimStep();
        });

        Assert.Equal(HttpStatusCode.BadRequest, await Check("Stairs_A", "stairs-2"));
        Assert.Equal(HttpStatusCode.BadRequest, await Check("Stairs_B", "stairs-1"));
        Assert.Equal(HttpStatusCode.OK, await Check("Stairs_A", "stairs-1"));
        var first = await player.Post<PendingServerEvents>("shop/google/purchase", Pay("stairs_a"));
        Assert.Equal(["stairs-1", "Stairs_A"], first.m_StringData!);
        Assert.Empty(first.m_PurchaseDef!.m_Items!);

        // The game doesn't know about the purchase yet. Its store would deliver it again, so a player who pays twice must have used two devices.
        Assert.Equal(HttpStatusCode.OK, await Check("Stairs_A", "stairs-1"));
        var second = await player.Post<PendingServerEvents>("shop/google/purchase", Pay("stairs_a"));
        Assert.Equal(SERVER_EVENTS.SERVER_ITEM, second.m_Event);
        Assert.Equal(400, second.m_PurchaseDef!.m_Items![0].m_Amount);

        Task<HttpStatusCode> Check(string purchase, string eventId) =>
            player.Try(HttpMethod.Get, $"shop/purchases/{purchase}?source=test&eventId={eventId}");
    }

    private static Task<TestServer> Start(DatabaseKind kind) => TestServer.Start(kind, settings => settings with { HasPracticeStore = true });

    /// <summary>
    /// Makes a valid purchase with a token of its own. The receipt repeats the token and the
    /// product, as in "practice:&lt;token&gt;:starveil.coins_1", and a purchase where they disagree
    /// is refused.
    /// </summary>
    private static PurchaseRequest Pay(string product)
    {
        var token = $"{Guid.NewGuid():N}";
        return new() { token = token, productId = $"starveil.{product}", receipt = $"practice:{token}:starveil.{product}" };
    }
}
