/*
 * Checks what drops into a board: goal pieces within their need and cap, gems by difficulty, a
 * column's own drops, and colours during the final boosters. Tests of whole games let a GameAI
 * play with a fixed seed, while those of single columns tick the board alone until it has filled
 * up.
 */
namespace Starveil.Rules.Tests.Simulation;

public class SpawningTests
{
    [Fact]
    public void GoalPiecesOnlyDropAsNeededAndWithinTheCap()
    {
        var game = TestLevel.Field(2).Goal(Element.SONGBIRD, 5, 50).Goal(Element.RED, 900).Cap(Element.SONGBIRD, 2).Start();
        var board = game.m_Board;
        // Goals keep the order of the calls above, so this is the songbird. The 900 reds keep the
        // level going while the birds are collected.
        var goal = board.GetGoals()[0];
        var (most, player) = (0, new GameAI(game, default, new Random(2)));
        // Looks at the count whenever pieces are created, since it may have fallen again by the
        // time the board rests.
        board.OnPiecesCreated += (_, _) => most = Math.Max(most, board.m_CurrentGoalInScreen[(int)Element.SONGBIRD].Count);
        board.m_MovesAllowed = 200;

        while (!goal.IsCompleted() && game.HasMovesLeft())
        {
            player.Settle();
            player.Act();
        }
        player.Settle();

        // Exactly 2: the cap is reached but not passed.
        Assert.Equal(2, most);
        // Five seen for five needed, so no surplus bird dropped.
        Assert.Equal((5, 5), (goal.m_CurrentAmount, goal.m_SeenGoals));
        Assert.Empty(board.m_CurrentGoalInScreen[(int)Element.SONGBIRD]);
    }

    /// <summary>
    /// Only cascades that would never end get the gems of the hardest levels. A player who makes move after move without a pause doesn't.
    /// </summary>
    [Fact]
    public void PlayingWithoutPausesKeepsTheDifficulty() => Assert.True(CountCascades(difficulty: 0.3) > 1.3 * CountCascades(difficulty: 2));

    /// <summary>
    /// Counts matches, and boosters that the player didn't make, over 100 moves. The seeds are the
    /// same for either difficulty, so only the difficulty differs between two calls: 100 at the
    /// hard one ask for more than 130 at the easy one.
    /// </summary>
    private static int CountCascades(double difficulty)
    {
        var level = TestLevel.Field(3).Goal(Element.RED, 9000);
        (level.Moves, level.Difficulty) = (100, difficulty);
        var game = level.Start();
        var cascades = 0;
        game.m_Board.OnMatch += (_, _) => cascades++;
        game.m_Board.OnBoosterCreated += (_, _, _, _, _, byPlayer) => cascades += byPlayer ? 0 : 1;
        new GameAI(game, default, new Random(3)).PlayMoves();
        return cascades;
    }

    [Fact]
    public void AColumnWithDropsOfItsOwnReceivesNothingElse()
    {
        var board = new TestLevel(1, "...", "...", "...", "...").Column(1, Element.VASE).Start().m_Board;
        board.Run(100);

        for (var y = 0; y < 4; y++)
        {
            Assert.Equal((int)Element.VASE, board.GetPieceAt(1, y, 2)!.m_ExternalID);
            Assert.InRange(board.GetPieceAt(0, y, 2)!.m_ExternalID, (int)Element.YELLOW, (int)Element.RED);
        }
    }

    [Fact]
    public void SeveralColoursDropWhileTheLastBoostersFire()
    {
        // The level itself drops only reds.
        var board = new TestLevel(1, "...", "...", "...", "...", "...", "...").Column(0, Element.RED).Start().m_Board;
        // Must be set before the first tick, or the empty column would start to fill with its own
        // reds.
        board.m_EndGameBoostersStarted = true;
        board.Run(100);

        // Reading the id of each cell also fails the test if one has stayed empty.
        var colors = Enumerable.Range(0, 6).Select(y => board.GetPieceAt(0, y, 2)!.m_ExternalID).ToHashSet();
        Assert.True(colors.Count > 1);
        Assert.DoesNotContain((byte)Element.PURPLE, colors);
    }
}
