/*
 * Checks which cells boosters and power-ups hit. Surround places one booster in the middle of a 7
 * by 7 board full of gift boxes; the test sets it off, runs LongestShow ticks, and Hits turns the
 * value each box has lost into a drawing with the top row first. The golden bomb and the mirror
 * ball use levels of their own, where blast events or remaining gems are compared instead.
 */
namespace Starveil.Rules.Tests.Simulation;

public class BoostersTests
{
    /// <summary>
    /// A box must outlast the hits, since a cell without one reads as 0, and the value must not
    /// exceed 9, or a count could need two digits and shift the drawing.
    /// </summary>
    private const int FullValue = 9;
    /// <summary>
    /// Results are read after this many ticks, so an effect that lasts longer would be judged
    /// before its end.
    /// </summary>
    private const int LongestShow = 200;

    // How often each gift box around a booster is hit.
    [Theory]
    [InlineData('H', 0, "0000000/0000000/0000000/1110111/0000000/0000000/0000000")]
    [InlineData('H', 1, "0000000/0000000/1111111/1110111/1111111/0000000/0000000")]
    [InlineData('V', 0, "0001000/0001000/0001000/0000000/0001000/0001000/0001000")]
    [InlineData('B', 0, "0000000/0111110/0111110/0110110/0111110/0111110/0000000")]
    [InlineData('B', 1, "0000000/0222220/0222220/0220220/0222220/0222220/0000000")]
    public void ABoosterHitsTheCellsInItsRange(char booster, int level, string hits)
    {
        var game = Surround(booster, level);

        Assert.True(game.Click(new(3, 3)));
        game.Run(LongestShow);

        // Level 1 widens the rocket from one row to three, while the bomb keeps its range and hits
        // each box twice. The middle is 0 because the booster stood there.
        Assert.Equal(hits, Hits(game.m_Board));
        Assert.Null(game.m_Board.GetPieceAt(3, 3, 2));
    }

    // The first blast leaves nothing for the second bomb to stand on.
    [Fact]
    public void TheSecondBlastOfAGoldenBombStrikesWhereTheFirstOneDid()
    {
        var game = TestLevel.Field(seed: 1).Put(Element.BOMB, 4, 4).Goal(Element.RED, 999).Start();
        ((Booster)game.m_Board.GetPieceAt(4, 4, 2)!).SetBoosterLevel(1);
        var cells = new List<Vector2Int>();
        game.m_Board.OnBombTriggered += (blast, _, _, _) => cells.Add(blast.GetStartTile());

        Assert.True(game.Click(new(4, 4)));
        game.Run(LongestShow);

        // Both blasts must report (4, 4), although the bomb's own cell has been cleared by the
        // time of the second.
        Assert.Equal([new(4, 4), new(4, 4)], cells);
    }

    // A drone hits its neighbours as it takes off and one target; golden ones are two, and each also hits around its target (less at the edge).
    [Theory]
    [InlineData(0, 5)]
    [InlineData(1, 8 + 2 * 5)]
    public void ADroneHitsWhereItStartsAndWhereItLands(int level, int hits)
    {
        var game = Surround('D', level);

        Assert.True(game.Click(new(3, 3)));
        game.Run(LongestShow);

        // An ordinary drone makes 4 + 1 = 5 hits exactly. Two golden ones make 8 at the start and
        // 5 around each target, 18 in all, or as few as 14 when targets lie at the edge. IsDigit
        // leaves out the slashes between rows.
        Assert.InRange(Hits(game.m_Board).Where(char.IsDigit).Sum(digit => digit - '0'), hits - 4 * level, hits);
    }

    [Theory]
    [InlineData(PowerUp.POWERUP_TYPE.SINGLE, "0000000/0010000/0000000/0000000/0000000/0000000/0000000")]
    [InlineData(PowerUp.POWERUP_TYPE.ROW, "0000000/1111111/0000000/0000000/0000000/0000000/0000000")]
    [InlineData(PowerUp.POWERUP_TYPE.COLUMN, "0010000/0010000/0010000/0010000/0010000/0010000/0010000")]
    public void APowerUpHitsTheCellsInItsRangeAndUsesNoMove(PowerUp.POWERUP_TYPE type, string hits)
    {
        var game = Surround('H', 0);

        // Row 5 counts from the bottom, so it is the second row of the expected drawing.
        game.ApplyPowerUpAt(2, 5, type, Board.POWER_UP_USED_ID);
        game.Run(LongestShow);

        Assert.Equal((hits, 0), (Hits(game.m_Board), game.GetMovesMade()));
    }

    // Blue is the most common colour, red the next one.
    [Theory]
    [InlineData(0, false, "grrr")]
    [InlineData(1, false, "g")]
    [InlineData(0, true, "bbbbg")]
    public void AMirrorBallClearsTheSwitchedColourOrTheMostCommonColour(int level, bool isSwitched, string left)
    {
        // Blue occurs 4 times, red 3 times and green once. A click clears blue, a golden ball
        // clears red as well, and a switch with the red neighbour clears red instead. The holes
        // keep the rest from forming lines.
        var game = new TestLevel(1, "Orbrb", "#b#g#", "#r#b#") { Refills = false }.Goal(Element.COIN, 1).Start();
        ((Booster)game.m_Board.GetPieceAt(0, 2, 2)!).SetBoosterLevel(level);

        Assert.True(isSwitched ? game.Switch(new(0, 2), new(1, 2)) : game.Click(new(0, 2)));
        game.Run(LongestShow);

        // The letter is found by the distance from YELLOW, so the five gem ids must be consecutive
        // and in the order of "ybgpr"; another kind of piece left on layer 2 would index outside
        // the string or give a wrong letter.
        var gems = from Piece? piece in game.m_Board.m_Board where piece is { m_Layer: 2 } select "ybgpr"[piece.m_ExternalID - (byte)Element.YELLOW];
        Assert.Equal(left, string.Concat(gems.Order()));
    }

    private static Simulator Surround(char booster, int level)
    {
        var drawing = new TestLevel(1, ".......", ".......", ".......", $"...{booster}...", ".......", ".......", ".......") { Refills = false };
        for (var cell = 0; cell < 49; cell++)
        {
            // Cell 24 is column 24 % 7 = 3 and row 24 / 7 = 3, the middle, where the booster
            // stands.
            if (cell != 24) drawing.Put(Element.GIFT_BOX, cell % 7, cell / 7, FullValue);
        }
        var game = drawing.Goal(Element.GIFT_BOX, 1).Start();
        ((Booster)game.m_Board.GetPieceAt(3, 3, 2)!).SetBoosterLevel(level);
        return game;
    }

    /// <summary>
    /// Row 0 of the text reads y = 6, which turns the board the same way up as the drawings. A box
    /// with 7 of its 9 left shows as 2.
    /// </summary>
    private static string Hits(Board board) => string.Join("/", Enumerable.Range(0, 7).Select(row => string.Concat(
        Enumerable.Range(0, 7).Select(x => board.GetPieceAt(x, 6 - row, 2) is Block box ? FullValue - box.GetBreakValue(0, 0) : 0))));
}
