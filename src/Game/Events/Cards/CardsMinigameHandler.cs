/*
 * Runs one round of a card game in a popup. Setup shuffles a deck and deals it to the card views,
 * so the gems are fixed before the first pick. Each view reports its click to OnCardClicked, which
 * counts the gem and, on the last pick, starts the routine that announces the prize and closes the
 * popup.
 */
using Starveil.Content;
using Starveil.Ui;
using CardType = Starveil.Events.CardsMinigameData.CardType;

namespace Starveil.Events;

/// <summary>A game of chance: the player turns three cards, and equal gems multiply their value. It only shows what the player would win.</summary>
[Popup(PopupManager.PopupType.CARDS_MINIGAME, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed class CardsMinigameHandler : CustomPopupBehaviour
{
    private const int Cards = 9, Columns = 3, Picks = 3;
    private const float SecondsBeforePrize = 0.25f, SecondsOfPrize = 1;

    private readonly PopupPaper m_Paper = new();
    private readonly MinigameCardVisuals[] m_Cards;
    private readonly Dictionary<CardType, int> m_PickedCounts = [];
    /// <summary>
    /// Zero before the first deal and after the last pick; clicks are refused in both cases.
    /// </summary>
    private int m_PicksLeft;

    /// <summary>
    /// Created in the constructor because each view needs this instance to report its clicks.
    /// </summary>
    public CardsMinigameHandler() => m_Cards = [.. Enumerable.Range(0, Cards).Select(_ => new MinigameCardVisuals(this))];

    private static CardsMinigameData Data => GameUtils.DataManager.GetCardsMinigameData()!;

    /// <summary>Counts a pick; false if the player has no picks left.</summary>
    public bool OnCardClicked(CardType type)
    {
        if (m_PicksLeft == 0) return false;
        m_PickedCounts[type] = m_PickedCounts.GetValueOrDefault(type) + 1;
        if (--m_PicksLeft == 0) StartRoutine(FinishGame());
        return true;
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [new Grid { Columns = Columns, Gap = Space.S, Children = [.. m_Cards] }];
        return m_Paper;
    }

    /// <summary>Deals a new game.</summary>
    protected internal override void Setup()
    {
        m_Paper.Title = EventTexts.PickThree;
        m_PickedCounts.Clear();
        m_PicksLeft = Picks;
        // Each entry is repeated by its quantity: quantities 4, 3 and 2 give a deck of nine.
        var deck = Data.m_CardsConfiguration.SelectMany(card => Enumerable.Repeat(card, card.m_Quantity)).ToArray();
        Random.Shared.Shuffle(deck);
        // Zip stops at the shorter side, so cards beyond the ninth stay out of the game, and the
        // quantities must add up to at least nine to fill every view.
        foreach (var (view, card) in m_Cards.Zip(deck)) view.Setup(card);
    }

    private IEnumerator FinishGame()
    {
        yield return Wait.Seconds(SecondsBeforePrize);
        GameUtils.ShowToast(Texts.Fill(EventTexts.YouWon, Data.GetPrize(m_PickedCounts), TextFormatter.CurrencyIcon(Global.CURRENCY_TYPE.SOFT)));
        yield return Wait.Seconds(SecondsOfPrize);
        m_PopupHandler.ClosePopup();
    }
}
