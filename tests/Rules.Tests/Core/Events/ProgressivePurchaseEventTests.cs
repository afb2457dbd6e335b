/*
 * Checks an offer whose slots are free or sold, where an empty purchase id marks a free slot. A
 * purchase opens its slot and the free ones directly after it, and claims then take the open slots
 * in order.
 */
namespace Starveil.Rules.Tests;

public class ProgressivePurchaseEventTests
{
    [Fact]
    public void SlotsOpenInOrderAndCanBeBoughtOnce()
    {
        var offer = Offer("", "P1", "", "", "P2");

        Assert.False(offer.IsPurchaseValid("P1"), "The free slot before it isn't claimed yet.");
        Assert.NotNull(offer.ClaimStep());
        Assert.Null(offer.ClaimStep());
        // P2 belongs to a later slot, and an empty id buys nothing, so neither may open a slot.
        Assert.False(offer.ApplyPurchase("P2"));
        Assert.False(offer.ApplyPurchase(""));

        Assert.True(offer.ApplyPurchase("P1"));
        // Paying for slot 1 also opens the free slots 2 and 3, so 3 is the last open index.
        Assert.Equal((3, 1, 1), offer.GetMaxProgression());
        Assert.False(offer.ApplyPurchase("P1"), "It is open: paying again would bring nothing.");

        Assert.Equal([1, 2, 3], Enumerable.Range(0, 3).Select(_ => Track.StepOf(offer.ClaimStep())));
        Assert.True(offer.ApplyPurchase("P2"));
        Assert.NotNull(offer.ClaimStep());
        Assert.False(offer.ApplyPurchase("P2"), "Every slot is claimed.");
        Assert.Equal((4, -1, -1), offer.GetMaxProgression());
    }

    [Fact]
    public void FreeSlotsAtTheStartAreOpenFromTheStart() => Assert.Equal(3, Offer("", "", "", "P1").m_State.m_CurrentPoints);

    private static ProgressivePurchaseEvent Offer(params string[] purchaseIds)
    {
        var track = Track.Of([.. purchaseIds.Select(_ => 1)]);
        // The ids must be in place before InitializeData, which opens the free slots at the start.
        for (int i = 0; i < purchaseIds.Length; i++) track[i].f.m_Id = purchaseIds[i];

        var offer = new ProgressivePurchaseEvent();
        offer.InitializeData(new() { m_MainProgression = track }, DateTimeOffset.MinValue, DateTimeOffset.MaxValue);
        return offer;
    }
}
