using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Starveil.Rules.Tests;

namespace Starveil.Benchmarks.Rules;

/// <summary>
/// What a server does for each level that a player has finished: it reads the document, replays the journal and writes the document. The goal is less
/// than 5 ms, so that one core can serve two hundred players who all play at once.
/// </summary>
[MemoryDiagnoser]
public class JournalBenchmarks
{
    private const int Levels = 50;

    private static readonly JsonSerializerOptions Format = GameLogicManager.GetCachedSerializer();

    private readonly List<(byte[] Document, List<PlayerData.PendingEvents> Journal)> m_Played = [];
    private readonly Clock m_Clock = new();

    [GlobalSetup]
    public void Setup()
    {
        GameClock.Source = m_Clock;
        GameDatabase.Initialize(RulesContent.Read(Path.Combine(AppContext.BaseDirectory, "content")));
        var player = new PlayerData();
        player.ResetToDefault(GameDatabase.GameLogicManager.GetFirstJewelId());
        var rules = GameDatabase.GetLogicManagerCopy(player);
        for (var random = new Random(1); m_Played.Count < Levels;)
        {
            var before = JsonSerializer.SerializeToUtf8Bytes(player, Format);
            m_Clock.Now += TimeSpan.FromMinutes(Global.LIVE_REFRESH_TIME_MINS);
            rules.StartSimulation([], player.abSelection);
            new JournalingPlayer(rules, random, time => m_Clock.Now += time).PlayToTheEnd();
            m_Played.Add((before, player.m_PendingEventsToValidate!));
            player.m_PendingEventsToValidate = [];
        }
    }

    [Benchmark(OperationsPerInvoke = Levels)]
    public int CheckALevel()
    {
        GameClock.Source = m_Clock;
        var written = 0;
        foreach (var (document, journal) in m_Played)
        {
            var rules = GameDatabase.GetLogicManagerCopy(JsonSerializer.Deserialize<PlayerData>(document, Format)!);
            var result = JournalReplay.Run(rules, journal);
            if (result.Refusal != null) throw new InvalidOperationException(result.Refusal);
            written += JsonSerializer.SerializeToUtf8Bytes(rules.m_PlayerData, Format).Length;
        }
        return written;
    }

    private sealed class Clock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
