/*
 * Checks which effects start, and when, if two boosters are fused. A shared helper puts the pair
 * side by side on a filled board, sets their levels and calls the fusion directly, without a
 * player's switch. No tick runs afterwards, so the tests see the effects as they were scheduled,
 * not their outcome. Effects are read from the board's list, while follow-up bombs are caught
 * through an event during the call.
 */
using static Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Rules.Tests.Simulation;

public class FusionTests
{
    // What a pair starts: effects with their width, + for one that breaks the pair, and follow-up bombs with their reach.
    [Theory]
    [InlineData(ROCKET_H, false, ROCKET_V, false, "CROSS0+")]
    [InlineData(ROCKET_H, false, ROCKET_V, true, "COLUMN2+ ROW1")]
    [InlineData(ROCKET_H, true, ROCKET_V, false, "ROW2+ COLUMN1")]
    [InlineData(ROCKET_H, true, ROCKET_H, true, "COLUMN2+ ROW2 DIAGONAL DIAGONAL")]
    [InlineData(ROCKET_H, false, BOMB, false, "CROSS1+")]
    [InlineData(BOMB, false, ROCKET_V, true, "COLUMN3+ ROW3 DIAGONAL DIAGONAL")]
    [InlineData(BOMB, true, ROCKET_V, false, "COLUMN3+ ROW3 bomb3")]
    [InlineData(BOMB, true, ROCKET_V, true, "COLUMN3+ ROW3 DIAGONAL DIAGONAL bomb")]
    [InlineData(BOMB, false, BOMB, false, "AREA4+")]
    [InlineData(BOMB, false, BOMB, true, "AREA4+ bomb")]
    [InlineData(BOMB, true, BOMB, true, "AREA4+ golden bomb3")]
    [InlineData(DISCO, false, DISCO, false, "AREA9+")]
    [InlineData(DISCO, true, DISCO, false, "AREA9+ AREA9+")]
    [InlineData(DISCO, true, DISCO, true, "AREA9+ AREA9+ AREA9+")]
    [InlineData(DRONE, false, DISCO, false, "SELECTED_CONVERT")]
    [InlineData(DRONE, false, DRONE, false, "CROSS0 DRONE_SIMPLE+ DRONE_SIMPLE+ DRONE_SIMPLE")]
    [InlineData(DRONE, false, DRONE, true, "AREA1 DRONE_SIMPLE+ DRONE_SIMPLE+ DRONE_SIMPLE DRONE_SIMPLE")]
    [InlineData(DRONE, true, DRONE, true, "AREA1 DRONE_SIMPLE+ DRONE_SIMPLE+ DRONE_SIMPLE DRONE_SIMPLE DRONE_SIMPLE DRONE_SIMPLE")]
    [InlineData(DRONE, false, BOMB, true, "CROSS0 DRONE_FUSION+ bomb")]
    [InlineData(ROCKET_H, true, DRONE, false, "CROSS0 DRONE_FUSION+")]
    [InlineData(DRONE, true, BOMB, false, "AREA1 DRONE_FUSION+ DRONE_FUSION+ bomb")]
    public void EveryPairOfBoostersHasEffectsOfItsOwn(Element first, bool firstIsGolden, Element second, bool secondIsGolden, string started)
    {
        var board = Fuse(first, firstIsGolden, second, secondIsGolden, out var bombs);

        // Each effect becomes its type, its width if it has one, and + if it breaks the pair, so a
        // cross of width 1 that does so reads CROSS1+.
        var effects = board.m_EffectEvents.Select(effect => $"{effect.m_EffectType}{WidthOf(effect)}{(effect.m_BreaksParentsOnPlay ? "+" : "")}");
        // Bombs are appended after all effects, so the text says nothing about their order
        // relative to the effects.
        Assert.Equal(started, string.Join(" ", effects.Concat(bombs)));
    }

    [Fact]
    public void AFusionStartsAfterTheSwitchAndItsOwnDelay()
    {
        // The first sweep starts at tick 50: 4 for the switch, the 10 extra ticks that Fuse
        // passes, and 36 of its own. The other two follow at 134 and 218, 84 ticks apart.
        var board = Fuse(DISCO, true, DISCO, true, out _);

        // The sweeps of golden discos come once the board has filled up again.
        Assert.Equal([4 + 10 + 36, 50 + 84, 50 + 168], board.m_EffectEvents.Select(effect => effect.m_InitialTime));
        // The pair is blocked as soon as the fusion is handled, long before the first effect
        // plays.
        Assert.All(board.m_Board.OfType<Booster>(), booster => Assert.True(booster.m_IsBlocked));
    }

    /// <summary>
    /// Fuses two boosters at (4, 4) and (5, 4), with the second one's cell as the place of the
    /// fusion, and returns the board without ticking it.
    /// </summary>
    private static Board Fuse(Element first, bool firstIsGolden, Element second, bool secondIsGolden, out List<string> bombs)
    {
        var board = TestLevel.Field(1).Put(first, 4, 4).Put(second, 5, 4).Goal(RED, 99).Start().m_Board;
        var (booster1, booster2) = ((Booster)board.GetPieceAt(4, 4, 2)!, (Booster)board.GetPieceAt(5, 4, 2)!);
        // The levels are set on the pieces after the start, because the elements placed on the
        // level carry no level; 1 makes a booster golden.
        booster1.SetBoosterLevel(firstIsGolden ? 1 : 0);
        booster2.SetBoosterLevel(secondIsGolden ? 1 : 0);
        // A lambda cannot capture an out parameter, so the handler fills this local list, which is
        // handed out at the end.
        List<string> found = [];
        // The handler must be attached before the fusion, which raises the event while it runs. A
        // bomb without an area property reads just "bomb", since null adds nothing to the text.
        board.PieceSpecialData += (bomb, _) =>
            found.Add($"{(((Booster)bomb).m_BoosterLevel > 0 ? "golden " : "")}bomb{bomb.GetExtraProperty("area")}");

        board.HandleBoosterFusion(booster1, booster2, 5, 4, extraInitialTicks: 10);

        bombs = found;
        return board;
    }

    /// <summary>
    /// Effects without a width give an empty string, so DIAGONAL or the drones are compared by type
    /// alone.
    /// </summary>
    private static string WidthOf(EffectBase effect) => effect switch
    {
        EffectHorizontal rocket => $"{rocket.GetEffectWidth()}",
        EffectVertical rocket => $"{rocket.GetEffectWidth()}",
        EffectCross cross => $"{cross.GetEffectWidth()}",
        EffectArea area => $"{area.m_AreaSizeX_Pos}",
        _ => "",
    };
}
