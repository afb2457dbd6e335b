/*
 * Checks what becomes of boosters around a level: the coins and conversions when it ends, the
 * boosters a player brings along, and the cells that accept a power-up. Each test starts a small
 * drawn board and then mostly calls the board directly, ticking it only where the delay itself is
 * under test. Results come from the board's state and from events, so handlers are attached before
 * the call that raises them.
 */
using static Starveil.Rules.Tests.Simulation.Element;
using Generic = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules.Tests.Simulation;

public class EndOfLevelTests
{
    [Fact]
    public void RemainingBoostersPayCoinsUpToTheCap()
    {
        var board = new TestLevel(1, "HVBO") { Refills = false }.Start().m_Board;
        board.m_CurrentGameConstants.m_MaxGoldBoosters = 100;
        foreach (var pair in board.m_CurrentGameConstants.m_EndLevelBoosterValue!)
        {
            // The loop writes into the pairs that the board itself holds, so EndGameAction pays by
            // these values.
            pair.second = pair.first switch { Booster.BOOSTER_TYPE.ROCKET_H => 30, Booster.BOOSTER_TYPE.ROCKET_V => 100, _ => 60 };
        }
        ((Booster)board.GetPieceAt(0, 0, 2)!).SetBoosterLevel(1);

        board.EndGameAction();

        // The amounts add up to the cap of 100: 60 is paid first, 40 is only what that leaves, and
        // the other two boosters get nothing.
        Assert.Equal([60, 0, 40, 0], board.m_EndGameBoosters!.Select(booster => booster.GetRewardAmount()));
        Assert.Equal(100, board.GetEndOfLevelExtraGold());
    }

    /// <summary>
    /// Five moves are left but only three gems, so three are converted; with the bomb that was
    /// drawn there are four boosters to pay for.
    /// </summary>
    [Fact]
    public void LeftoverMovesTurnGemsIntoBoosters()
    {
        var board = new TestLevel(1, "yB", "rb") { Refills = false, Moves = 5 }.Start().m_Board;
        List<(Piece Old, Piece New)> converted = [];
        board.OnMovesToBoostersPerformed += pairs => converted.AddRange(pairs);

        board.EndGameAction();

        Assert.Equal("ROCKET_H BOMB ROCKET_V", string.Join(" ", converted.Select(pair => ((Booster)pair.New).GetBoosterType())));
        Assert.All(converted, pair => Assert.Same(pair.New, board.GetPieceAt(pair.Old.m_TilePosition.x, pair.Old.m_TilePosition.y, 2)));
        Assert.Equal(4, board.m_EndGameBoosters!.Count);
    }

    [Fact]
    public void BoostersOfThePlayerAppearOnceTheBoardHasSettled()
    {
        var game = TestLevel.Field(1).Goal(RED, 99).Start();
        var placed = new List<string>();
        game.m_Board.OnPiecesConversion += (pairs, source) => placed.Add($"{source} {pairs.Count} at tick {game.m_Board.m_CurrentTick}");

        game.AddPreBoostersToBoard([Generic.BOMB, Generic.DISCO], "PreBoosters", first: true);
        game.AddPreBoostersToBoard([Generic.DRONE], "PreBoosters", first: true);
        // The calls only queue the boosters. Both requests are carried out in tick 2, each with an
        // event of its own.
        Assert.Equal(0, game.m_Board.GetBoostersAmount(-1));
        game.Run(10);

        Assert.Equal(["PreBoosters 2 at tick 2", "PreBoosters 1 at tick 2"], placed);
        Assert.Equal(3, game.m_Board.GetBoostersAmount(-1));
    }

    [Fact]
    public void BoostersWaitUntilThereAreEnoughGems()
    {
        var board = new TestLevel(1, "y..", "...") { Refills = false }.Start().m_Board;

        board.AddBoostersToBoard([Generic.BOMB, Generic.BOMB], "MovesPreBoosters_3", whenStable: false);
        board.m_BlockEvents.CallBoardStableEvents();
        // One gem cannot give way to two bombs, and the request is not met in part: it stays
        // queued for the next stable event.
        Assert.Equal(0, board.GetBoostersAmount(-1));

        // A copy of the only gem fills a second cell, which is enough for both bombs.
        board.SetPieceOnBoard(2, 0, 2, board.GetPieceCopyWrapper(board.GetPieceAt(0, 1, 2)!, 2, 0, 2, 0, 2, trackAsCreated: false));
        board.m_BlockEvents.CallBoardStableEvents();
        Assert.Equal(2, board.GetBoostersAmount(-1));
    }

    /// <summary>
    /// The empty cell (1, 0) shows the difference between the types: its row holds a gem, so ROW
    /// may act, while column 1 is empty, so COLUMN may not. SHUFFLER accepts even a cell outside
    /// the board, and GOLDIFIER refuses the gem but takes the bomb at (2, 1).
    /// </summary>
    [Theory]
    [InlineData(PowerUp.POWERUP_TYPE.SINGLE, "TFF")]
    [InlineData(PowerUp.POWERUP_TYPE.ROW, "TTF")]
    [InlineData(PowerUp.POWERUP_TYPE.COLUMN, "TFF")]
    [InlineData(PowerUp.POWERUP_TYPE.GOLDIFIER, "FFF")]
    [InlineData(PowerUp.POWERUP_TYPE.SHUFFLER, "TTT")]
    public void APowerUpNeedsSomethingToActOn(PowerUp.POWERUP_TYPE type, string answers)
    {
        var board = new TestLevel(1, "#.B", "y.#") { Refills = false }.Start().m_Board;

        // A gem, an empty cell beside it, and a cell outside the board.
        var cells = (ReadOnlySpan<(int, int)>)[(0, 0), (1, 0), (5, 7)];
        var given = "";
        foreach (var (x, y) in cells) given += board.CanApplyPowerUpAt(x, y, type) ? "T" : "F";
        Assert.Equal(answers, given);
        Assert.True(board.CanApplyPowerUpAt(2, 1, PowerUp.POWERUP_TYPE.GOLDIFIER));
    }
}
