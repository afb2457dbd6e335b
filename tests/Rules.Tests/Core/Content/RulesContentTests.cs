/*
 * Proves that RulesContent.Read refuses faulty content and says where the fault is. The
 * constructor copies the whole content folder for every test case, a test then spoils one file of
 * the copy, and the reader must throw a ContentException with the expected text. Each case makes a
 * single mistake in content that is otherwise accepted, so the complaint can only stem from that
 * mistake. The real content is therefore a precondition: if it were invalid itself, these tests
 * would report the wrong problem.
 */
namespace Starveil.Rules.Tests;

/// <summary>Reads copies of the game's content in which designers have made a mistake, or added something.</summary>
public sealed class RulesContentTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-content-").FullName;

    public RulesContentTests()
    {
        // xUnit runs the constructor before each case, so mistakes never add up and the real
        // content stays untouched.
        foreach (string file in Directory.GetFiles(GameContent.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(m_Folder, Path.GetRelativePath(GameContent.Folder, file));
            // File.Copy does not create folders, so the one for the copy must exist first;
            // creating it again for the next file does no harm.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    /// <summary>
    /// A case names the file, the line to append and the start of the complaint. Some lines are
    /// wrong by themselves, such as "SOFTT" or a date in another format. Others are well formed and
    /// clash only with the rest of the content, such as a second Retry1 or a frame 777 that nobody
    /// defined; these must be traced back to the line of their definition as well.
    /// </summary>
    [Theory]
    [InlineData("board/elements.json", "}", "'}' is invalid after a single JSON value.")]
    [InlineData("board/constants.json", "}", "'}' is invalid after a single JSON value.")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFTT 5 = MOVES 5", "\"SOFTT\" is not one of SOFT,")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = DRONE 5", "\"DRONE 5\" is not a reward.")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = MOVES", "\"MOVES\" must be followed by a number.")]
    [InlineData("economy/purchases.txt", "New CUSTOM SOFT 5 = FRAME #777", "Purchase New, m_Items: there is no FRAME 777.")]
    [InlineData("economy/purchases.txt", "Retry1 CUSTOM SOFT 5 = MOVES 5", "Purchase Retry1, m_Id: 2 definitions share it.")]
    [InlineData("economy/offers.txt", "Lives2 priority=5", "\"Lives2\" is not a purchase.")]
    [InlineData("economy/offers.txt", "BundlePack1 priority=5", "Offer BundlePack1, m_Source: nothing in the shop is free.")]
    [InlineData("economy/offers.txt", "Lives once", "Offer Lives, m_IsOneTimePurchase: only purchases for money are recorded")]
    [InlineData("economy/offers.txt", "Lives hours=5", "Offer Lives, m_DurationInMinutes: nothing in the game starts this offer")]
    [InlineData("economy/offers.txt", "Lives from=2026-01-02 to=2.1.26", "\"to=2.1.26\" is not a date like 2026-01-02.")]
    [InlineData("economy/daily-rewards.txt", "sometimes = SOFT 5", "\"sometimes\" is neither \"once\" nor \"again\".")]
    [InlineData("economy/daily-rewards.txt", "again = SOFT 5 | HARD 1", "\"HARD\" does not belong here.")]
    [InlineData("economy/gifts.txt", "LOSS_STREAK_3 = SOFT 5", "\"LOSS_STREAK_3\" has its gift already.")]
    [InlineData("economy/tasks.txt", "task new FUSE_BOOSTERS 3 peace=Ruby", "\"peace=Ruby\" is not a property of the task.")]
    [InlineData("economy/tasks.txt", "task new FUSE_BOOSTERS few", "\"few\" is not a whole number.")]
    [InlineData("economy/progressions.txt", "likes 5 = SOFT 5", "Rewards for likes, m_Amount: 5 is not more than the step before it.")]
    [InlineData("economy/profile.txt", "frame ALWAYS 0", "Frame 0, m_Id: 2 definitions share it.")]
    [InlineData("jewels/looks.txt", "GEMS TOPAZ.BLUEISH #FFFFFF", "\"TOPAZ.BLUEISH\" is not one of WHITE,")]
    [InlineData("jewels/looks.txt", "METAL GOLD_18 #FFFFFF", "\"GOLD_18\" is there already.")]
    [InlineData("jewels/palettes.txt", "new GOLD_18 GOLD_19", "\"GOLD_19\" is not in looks.txt.")]
    [InlineData("jewels/sets.txt", "set 9 ELITE room=20", "Jewel set 9, m_JewelDefs: no recipe belongs to it.")]
    [InlineData("jewels/sets.txt", "set 9 ELITE room=999", "Jewel set 9, m_DefaultSkyboxId: there is no room 999.")]
    [InlineData("jewels/recipes/new.txt", "jewel 0 \"Copy\" RING COMMON set=0", "\"0\" is the number of \"First Light\" already.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RING COMMON set=9", "\"set=9\" is not in sets.txt.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RING COMMON set=0",
        "Jewel 999, m_JewelCompletionReward: there is no purchase JewelReward_999.")]
    [InlineData("jewels/recipes/000-lantern-steps.txt",
        "option \"Sparks\" GEMS C = DIAMOND_LAB.WHITE : sparks bright", "\"bright\" does not belong here.")]
    [InlineData("jewels/recipes/new.txt", "jewel 999 \"Lone\" RINGS COMMON set=0", "\"RINGS\" is not one of RING,")]
    [InlineData("levels/001-020/007.txt", "goal Velvett 3", "\"Velvett\" is not an element of board/elements.json.")]
    [InlineData("events/tasks.txt", "event new SOLO_PROGRESSION BREAK_GLASS", "\"BREAK_GLASS\" is not one of COMPLETE_LEVEL,")]
    [InlineData("events/tasks.txt", "event new SOLO_PROGRESSION BREAK_PIECES Rubin", "\"Rubin\" is not an element of board/elements.json.")]
    [InlineData("events/tasks.txt", "places 3 = SOFT 5", "\"places\" cannot be used in the event ")]
    [InlineData("events/new.txt", "step 3 = SOFT 5", "\"step\" comes before the first event.")]
    [InlineData("events/zoo.txt", "event moths SOLO_PROGRESSION COMPLETE_LEVEL", "Event moths, m_Id: 2 definitions share it.")]
    [InlineData("events/calendar.txt", "week moth Monday 00:00 Friday 00:00", "\"moth\" is not an event.")]
    [InlineData("events/calendar.txt", "turns moths 28 until=2027-01-05", "\"until=2027-01-05\" cuts an event short, which ends on 2027-02-01.")]
    [InlineData("events/calendar.txt", "turns moths 28 from=2027-02-01 until=2026-03-01", "\"until=2026-03-01\" is before the first turn.")]
    public void InvalidContentIsRejectedWithFileAndLine(string file, string line, string complaint)
    {
        string path = Path.Combine(m_Folder, file);
        int number = File.Exists(path) ? File.ReadLines(path).Count() + 1 : 1;
        // No line break is put in front, so existing files must end with one. Otherwise the text
        // would be glued to their last line, and the expected number would be one too high.
        File.AppendAllText(path, line);

        // Throws accepts exactly this exception type, so a parser's own exception that slips
        // through fails the test.
        string message = Assert.Throws<ContentException>(() => RulesContent.Read(m_Folder)).Message;

        // Only the file name is compared, without its folder. Contains leaves room for text on
        // both sides, which lets a complaint stop in the middle of a list, as in "is not one of
        // SOFT,".
        Assert.Contains($"{Path.GetFileName(file)}, line {number}: {complaint}", message);
    }

    [Fact]
    public void ContentWithAnUnplayableLevelIsRejected()
    {
        string path = Path.Combine(m_Folder, "levels", "001-020", "001.txt");
        // Column 1 of row 8 turns from R to Y, which puts three Topaz side by side in columns 1 to
        // 3. If the level is redrawn and this row no longer occurs, Replace changes nothing, and
        // the test fails because nothing is thrown.
        File.WriteAllText(path, File.ReadAllText(path).Replace(" 8  . R Y Y B", " 8  . Y Y Y B"));

        string message = Assert.Throws<ContentException>(() => RulesContent.Read(m_Folder)).Message;

        // A fault of the finished board is reported by level, field and cell instead of file and
        // line. The cell named is (1, 6), in the changed column but two rows lower.
        Assert.StartsWith("Level 1, sBIDs: Topaz (2) at (1, 6) matches before the first move", message);
    }
}
