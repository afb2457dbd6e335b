/*
 * Checks what a player's switch or tap does to a level: whether it is accepted, which event
 * reports it, and whether it costs a move. Levels are drawn as text, mostly without refill so that
 * nothing new falls in and disturbs the outcome, and get a goal so that moves are allowed at all.
 * Tests attach their handlers after the start and before the input, since the events are raised
 * while the input is handled. Where matches must break, the level is then run for some ticks.
 */
namespace Starveil.Rules.Tests.Simulation;

public class PlayerInputTests
{
    // The piece in the lower left corner is switched with its right neighbour.
    [Theory]
    [InlineData("gr/yr/rb", true, "switched")]
    [InlineData("gr/yb/rb", false, "put back")]
    [InlineData("gr/yr/bb", false, "")]
    [InlineData("g#/y#/r#", false, "")]
    [InlineData("gr/yb/Hb", true, "switched")]
    [InlineData("gr/yb/Ob", true, "switched")]
    [InlineData("gr/yb/HV", true, "fused")]
    public void ASwitchStaysWhenItMatchesOrSetsOffABooster(string drawing, bool stays, string told)
    {
        var level = Draw(drawing);
        var board = level.m_Board;
        var events = "";
        board.OnPiecesSwitch += (_, _, _, _) => events += "switched";
        board.OnFusionMade += (_, _) => events += "fused";
        board.OnPiecesCantSwitch += (_, _) => events += "put back";
        var before = board.GetPieceAt(0, 0, 2);

        // The switch runs before the events are read, because tuple elements are evaluated from
        // left to right. In "gr/yr/rb" the red moves to column 1 and completes three reds. Two
        // equal gems or a blocked cell are refused without any event, and a fusion is reported
        // only as a fusion.
        Assert.Equal((stays, told), (level.Switch(new(0, 0), new(1, 0)), events));
        Assert.Equal(stays, board.GetPieceAt(0, 0, 2) != before);
        // A switch that is put back or refused costs no move.
        Assert.Equal(stays ? 1 : 0, level.GetMovesMade());
    }

    [Fact]
    public void SwitchingAnImmovablePieceIsReported()
    {
        var level = Play(new TestLevel(1, "r.g").Put(Element.GIFT_BOX, 1, 0));
        var events = "";
        level.m_Board.OnPieceCantMove += _ => events += "stuck, ";
        level.m_Board.OnPieceHitWall += (_, cell) => events += $"wall at {cell}";

        // The events depend on which piece is moved: dragging the box reports the box as stuck,
        // dragging a gem against it reports the wall and its cell.
        Assert.False(level.Switch(new(1, 0), new(2, 0)));
        Assert.False(level.Switch(new(0, 0), new(1, 0)));

        Assert.Equal("stuck, wall at (1, 0)", events);
    }

    [Fact]
    public void ASwitchCannotMatchAFallingGem()
    {
        var level = Draw("gr/yr/rb");
        // The same switch matches in the first test above; here the red at (1, 1) is half a row
        // above its cell and does not count.
        level.m_Board.GetPieceAt(1, 1, 2)!.SetPosition(1, 1.5, 0);

        Assert.False(level.Switch(new(0, 0), new(1, 0)));
    }

    [Fact]
    public void TwoSwitchesWithinOneTickBothBreakTheirMatches()
    {
        var level = Draw("gprbpy/rrbyyg");

        // Each switch completes three in the bottom row, reds on the left and yellows on the
        // right, and no tick runs between them.
        Assert.True(level.Switch(new(2, 1), new(2, 0)));
        Assert.True(level.Switch(new(5, 1), new(5, 0)));
        level.Run(40);

        // Without refill the gems above do not drop, so the cells of both matches stay empty and
        // can be checked.
        Assert.All(Enumerable.Range(0, 6), x => Assert.Null(level.m_Board.GetPieceAt(x, 0, 2)));
    }

    [Fact]
    public void SwitchingAGemOutOfAWaitingMatchCancelsTheMatch()
    {
        // The three reds wait for the right one to land; the player takes the middle one away to match the blues.
        var level = Play(new TestLevel(1, "gbg", "rrr", "gbg", "ybp"));
        var board = level.m_Board;
        // The pieces are kept rather than their cells, because the switch moves the middle red up
        // to (1, 3).
        List<Piece> reds = [.. Enumerable.Range(0, 3).Select(x => board.GetPieceAt(x, 2, 2)!)];
        reds[2].SetPosition(2, 2.5, 0);
        // The match is registered while the right red is still half a row too high, so it has to
        // wait. The switch then completes the blue column, and no red may stay blocked by the
        // match that was given up.
        board.PopulateCacheMatches(reds[0]);

        Assert.True(level.Switch(new(1, 3), new(1, 2)));
        level.Run(15);

        Assert.All(reds, red => Assert.False(red.IsMoving() || red.IsBlocked()));
    }

