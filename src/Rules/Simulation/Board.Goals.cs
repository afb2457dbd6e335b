/*
 * Keeps each goal's seen and achieved counts. SetAsGoalIfNeeded registers a piece in
 * m_CurrentGoalInScreen, under its external ID and then its simulation ID, and UpdateGoal later
 * counts it and can take it out again.
 */
namespace Starveil.Simulation;

/// <content>Keeps the level's goals up to date.</content>
public sealed partial class Board
{
    /// <summary>Counts a goal piece that has entered the board.</summary>
    internal void SetAsGoalIfNeeded(Piece piece)
    {
        // TryAdd fails for a simulation ID already listed, so calling this twice for one piece
        // raises m_SeenGoals just once.
        if (piece.IsGoal() && m_CurrentGoalInScreen.TryGetValue(piece.m_ExternalID, out var onScreen) &&
            onScreen.TryAdd(piece.m_SimulationID, piece))
        {
            piece.m_GoalReference.m_SeenGoals++;
        }
    }

    /// <summary>Counts one piece for its goal, or raises what the goal needs.</summary>
    internal void UpdateGoal(Piece piece, bool increaseNeeded, bool removePiece)
    {
        if (piece.m_GoalReference is not { } goal) return;
        if (goal.m_Target.m_ExternalID == piece.m_ExternalID) goal.Increment(1, increaseNeeded);
        // The flag stops the reward and the event from repeating when more pieces arrive for a
        // goal that is already complete.
        if (goal.IsCompleted() && !goal.m_HasBeenCompleted)
        {
            IncreaseActionGold(REWARDED_ACTION.GOAL_COMPLETED, null, goal, m_CurrentGameConstants.m_PiecesBreakTime);
            OnGeneratorCompleted?.Invoke(piece);
            goal.m_HasBeenCompleted = true;
        }
        if (!increaseNeeded)
        {
            var counted = m_PieceListsPool.GetItem(piece);
            m_BlockEvents.CallGoalUpdateEvents(counted);
            m_PieceListsPool.ReturnItem(counted);
        }

        if (m_CurrentGoalInScreen.TryGetValue(piece.m_ExternalID, out var onScreen))
        {
            if (removePiece) onScreen.Remove(piece.m_SimulationID);
            if (goal.IsCompleted() && !goal.m_IsCounter) onScreen.Clear();
        }
    }
}
