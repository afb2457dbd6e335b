using Starveil.Rules.Tests.Simulation;
using static Starveil.Rules.Tests.Simulation.Element;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>A booster in the middle of a field of gems, alone or with another one beside it.</summary>
/// <param name="Moved">What the player moves, or taps when it meets nothing.</param>
/// <param name="Met">What it is moved onto; the floor for nothing.</param>
public readonly record struct BoosterShow(Element Moved, Element Met, bool IsGolden = false)
{
    public const int MIDDLE = 4;

    /// <summary>Every booster, and all that two of them can become.</summary>
    public static IEnumerable<BoosterShow> All =>
        from pair in ((Element, Element)[])
        [
            (ROCKET_H, FLOOR), (BOMB, FLOOR), (DRONE, FLOOR), (DISCO, RED),
            (ROCKET_H, ROCKET_V), (BOMB, BOMB), (DRONE, DRONE), (DISCO, DISCO), (ROCKET_V, BOMB), (BOMB, ROCKET_H),
            (DRONE, ROCKET_V), (BOMB, DRONE), (DISCO, ROCKET_H), (BOMB, DISCO), (DRONE, DISCO),
        ]
        from isGolden in (bool[])[false, true]
        select new BoosterShow(pair.Item1, pair.Item2, isGolden);

    /// <summary>The board, which wants more than it will ever get, so that it goes on.</summary>
    public Simulator Start()
    {
        var level = TestLevel.Field(seed: 7).Put(Moved, MIDDLE, MIDDLE).Goal(RED, 9999);
        if (Met != FLOOR) level.Put(Met, MIDDLE + 1, MIDDLE);
        var simulator = level.Start();
        foreach (var piece in simulator.m_Board.m_Board)
            if (piece is Booster booster) booster.SetBoosterLevel(IsGolden ? 1 : 0);
        return simulator;
    }

    public bool Play(Simulator simulator) =>
        Met == FLOOR ? simulator.m_Board.Click(MIDDLE, MIDDLE) : simulator.m_Board.TrySwitch(MIDDLE, MIDDLE, MIDDLE + 1, MIDDLE);

    public override string ToString() => $"{(IsGolden ? "GOLDEN_" : "")}{Moved}{(Met == FLOOR ? "" : $"+{Met}")}";
}
