namespace Starveil.Rules.Tests;

/// <summary>
/// Plays levels without thinking: whenever the board rests it sets off a booster, or else takes the first switch that the board
/// accepts.
/// </summary>
internal static class LevelPlayer
{
    private const int LongestLevel = 200_000;

    /// <summary>Plays until the level is over or out of moves.</summary>
    public static Simulator.BOARD_STATE PlayOn(GameLogicManager logic)
    {
        var game = logic.GetCurrentGame()!;
        return TickUntil(game, () => game.GetBoardState() is Simulator.BOARD_STATE.GAME_FINISHED or Simulator.BOARD_STATE.WAIT_MOVES, () =>
        {
            if (game.GetBoardState() == Simulator.BOARD_STATE.PLAYING && game.IsBoardStable()) Move(logic);
        });
    }

    /// <summary>Lets the level run on without the player.</summary>
    public static Simulator.BOARD_STATE TickUntil(Simulator game, Func<bool> isReached, Action? beforeTick = null)
    {
        for (int i = 0; !isReached(); i++)
        {
            Assert.True(i < LongestLevel, $"The level doesn't end: it is {game.GetBoardState()} at tick {game.m_Board.m_CurrentTick}.");
            beforeTick?.Invoke();
            game.Tick();
        }

        return game.GetBoardState();
    }

    public static bool Move(GameLogicManager logic)
    {
        var board = logic.GetCurrentGame()!.m_Board;
        var cells = from x in Enumerable.Range(0, board.m_BoardSizeX) from y in Enumerable.Range(0, board.m_BoardSizeY) select (x, y);
        return cells.Any(cell => logic.Click(cell.x, cell.y))
            || cells.Any(cell => Switch(cell, (cell.x + 1, cell.y)) || Switch(cell, (cell.x, cell.y + 1)));

        bool Switch((int x, int y) from, (int x, int y) to) =>
            to.x < board.m_BoardSizeX && to.y < board.m_BoardSizeY && logic.Switch(from.x, from.y, to.x, to.y);
    }
}
