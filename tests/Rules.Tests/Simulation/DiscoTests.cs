/*
 * Plays the mirror ball, alone and switched with another booster, on boards of a single row
 * without refills. Start builds the row and runs one tick, the test makes its move, and Run lets
 * the effects play out before Gems or the board's events are compared. One test skips the game and
 * hands the board a single effect tick, to catch a gem in the middle of its fall.
 */
using static Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Rules.Tests.Simulation;

public class DiscoTests
{
    [Theory]
    [InlineData(false, "bbggyyy")]
    [InlineData(true, "bbgg")]
    public void AMirrorBallClearsOneColourOrTwoIfGolden(bool golden, string left)
    {
        // The row has four red gems, three yellow, two blue and two green. Red goes with the
        // switch; the golden ball then takes yellow, which leaves "bbgg".
        var game = Start("Oryrybgrybgr");
        ((Booster)game.GetTopPieceAt(0, 0)!).SetBoosterLevel(golden ? 1 : 0);

        // It is switched with a ruby; the golden one goes on with the colour that most gems have.
        Assert.True(game.Switch(new(0, 0), new(1, 0)));
        game.Tick();
        Assert.False(game.Switch(new(5, 0), new(6, 0)));
        Run(game);

        Assert.Equal(left, Gems(game));
    }

    [Fact]
    public void AMirrorBallClearsGemsThatAreStillFalling()
    {
        var game = Start("O.yyy.");
        // The late gem belongs to cell (5, 0) but starts at height 30, so it is still on its way
        // when the ball is fired.
        var late = game.m_Board.GetPieceCopyWrapper(game.m_Board.GetPieceAt(2, 0, 2)!, 5, 30, 5, 0, 2, trackAsCreated: false);
        game.m_Board.SetPieceOnBoard(5, 0, 2, late);

        Assert.True(game.Click(new(0, 0)));
        Run(game);

        Assert.Equal("", Gems(game));
    }

    [Fact]
    public void AMirrorBallTurnsGemsIntoTheOtherBoosterAndFiresThem()
    {
        var game = Start("ODybgyrybgyr");
        var converted = 0;
        EffectBase? ended = null;
        // Only a yellow gem that became a drone counts. The row holds four of them, more than of
        // any other colour.
        game.m_Board.OnPieceConvertedByDisco += (booster, old, _) =>
            converted += old.m_Color == Piece.COLOR.YELLOW && booster is Booster { m_BoosterType: Booster.BOOSTER_TYPE.DRONE } ? 1 : 0;
        game.m_Board.OnDiscoDestroyed += effect => ended = effect;

        Assert.True(game.Switch(new(0, 0), new(1, 0)));
        Run(game);

        Assert.Equal(4, converted);
        Assert.IsType<EffectDisco>(ended);
        Assert.Equal(0, game.m_Board.GetBoostersAmount(-1));
    }

    // The gem is caught above row 2, where a generated piece may be on its way.
    [Theory]
    [InlineData(-1, 2)]
    [InlineData(99, 1)]
    public void AFallingGemTurnsIntoABoosterInTheNextFreeCellBelow(long pending, int row)
    {
        var board = new TestLevel(1, ".", ".", ".", "y") { Refills = false }.Start().m_Board;
        var gem = board.GetPieceAt(0, 0, 2)!;
        // The gem belongs to row 0 but hangs at 2.6, so row 2 is the first cell below it. With -1
        // there it lands in row 2; with 99 the cell is taken and it goes to row 1.
        gem.SetPosition(0, 2.6, 0);
        board.m_PendingToGeneratePositions[0, 2, 2] = pending;
        var disco = board.GetBoosterCopy(Booster.BOOSTER_TYPE.DISCO, 0, 0, 2, false, false);
        var bomb = board.GetBoosterCopy(Booster.BOOSTER_TYPE.BOMB, 0, 0, 2, false, false);
        Piece? booster = null;
        board.OnPieceConvertedByDisco += (created, _, _) => booster = created;

        board.HandleEffectTick(new EffectDisco(
            0, 0, 0, 1, disco, bomb, 1, EffectBase.EFFECT_TYPE.SELECTED_CONVERT, Piece.COLOR.YELLOW, isDouble: false));

        Assert.Equal(new Vector2Int(0, row), booster!.GetTilePosition());
        // The cell holds the gem itself, moved up from row 0, while the booster already reports
        // the same tile.
        Assert.Same(gem, board.GetPieceAt(0, row, 2));
    }

    private static Simulator Start(string row)
    {
        // None of the rows contains a coin, so the goal stays open and the level can't be won
        // during a test.
        var game = new TestLevel(1, row) { Refills = false }.Goal(COIN, 9).Start();
        game.Tick();
        return game;
    }

    private static void Run(Simulator game)
    {
        // An effect that is still listed after this time fails the test, even if the gems are
        // right.
        game.Run(600);
        Assert.Empty(game.m_Board.m_EffectEvents);
    }

    /// <summary>The gems by colour: the board may have shuffled them since.</summary>
    private static string Gems(Simulator game) =>
        string.Concat(game.m_Board.m_Board.OfType<Block>().Select(gem => "ybgpr"[gem.m_ExternalID - (int)YELLOW]).Order());
}
