using Starveil.Backend.Data;
using static Starveil.Net.ShopApi;
using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Backend.Shop;

/// <summary>Requests to see what is for sale, and to receive what was paid for.</summary>
internal static class ShopRequests
{
    /// <summary>The most receipts in a request. Each of them costs as much as a whole request.</summary>
    private const int MostReceipts = 20;

    public static void MapShop(this IEndpointRouteBuilder api, ServerSettings settings)
    {
        api.MapGet("shop/purchases", List);
        api.MapGet("shop/purchases/{id}", Check);
        api.MapPut("shop/purchases/{id}/activate", Activate);
        if (!settings.HasPracticeStore) return;
        api.MapGet("shop/purse", GetPurse);
        foreach (var store in (string[])["google", "apple", "samsung"]) api.MapPost($"shop/{store}/purchase", Redeem);
        api.MapPost("shop/samsung/purchases", RedeemAll);
        if (settings.IsAtHome || settings.HasTestControls) api.MapPost("shop/debug/purchase", Give);
    }

    /// <summary>Returns the offers that the player can buy now, and those that something in the game can start.</summary>
    private static async Task<PurchasesResponse> List(Caller caller, Database database, ServerSettings settings)
    {
        var now = GameClock.UtcNow;
        var rows = (await database.Read(work => work.GetOffers(caller.Id))).ToDictionary(row => row.Offer);
        var reply = new PurchasesResponse { purchases = [], purchaseTriggers = [] };
        foreach (var offer in GameContent.Definitions.m_Offers)
        {
            var row = rows.GetValueOrDefault(offer.m_ShopItem.m_Id);
            if (!IsSold(offer, row, settings)) continue;
            var sale = Sale.Find(offer, row, now);
            if (sale?.IsOn(now) == true) reply.purchases.Add(Describe(offer, sale));
            else if (CanBegin(offer, sale, now)) reply.purchaseTriggers.Add(DescribeTrigger(offer));
        }
        return reply;
    }

    /// <summary>Checks an offer right before the player pays for it.</summary>
    private static Task<PurchaseResponse> Check(string id, string? eventId, Caller caller, PlayerStore players, ServerSettings settings)
    {
        var offer = Find(id);
        return players.Change(caller.Id, async change =>
        {
            var row = await change.Work.GetOffer(change.PlayerId, id);
            var sale = Sale.Find(offer, row, change.Now);
            // If the offer is paid for but has not arrived, accept it: the store will then deliver it again instead of charging for it.
            if (sale != null && EventPurchases.IsOnItsWay(change, id)) return Describe(offer, sale);

            if (sale?.IsOn(change.Now) != true || !IsSold(offer, row, settings) || (offer.IsOfEvent && !EventPurchases.CanPay(change, eventId, id)))
                throw new Refusal(StatusCodes.Status400BadRequest);
            if (offer.IsOfEvent)
            {
                row.Event = eventId;
                await change.Work.SetOffer(row);
            }
            return Describe(offer, sale);
        });
    }

    private static Task<PurchaseResponse> Activate(string id, Caller caller, PlayerStore players, ServerSettings settings)
    {
        var offer = Find(id);
        return players.Change(caller.Id, async change =>
        {
            var row = await change.Work.GetOffer(change.PlayerId, id);
            var sale = Sale.Find(offer, row, change.Now);
            if (sale?.IsOn(change.Now) == true) return Describe(offer, sale);

            var hasHappened = offer.m_ClientTrigger switch
            {
                PurchaseClientTrigger.LEVEL => change.Document.m_Level >= offer.m_ClientTriggerValue,
                PurchaseClientTrigger.ATELIERS_EQ_OR_LOWER_TO => change.Document.GetCurrentAITickets() <= offer.m_ClientTriggerValue,
                _ => false,
            };
            if (!hasHappened || !CanBegin(offer, sale, change.Now) || !IsSold(offer, row, settings))
                throw new Refusal(StatusCodes.Status403Forbidden);
            row.Activated = change.Now.ToUnixTimeMilliseconds();
            await change.Work.SetOffer(row);
            return Describe(offer, Sale.Find(offer, row, change.Now)!);
        });
    }

    private static Task<PurseResponse> GetPurse(Caller caller, PlayerStore players) =>
        players.Change(caller.Id, async change => new PurseResponse { cents = await PracticePurse.CountCents(change) });

