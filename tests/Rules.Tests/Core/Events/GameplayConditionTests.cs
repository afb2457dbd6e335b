/*
 * Checks how much one played level adds to an event under each condition. The same three results,
 * a win, a loss and a win after a loss, go through GetAmountProgressed for each row, so a row
 * shows which parts of a result its condition reads.
 */
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;

namespace Starveil.Rules.Tests;

public class GameplayConditionTests
{
    /// <summary>
    /// Pieces 8 and 9 both occur in the counts because they are counted as one kind.
    /// </summary>
    private static readonly Simulator.GameplayStats Won = new()
    {
        m_IsWin = true,
        m_Difficulty = "DIFFICULT",
        m_StartStreak = 2,
        m_BrokenPieces = { [8] = 4, [9] = 2, [3] = 30 },
        m_CreatedPieces = { [9] = 5, [11] = 1 },
    };

    private static readonly Simulator.GameplayStats Lost = new() { m_StartStreak = 2, m_BrokenPieces = { [3] = 10 } };
    private static readonly Simulator.GameplayStats WonAfterLoss = new() { m_IsWin = true, m_Difficulty = "NORMAL", m_StartStreak = -1 };

    /// <summary>
    /// A win counts 3 on DIFFICULT and 1 on NORMAL. Broken pieces count after a loss too. Asking
    /// for 9 gives 4 + 2 = 6, and asking for created 8 finds the 5 of piece 9. A start streak of -1
    /// is no first try.
    /// </summary>
    [Theory]
    [InlineData(Condition.COMPLETE_LEVEL, 0, 3, 0, 1)]
    [InlineData(Condition.FIRST_TRY_WIN, 0, 1, 0, 0)]
    [InlineData(Condition.BREAK_PIECES, 3, 30, 10, 0)]
    [InlineData(Condition.BREAK_PIECES, 9, 6, 0, 0)]
    [InlineData(Condition.CREATE_PIECES, 8, 5, 0, 0)]
    [InlineData(Condition.CREATE_PIECES, 3, 0, 0, 0)]
    [InlineData(Condition.WEALTH, 0, 0, 0, 0)]
    public void EventProgressFromALevelDependsOnTheCondition(Condition condition, int pieceId, int won, int lost, int wonAfterLoss)
    {
        var def = new GameplayProgressiveEventDefBase { m_ConditionType = condition, m_PieceId = pieceId };

        Assert.Equal([won, lost, wonAfterLoss], new[] { Won, Lost, WonAfterLoss }.Select(def.GetAmountProgressed));
    }
}