    [Theory]
    [InlineData("rr.r", true)]
    [InlineData("rg.r", false)]
    public void AGemCanOnlyMoveIntoAnEmptyCellToMakeAMatch(string drawing, bool stays)
    {
        var level = Draw(drawing);
        // A cell outside the board shows that no event came; otherwise it holds the cell that the
        // gem left.
        var from = new Vector2Int(-1, -1);
        level.m_Board.OnPiecesAirSwitch += (_, _, cell) => from = cell;

        Assert.Equal(stays, level.Switch(new(2, 0), new(3, 0)));

        Assert.Equal(stays ? new Vector2Int(3, 0) : new Vector2Int(-1, -1), from);
        Assert.NotNull(level.m_Board.GetPieceAt(stays ? 2 : 3, 0, 2));
        Assert.Null(level.m_Board.GetPieceAt(stays ? 3 : 2, 0, 2));
    }

    [Fact]
    public void AGemNeverTakesTheCellThatAGeneratedPieceFliesTo()
    {
        var level = Draw("rr.r");
        // The gem at (3, 0) would complete three reds, as the test above shows, so only the entry
        // for the reserved cell can refuse the move.
        level.m_Board.m_PendingToGeneratePositions[2, 0, 2] = 99;

        Assert.False(level.Switch(new(3, 0), new(2, 0)));
    }

    [Fact]
    public void AGemCannotReplaceAPieceThatTransmitsSwitches()
    {
        var level = Play(new TestLevel(1, "rr.r").Put(Element.GIFT_BOX, 2, 0));
        var box = (Block)level.m_Board.GetPieceAt(2, 0, 2)!;
        // The three reds would match here too, but the box must neither give way nor be replaced.
        box.m_TransmitsSwitch = true;

        Assert.False(level.Switch(new(3, 0), new(2, 0)));
        Assert.Same(box, level.m_Board.GetPieceAt(2, 0, 2));
    }

    [Theory]
    [InlineData("Hr", true)]
    [InlineData("rH", false)]
    [InlineData(".r", false)]
    [InlineData("Or", true)]
    [InlineData("OH", false)]
    public void ATapFiresABoosterThatHasSomethingToAimAt(string drawing, bool fires)
    {
        var level = Draw(drawing);

        Assert.Equal(fires, level.Click(new(0, 0)));
        // A booster that fires is blocked at once. An empty cell gives null, which compares as
        // false. A disco fires at "Or" but not at "OH", where it has no gem to aim at.
        Assert.Equal(fires, level.m_Board.GetPieceAt(0, 0, 2)?.IsBlocked() == true);
    }

    [Fact]
    public void NoInputIsAcceptedWhileAMirrorBallRuns()
    {
        var level = Draw("gr/yr/rb/OH");

        Assert.True(level.Click(new(0, 0)));

        // Both inputs would be valid otherwise: the rocket has gems to hit, and the switch would
        // complete three reds in column 1.
        Assert.False(level.Click(new(1, 0)));
        Assert.False(level.Switch(new(0, 1), new(1, 1)));
    }

    [Theory]
    [InlineData(4, 0, 5)]
    [InlineData(5, 1, 0)]
    public void EverySixthBoosterIsGolden(int counter, int boosterLevel, int counterAfter)
    {
        var level = Play(new TestLevel(1, "ggry", "rrbr") { GoldenBoosters = true });
        // The counter holds the boosters made since the last golden one. At 4 the new rocket is
        // plain and the counter becomes 5; at 5 the rocket is golden and the counter starts again
        // at 0.
        level.m_Board.m_BoostersCounter = counter;
        Booster? rocket = null;
        level.m_Board.OnBoosterCreated += (booster, _, _, _, _, _) => rocket = (Booster)booster;

        // The red moves down and completes four in the bottom row, which makes a vertical rocket.
        Assert.True(level.Switch(new(2, 0), new(2, 1)));

        Assert.Equal((Booster.BOOSTER_TYPE.ROCKET_V, boosterLevel), (rocket!.m_BoosterType, rocket.m_BoosterLevel));
        Assert.Equal(counterAfter, level.m_Board.m_BoostersCounter);
    }

    private static Simulator Draw(string drawing) => Play(new TestLevel(1, drawing.Split('/')) { Refills = false });

    /// <summary>Starts a level with a goal left to reach: without one, no move is allowed.</summary>
    private static Simulator Play(TestLevel level) => level.Goal(Element.COIN, 1).Start();
}
