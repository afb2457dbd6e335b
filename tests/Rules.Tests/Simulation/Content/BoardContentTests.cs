/*
 * Breaks the content of the board in one place at a time and checks that the ContentException
 * tells what is wrong and where. Slips in elements go through BoardContent.ReadElements, in a tiny
 * document built here or in the text of elements.json; game constants are changed in memory and go
 * through Check or Initialize. The tests look for pieces of the messages, so rewording a message
 * can break them.
 */
using System.Text.Json.Nodes;

namespace Starveil.Rules.Tests.Simulation;

public class BoardContentTests
{
    // A slip of a designer, and the words that tell them where it is.
    [Theory]
    [InlineData("Like: blockr", "board element 12 (Gift box)", "\"blockr\"")]
    [InlineData("m_MaxBreakVale: 3", "Gift box", "m_MaxBreakVale")]
    [InlineData("Behaviours: BLOCK_HIT: TRU -> HIT", "Gift box", "EVENT_CONDITION \"TRU\"")]
    [InlineData("Behaviours: BLOCK_HIT: TRUE, HIT", "Gift box", "condition -> action")]
    public void AnErrorInABoardElementIsReported(string slip, params string[] words)
    {
        // Only the first colon separates: "Behaviours: BLOCK_HIT: TRU -> HIT" gives the setting
        // Behaviours and the value "BLOCK_HIT: TRU -> HIT".
        var (setting, value) = (slip[..slip.IndexOf(':')], slip[(slip.IndexOf(':') + 2)..]);
        var element = new JsonObject { ["Name"] = "Gift box" };
        // Behaviours come as a list, and a value like 3 must arrive as a JSON number, not as text.
        element[setting] = setting == "Behaviours" ? new JsonArray(value) : int.TryParse(value, out var number) ? number : value;
        var content = new JsonObject { ["Kinds"] = new JsonObject(), ["Elements"] = new JsonObject { ["12"] = element } };

        var message = Assert.Throws<ContentException>(() => BoardContent.ReadElements(content.ToJsonString())).Message;

        Assert.All(words, word => Assert.Contains(word, message));
    }

    [Theory]
    [InlineData("\"13\": { \"Name\"", "\"13\": { Name", "'N' is an invalid start of a property name.")]
    [InlineData("\"13\":", "\"1300\":", "board element 1300 (Petal): Value was either too large")]
    [InlineData("\"m_MaxBreakValue\": 3", "\"m_MaxBreakValue\": \"3\"", "board element 12 (Gift box): m_MaxBreakValue: The JSON value")]
    public void AnErrorInTheFileOfElementsIsReportedWithItsLine(string part, string slip, string complaint)
    {
        var text = Elements.Read("elements.json");
        // The part must occur in the file, or the index is -1 and the test fails before it reads
        // an element. Only its first occurrence is replaced.
        var place = text.IndexOf(part, StringComparison.Ordinal);

        var message = Assert.Throws<ContentException>(() => BoardContent.ReadElements(text.Remove(place, part.Length).Insert(place, slip))).Message;

        // The line is one more than the line breaks before the slip. No slip contains a break
        // itself, so counting in the unchanged text is enough.
        Assert.StartsWith($"elements.json, line {text.AsSpan(0, place).Count('\n') + 1}: {complaint}", message);
    }

    /// <summary>
    /// The words that the message must contain, split at ", ", and the change that provokes it. The
    /// complaint may name another constant than the changed one: a longer m_PieceSwitchTime is
    /// reported as m_PieceFusionTime. RemoveAt(3) relies on the order of the fusions in the file.
    /// </summary>
    public static TheoryData<string, Action<Simulator.GameConstants>> Slips => new()
    {
        { "m_BoosterEditorConfig, CROSS", constants => constants.m_BoosterTimes![EffectBase.EFFECT_TYPE.CROSS].m_IntervalTicks = 0 },
        { "m_FusionConfig, DRONE with BOMB", constants => constants.m_FusionConfig!.RemoveAt(3) },
        { "m_PieceFusionTime", constants => constants.m_PieceSwitchTime++ },
        { "m_SpawnDelay", constants => constants.m_SpawnDelay = 2 },
        { "m_SubsequentBombExplosionDelayAfterAnimation", constants => constants.m_PieceFallAccelerationPerTick = 0.04 },
        { "m_RewardedActionConfig, AUTO_MATCH", constants => constants.m_RewardedActionDictionary!.Remove(Board.REWARDED_ACTION.AUTO_MATCH) },
        { "m_GenerationRotation", constants => constants.m_GenerationRotation = [] },
    };

    [Theory]
    [MemberData(nameof(Slips))]
    public void AnInvalidGameConstantIsReported(string words, Action<Simulator.GameConstants> slip)
    {
        var constants = Elements.Constants();
        slip(constants);

        var message = Assert.Throws<ContentException>(constants.Check).Message;

        Assert.All(words.Split(", "), word => Assert.Contains(word, message));
    }

    [Fact]
    public void DuplicateConstantsAreRejectedEveryTime()
    {
        var constants = Elements.Constants();
        constants.m_Initialized = false;
        constants.m_PowerUpEditorConfig!.Add(constants.m_PowerUpEditorConfig[0]);

        Assert.Throws<ContentException>(constants.Initialize);
        // The second call must fail too: a failed attempt may not leave the constants marked as
        // initialized.
        Assert.Throws<ContentException>(constants.Initialize);
    }
}
