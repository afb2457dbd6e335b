namespace Starveil.Simulation;

/// <content>Keeps the level's goals up to date.</content>
public sealed partial class Board
{
    /// <summary>Counts a goal piece that has entered the board.</summary>
    internal void SetAsGoalIfNeeded(Piece piece) => throw new NotImplementedException();

    /// <summary>Counts one piece for its goal, or raises what the goal needs.</summary>
    internal void UpdateGoal(Piece piece, bool increaseNeeded, bool removePiece) => throw new NotImplementedException();
}
