/*
 * Checks which gems match, which booster a match makes, and how a match waits for gems that have
 * not landed. The first tests ask TryMatchAt about a drawing; the later ones register matches with
 * PopulateCacheMatches, or let the board find them, and collect what breaks through Broken. A gem
 * still falling is imitated by setting its position half a cell too high. Drawings list rows from
 * the top, separated by slashes.
 */
namespace Starveil.Rules.Tests.Simulation;

public class BoardMatchesTests
{
    // The match through the red gem in the column and row given, counted from the lower left.
    [Theory]
    [InlineData("rr.", 0, 0, 0, Booster.BOOSTER_TYPE.UNDEFINED)]
    [InlineData("rrr", 1, 0, 3, Booster.BOOSTER_TYPE.UNDEFINED)]
    [InlineData("rr#r", 1, 0, 0, Booster.BOOSTER_TYPE.UNDEFINED)]
    [InlineData("rrrr", 0, 0, 4, Booster.BOOSTER_TYPE.ROCKET_V)]
    [InlineData("r/r/r/r", 0, 2, 4, Booster.BOOSTER_TYPE.ROCKET_H)]
    [InlineData("rr/rr", 1, 1, 4, Booster.BOOSTER_TYPE.DRONE)]
    [InlineData("r./rr/rr", 0, 0, 5, Booster.BOOSTER_TYPE.DRONE)]
    [InlineData("r../r../rrr", 0, 0, 5, Booster.BOOSTER_TYPE.BOMB)]
    [InlineData("r.../r.../rrrr", 0, 0, 6, Booster.BOOSTER_TYPE.BOMB)]
    [InlineData("rrrrr", 4, 0, 5, Booster.BOOSTER_TYPE.DISCO)]
    [InlineData(".r./.r./rrr/.r./.r.", 1, 2, 7, Booster.BOOSTER_TYPE.DISCO)]
    [InlineData(".r../.r../rrrr/.r../.r..", 1, 2, 5, Booster.BOOSTER_TYPE.DISCO)]
    public void AMatchMakesTheStrongestBooster(string drawing, int x, int y, int pieces, Booster.BOOSTER_TYPE type)
    {
        var board = Draw(drawing).Start().m_Board;

        var match = board.TryMatchAt(x, y, 2, false, Booster.BOOSTER_TYPE_GENERIC.DISCO);

        // Distinct keeps a gem shared by two lines from counting twice: a column of five crossed
        // by a row of three has 7 pieces. In the corner drawing with a row of four and a column of
        // three, 6 pieces make a BOMB, though the row alone would make a ROCKET_V. Where nothing
        // matches, the result has no pieces and type UNDEFINED.
        Assert.Equal((pieces, type), (match.Pieces.Distinct().Count(), match.Type));
    }

    [Theory]
    [InlineData(Element.FROST, 0)]
    [InlineData(Element.VELVET, 3)]
    public void GemsUnderACoverDoNotMatch(Element cover, int pieces)
    {
        // Only one kind of cover blocks here: FROST takes the third gem out and two are too few,
        // while under VELVET all three still match.
        var board = Draw("rrr").Put(cover, 2, 0).Start().m_Board;

        Assert.Equal(pieces, board.TryMatchAt(0, 0, 2, false, Booster.BOOSTER_TYPE_GENERIC.DISCO).Pieces.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void GemsMatchAsSoonAsTheirCoverIsGone(bool breaks)
    {
        var board = Draw("rrr").Put(Element.FROST, 2, 0).Start().m_Board;
        // Frost can go by being broken or by plain removal, and both must free the gem for
        // matching. Broken starts to listen afterwards, so it does not note events raised here.
        if (breaks) board.BreakPieces([board.GetPieceAt(2, 0, 3)!]);
        else board.RemovePieces([(2, 0, 3)]);

        Assert.Equal([(0, 0), (1, 0), (2, 0)], Broken(board, ticks: 1));
    }

    [Fact]
    public void APlainMatchTakesNoGemsFromAWaitingBoosterMatch()
    {
        // The row of four waits for its last gem; the column of three shares the corner with it.
        var board = Draw("r.../r.../rrrr").Start().m_Board;
        board.GetPieceAt(3, 0, 2)!.SetPosition(3, 0.5, 0);
        // The row is registered before the column, so it is already waiting when the complete
        // column of three arrives.
        board.PopulateCacheMatches(board.GetPieceAt(1, 0, 2)!);
        board.PopulateCacheMatches(board.GetPieceAt(0, 2, 2)!);

        // Nothing breaks yet, although the column has landed: its corner gem is held by the row.
        // Later the exact list shows that the row went and the column's other two gems stayed.
        Assert.Equal([], Broken(board, ticks: 1));
        Assert.Equal([(0, 0), (1, 0), (2, 0), (3, 0)], Broken(board, ticks: 10));
    }

    [Fact]
    public void AMatchThatLosesAGemToAnotherMatchStillBreaks()
    {
        // The row of four waits for its last gem. The column of four has come later, and shares the corner with it.
        var board = Draw("rrrr/rybg/rbgy/rgyb").Start().m_Board;
        board.GetPieceAt(3, 3, 2)!.SetPosition(3, 3.5, 0);
        board.PopulateCacheMatches(board.GetPieceAt(1, 3, 2)!);
        board.PopulateCacheMatches(board.GetPieceAt(0, 0, 2)!);

        // The cell (0, 0) belongs to the column only, so its break shows that the three gems left
        // without the corner still count as a match.
        Assert.Contains((0, 0), Broken(board, ticks: 120));
    }

    [Fact]
    public void AWaitingMatchMakesItsBoosterWhereTheLastGemLanded()
    {
        var board = Draw("rrrr").Start().m_Board;
        var late = board.GetPieceAt(2, 0, 2)!;
        late.SetPosition(2, 0.5, 0);
        // This is the latest move among the four gems, which marks the gem that landed last.
        late.m_LastMoveTickTime = 5;
        Piece? booster = null;
        board.OnBoosterCreated += (created, _, _, _, _, byPlayer) => booster = byPlayer ? null : created;
        // Registered from column 0 on purpose: the booster must appear in column 2, so the place
        // comes from the last gem and not from where the search began.
        board.PopulateCacheMatches(board.GetPieceAt(0, 0, 2)!);

        board.Tick();
        Assert.Null(booster);
        board.Run(10);

        Assert.Equal(new Vector2Int(2, 0), booster?.GetTilePosition());
    }

    private static TestLevel Draw(string drawing) => new(1, drawing.Split('/')) { Refills = true };

    /// <summary>
    /// Listens only while it runs the ticks, so two calls in a row give separate lists. Cells are
    /// sorted by column, then row, which makes results independent of the event order; a null list
    /// of pieces counts as empty.
    /// </summary>
    private static List<(int, int)> Broken(Board board, int ticks)
    {
        List<(int, int)> cells = [];
        void Note(List<Piece>? pieces, int animTicks, Board.BREAK_TRIGGER trigger) =>
            cells.AddRange(pieces?.Select(piece => (piece.GetTilePosition().x, piece.GetTilePosition().y)) ?? []);

        board.OnPiecesBrokenNew += Note;
        board.Run(ticks);
        board.OnPiecesBrokenNew -= Note;
        cells.Sort();
        return cells;
    }
}
