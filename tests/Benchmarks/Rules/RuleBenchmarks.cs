/*
 * Times single rule operations on an engine that is filled by hand instead of from the game's
 * content. Setup first adds the definitions, then builds a matching player with finished jewels,
 * running quests and subscribed events, and finally hands the player to the engine. The benchmarks
 * share this engine and player over all calls, so operations that write to the journal go through
 * Replayed, which empties it again.
 */
using BenchmarkDotNet.Attributes;

namespace Starveil.Benchmarks;

/// <summary>
/// Ordinary rule operations of a player with 200 jewels, without saving. Each is to take less than 20 microseconds, so that a
/// server can replay a day's journal in passing.
/// </summary>
[MemoryDiagnoser]
public class RuleBenchmarks
{
    private const int Jewels = 200;

    private readonly GameLogicManager m_Engine = new();
    private readonly PlayerData m_Player = new();
    private readonly Dictionary<int, int?> m_Look = new() { [0] = 0 };
    /// <summary>
    /// Set in Setup to the last of the 200 jewels.
    /// </summary>
    private AssetId m_Jewel = new();

    /// <summary>
    /// One finished level for all calls: 40 broken pieces of id 2, the id that the subscribed
    /// events count.
    /// </summary>
    private readonly Simulator.GameplayStats m_Level = new()
    {
        m_IsWin = true,
        m_Difficulty = "NORMAL",
        m_BrokenPieces = { [2] = 40 },
        m_CreatedPieces = { [2] = 40 },
    };

    [GlobalSetup]
    public void Setup()
    {
        m_Engine.AddShopItem(new() { m_Id = "Free", m_Items = [], m_Source = new() { m_CurrencyType = Global.CURRENCY_TYPE.FREE } });
        // A next set of -1 and 200 finished jewels leave FindTheNextJewel no unfinished jewel in
        // the only set.
        m_Engine.AddJewelSet(new() { m_NextSetId = -1, m_JewelDefs = [.. Enumerable.Range(0, Jewels).Select(Jewel)] });
        m_Engine.AddPlayerQuest(QuestDef.QUEST_TIME.DAILY, new() { m_Quests = [.. Enumerable.Range(0, 20).Select(Quest)] });

        m_Player.ResetToDefault(firstJewelId: 0);
        m_Player.m_Level = 500;
        m_Player.m_Jewels = [.. Enumerable.Range(0, Jewels).Select(FinishedJewel)];
        // Ids 17, 18 and 19 are the last three of the 20 daily quests, so a search from the front
        // passes 17 others first.
        var tasks = Enumerable.Range(17, 3).Select(id => new PlayerData.QuestState { m_Id = $"{id}" });
        m_Player.m_UserQuests["DAILY"] = new() { m_Quests = new() { m_QStates = [.. tasks] } };
        for (int i = 0; i < 3; i++)
        {
            // The latest possible end date keeps the events running however long the benchmark
            // takes.
            m_Player.m_SubscribedGenericEvents[$"{i}"] = new()
            {
                m_Def = new() { m_ConditionType = GameplayProgressiveEventDefBase.CONDITION_TYPE.BREAK_PIECES, m_PieceId = 2 },
                m_State = { m_EndDate = DateTimeOffset.MaxValue },
            };
        }

        // The player must be complete before this call; without local saving, the empty path isn't
        // written to.
        m_Engine.SetPlayerData(m_Player, "", null, saveLocal: false);
        m_Jewel = m_Player.m_Jewels[^1].GetAssetId();
    }

    [Benchmark]
    public bool BuyAnItem() => Replayed(m_Engine.PurchaseInGameItem("Free", save: true, trackAsEvent: true));

    [Benchmark]
    public bool DressAJewel() => Replayed(m_Engine.JewelTryEquipCustomization(m_Jewel, m_Look, out _, out _, out _, out _, out _, out _));

    [Benchmark]
    public void CountALevel()
    {
        m_Engine.ProcessEndOfLevelResults(m_Level);
        m_Engine.CheckQuestsGameplay(m_Level);
    }

    [Benchmark]
    public JewelDef? FindTheNextJewel() => m_Engine.GetNextExpectedJewel();

    // Empties the journal, as the game does when the server has accepted it.
    private bool Replayed(bool accepted)
    {
        // The benchmark repeats the operation many times, and without this the journal would grow
        // with each call.
        m_Player.m_PendingEventsToValidate!.Clear();
        // A refusal stops the run, so that the short time of a refused operation isn't taken for a
        // result.
        return accepted ? true : throw new InvalidOperationException("The operation was refused.");
    }

    /// <summary>
    /// Its eight steps have the ids 0 to 7, the same that FinishedJewel lists as done.
    /// </summary>
    private static JewelDef Jewel(int id) => new()
    {
        m_Id = id,
        m_StepDefs = [.. Enumerable.Range(0, 8).Select(step => new JewelDef.JewelStepDef { m_Id = step, m_Value = 10 })],
        m_CustomizationOptionDefs = [new() { m_Customizations = [new(), new(), new()] }, new(), new()],
    };

    private static JewelData FinishedJewel(int id) =>
        new() { defId = id, instanceId = "1", steps = [.. Enumerable.Range(0, 8)], completionDate = GameClock.UtcNow };

    /// <summary>
    /// The huge amount keeps the quest from being completed: at 40 pieces a level it would take
    /// more than 53 million calls.
    /// </summary>
    private static QuestDef Quest(int id) =>
        new() { m_Id = $"{id}", m_QuestType = QuestDef.QUEST_TYPE.BREAK_COLOR_PIECES, m_PieceId = -1, m_Amount = int.MaxValue };
}
