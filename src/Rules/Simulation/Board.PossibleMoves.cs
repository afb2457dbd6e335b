namespace Starveil.Simulation;

/// <content>The search for the moves that the player can make.</content>
public sealed partial class Board
{
    /// <summary>Fills a list with every possible move; true when there is one.</summary>
    internal bool AnyActionPossible(List<PossibleMatchData> possibleMatchesHints) => throw new NotImplementedException();
}
