/*
 * Tests the way from Tiled maps to level files, and the batch edits of maps. Maps writes the
 * input, LevelImport.Run turns it into level files in a temporary content folder, and RulesContent
 * reads these back for comparison; some tests call TmxLevelExporter directly to see its raw
 * levels. The content folder starts with the board definitions alone, so whatever is found under
 * "levels" was put there by the test. Faults can surface as an exception, as the Problem of a
 * result or as a logged warning, and the tests cover all three.
 */
namespace Starveil.Rules.Tests;

public sealed class TmxLevelExporterTests : IDisposable
{
    private readonly Maps m_Maps = new();
    private readonly string m_Content = Directory.CreateTempSubdirectory("starveil-content-").FullName;
    private readonly List<string> m_Log = [];

    public TmxLevelExporterTests()
    {
        Directory.CreateDirectory(Path.Combine(m_Content, "board"));
        // The import needs the element definitions. The levels are left out, so that no old file
        // can pass for an imported one.
        foreach (var file in Directory.GetFiles(Path.Combine(GameContent.Folder, "board")))
            File.Copy(file, Path.Combine(m_Content, "board", Path.GetFileName(file)));
        // The hook is static: from here on, warnings go to the list of the newest instance.
        RulesLog.OnWarning = m_Log.Add;
    }

    public void Dispose()
    {
        m_Maps.Dispose();
        Directory.Delete(m_Content, recursive: true);
    }

    [Fact]
    public void EveryLevelSurvivesARoundTripThroughATiledMap()
    {
        var levels = RulesContent.Read(GameContent.Folder).m_Levels.ConvertAll(container => container.d);
        levels.ForEach(m_Maps.Write);
        // The import must finish before the packs are read below, as it creates their folders.
        Assert.All(LevelImport.Run(m_Maps.Folder, m_Content), result => Assert.Null(result.Problem));
        foreach (var pack in Directory.GetDirectories(Path.Combine(m_Content, "levels")))
        {
            foreach (var imported in RulesContent.ReadLevelPack(m_Content, pack).m_Levels.Select(container => container.d))
                Assert.Equal(Describe(levels.Find(level => level.LvlIdx == imported.LvlIdx)!), Describe(imported));
        }

        // Own cells of a level have numbers of their own, in the order in which they are met.
        static string Describe(Level level) => string.Join('\n',
        [
            $"{level.LvlIdx} {level.w} {level.h} {level.m} {level.d} {level.isB} {level.SvsBRate} {level.BvsGRate}",
            string.Join(' ', level.sBIDs.Select(cell => $"{cell.x},{cell.y},{cell.z}={DescribeCell(level, cell.v)}").Order()),
            string.Join(' ', level.g.Select(goal => $"{goal.ID}x{goal.amount} {goal.rate}")),
            string.Join(' ', level.StdDrops.Select(drop => drop.ID)), string.Join(' ', level.BlkDrops.Select(drop => $"{drop.ID}/{drop.bV}")),
            string.Join(' ', level.CustDrops.Select(drops => $"{string.Join(',', drops.col)}: {string.Join(',', drops.ids)}")),
            string.Join(' ', level.BlPreB.Order()), string.Join(' ', level.BlPUps.Order()),
        ]);

        // Such numbers may differ after a round trip, so own cells are compared by element, break
        // value and sorted properties: a crown might read "35/6/Colours424". For other cells Find
        // returns a default entry without a piece, and the number itself is compared.
        static string DescribeCell(Level level, int cell) => level.sPM.Find(own => own.f == cell).s is { } own
            ? $"{own.edId}/{own.bVal}/{string.Join('/', own.extrPropList!.Select(property => property.f + property.s).Order())}"
            : $"{cell}";
    }

