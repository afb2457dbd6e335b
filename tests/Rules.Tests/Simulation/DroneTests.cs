/*
 * Checks where drones fly and what they do there. Most tests only ask the board for its best
 * target, on a field with a few goal pieces and without playing a move. The others launch a drone
 * with a click or a switch and run the game until its effects are over. Rows of a TestLevel are
 * written from the top, while y counts from the bottom, so the first string is the highest row.
 */
using static Starveil.Rules.Tests.Simulation.Element;
using BoosterType = Starveil.Simulation.Booster.BOOSTER_TYPE;

namespace Starveil.Rules.Tests.Simulation;

public class DroneTests
{
    // Gift boxes: three side by side in row 7 and one on either side below them, four thicker ones in column 7.
    [Theory]
    [InlineData(BoosterType.DRONE, false, "one of the goal pieces")]
    [InlineData(BoosterType.ROCKET_H, false, "row 7")]
    [InlineData(BoosterType.ROCKET_V, false, "column 7")]
    [InlineData(BoosterType.BOMB, false, "3 7")]
    [InlineData(BoosterType.DRONE, true, "3 7")]
    public void ADroneFliesToWhereItHelpsTheGoalsMost(BoosterType load, bool golden, string where)
    {
        // A bomb on (3, 7) reaches columns 1 to 5 and rows 5 to 9, and so all five boxes placed
        // here. Around column 7 it would find four at most.
        var level = TestLevel.Field(1).Put(GIFT_BOX, 2, 7).Put(GIFT_BOX, 3, 7).Put(GIFT_BOX, 4, 7).Put(GIFT_BOX, 1, 5).Put(GIFT_BOX, 5, 5);
        // Column 7 has four boxes and no other column more than one, so it is the best for a
        // vertical rocket; row 7 with its three is the best for a horizontal one.
        for (var y = 0; y < 4; y++) level.Put(GIFT_BOX, 7, y, 2);
        var board = level.Goal(GIFT_BOX, 9).Start().m_Board;

        var cell = board.GetBestDroneTargetByType(load, isFusion: load != BoosterType.DRONE, effectId: 1, golden)!.GetTilePosition();

        // The found cell is put in the words of the expectation, so that only what matters is
        // compared: for "row 7" the column is free. A target that is no goal piece gives an empty
        // text and fails.
        Assert.Equal(where, where switch
        {
            "row 7" => $"row {cell.y}",
            "column 7" => $"column {cell.x}",
            "one of the goal pieces" => board.GetPieceAt(cell.x, cell.y, 2)!.IsGoal() ? where : "",
            _ => $"{cell.x} {cell.y}",
        });
    }

    [Fact]
    public void DronesDoNotTargetPiecesThatOtherDronesWillBreak()
    {
        var board = TestLevel.Field(1).Put(GIFT_BOX, 2, 2).Put(GIFT_BOX, 6, 6, 2).Goal(GIFT_BOX, 2).Start().m_Board;

        var targets = new List<Piece>();
        for (var drone = 0; drone < 4; drone++)
        {
            targets.Add(board.GetBestDroneTarget()!);
            // Each drone signs up at its target before the next one searches; without this the
            // search would not know of it.
            targets[^1].AddDroneToQuery(1);
        }

        // The boxes take one and two hits, three in all. The fourth drone must therefore choose a
        // piece that is no goal, which the filter drops.
        Assert.Equal([1, 2], targets.Where(target => target.IsGoal()).GroupBy(target => target).Select(group => group.Count()).Order());
    }

    [Fact]
    public void ADroneTargetsTheCellBelowAnEgg()
    {
        var board = TestLevel.Field(1).Put(EGG, 3, 6).Goal(EGG, 1).Start().m_Board;

        // An egg leaves at the bottom of its column, so the drone has to clear the way below it.
        Assert.Equal(new Vector2Int(3, 5), board.GetBestDroneTarget()!.GetTilePosition());
    }

    [Theory]
    [InlineData(CURTAIN, "GoalId", "12")]
    [InlineData(MAGIC_VAULT, "CompanionID", "19")]
    [InlineData(WEDDING_RING, "CompanionID", "32")]
    public void ADroneLeavesGoalPiecesAloneThatBoostersCannotHit(Element piece, string property, string value)
    {
        // The gift box is the only other goal piece, so the drone must fly to (6, 2) if it passes
        // over the first one.
        var level = TestLevel.Field(1).Put(piece, 3, 6, 1, (property, value), ("GoalAmount", "9")).Put(GIFT_BOX, 6, 2, 2);
        var board = level.Goal(piece, 1).Goal(GIFT_BOX, 1).Start().m_Board;

        Assert.Equal(new Vector2Int(6, 2), board.GetBestDroneTarget()!.GetTilePosition());
    }

