/*
 * Writes level files as text into a temporary folder, lets LevelReader read that folder as a pack,
 * and compares the result with numbers worked out by hand. Most cases start from one drawing,
 * which is read unchanged, given a variant for a test group, or spoilt in a single place to
 * provoke an error. The reader is shared, because it depends only on the element list of the real
 * content; the folder belongs to a single test. Read is the way in for the tests: it writes the
 * given files and then reads all that the folder holds.
 */
using Starveil.Rules.Tests.Simulation;
using PowerUpType = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Rules.Tests;

public sealed class LevelReaderTests : IDisposable
{
    /// <summary>
    /// The picture on the left holds the board and the one on the right what lies over it; rows are
    /// numbered from the bottom, columns from 0. W covers four cells and V two, the "+" marking
    /// those covered from the upper left one. Error cases below quote line numbers of this text,
    /// with comments and blank lines counted, so adding a line here shifts them.
    /// </summary>
    private const string Drawing = """
        # A board with a bit of everything.
        difficulty DIFFICULT
        moves 17
        goal "Enamel egg" 5 rate=1 most=2
        goal Curtain 1
        drops Topaz Sapphire Emerald Ruby
        wanted 7
        blockers 8 Vase
        column 2 "Enamel egg" Ruby Ruby
        forbid ROW BOMB
        seeds 5 9 ...

        e "Enamel egg"
        h Hedge 2
        V Curtain GoalId=Diamond GoalAmount=20 Size=2,1
        W Crown Colours=RYR

         3  e o o .  |  - - - -
         2  o W + R  |  V + - -
         1  o + + B  |  - - - -
         0  h o o #  |  - - - -
        """;

    private static readonly LevelReader Reader =
        new(BoardContent.ReadElements(File.ReadAllText(Path.Combine(GameContent.Folder, "board", "elements.json"))));

    /// <summary>
    /// xUnit creates an instance for each test case, so no case sees the level files of another.
    /// </summary>
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-levels-").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void ALevelFileIsParsed()
    {
        var pack = Read(("012.txt", Drawing));

        var level = pack.m_Levels[0].d;
        pack.m_Levels[0].Initialize();
        // The level number 12 is not in the text; it comes from the file name 012.txt.
        Assert.Equal((12, 4, 4, 5, 17, Level.DIFFICULTY.DIFFICULT), (level.LvlIdx, level.w, level.h, level.l, level.m, level.d));
        // The goal without "rate=" gets rate 0.
        Assert.Equal([(16, 5, 1), (31, 1, 0)], level.g.Select(goal => (goal.ID, goal.amount, goal.rate)));
        Assert.Equal((92, 92, 2), (level.BvsGRate, level.SvsBRate, level.MGIS[16]));
        // The drawing gives Vase no break value, so the reader has to supply the 2.
        Assert.Equal((18, 2), (level.BlkDrops[0].ID, level.BlkDrops[0].bV));
        Assert.Equal([16, 6, 6], level.CustDrops[0].ids);
        // One "forbid" line feeds two lists: BOMB is expected in BlPreB, ROW in BlPUps. The order
        // counts, and so does the second ROW.
        Assert.Equal([PowerUpType.ROW, PowerUpType.COLUMN, PowerUpType.SHUFFLER, PowerUpType.GOLDIFIER, PowerUpType.ROW], level.BlPUps);
        Assert.Equal([Booster.BOOSTER_TYPE_GENERIC.BOMB], level.BlPreB);
        // The "..." repeats the last seed until there are 25: one 5 and 24 times 9.
        Assert.Equal([5, .. Enumerable.Repeat(9, 24)], pack.m_LevelsSeeds[0].s);

        // Everything stands on the layer of its kind, and what has properties has a mapping of its own.
        Assert.Equal([1, 3901, 101], new[] { level.BIDs[3, 3, 0], level.BIDs[3, 0, 0], level.BIDs[0, 0, 0] });
        // A plain cell is the element's number times 100 plus its break value: 1601 is the egg
        // (16) with 1, 4002 the hedge (40) with 2.
        Assert.Equal([1601, 4002, 601], new[] { level.BIDs[0, 3, 2], level.BIDs[0, 0, 2], level.BIDs[3, 2, 2] });
        var (curtain, crown) = (level.PM[level.BIDs[0, 2, 4]], level.PM[level.BIDs[1, 2, 2]]);
        // Names in properties are turned into numbers: Diamond becomes 5.
        Assert.Equal((31, "5", "2,1"), (curtain.edId, curtain.extrProp!["GoalId"], curtain.extrProp["Size"]));
        // Letters of Colours have numbers of their own: R is 4 here, although Ruby is element 6.
        Assert.Equal((35, 6, "424"), (crown.edId, crown.bVal, crown.extrProp!["Colours"]));

        // The hedge makes leaves; everybody needs floor, gems and boosters.
        Assert.Equal([.. Enumerable.Range(0, 12), 16, 18, 31, 34, 35, 39, 40], level.PreIDs);
        // Of the numbers above 11, only 34 is neither drawn nor named in the text: it is there for
        // the hedge.
        Assert.Equal(level.PreIDs, pack.m_NeededPieces);
    }

