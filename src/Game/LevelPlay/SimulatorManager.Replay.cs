using ReplayMove = Starveil.Simulation.Board.ReplayData.ReplayMove;

namespace Starveil.LevelPlay;

/// <summary>Plays a recorded level again. Each move is made at its tick, so that the board comes out the same.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>Steps after which a move that nobody accepts is given up: the level is not the one that was recorded.</summary>
    private const int Patience = 180;

    private List<ReplayMove>? m_ReplayMoves;

    /// <summary>Steps that the board has waited for the next move.</summary>
    private int m_StepsWaited;

    /// <summary>Recorded moves of the running level are still to come.</summary>
    private bool m_IsReplaying;

    /// <summary>Plays recorded moves at their ticks, from the next <see cref="Run"/> on. The player has no say until they are over.</summary>
    public void SetReplayMoves(IEnumerable<ReplayMove> moves) => m_ReplayMoves = [.. moves.OrderBy(move => move.m_Tick)];

    /// <summary>Makes the next move if its tick has come.</summary>
    /// <returns>
    /// The board has to wait, because the move is still on its way: a hammer swings first, and a gem may not have landed on the screen.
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

    /// <summary>Whoever was recorded has gone on after their last move.</summary>
    private void BuyMovesAgain()
    {
        if (GameUtils.GameLogic.PurchaseRetry()) AddMovesAndKeepPlaying();
        else m_IsReplaying = false;
    }
}
