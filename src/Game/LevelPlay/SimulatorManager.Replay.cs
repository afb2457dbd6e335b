using ReplayMove = Starveil.Simulation.Board.ReplayData.ReplayMove;

namespace Starveil.LevelPlay;

/// <summary>Replays a recorded level. Each move is made at its recorded tick, so that the board ends up the same.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>Steps after which a move that the board keeps refusing is given up. The level is then not the one that was recorded.</summary>
    private const int Patience = 180;

    private List<ReplayMove>? m_ReplayMoves;

    /// <summary>Steps that the board has waited for the next move.</summary>
    private int m_StepsWaited;

    /// <summary>Whether recorded moves of the running level are still to come.</summary>
    private bool m_IsReplaying;

    /// <summary>
    /// Sets the recorded moves that the next <see cref="Run"/> plays at their ticks. The player's input is blocked until they are over.
    /// </summary>
    public void SetReplayMoves(IEnumerable<ReplayMove> moves) => m_ReplayMoves = [.. moves.OrderBy(move => move.m_Tick)];

    /// <summary>Makes the next move if its tick has come.</summary>
    /// <returns>
    /// True if the board has to wait because the move is not made yet: a hammer swings first, or the visual of a gem is still falling.
    /// </returns>
    private bool MakeReplayMove(List<ReplayMove> moves, Simulator game)
    {
        var made = game.GetReplayData().m_Moves;
        if (made.Count < moves.Count && game.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES) BuyMovesAgain();
        if (made.Count < moves.Count && moves[made.Count] is var next && next.m_Tick <= game.m_Board.m_CurrentTick)
        {
            var before = made.Count;
            Make(next, isNew: m_StepsWaited++ == 0);
            if (made.Count == before && m_StepsWaited < Patience) return true;
            if (made.Count == before)
            {
                Log.Warning($"[SimulatorManager] The replay ends before move {before + 1}, which this board does not allow.");
                m_IsReplaying = false;
            }
        }
        m_StepsWaited = 0;
        m_IsReplaying &= made.Count < moves.Count;
        return false;
    }

    private void Make(ReplayMove move, bool isNew)
    {
        var (cell, other) = (move.m_Pos1, move.m_Pos2);
        switch (move.m_Type)
        {
            case ReplayMove.MOVE_TYPE.SWITCH: Switch(cell.x, cell.y, other.x, other.y); break;
            case ReplayMove.MOVE_TYPE.CLICK: Click(cell.x, cell.y); break;
            case ReplayMove.MOVE_TYPE.POWER_UP when isNew:
                StartRoutine(Gameplay.m_PowerUpsManager.PowerUpSequence(move.m_PowerUpType, cell.x, cell.y));
                break;
        }
    }

    /// <summary>Buys moves where the recorded player did, too.</summary>
    private void BuyMovesAgain()
    {
        if (GameUtils.GameLogic.PurchaseRetry()) AddMovesAndKeepPlaying();
        else m_IsReplaying = false;
    }
}
