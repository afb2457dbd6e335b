/*
 * Checks pieces and goals on their own, without a board: the steps of a fall, the limit on drones,
 * what a copy keeps, how goals count, and the direction read from a level. Pieces are copied from
 * the templates to cell (0, 0), then moved by hand so that a fall can be followed tick by tick. A
 * piece carries its speed and position from one tick to the next, so the order of the calls is
 * part of each test.
 */
namespace Starveil.Rules.Tests.Simulation;

public class PieceTests
{
    // Two ticks of a fall from a row to row 0, held in a row or not.
    [Theory]
    [InlineData(3.0, Piece.NOT_HELD, 2.4, Piece.PIECE_STATE.MOVING)]
    [InlineData(0.5, Piece.NOT_HELD, 0.0, Piece.PIECE_STATE.PLACED)]
    [InlineData(2.5, 2, 2.0, Piece.PIECE_STATE.STATIC)]
    [InlineData(0.5, 0, 0.0, Piece.PIECE_STATE.STATIC)]
    [InlineData(0.0, Piece.NOT_HELD, 0.0, Piece.PIECE_STATE.STATIC)]
    public void APieceFallsEverFasterUntilItLandsOrIsHeld(double from, int heldRow, double row, Piece.PIECE_STATE state)
    {
        var piece = Copy(Element.RED);
        piece.SetPosition(0, from, 0);
        piece.SetAnimBlockState(heldRow);

        // The first tick moves the piece by 0.2 and the second by 0.4, so 3.0 becomes 2.8 and then
        // 2.4. A step that would pass the target row stops on it: 0.5 becomes 0.3 and then 0.
        piece.GraviTick(0.2, 0.4, 10);
        var last = piece.GraviTick(0.2, 0.4, 11);

        Assert.Equal((row, state), (piece.GetPosition().y, last));
        // Only a piece that lands is PLACED, and it notes the tick, here 11. One that is held, or
        // was at rest all along, is STATIC and keeps -1.
        Assert.Equal(state == Piece.PIECE_STATE.PLACED ? 11 : -1, piece.m_LastTimePlaced);
        Assert.Equal(state == Piece.PIECE_STATE.MOVING ? 0.4 : 0, piece.m_CurrentFallSpeed);
    }

    [Fact]
    public void ASlidingPieceDriftsToItsColumnWhileItFalls()
    {
        var piece = Copy(Element.RED);
        piece.SetPosition(0.3, 1, 0);

        piece.GraviTick(0.2, 0.2, 1);
        Assert.Equal((0.1, 0.8), (piece.GetPosition().x, piece.GetPosition().y));
        piece.GraviTick(0.2, 0.2, 2);
        // The drift stops at the column instead of passing it: 0.3, 0.1, 0.
        Assert.Equal(0, piece.GetPosition().x);

        // Now the piece is closer to its row than to its column, and the drift must still be
        // completed.
        piece.SetPosition(0.3, 0.2, 0);
        piece.GraviTick(0.2, 0.2, 3);
        Assert.Equal(Piece.PIECE_STATE.STATIC, piece.GraviTick(0.2, 0.2, 4));
        Assert.Equal(0, piece.GetPosition().x);
    }

    [Fact]
    public void NoMoreDronesTargetAPieceThanAreNeeded()
    {
        var (booster, blocker, jar) = (Copy(Element.BOMB), Copy(Element.GIFT_BOX), Copy(Element.PEARL_BOX));
        blocker.SetBreakValue(2);
        foreach (var piece in (Piece[])[booster, blocker, jar])
        {
            for (var drone = 0; drone < 4; drone++) piece.AddDroneToQuery(1);
        }

        // Four drones are offered to each piece and the surplus is ignored: a booster takes one, a
        // blocker as many as its break value of 2, and the pearl box none.
        Assert.Equal((1, 2, 0), (booster.m_PendingDrones, blocker.m_PendingDrones, jar.m_PendingDrones));
    }

    [Fact]
    public void ACopiedBoosterKeepsItsLevelButNotItsState()
    {
        var booster = (Booster)Copy(Element.BOMB);
        booster.SetBoosterLevel(1);
        booster.SetRewarded(true, 3);
        booster.m_IsInmune = true;
        booster.SetExtraProperty("area", "3");

        // The copy takes its id, 77, and its last move tick, 9, from the arguments. The two
        // positions passed in differ by one row, which is why the copy counts as moving.
        var copy = booster.GetCopy(4, 5, 4, 6, 77, 9, 2);

        Assert.Equal(
            (Booster.BOOSTER_TYPE.BOMB, 1, 77L, 9L), (copy.m_BoosterType, copy.m_BoosterLevel, copy.m_SimulationID, copy.m_LastMoveTickTime));
        Assert.Equal((false, 0, false), (copy.m_IsRewarded, copy.m_RewardAmount, copy.m_IsInmune));
        Assert.Null(copy.GetExtraProperty("area"));
        Assert.True(copy.IsMoving());
    }

    [Fact]
    public void ACounterGoalOnlyCountsUpAndNeedsNothing()
    {
        var target = (Block)Copy(Element.COIN);
        var goal = new Goal { m_Target = target, m_NeededAmount = 5 };
        var counter = new Goal { m_Target = target, m_IsCounter = true };
        foreach (var each in (Goal[])[goal, counter])
        {
            // With false the amount counts as progress, with true it raises what is needed. The
            // goal goes to 4 of 5, then 4 of 7, then 3 of 7, which leaves 4. The counter ignores
            // the last two calls, stays at 4 and is always complete.
            each.Increment(4, false);
            each.Increment(2, true);
            each.Decrement(1);
        }

        Assert.Equal((3, 7, 4, false), (goal.m_CurrentAmount, goal.m_NeededAmount, goal.AmountLeft(), goal.IsCompleted()));
        Assert.Equal((4, 0, 0, true), (counter.m_CurrentAmount, counter.m_NeededAmount, counter.AmountLeft(), counter.IsCompleted()));
    }

    [Theory]
    [InlineData("Up", 0, 1)]
    [InlineData("Left", -1, 0)]
    [InlineData("up", 0, 0)]
    [InlineData(null, 0, 0)]
    public void TheDirectionOfAPieceIsReadFromTheLevel(string? name, int x, int y)
    {
        var piece = Copy(Element.CHAIN);
        // For null the property is never set, which gives no direction, just like "up": names are
        // case-sensitive.
        if (name != null) piece.SetExtraProperty("Dir", name);

        piece.SetDirection();

        Assert.Equal(new Vector2Int(x, y), piece.GetDirection());
    }

    private static Piece Copy(Element id) => Elements.Templates()[(int)id].GetCopy(0, 0, 0, 0, 1, 0, 2);
}
