namespace Starveil.Events;

/// <summary>The cards of the card game, and what they are worth.</summary>
public sealed class CardsMinigameData;
