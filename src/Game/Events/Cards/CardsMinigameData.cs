namespace Starveil.Events;

/// <summary>The cards of the card game, and what they are worth.</summary>
public sealed class CardsMinigameData
{
    public enum CardType { DIAMOND = 0, BLUE_SAPPHIRE = 1, RED_RUBY = 2, GREEN_EMERALD = 3 }

    /// <summary>Applies if two of the three picked gems are equal.</summary>
    public float m_PairMultiplier { get; init; } = 1;

    /// <summary>Applies if all three picked gems are equal.</summary>
    public float m_TripleMultiplier { get; init; } = 1;

    /// <summary>One entry for each gem; all quantities together are the cards on the table.</summary>
    public IReadOnlyList<CardConfig> m_CardsConfiguration { get; init; } = [];

    /// <param name="picked">How often each gem was picked.</param>
    public int GetPrize(IReadOnlyDictionary<CardType, int> picked)
    {
        var (sum, most) = (0, 0);
        foreach (var card in m_CardsConfiguration)
        {
            var count = picked.GetValueOrDefault(card.m_Type);
            (sum, most) = (sum + count * card.m_Value, Math.Max(most, count));
        }
        return (int)(sum * (most == 3 ? m_TripleMultiplier : most == 2 ? m_PairMultiplier : 1));
    }

    /// <param name="m_Value">In coins.</param>
    public readonly record struct CardConfig(CardType m_Type, int m_Quantity, int m_Value, IPicture m_Picture);
}
