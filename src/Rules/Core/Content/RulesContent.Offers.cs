/*
 * Puts purchases up for sale: first those listed in offers.txt, then the premium track of each
 * battle pass and the sold slots of progressive offers. Each offer points to a purchase already in
 * the catalogue, so this runs after the economy and the events have been read.
 */
using System.Globalization;
using Trigger = Starveil.Rules.PurchaseClientTrigger;

namespace Starveil.Rules;

/// <summary>What is for sale: the file offers.txt of economy/, and what live events sell.</summary>
public sealed partial class RulesContent
{
    private void ReadOffers()
    {
        // Taken once, so purchases added later are not found. An unknown id gives an empty group
        // instead of an exception, which lets the line report it.
        var purchases = m_Database.m_ShopItems.ToLookup(purchase => purchase.m_Id);
        foreach (var line in LinesOf("offers.txt"))
        {
            string id = line.Word("a name");
            m_Database.m_Offers.Add(At(line, ReadOffer(line, purchases[id].FirstOrDefault() ?? throw line.Error(id, "is not a purchase"))));
        }

        foreach (var pass in m_Database.m_BattlePassEvents) AddOfferOfEvent(pass, pass.m_PremiumPurchaseId!);
        foreach (var steps in m_Database.m_ProgressivePurchaseEvents)
            foreach (var step in steps.m_MainProgression!.Where(step => step.f.m_Id != "")) AddOfferOfEvent(steps, step.f.m_Id);

        // EventReader has added a purchase for each of these ids, so First finds one. The offer is
        // recorded under the event's heading, as it has no line of its own.
        void AddOfferOfEvent(EventDefBase seller, string purchase) =>
            m_Database.m_Offers.Add(At(m_Lines[seller], new ShopItem { m_NameTID = seller.m_NameTid!, m_ShopItem = purchases[purchase].First() }));
    }

    private static ShopItem ReadOffer(ContentLine line, PurchaseDef purchase)
    {
        var keys = new ContentKeys(line);
        var offer = new ShopItem { m_NameTID = $"SHOP/OFFERS/TID_{purchase.m_Id.ToUpperInvariant()}", m_ShopItem = purchase };
        (offer.m_Priority, offer.m_Discount) = (keys.Whole("priority", 0), keys.Whole("discount", 0));
        (offer.m_Flag, offer.m_EventType) = (keys.Name("flag", PurchaseFlag.NONE), keys.Name("event", PurchaseEventType.GENERIC));
        offer.m_IsOneTimePurchase = keys.Has("once");
        if (keys.Has("level")) (offer.m_ClientTrigger, offer.m_ClientTriggerValue) = (Trigger.LEVEL, keys.Whole("level", 0));
        // An offer has one trigger, so "tickets" replaces "level" if a line has both.
        if (keys.Has("tickets")) (offer.m_ClientTrigger, offer.m_ClientTriggerValue) = (Trigger.ATELIERS_EQ_OR_LOWER_TO, keys.Whole("tickets", 0));
        // Given in hours but kept in minutes: hours=24 becomes 1440.
        if (keys.Has("hours")) offer.m_DurationInMinutes = keys.Whole("hours", 0) * 60;
        (offer.m_StartDate, offer.m_EndDate) = (ReadDate(keys, "from"), ReadDate(keys, "to"));
        offer.m_ScheduleTime = keys.Name("every", PurchaseScheduleTime.UNDEFINED);
        keys.RequireAllKnown("shop");
        return offer;
    }

    private static DateTimeOffset? ReadDate(ContentKeys keys, string key)
    {
        if (!keys.Has(key)) return null;
        var text = keys.Text(key, "");
        // The date means midnight UTC, whatever the time zone of the machine. ReadPeriod relies on
        // this too when it compares dates.
        return DateTimeOffset.TryParseExact(text, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date)
            ? date
            : throw keys.Error(key, "is not a date like 2026-01-02");
    }
}
