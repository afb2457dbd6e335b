using Starveil.Simulation;

namespace Starveil.Rules.Tests;

/// <summary>An average player whose moves go through the rules, and so into the journal, while the time passes that the board takes.</summary>
internal sealed class JournalingPlayer(GameLogicManager rules, Random random, Action<TimeSpan> advance)
    : AveragePlayer(rules.GetCurrentGame()!, random)
{
    private const double TicksPerSecond = 60;

    private long m_Ticks;

    /// <summary>Plays until the level is booked.</summary>
    /// <param name="buysMoves">Whether the player takes the first offer of moves, if there are coins for it.</param>
    public void PlayToTheEnd(bool buysMoves = false)
    {
        PlayMoves();
        if (buysMoves && m_CurrentGame.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES && rules.PurchaseRetry()) PlayMoves();
        if (m_CurrentGame.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES) rules.RejectAddMoves();
        while (m_CurrentGame.GetBoardState() != Simulator.BOARD_STATE.GAME_FINISHED) Settle();
        CatchUp();
        rules.TriggerEndOfLevel(onlyLocalSave: false);
    }

    /// <summary>Lets the time pass that the board has taken since the last move.</summary>
    private void CatchUp()
    {
        var ticks = m_CurrentGame.m_Board.m_CurrentTick;
        advance(TimeSpan.FromSeconds((ticks - m_Ticks) / TicksPerSecond));
        m_Ticks = ticks;
    }

    protected override bool Do(GameAction action)
    {
        CatchUp();
        var (from, to) = (action.m_MatchData.m_Piece1.m_TilePosition, action.m_MatchData.m_Piece2?.m_TilePosition ?? default);
        return action.m_ActionType == GameAction.ACTION_TYPE.CLICK ? rules.Click(from.x, from.y) : rules.Switch(from.x, from.y, to.x, to.y);
    }
}