    [Fact]
    public void AGoldenDroneDoesNotTargetAnEmptyBirdHouse()
    {
        var board = TestLevel.Field(1).Put(BIRD_HOUSE, 4, 4).Put(SONGBIRD, 3, 4).Put(SONGBIRD, 5, 4).Goal(SONGBIRD, 2).Start().m_Board;
        // The goal has now counted both birds that it needs, so the house has none left to give,
        // but the two birds on the board are still worth a hit.
        board.m_Goals[0].m_SeenGoals = 2;

        Assert.Equal((int)SONGBIRD, board.GetBestDroneTargetByType(BoosterType.DRONE, isFusion: false, effectId: 1, golden: true)!.m_ExternalID);
    }

    /// <summary>
    /// The plain rocket takes the highest single line, the 3 at index 1. For the golden one that
    /// line with its neighbours is worth only -1 + 3 - 1 = 1, while index 4 in the middle of the
    /// last three gives 6.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 4)]
    public void AGoldenRocketTargetsTheBestThreeNeighbouringLines(bool golden, int line) =>
        Assert.Equal(line, Board.GetHighestLine([-1, 3, -1, 2, 2, 2], golden));

    [Fact]
    public void ADroneThatFindsNothingToDoGivesUp()
    {
        // The egg is no goal here, and apart from the drone it is alone on the board.
        var game = new TestLevel(1, "D.", "..") { Refills = false }.Put(EGG, 1, 1).Goal(RED, 9).Start();
        game.Tick();

        Assert.True(game.Click(new Vector2Int(0, 1)));
        game.Run(400);

        Assert.Empty(game.m_Board.m_EffectEvents);
    }

    /// <summary>A bird house that hands out birds can't be hit meanwhile.</summary>
    [Fact]
    public void ADroneChoosesAnotherTargetIfItsOwnIsBlocked()
    {
        var game = new TestLevel(1, "D.......", "........", "........") { Refills = false }
            .Put(GIFT_BOX, 3, 1).Put(GIFT_BOX, 7, 1).Goal(GIFT_BOX, 2).Start();
        game.Tick();
        Piece? target = null;
        // Only the first choice is kept, as the event comes again when the drone changes its mind.
        game.m_Board.OnDroneTargetChanged += (piece, _, _) => target ??= piece;
        Assert.True(game.Click(new Vector2Int(0, 2)));
        while (game.m_Board.m_EffectEvents is not [.., { m_EffectState: EffectBase.EFFECT_STATE.BREAKING }]) game.Tick();

        // The target is blocked just while the drone is about to strike, and released afterwards,
        // so that only the drone's new choice can have saved it.
        target!.m_IsBlocked = true;
        game.Run(10);
        target.m_IsBlocked = false;
        game.Run(200);

        var left = Assert.Single(game.m_Board.m_Board.OfType<Block>(), piece => piece.m_ExternalID == (int)GIFT_BOX);
        // The box that was spared must also have lost its waiting drone, or later drones would
        // count on a hit that never comes.
        Assert.Equal((target, 0), (left, left.m_PendingDrones));
    }

    [Fact]
    public void AFusedDroneFiresItsBoosterAtTheTarget()
    {
        // Nothing falls without refills, so the gaps in the top row show which columns were hit.
        // The bomb lands on column 6 and reaches 4 to 7. The red goal can't be met and keeps the
        // level going after the box.
        var level = new TestLevel(1, "yybbyybb", "bbyybbyy", "yybbyybb", "DBggppgg") { Refills = false };
        var game = level.Put(GIFT_BOX, 6, 2).Goal(GIFT_BOX, 1).Goal(RED, 9).Start();
        game.Tick();

        Assert.True(game.Switch(new Vector2Int(0, 0), new Vector2Int(1, 0)));
        game.Run(300);

        // A bomb reaches two cells to every side.
        var left = Enumerable.Range(0, 8).Where(x => game.GetTopPieceAt(x, 3) != null);
        Assert.Equal([0, 1, 2, 3], left);
        Assert.True(game.m_Board.GetGoals()[0].IsCompleted());
    }
}
