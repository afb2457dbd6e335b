/*
 * Tests how a level turns its stored lists into a grid and what it then tells about its board,
 * goals and variants. Initialize has to run before the grid is read; Draw does this for levels
 * drawn as text, and the other tests call it themselves. The size queries also need a
 * PieceMappingContainer, which says what the number in a cell means, so most of them share
 * Mapping. The last test does the same for LevelContainer, which picks a level for a test group.
 */
namespace Starveil.Rules.Tests;

public class LevelTests
{
    private const int Floor = 1, Hole = 2, Unknown = 99;

    /// <summary>
    /// Cell number 1 stands for piece 1, the floor, and 2 for piece 0, a hole. Unknown is left out
    /// on purpose, so that a lookup of 99 finds nothing.
    /// </summary>
    private static readonly PieceMappingContainer Mapping = Initialized(new PieceMappingContainer
    {
        sPM = [new(Floor, new() { edId = 1 }), new(Hole, new() { edId = 0 }), new(30, new() { edId = 31 })],
    });

    [Fact]
    public void ANewLevelIsOneEmptyCell()
    {
        var level = new Level();

        level.Initialize();

        Assert.Equal(new int[1, 1, 1], level.BIDs);
        Assert.Equal(Level.DIFFICULTY.NORMAL, level.d);
        Assert.Equal((100, 100), (level.SvsBRate, level.BvsGRate));
    }

    [Fact]
    public void DuplicateCellsUseTheLastEntryAndDuplicateGoalLimitsTheFirst()
    {
        // The two lists treat duplicates in opposite ways: cell (0, 0, 0) ends as 6, the later
        // value, but the limit for goal 31 stays 3, the earlier one.
        var level = new Level { sBIDs = [new(0, 0, 0, 5), new(0, 0, 0, 6)], sMGIS = [new(31, 3), new(31, 4)] };

        level.Initialize();

        Assert.Equal(6, level.BIDs[0, 0, 0]);
        Assert.Equal(3, level.MGIS[31]);
    }

    [Fact]
    public void ACellOutsideTheGridIsReportedWithItsLevel()
    {
        // With a width of 2 the valid columns are 0 and 1, so x = 2 is the first one outside.
        var level = new Level { LvlIdx = 12, w = 2, h = 2, sBIDs = [new(2, 0, 0, 5)] };

        var error = Assert.Throws<ContentException>(level.Initialize);

        Assert.Equal("Level 12, sBIDs: cell (2, 0, 0) is outside the grid of 2 x 2 x 1.", error.Message);
    }

    [Fact]
    public void TheBoardSizeIsThatOfThePlayableFloor()
    {
        // The bottom row is y = 0. Floor lies in columns 2 to 7 and rows 1 to 3, which gives 7 - 2
        // + 1 = 6 by 3 - 1 + 1 = 3. Column 6 has no floor but still counts towards the width, and
        // its highest floor cell is reported as -1.
        var level = Draw(
            "....##..",
            "..#.#...",
            "..####.#",
            "........");

        Assert.Equal((6, 3), (level.GetBoardWidth(Mapping), level.GetBoardHeight(Mapping)));
        Assert.Equal((2, 1), (level.GetMinX(Mapping), level.GetMinY(Mapping)));
        Assert.Equal([-1, 2, 3, -1], new[] { 0, 2, 4, 6 }.Select(column => level.GetMaxY(column, Mapping)));
    }

    [Fact]
    public void ALevelWithoutPlayableFloorHasAnInvalidSize()
    {
        var level = Draw("..");

        // Without floor the smallest column stays at int.MaxValue, and the width equals -1 -
        // 2147483647 + 1. Callers can recognise such a level by its negative width.
        Assert.Equal((-2147483647, 2147483647), (level.GetBoardWidth(Mapping), level.GetMinX(Mapping)));
    }

    [Fact]
    public void TheLevelsOwnMappingOverridesPiecesButNotTheFloor()
    {
        var level = Draw("#");
        level.PM[Floor] = new() { edId = 40 };

        // Ids 0 to 11 are listed for any of these boards, and 40 comes from the level's own
        // mapping. The width stays 1 because floor is still looked up in the mapping passed in,
        // where this cell is piece 1.
        Assert.Equal([.. Enumerable.Range(0, 12), 40], level.GetBoardIDs(Mapping));
        Assert.Equal(1, level.GetBoardWidth(Mapping));
    }

    [Fact]
    public void UnmappedCellIdsAreIgnored()
    {
        var level = new Level { sBIDs = [new(0, 0, 0, Unknown)] };
        level.Initialize();

        Assert.Equal(Enumerable.Range(0, 12), level.GetBoardIDs(Mapping));
    }

    [Fact]
    public void EachGoalIdIsListedOnceAndEmptySlotsAreSkipped()
    {
        var level = new Level { g = [new() { ID = 5 }, new(), new() { ID = 5 }, new() { ID = 7 }] };

        Assert.Equal([5, 7], level.GetGoalIDs());
    }

    [Fact]
    public void ATestGroupPlaysItsFirstVariantOrTheDefault()
    {
        // Group A has two variants and plays the first, B has an entry without a level, and C has
        // no entry; the last two fall back to the default. The unplayed variant is still among the
        // levels contained, but the null is not.
        Level standard = new() { m = 1 }, forA = new() { m = 2 }, other = new() { m = 3 };
        var container = new LevelContainer
        {
            d = standard,
            abl = [new(Global.ABTestingIDs.A, forA), new(Global.ABTestingIDs.A, other), new(Global.ABTestingIDs.B, null)],
        };

        container.Initialize();

        Assert.Same(forA, container.GetLevel(Global.ABTestingIDs.A));
        Assert.Same(standard, container.GetLevel(Global.ABTestingIDs.B));
        Assert.Same(standard, container.GetLevel(Global.ABTestingIDs.C));
        Assert.Equal([standard, forA, other], container.GetAllLevelsContained());
    }

    /// <summary>A level of one layer, its rows from top to bottom: '#' is playable floor, '.' a hole.</summary>
    private static Level Draw(params string[] rows)
    {
        var level = new Level { w = rows[0].Length, h = rows.Length };
        for (var y = 0; y < level.h; y++)
        {
            // Rows are written from the top while y grows upwards, so y = 0 takes the last string.
            // All strings need the length of the first, which sets the width.
            var row = rows[level.h - 1 - y];
            level.sBIDs.AddRange(row.Select((cell, x) => new Level.Element3D<int>(x, y, 0, cell == '#' ? Floor : Hole)));
        }
        level.Initialize();
        return level;
    }

    private static PieceMappingContainer Initialized(PieceMappingContainer container)
    {
        container.Initialize();
        return container;
    }
}