    /// <summary>
    /// Grants what a receipt proves and takes its price from the purse, once and together. It doesn't matter if the offer has ended since the
    /// purchase.
    /// </summary>
    private static Task<PlayerData.PendingServerEvents> Redeem(PurchaseRequest request, Caller caller, PlayerStore players)
    {
        var offer = PracticeReceipt.FindOffer(request) ?? throw new Refusal(StatusCodes.Status403Forbidden);
        return players.Change(caller.Id, async change =>
        {
            var (purse, price) = (await PracticePurse.CountCents(change), PracticePurse.GetPrice(offer));
            if (!await change.Work.AddReceipt(request.token, change.PlayerId, offer.m_ShopItem.m_Id, change.Now.ToUnixTimeMilliseconds(), price))
                throw new Refusal(StatusCodes.Status208AlreadyReported);
            if (price > purse) throw new Refusal(StatusCodes.Status412PreconditionFailed);
            return await Grant(change, offer);
        });
    }

    private static async Task<SamsungPurchasesResponse> RedeemAll(List<PurchaseRequest> requests, Caller caller, PlayerStore players)
    {
        if (requests.Count > MostReceipts) throw new Refusal(StatusCodes.Status400BadRequest);
        var reply = new SamsungPurchasesResponse { claimPurchases = [], consumePurchaseRequests = [] };
        foreach (var request in requests)
        {
            try
            {
                reply.claimPurchases.Add(await Redeem(request, caller, players));
            }
            catch (Refusal refusal) when (refusal.Status != StatusCodes.Status208AlreadyReported)
            {
                continue;
            }
            catch (Refusal)
            {
                // The player has already received it, but the store still has to be told.
            }
            reply.consumePurchaseRequests.Add(request);
        }
        return reply;
    }

    /// <summary>Grants an offer without a purchase. For developers.</summary>
    private static Task<PlayerData.PendingServerEvents> Give(string itemId, Caller caller, PlayerStore players)
    {
        var offer = Find(itemId);
        return players.Change(caller.Id, change => Grant(change, offer));
    }

    private static async Task<PlayerData.PendingServerEvents> Grant(PlayerChange change, ShopItem offer)
    {
        var row = await change.Work.GetOffer(change.PlayerId, offer.m_ShopItem.m_Id);
        row.Bought = change.Now.ToUnixTimeMilliseconds();
        await change.Work.SetOffer(row);
        return offer.IsOfEvent ? EventPurchases.Grant(change, row.Event, offer) : change.Grant(Change.SERVER_ITEM, offer.m_ShopItem);
    }

    private static ShopItem Find(string id) =>
        GameContent.Definitions.m_Offers.Find(offer => offer.m_ShopItem.m_Id == id) ?? throw new Refusal(StatusCodes.Status404NotFound);

    /// <summary>Whether the player can be offered this at all: without a store, nothing that costs money is for sale.</summary>
    private static bool IsSold(ShopItem offer, OfferRow? row, ServerSettings settings) =>
        (settings.HasPracticeStore || !offer.IsSoldForMoney) && !(offer.m_IsOneTimePurchase && row is { Bought: > 0 });

    private static bool CanBegin(ShopItem offer, Sale? sale, DateTimeOffset now) =>
        offer.m_ClientTrigger != PurchaseClientTrigger.NONE && sale?.IsLongOver(now) != false;

    private static PurchaseResponse Describe(ShopItem offer, Sale sale) => new()
    {
        id = offer.m_ShopItem.m_Id,
        creationTime = sale.Start,
        name = offer.m_NameTID,
        iapPurchaseId = offer.StoreProductId,
        available = true,
        oneTime = offer.m_IsOneTimePurchase,
        clientTrigger = offer.m_ClientTrigger,
        clientTriggerValue = offer.m_ClientTriggerValue,
        eventType = offer.m_EventType,
        activationDate = sale.Start,
        limitedTime = offer.m_IsLimitedTimePurchase,
        startDate = sale.Start,
        endDate = sale.End,
        purchaseDef = offer.m_ShopItem,
        flag = offer.m_Flag,
        priority = offer.m_Priority,
    };

    private static PurchaseTriggerResponse DescribeTrigger(ShopItem offer) => new()
    {
        id = offer.m_ShopItem.m_Id,
        iapPurchaseId = offer.StoreProductId,
        trigger = offer.m_ClientTrigger,
        triggerValue = offer.m_ClientTriggerValue,
    };
}