    [Fact]
    public void OpenCellsAreFilledDeterministicallyAndWithoutMatches()
    {
        string open = string.Join('\n', Enumerable.Range(0, 9).Reverse().Select(y => $"{y} o o o o o o o o o"));

        int[][] boards = [.. new[] { 1, 1, 2 }.Select(fill => GemsOf($"moves 9\ndrops Topaz Sapphire Emerald Ruby\nfill {fill}\n{open}"))];

        Assert.Equal(boards[0], boards[1]);
        Assert.NotEqual(boards[0], boards[2]);
        // Cells nine apart in the list are neighbours on the 9 by 9 board. The last start is 62,
        // since 62 + 18 = 80 is the last cell.
        for (int i = 0; i < 9 * 7; i++)
        {
            Assert.False(boards[0][i] == boards[0][i + 9] && boards[0][i] == boards[0][i + 18], $"three in a row from {i}");
        }

        // Each call overwrites the same 1.txt, so the pack holds one level; layer 2 is that of the
        // gems.
        int[] GemsOf(string text) => [.. Read(("1.txt", text)).m_Levels[0].d.sBIDs.Where(cell => cell.z == 2).Select(cell => cell.v)];
    }

    [Fact]
    public void ATestGroupCanHaveItsOwnVariantOfALevel()
    {
        // Single also proves that the variant does not count as a second level.
        var level = Read(("012.txt", Drawing), ("012.B.txt", Drawing.Replace("moves 17", "moves 12"))).m_Levels.Single();

        Assert.Equal((17, 12), (level.GetLevel(Global.ABTestingIDs.A).m, level.GetLevel(Global.ABTestingIDs.B).m));
    }

    [Theory]
    [InlineData("goal Curtain 1", "goal Curtan 1", "012.txt, line 5: \"Curtan\" is not an element of board/elements.json.")]
    [InlineData("h Hedge 2", "h Hedge 4", "012.txt, line 14: \"4\" is not a break value of \"Hedge\": it has 1 to 3.")]
    [InlineData("GoalAmount=20", "GoalAmoun=20", "012.txt, line 15: \"GoalAmoun=20\" is not a property of the board.")]
    [InlineData("h Hedge 2", "R Hedge 2", "012.txt, line 14: \"R\" is neither a free symbol")]
    [InlineData("moves 17", "move 17", "012.txt, line 3: \"move\" is neither a free symbol for the legend nor a setting of a level.")]
    [InlineData("0  h o", "0  k o", "012.txt, line 21: \"k\" in cell (0, 0) is not in the legend.")]
    [InlineData("1  o + +", "1  o o +", "012.txt: the element in cell (1, 2) also covers (1, 1), which must be a \"+\".")]
    [InlineData("0  h o", "0  h +", "012.txt: nothing covers cell (1, 0).")]
    [InlineData("V + - -", "V + - R", "012.txt, line 19: \"R\" in cell (3, 2) overlaps another symbol.")]
    [InlineData("1  o + + B", "1  o + +", "012.txt, line 20: \"1\" has a picture of 3 cells, but the others are 4 wide.")]
    [InlineData(" 1  o", " 2  o", "012.txt, line 20: \"2\" should be row 1.")]
    [InlineData(" 0  h", "#0  h", "012.txt: the board must be drawn down to row 0.")]
    public void ErrorsInALevelFileAreReportedWithTheirLocation(string right, string wrong, string message)
    {
        // Replace does nothing when the text is absent, so a case that no longer fits the drawing
        // fails here with a clear reason.
        Assert.Contains(right, Drawing);

        Assert.Contains(message, Assert.Throws<ContentException>(() => Read(("012.txt", Drawing.Replace(right, wrong)))).Message);
    }

    private LevelPack Read(params (string Name, string Text)[] files)
    {
        // Files of earlier calls stay in the folder, and are read again unless a new one has the
        // same name.
        foreach (var (name, text) in files) File.WriteAllText(Path.Combine(m_Folder, name), text);
        return Reader.ReadPack(m_Folder);
    }
}
