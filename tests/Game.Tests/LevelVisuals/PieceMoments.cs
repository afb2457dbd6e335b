/*
 * Lists, for a given piece, the named moments that a test can play on its visual. Of joins the
 * moments common to all pieces with those of boosters, the events of the element and one hit for
 * each break value that can be left. Each moment is a function of the visual, so nothing happens
 * until a test calls it. The result is a routine that the caller has to start, or null if there is
 * nothing to start. Tests also look moments up by name, so names must be unique for a piece.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

/// <summary>Everything that can happen to the visual of a piece, by name.</summary>
internal static class PieceMoments
{
    public const string REST = "rest";

    private const float Loop = 0.8f;

    /// <summary>
    /// The names are part of the contract with the tests, which pass some of them as data. "rest"
    /// does nothing and gives the state to compare with when a visual is only taken and given back.
    /// </summary>
    private static readonly Dictionary<string, Func<PieceVisuals, IEnumerator?>> Common = new()
    {
        ["created"] = visual => visual.OnCreated(true),
        [REST] = _ => null,
        ["click"] = visual => visual.OnClick(true),
        ["hit wall"] = visual => visual.PlayTween(PieceTweens.HitWallTween(visual, new Vector2Int(1, 0))),
        ["fall"] = visual => visual.OnFall(),
        ["selected"] = visual => visual.OnSelected(),
        ["hint"] = visual => Do(() => visual.OnHint(Loop, 1)),
        ["hint to switch"] = visual => Do(() => visual.OnHintPieceSwitch(Loop, 1, Vector2.UnitX)),
        ["chosen by a disco"] = visual => visual.OnDiscoSelected(),
        ["switch"] = visual => visual.PlayTween(PieceTweens.SwitchMoveTween(visual, Vector3.UnitX, 0.17f, true)),
        ["refused switch"] = visual => visual.PlayTween(PieceTweens.CantSwitchTween(visual, new Vector2Int(1, 0), 0.125f, true, false)),
        ["lock"] = visual => visual.OnLocked(),
        ["unlock"] = visual => visual.OnUnlocked(),
        ["match"] = visual => visual.OnMatch(true),
        ["break"] = visual => visual.OnBreak(false, true),
        ["break by booster"] = visual => visual.OnBreakByBooster(true, true),
        ["reset"] = visual => visual.OnReset(),
        ["goal completed"] = visual => visual.OnGoalCompleted(),
        ["special creation"] = visual => visual.OnSpecialCreation(true),
    };

    private static readonly Dictionary<string, Func<PieceVisuals, IEnumerator?>> Boosters = new()
    {
        ["charged"] = visual => Do(visual.OnCharged),
        ["use"] = visual => visual.OnUse(true),
        ["loop"] = visual => visual.OnLoop(),
        ["end of loop"] = visual => visual.OnUnLoop(true),
        ["fusion"] = visual => visual.OnFusion(),
    };

    /// <summary>What the behaviours of single elements tell their visuals, with the values that the board sends.</summary>
    private static readonly Dictionary<Element, (string, string)[][]> Events = new()
    {
        [Element.PERFUME_CASE] = [[("Iter", "0")], [("Iter", "3")]],
        [Element.CHAIN] = [[("TrailCount", "1")], [("TrailCount", "2")]],
        [Element.CROWN] = [[("Color", "2")]],
        [Element.ALEXANDRITE] = [[("Color", "4")]],
        [Element.SHELF] = [[("Iter", "0")], [("Iter", "2")]],
        [Element.BRICK_WALL] = [[("Iter", "1"), ("ExtraTime", "12")], [("Time", "12"), ("Iters", "[0,2]")]],
    };

    public static IEnumerable<(string Name, Func<PieceVisuals, IEnumerator?> Play)> Of(Piece piece)
    {
        // Concat doesn't merge equal names. A name in both dictionaries would be returned twice,
        // and a lookup with Single would throw.
        IEnumerable<KeyValuePair<string, Func<PieceVisuals, IEnumerator?>>> moments = piece is Booster ? Common.Concat(Boosters) : Common;
        foreach (var (name, play) in moments) yield return (name, play);
        foreach (var values in Events.GetValueOrDefault((Element)piece.m_ExternalID, []))
        {
            // The pairs themselves make the name, for example "(Iter, 0)", so two events of one
            // element differ by their values.
            yield return (string.Join(", ", values), visual => Tell(visual, values));
        }
        // Starts one below the present break value: 3 gives hits with 2, 1 and 0 left, and 0 gives
        // none. The value is read during enumeration, so a caller that plays moments in between
        // would change the list.
        for (var value = piece.GetBreakValue(0, 0) - 1; value >= 0 && piece is Block { m_BlockType: Block.BLOCK_TYPE.BLOCK }; value--)
        {
            // All functions made in this loop would share the loop variable and read -1 once the
            // loop has ended, so each gets a copy.
            var left = value;
            yield return ($"hit, {left} left", visual => Hit(visual, left));
        }
    }

    /// <summary>
    /// This is no iterator, so the break values are lowered as soon as it is called and not when
    /// the routine takes its first step. The visual must be bound to a piece at that time.
    /// </summary>
    private static IEnumerator Tell(PieceVisuals visual, (string Key, string Value)[] values)
    {
        // The board lowers the break values before it raises the event.
        foreach (var cell in visual.GetLogicPiece()!.m_GroupPositions) cell.SetBreakValue(cell.GetBreakValue(0, 0) - 1);
        return visual.OnCustomEventTriggered(values.ToDictionary(value => value.Key, value => value.Value));
    }

    /// <summary>
    /// Sets an absolute value, so playing the same hit twice gives the same state. The value is set
    /// before OnHit, which can then read what is left.
    /// </summary>
    private static IEnumerator Hit(PieceVisuals visual, int left)
    {
        visual.GetLogicPiece()!.SetBreakValue(left);
        return visual.OnHit(true);
    }

    /// <summary>
    /// Runs the action at once and returns null, which fits methods without a routine into the
    /// dictionaries.
    /// </summary>
    private static IEnumerator? Do(Action action)
    {
        action();
        return null;
    }
}
