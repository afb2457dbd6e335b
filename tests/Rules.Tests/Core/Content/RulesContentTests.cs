namespace Starveil.Rules.Tests;

/// <summary>Reads copies of the game's content in which designers have made a mistake, or added something.</summary>
public sealed class RulesContentTests : IDisposable
{
    // Two rows of three gems, of which one switch matches all; a locked velvet lies under the first.
    private const string Levels = """
        {
          "PieceMapping": { "sPM": [[1, { "edId": 1 }], [3, { "edId": 3 }], [6, { "edId": 6 }], [30, { "edId": 44, "bVal": 2, "extrPropList": [["Locked", "1"]] }]] },
          "LevelSeeds": { "9001": [1, 1] },
          "Levels": [{ "d": { "LvlIdx": 9001, "m": 13, "w": 3, "h": 2, "l": 3, "RefL": [2], "g": [{ "ID": 6, "amount": 3 }],
            "PreIDs": [2, 3, 4, 5, 6, 7, 8, 9, 10, 11], "StdDrops": [{ "ID": 3, "rt": 1 }, { "ID": 6, "rt": 1 }], "sBIDs": [
              { "v": 1 }, { "x": 1, "v": 1 }, { "x": 2, "v": 1 }, { "y": 1, "v": 1 }, { "x": 1, "y": 1, "v": 1 }, { "x": 2, "y": 1, "v": 1 },
              { "z": 2, "v": 6 }, { "x": 1, "z": 2, "v": 6 }, { "x": 2, "z": 2, "v": 3 },
              { "y": 1, "z": 2, "v": 3 }, { "x": 1, "y": 1, "z": 2, "v": 3 }, { "x": 2, "y": 1, "z": 2, "v": 6 }, { "z": 1, "v": 30 }] } }]
        }
        """;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-content-").FullName;

    public RulesContentTests()
    {
        foreach (string file in Directory.GetFiles(GameContent.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(m_Folder, Path.GetRelativePath(GameContent.Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Theory]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFTT 5 = MOVES 5", "\"SOFTT\" is not one of SOFT,")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = DRONE 5", "\"DRONE 5\" is no reward.")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = MOVES", "\"MOVES\" must be followed by a number.")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = FRAME #777", "Purchase New, m_Items: there is no FRAME 777.")]
    [InlineData("economy/purchases.txt", "Retry1 CUSTOM SOFT 5 = MOVES 5", "Purchase Retry1, m_Id: 2 definitions share it.")]
    [InlineData("economy/daily-rewards.txt", "sometimes = SOFT 5", "\"sometimes\" is neither \"once\" nor \"again\".")]
    [InlineData("economy/tasks.txt", "task new FUSE_BOOSTERS 3 peace=2", "\"peace=2\" means nothing to the task.")]
    [InlineData("economy/tasks.txt", "task new FUSE_BOOSTERS few", "\"few\" is not a whole number.")]
    [InlineData("economy/progressions.txt", "likes 5 = SOFT 5", "Rewards for likes, m_Amount: 5 does not lie above the step before it.")]
    [InlineData("economy/profile.txt", "frame ALWAYS 0", "Frame 0, m_Id: 2 definitions share it.")]
    [InlineData("jewels/looks.txt", "GEMS TOPAZ.BLUEISH #FFFFFF", "\"TOPAZ.BLUEISH\" is not one of WHITE,")]
    [InlineData("jewels/palettes.txt", "new GOLD_18 GOLD_19", "\"GOLD_19\" is not in looks.txt.")]
    [InlineData("jewels/sets.txt", "set 9 ELITE room=20", "Jewel set 9, m_JewelDefs: no recipe belongs to it.")]
    [InlineData("jewels/sets.txt", "set 9 ELITE room=999", "Jewel set 9, m_DefaultSkyboxId: there is no room 999.")]
    [InlineData("jewels/recipes/new.txt", "jewel 0 \"Copy\" RING COMMON set=0", "\"0\" is the number of \"First Light\" already.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RING COMMON set=9", "\"set=9\" is not in sets.txt.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RING COMMON set=0", "Jewel 999, m_JewelCompletionReward: there is no purchase JewelReward_999.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RINGS COMMON set=0", "\"RINGS\" is not one of RING,")]
    [InlineData("events/tasks.txt", "event new SOLO_PROGRESSION BREAK_GLASS", "\"BREAK_GLASS\" is not one of COMPLETE_LEVEL,")]
    [InlineData("events/tasks.txt", "places 3 = SOFT 5", "\"places\" means nothing to the event preview.")]
    [InlineData("events/calendar.txt", "week moth Monday 00:00 Friday 00:00", "\"moth\" is no event.")]
    public void A_wrong_word_stops_loading_with_its_file_and_line(string file, string line, string complaint)
    {
        string path = Path.Combine(m_Folder, file);
        int number = File.Exists(path) ? File.ReadLines(path).Count() + 1 : 1;
        File.AppendAllText(path, line);

        string message = Assert.Throws<ContentException>(() => RulesContent.Read(m_Folder)).Message;

        Assert.Contains($"{Path.GetFileName(file)}, line {number}: {complaint}", message);
    }

    [Fact]
    public void Levels_come_with_their_seeds_and_cells()
    {
        var engine = new GameLogicManager(Read(Levels));

        Assert.Equal("1", engine.m_MappingContainer!.PM[30].extrProp!["Locked"]);
        Assert.Equal(30, engine.m_LoadedLevels[9001].d.BIDs[0, 0, 1]);
        Assert.Equal([1, 1], engine.m_LevelSeeds[9001]);
    }

    [Theory]
    [InlineData("\"m\": 13", "\"moves\": 13", "levels.json, line 4, $.Levels[0].d.moves: The JSON property 'moves' could not be mapped")]
    [InlineData("\"l\": 3", "\"l\": 1", "Level 9001, sBIDs: cell (0, 0, 2) lies outside the grid of 3 x 2 x 1.")]
    [InlineData("\"v\": 30", "\"v\": 33", "Level 9001, sBIDs: no mapping knows the cell id 33.")]
    [InlineData("\"edId\": 44", "\"edId\": 144", "Level 9001, PreIDs: there is no piece 144.")]
    [InlineData("\"x\": 2, \"z\": 2, \"v\": 3", "\"x\": 2, \"z\": 2, \"v\": 6", "Level 9001, sBIDs: RedPiece (6) at (0, 0) matches before the first move")]
    public void What_would_fail_in_a_level_is_refused_by_name(string right, string wrong, string message)
    {
        Assert.Contains(right, Levels);

        Assert.Contains(message, Assert.Throws<ContentException>(() => Read(Levels.Replace(right, wrong))).Message);
    }

    private ServerDatabase Read(string levels)
    {
        Directory.CreateDirectory(Path.Combine(m_Folder, "rules"));
        File.WriteAllText(Path.Combine(m_Folder, "rules", "levels.json"), levels);
        return RulesContent.Read(m_Folder);
    }
}
