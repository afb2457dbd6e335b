using System.Numerics;

namespace Starveil.Shop;

/// <summary>Lets the cards of a list appear one after another. A card cannot be touched until it has appeared completely.</summary>
internal sealed class CardAppearance : Component
{
    private const float SecondsBetweenCards = 0.1f, Seconds = 0.2f, SmallScale = 0.94f;

    private int m_Position = -1;

    private Element Card => (Element)Owner;

    /// <param name="position">The card's position in the list; negative if the card should appear at once.</param>
    public void Begin(int position)
    {
        m_Position = position;
        if (IsActive) OnEnabled();
    }

    protected override void OnEnabled()
    {
        if (m_Position >= 0) StartRoutine(Appear(m_Position * SecondsBetweenCards));
        m_Position = -1;
    }

    private IEnumerator Appear(float delay)
    {
        (Card.Alpha, Card.Interactable, Card.BlocksTouches) = (0, false, false);
        try
        {
            yield return Wait.Seconds(delay);
            yield return new Sequence(Card)
                .Append(Card.ScaleTo(1, Seconds).From(new Vector2(SmallScale)).With(Ease.OUT_BACK))
                .Join(Card.FadeTo(1, Seconds).From(0f));
        }
        finally
        {
            (Card.Alpha, Card.Interactable, Card.BlocksTouches) = (1, true, true);
        }
    }
}