    [Fact]
    public void MapsAreExportedAsLevelsAndFaultySettingsAreLogged()
    {
        // Rows come from the top, so 1,2,3 end up at y = 1. "2.0 Goals" announces one goal, so the
        // amount of a second one must be ignored.
        m_Maps.Write(1, "1,2,3\n4,5,6",
            ("1.1 Moves", "12"), ("2.0 Goals", "1"), ("2.1 G1:Amount", "7"), ("2.2 G2:Amount", "9"), ("4.0 Difficulty", "0"));
        // The goal's amount comes without a "2.0 Goals" before it, and the moves follow after this
        // mistake on purpose. Level 2 gets no map at all.
        m_Maps.Write(3, "0", ("2.1 G1:Amount", "7"), ("1.1 Moves", "12"));
        var (levels, mapping) = TmxLevelExporter.ExportLevels(m_Maps.Folder);

        // A level's index is its number minus 1: three entries for a highest number of 3, with
        // null where the map of level 2 is missing.
        Assert.Equal((3, null, 12, 7), (levels.Length, levels[1], levels[0]!.m, levels[0]!.g.Single().amount));
        Assert.Equal([(0, 1, 1), (1, 1, 2), (2, 1, 3), (0, 0, 4), (1, 0, 5), (2, 0, 6)], levels[0]!.sBIDs.Select(cell => (cell.x, cell.y, cell.v)));
        // 1203 stands for element 12 with break value 3.
        Assert.Equal((12, 3), (mapping.PM[1203].edId, mapping.PM[1203].bVal));
        // What comes behind a mistake is not read, but the board is.
        Assert.Equal((0, 1), (levels[2]!.m, levels[2]!.sBIDs.Count));
        Assert.Contains("On level 1.tmx, the field '4.0 Difficulty' has a value of 0 when it should be empty if we want none", m_Log);
        Assert.Contains(m_Log, line => line.StartsWith("problem in lvl 3 - ", StringComparison.Ordinal));
        // A folder that does not exist gives an empty result, not an exception.
        Assert.Empty(TmxLevelExporter.ExportLevels(m_Maps.Folder + "nowhere/").Levels);
    }

    /// <summary>
    /// 3221226073 is 601 with the two highest bits set (3221225472 + 601), where Tiled keeps the
    /// mirroring of a tile. 1401 is two cells wide and starts in the last column of a board of two
    /// cells. The last case has no faulty setting, but its board offers nothing to swap.
    /// </summary>
    [Theory]
    [InlineData("7777,601", "3", "2", "12.tmx, layer \"Gems\", cell (0, 0): tile 7777 is none of the palette")]
    [InlineData("601,3221226073", "3", "2", "12.tmx, layer \"Gems\", cell (1, 0): the tile is rotated, mirrored or unknown")]
    [InlineData("601,1401", "3", "2", "12.tmx, layer \"Gems\", cell (1, 0): Pearl box is 2 cells wide and 2 high, and reaches beyond the board")]
    [InlineData("601,301", "97,3", "2", "12.tmx: \"3.1 Standard Drop Rates\" is too exact")]
    [InlineData("601,301", "3,3", "1", "12.tmx: \"3.5 Refill Layers\" can only be that of the gems")]
    [InlineData("601,301", "three", "2", "problem in lvl 12 - 12.tmx: \"3.1 Standard Drop Rates\" cannot be \"three\"")]
    [InlineData("601,301", "3,3", "2", "no move")]
    public void AFaultyMapIsReportedAndTheOldLevelIsKept(string cells, string rates, string layer, string problem)
    {
        // Level 12 belongs to the pack 001-020, so a successful import would overwrite this file.
        var good = Path.Combine(m_Content, "levels", "001-020", "012.txt");
        Directory.CreateDirectory(Path.GetDirectoryName(good)!);
        File.WriteAllText(good, "what was there");
        // There must be as many gems as rates, or the case would fail for another reason than the
        // one it tests.
        var gems = rates.Contains(',') ? "6,3" : "6";
        m_Maps.Write(12, cells,
            ("1.1 Moves", "12"), ("3.1 Standard Allowed", gems), ("3.1 Standard Drop Rates", rates), ("3.5 Refill Layers", layer));
        // Some faults make Run throw, others come back as the Problem of a result. ToList forces
        // the whole run inside Record.Exception, in case results are produced lazily. Without an
        // exception, a second run fetches the problem.
        var told = Record.Exception(() => LevelImport.Run(m_Maps.Folder, m_Content).ToList()) is { } failure
            ? failure.Message
            : LevelImport.Run(m_Maps.Folder, m_Content).Single().Problem;
        Assert.Contains(problem, told);
        Assert.Equal("what was there", File.ReadAllText(good));
    }

