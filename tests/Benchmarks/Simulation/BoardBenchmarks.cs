using BenchmarkDotNet.Attributes;
using Starveil.Rules.Tests.Simulation;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Benchmarks;

/// <summary>What a tick of the board costs, at rest and at work, and how long complete games take.</summary>
[MemoryDiagnoser]
public class BoardBenchmarks
{
    private const int Moves = 25;

    private Simulator m_Quiet = null!;
    private GameAI m_Busy = null!;
    private int m_Seed;

    [Params("7 x 7", "9 x 9", "9 x 11", "9 x 9 with 20 blockers")]
    public string Level { get; set; } = "9 x 9";

    [GlobalSetup]
    public void Start()
    {
        m_Quiet = Player(1, Moves).m_CurrentGame;
        for (var i = 0; i < 10; i++) m_Quiet.Tick();
        m_Busy = Player(2, int.MaxValue);
    }

    /// <summary>A settled board that waits for the player.</summary>
    [Benchmark]
    public void QuietTick() => m_Quiet.Tick();

    /// <summary>A board on which the next move follows as soon as the last one has settled.</summary>
    [Benchmark]
    public void BusyTick()
    {
        m_Busy.m_CurrentGame.Tick();
        if (m_Busy.m_CurrentGame.IsBoardStable()) m_Busy.Act();
    }

    /// <summary>Building a level and playing it to its end with random moves.</summary>
    [Benchmark]
    public bool Game() => Player(++m_Seed, Moves).Play();

    private GameAI Player(int seed, int moves)
    {
        var level = Level switch
        {
            "7 x 7" => TestLevel.Field(seed, 7, 7),
            "9 x 11" => TestLevel.Field(seed, 9, 11),
            _ => TestLevel.Field(seed),
        };
        if (Level.EndsWith("blockers"))
        {
            for (var i = 0; i < 10; i++) level.Put(Element.GIFT_BOX, i % 5 * 2, i / 5 * 2, 3).Put(Element.FROST, i % 5 * 2, 5 + i / 5, 2);
        }
        (level.Moves, level.Layers) = (moves, 4);
        return new GameAI(level.Goal(Element.RED, int.MaxValue).Start(), new GameAI.AISpecs { m_IsRandom = true }, new Random(seed));
    }
}
