/*
 * Checks the offer whose steps are taken one after another, and what happens when it has expired
 * or is unknown. Begin subscribes the player to the first such offer of the content for three
 * days, under the id "stairs". Open then shows the popup for an event id, so Begin has to run
 * first unless the offer is meant to be missing.
 */
using Starveil.Game.Tests.Economy;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Shop;

/// <summary>The offer in steps, as somebody with 1,000 coins finds it.</summary>
public sealed class StairsTests : IDisposable
{
    private readonly RewardsScreen m_Screen = new();

    private HeadlessHost Host => m_Screen.Host;

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void StepsOfTheOfferCanOnlyBeTakenInOrder()
    {
        Begin();
        Open("stairs");
        Host.Tap("Take1");
        Host.Advance(0.5);
        Assert.True(Host.Shows("One step at a time"));
        Host.Tap("Take0");
        // A second tap is ignored while the cards are moving.
        Host.Tap("Take0");
        Host.Advance(2);
        // Two taps on the first step count once: the coins rise from 1000 to 1100, and the next
        // step is 1.
        Assert.Equal((1100, 1),
            (RewardsScreen.Player.GetCurrentSoftCurrency(), RewardsScreen.Player.GetProgressivePurchaseEvent("stairs")!.GetNextStep()));
        // The names move along with the cards: after the first step, "Take0" is the button of the
        // second, which costs money.
        Assert.Equal("$0.99", Host.Get<Button>("Take0").Text);
    }

    [Fact]
    public void AnExpiredOfferClosesAndBlocksNoOtherPopup()
    {
        Begin();
        Open("stairs");
        // Four days are past the end set by Begin, which is three days away.
        Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddDays(4));
        Host.Advance(3);
        Assert.False(m_Screen.Popups.HasAnyPopup());

        // No offer has this id. The popup has to give up without keeping its place, or the
        // settings could not open after it.
        Open("an offer of last week");
        Assert.False(m_Screen.Popups.HasAnyPopup());
        m_Screen.Popups.PushPopup(PopupType.SETTINGS);
        Assert.True(m_Screen.Popups.HasAnyPopup());
    }

    private void Begin()
    {
        var offer = new ProgressivePurchaseEvent();
        offer.InitializeData(RulesContent.ReadForPlayers(ContentFiles.Folder).m_ProgressivePurchaseEvents[0], Host.Clock.UtcNow,
            Host.Clock.UtcNow.AddDays(3));
        RewardsScreen.Player.m_SubscribedProgressivePurchase["stairs"] = offer;
    }

    private void Open(string eventId)
    {
        // Show is a routine and does nothing until it is started. The event id is passed on while
        // the popup is set up.
        m_Screen.Managers.StartRoutine(m_Screen.Popups.Show(PopupType.PROGRESSIVE_PURCHASES,
            popup => popup.GetComponent<PopupProgressivePurchasesHandler>()!.Initialize(eventId, EVENT_TYPE.PROGRESIVE_PURCHASES)));
        Host.Advance(1);
    }
}