    /// <summary>
    /// Each entry spoils level 39 and gives the start of the expected message. Paint counts y from
    /// the bottom, the editor from the top: y = 2 on this board of 11 rows is row 8. Layer names
    /// depend on the layers in use: the gems of layer 2 are in "Layer 2", until a Ruby painted on
    /// layer 1 adds a layer and moves them to "Layer 3". Setting one goal to 0 is a fault of that
    /// goal; with all at 0, the level counts as won.
    /// </summary>
    public static TheoryData<Action<Level>, string> Slips => new()
    {
        { level => level.g[0].amount = 0, "39.tmx: the goal " },
        { level => Array.ForEach(level.g, goal => goal.amount = 0), "39.tmx: the level is won before the first move" },
        { level => Paint(level, x: [3, 4, 5], y: 2, layer: 2, tile: 601), "39.tmx: Ruby (6) in layer \"Layer 2\", cell (3, 8) matches" },
        { level => Paint(level, x: [4], y: 2, layer: 1, tile: 601), "39.tmx, layer \"Layer 3\", cell (4, 8): Ruby is in the same place" },
        {
            level => Paint(level, x: [4], y: 2, layer: 2, tile: 3801),
            "39.tmx: Bottled breeze (38) in layer \"Layer 2\", cell (4, 8): the property \"BombData\""
        },
    };

    [Theory]
    [MemberData(nameof(Slips))]
    public void ProblemsAreReportedInTheTermsOfTheMapEditor(Action<Level> slip, string problem)
    {
        // A fresh level for each case, because the slip changes it in place.
        var level = ReadLevel39();
        slip(level);
        m_Maps.Write(level);
        Assert.StartsWith(problem, LevelImport.Run(m_Maps.Folder, m_Content).Single().Problem);
    }

    [Fact]
    public void AnUnpaintedCellIsAHole()
    {
        const int Hole = 1;
        var level = ReadLevel39();
        // Makes sure that the level had holes to remove; without any, the test would prove
        // nothing.
        Assert.NotEqual(0, level.sBIDs.RemoveAll(cell => cell.v == Hole));
        // Cells missing from the list are written as 0, that is, unpainted.
        m_Maps.Write(level);
        Assert.Null(LevelImport.Run(m_Maps.Folder, m_Content).Single().Problem);
        var imported = RulesContent.ReadLevelPack(m_Content, "021-040").m_Levels.Single().d;
        // The expected holes come from a second reading, since they were removed from the first.
        Assert.Equal(HolesOf(ReadLevel39()), HolesOf(imported));

        static IEnumerable<(int, int)> HolesOf(Level level) => level.sBIDs.Where(cell => cell.v == Hole).Select(cell => (cell.x, cell.y)).Order();
    }

    [Fact]
    public void AFaultyMapDoesNotPreventImportingTheOthers()
    {
        m_Maps.Write(ReadLevel39());
        m_Maps.Write(12, "601,3221226073", ("1.1 Moves", "12"));
        // The name of this copy is not a plain level number, so it must be skipped: only two
        // results are expected.
        File.Copy(m_Maps.PathOf(39), $"{m_Maps.Folder}39.old.tmx");
        // Run is given the folder without its final slash, and has to cope with that.
        var results = LevelImport.Run(m_Maps.Folder.TrimEnd('/'), m_Content);
        // Results are sorted by level, although map 39 was written first.
        Assert.Equal([(12, false), (39, true)], results.Select(result => (result.Level, result.Problem == null)));
    }

