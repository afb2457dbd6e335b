using System.Text.Json;
using BenchmarkDotNet.Attributes;

namespace Starveil.Benchmarks.Rules;

/// <summary>
/// Saving and loading the document of a player who has come far and was offline for long: level 500, 200 jewels and
/// 5,000 journal entries. Saving is to take less than 5 ms, loading less than 15 ms.
/// </summary>
[MemoryDiagnoser]
public class DocumentBenchmarks
{
    private readonly GameLogicManager m_Engine = new();
    private readonly string m_Path = Path.Combine(Path.GetTempPath(), $"starveil-{Guid.NewGuid():N}.dat");

    [GlobalSetup]
    public void Setup()
    {
        var player = new PlayerData();
        player.ResetToDefault(0);
        player.m_Level = 500;
        player.m_Jewels = [.. Enumerable.Range(0, 200).Select(id => new JewelData
        {
            defId = id,
            instanceId = "1",
            completionDate = GameClock.UtcNow,
            steps = [.. Enumerable.Range(0, 8)],
            customization = new(Enumerable.Range(0, 5).Select(part =>
                KeyValuePair.Create($"{part}", new JewelCustomizationData { equippedIdx = 1, unlockedIdx = [0, 1, 2] }))),
        })];
        player.m_PendingEventsToValidate = [.. Enumerable.Range(0, 5000).Select(tick => new PlayerData.PendingEvents
        {
            m_Event = PlayerData.PLAYER_EVENTS.GAMEPLAY_SWITCH,
            m_Params = ["3", "4", "3", "5", $"{tick}"],
        })];
        m_Engine.SetPlayerData(player, m_Path, null, saveLocal: true);
        m_Engine.Save();
    }

    [GlobalCleanup]
    public void Cleanup() => m_Engine.DeleteLocal(m_Path);

    [Benchmark]
    public void Save() => m_Engine.Save();

    [Benchmark]
    public PlayerData? Load() => JsonSerializer.Deserialize<PlayerData>(m_Engine.LoadLocal(m_Path)!, GameLogicManager.GetCachedSerializer());
}
