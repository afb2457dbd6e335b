/*
 * Tests that LevelCheck.Run finds mistakes in a level's content and describes them so that a
 * designer can find them. Each theory takes the level of GoodLevel, spoils it in one way and hands
 * it to Check, which installs it in rules of its own and returns the problems found.
 * AGoodLevelHasNoProblems is the control: as the unspoilt level gives an empty list, what the
 * theories find must come from their change. Messages are matched by a part of their text, so
 * further problems in the same level do no harm.
 */
using Starveil.Rules.Tests.Simulation;
using static Starveil.Rules.Tests.Simulation.Element;
using PieceMapping = Starveil.Rules.PieceMappingContainer.PieceMapping;

namespace Starveil.Rules.Tests;

public class LevelCheckTests
{
    private const int Special = 9001;

    // What a designer puts into the middle of a good level, with its properties, and what they are told.
    public static TheoryData<Element, string, string> Slips => new()
    {
        { CROWN, "", "Level 7, sBIDs: Crown (35) at (3, 3): the property \"Colours\" must be one digit for each colour" },
        { CROWN, "Colours 235", "starts RED, which \"Colours\" must name before its last digit" },
        { TEA_POT, "BombData 1,x,0,10", "\"BombData\" must be the cells to the right, left, up and down" },
        { MAGIC_VAULT, "CompanionID lion", "\"CompanionID\" must be a whole number, but is \"lion\"" },
        { CURTAIN, "GoalId 14; GoalAmount 5", "wants pieces 14: the level must list them in PreIDs" },
        { CURTAIN, "GoalId 2; GoalAmount 5; Size 2x2", "Size \"2x2\"" },
        { CROWN, "Colours 42354; Size 9,2", "covers 9 x 2 cells to the right and down, and leaves the grid" },
        { BOUQUET, "", "PreIDs: lacks Petal (13)" },
        { HEDGE, "", "makes Leaf (34) on layer 3, which the level doesn't have" },
    };

    [Theory]
    [MemberData(nameof(Slips))]
    public void AMisconfiguredBlockerIsReported(Element id, string properties, string message)
    {
        var level = GoodLevel();
        // A hedge is put on layer 2 so that the level needs no more than layers 0 to 2; its
        // expected message is that layer 3, where it makes leaves, is absent.
        var layer = id == HEDGE ? 2 : Elements.LayerOf(id);
        level.l = Math.Max(level.l, layer + 1);
        // "GoalId 14; GoalAmount 5" becomes the pairs (GoalId, 14) and (GoalAmount, 5), and an
        // empty text gives no pairs. A value therefore can't contain a space.
        level.sPM.Add(new(Special, new PieceMapping
        {
            edId = (int)id,
            bVal = 1,
            extrPropList = [.. properties.Split("; ", StringSplitOptions.RemoveEmptyEntries).Select(text => text.Split(' '))
                .Select(property => new Level.Pair<string, string>(property[0], property[1]))],
        }));
        level.sBIDs.Add(new(3, 3, layer, Special));

        Assert.Contains(Check(level), problem => problem.Contains(message));
    }

    /// <summary>
    /// Each key is part of the expected message, and each action makes the level wrong. The three
    /// added gems of id 6 replace what lies in those cells, since the last entry for a cell counts.
    /// </summary>
    public static TheoryData<string, Action<Level>> Spoilt => new()
    {
        { "sBIDs: there is no move to begin with", level => level.sBIDs.RemoveAll(cell => cell.z == 2 && cell.x > 0) },
        { "matches before the first move", level => level.sBIDs.AddRange([new(0, 0, 2, 6), new(1, 0, 2, 6), new(2, 0, 2, 6)]) },
        { "cell (2, 2, 0): the floor must fill layer 0", level => level.sBIDs.Add(new(2, 2, 0, 0)) },
        { "StdDrops: no gem can drop in", level => level.StdDrops = [] },
        { "BlkDrops: SvsBRate asks for blockers", level => level.SvsBRate = 90 },
        { "Crown (35) drops in, but works only where the level gives it \"Colours\"", level => level.BlkDrops = [new() { ID = 35, rt = 1 }] },
        { "each column must lie in the grid", level => level.CustDrops = [new() { col = [level.w], ids = [2], rt = [1], bV = [1] }] },
        { "PreIDs: lacks Mirror ball (10)", level => level.PreIDs.Remove(10) },
        { "g: a goal must be a gem or a blocker", level => level.g = [new() { ID = 7, amount = 1 }] },
        { "g: the level is won before the first move", level => level.g = [] },
    };

    [Theory]
    [MemberData(nameof(Spoilt))]
    public void ALevelThatCannotBePlayedIsRefused(string message, Action<Level> spoil)
    {
        var level = GoodLevel();
        spoil(level);

        Assert.Contains(Check(level), problem => problem.StartsWith("Level 7, ", StringComparison.Ordinal) && problem.Contains(message));
    }

    [Fact]
    public void AGoodLevelHasNoProblems() => Assert.Empty(Check(GoodLevel()));

    private static Level GoodLevel() => TestLevels.Collect(7, yellow: 10);

    private static List<string> Check(Level level)
    {
        var rules = new GameLogicManager();
        TestLevels.AddTo(rules, level);
        return LevelCheck.Run(rules, level);
    }
}