    [Fact]
    public void ImportingAMapKeepsTheCommentsAndSeedsOfTheLevel()
    {
        var source = Path.Combine(GameContent.Folder, "levels", "021-040", "039.txt");
        var target = Path.Combine(m_Content, "levels", "021-040", "039.txt");
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        // The level must exist in the target before the import, because a map holds neither
        // comments nor seeds; they can only come from the old file.
        File.Copy(source, target);
        m_Maps.Write(ReadLevel39());
        Assert.Null(LevelImport.Run(m_Maps.Folder, m_Content).Single().Problem);
        var before = File.ReadAllLines(source);
        Assert.Equal(before.TakeWhile(line => line.StartsWith('#')), File.ReadLines(target).TakeWhile(line => line.StartsWith('#')));
        // The seeds must survive word for word, and Single demands that the source has exactly one
        // such line.
        Assert.Contains(before.Single(line => line.StartsWith("seeds", StringComparison.Ordinal)), File.ReadLines(target));
    }

    [Fact]
    public void BatchEditsChangeAllMapsInTheGivenRange()
    {
        // Level 1 has element 12 on its board and among its drops, level 2 only on its board,
        // level 3 nowhere.
        foreach (var (level, moves) in new[] { (1, "30"), (2, "50"), (3, "19") })
            m_Maps.Write(level, level == 3 ? "601" : "601,1203", ("1.1 Moves", moves), ("3.1 Standard Allowed", level == 1 ? "6,12" : "2"));
        TmxLevelExporter.ScaleMoves(m_Maps.Folder, 0.5f, 1, 3);
        // Half of 30 is 15 and half of 19 is 9.5, and both are raised to 20; half of 50 is 25 and
        // stays.
        Assert.Equal([20, 25, 20], TmxLevelExporter.ExportLevels(m_Maps.Folder).Levels.Select(level => level!.m));

        // A level whose board alone changes is saved, too.
        TmxLevelExporter.ReplacePieceId(m_Maps.Folder, 1, 3, [1, 2], oldPieceId: 12, newPieceId: 18);
        var levels = TmxLevelExporter.ExportLevels(m_Maps.Folder).Levels;
        // The break value is not carried over: 1203 becomes 1801, not 1803. Level 3 has no element
        // 12 and stays as it was.
        Assert.Equal([[601, 1801], [601, 1801], [601]], levels.Select(level => level!.sBIDs.Select(cell => cell.v)));
        Assert.Equal([6, 18], levels[0]!.StdDrops.Select(drop => drop.ID));
        Assert.Throws<ContentException>(() => TmxLevelExporter.ReplacePieceId(m_Maps.Folder, 1, 3, [1, 2], oldPieceId: 18, newPieceId: 250));
        // Number 250 is not an element, and the refusal must come before any map is changed, so
        // 1801 is still there.
        Assert.Equal(1801, TmxLevelExporter.ExportLevels(m_Maps.Folder).Levels[0]!.sBIDs[1].v);

        TmxLevelExporter.ReplacePropertyText(m_Maps.Folder, "1.1 Moves", "1.1 Turns", 2, 2);
        // The range includes both ends, so only map 2 is edited. Under the new name its moves are
        // no longer recognised, which leaves them at 0.
        Assert.Equal([20, 0, 20], TmxLevelExporter.ExportLevels(m_Maps.Folder).Levels.Select(level => level!.m));
    }

    /// <summary>
    /// Replaces the cells of a layer in the given columns of one row, with y counted from the
    /// bottom. The old cells must go first: with two in the same place, Maps.Write would take the
    /// older one and the slip would not show.
    /// </summary>
    private static void Paint(Level level, int[] x, int y, int layer, int tile)
    {
        level.sBIDs.RemoveAll(cell => x.Contains(cell.x) && cell.y == y && cell.z == layer);
        level.sBIDs.AddRange(x.Select(column => new Level.Element3D<int>(column, y, layer, tile)));
    }

    /// <summary>
    /// Reads the real level on every call, because the tests change what they get and some compare
    /// it with an untouched one.
    /// </summary>
    private static Level ReadLevel39() =>
        RulesContent.ReadLevelPack(GameContent.Folder, "021-040").m_Levels.ConvertAll(container => container.d).Find(level => level.LvlIdx == 39)!;
}
