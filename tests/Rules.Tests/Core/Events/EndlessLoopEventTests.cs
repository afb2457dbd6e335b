/*
 * Checks how an endless loop moves through its levels and which reward belongs to a position. The
 * event counts full loops and the place within the loop separately, and its total progression
 * joins the two.
 */
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;

namespace Starveil.Rules.Tests;

public class EndlessLoopEventTests
{
    /// <summary>
    /// The start is 1 loop × 3 levels + 2 = 5. A win gives 6, back at level 101; eight broken
    /// pieces give 13, and 13 mod 3 = 1 is level 102, even after a loss. The high difficulty adds
    /// nothing to a win.
    /// </summary>
    [Theory]
    [InlineData(Condition.COMPLETE_LEVEL, true, 101, 6)]
    [InlineData(Condition.COMPLETE_LEVEL, false, 103, 5)]
    [InlineData(Condition.BREAK_PIECES, false, 102, 13)]
    public void TheLoopStartsOverAfterItsLastLevel(Condition condition, bool won, int level, int progression)
    {
        var loop = new EndlessLoopEvent
        {
            m_Def = new() { m_ConditionType = condition, m_PieceId = 3, m_Levels = [101, 102, 103] },
            m_State = { m_Progression = 2, m_Loops = 1 },
        };

        loop.ProcessGameplayData(new() { m_IsWin = won, m_Difficulty = "SUPER_DIFFICULT", m_BrokenPieces = { [3] = 8 } });

        Assert.Equal((level, progression), (loop.GetCurrentLevel(), loop.GetEventProgression()));
    }

    [Fact]
    public void EachRewardCoversItsNumberOfLevels()
    {
        // The numbers are lengths, so the rewards end at positions 3 and 3 + 5 = 8, both included.
        // Position 9 has none.
        var loop = new EndlessLoopEvent { m_Def = new() { m_Rewards = Track.Of(3, 5) } };

        Assert.Equal([0, 0, 1, 1, null], new[] { 0, 3, 4, 8, 9 }.Select(position => Track.StepOf(loop.GetReward(position))));
    }
}
