/*
 * Plays each element on an ElementBench and compares what can be seen with the promise made for
 * it. The table Promises maps a sentence to a function, which sets up the bench, makes moves and
 * returns its observations, and to the expected list. The observations are taken from left to
 * right on the same running board, so each one builds on the moves before it and they can't be
 * reordered. Touch, Along and Above make a match in a fixed place near the middle; Row, Curtain
 * and Ring put elements that need several pieces or properties.
 */
using static Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Rules.Tests.Simulation;

/// <summary>Every element of the game does on a board of its own what it was designed for.</summary>
public class ElementTests
{
    // Each promise of the design, the code that observes it (always around the cell in the middle), and the expected result.
    private static readonly Dictionary<string, (Func<ElementBench, object?[]> See, object?[] Expected)> Promises = new()
    {
        ["A gift box takes a match for each wrap, and a bomb for one"] = (
            bench => [bench.Put(GIFT_BOX, 4, 4, 3).Fire(BOMB, 5, 4).ValueAt(4, 4), Touch(bench).ValueAt(4, 4), Touch(bench).Count(GIFT_BOX)],
            [2, 1, 0]),
        ["A petal leaves with a match on it, not beside it"] = (
            bench => [Touch(bench.Put(PETAL, 4, 4)).Count(PETAL), bench.Match((4, 5), (4, 4), (5, 4), (6, 4)).Count(PETAL)],
            [1, 0]),
        ["A pearl box gives one pearl for a match along two of its cells, and leaves with the last"] = (
            bench =>
            [
                Along(bench.Put(PEARL_BOX, 4, 4).Goal(PEARL_BOX, 2)).GoalOf(PEARL_BOX).AmountLeft(), bench.Count(PEARL_BOX),
                Along(bench).GoalOf(PEARL_BOX).IsCompleted(), bench.Count(PEARL_BOX),
            ],
            [1, 1, true, 0]),
        ["A letter box posts a drone at the third touch and closes again"] = (
            bench =>
            [
                Touch(bench.Put(LETTER_BOX, 4, 4, 4)).ValueAt(4, 4), Touch(bench).ValueAt(4, 4), bench.Count(DRONE),
                Touch(bench).ValueAt(4, 4), bench.Count(DRONE),
            ],
            [3, 2, 1, 4, 2]),
        ["An egg leaves at the bottom of its column"] = (
            _ =>
            {
                // This promise needs gems that fall, so it leaves the given bench alone and makes
                // its own. Both matches clear row 0 in columns 3 to 5. The first lets the egg drop
                // from row 2 to row 1, where it still counts; the second brings it to the bottom
                // row, and it is gone by the time the board has settled.
                var falling = new ElementBench(falls: true).Put(EGG, 4, 2);
                return [falling.Match((3, 1), (3, 0), (4, 0), (5, 0)).Count(EGG), falling.Match((3, 1), (3, 0), (4, 0), (5, 0)).Count(EGG)];
            },
            [1, 0]),
        ["A perfume case opens the flacon of a match's colour, and leaves empty"] = (
            bench =>
            [
                Along(bench.Put(PERFUME_CASE, 4, 4, 1, ("Colours", "2345")), RED).Events.Single(), Along(bench, RED).Events.Count,
                Along(bench, YELLOW).Events[^1], bench.Fire(BOMB, 6, 4).Count(PERFUME_CASE), bench.Fire(BOMB, 6, 4).Count(PERFUME_CASE),
            ],
            ["Iter 2", 1, "Iter 0", 1, 0]),
        ["A vase breaks only when two moves in a row hit it"] = (
            bench =>
            [
                Touch(bench.Put(VASE, 4, 4, 2)).ValueAt(4, 4), bench.Miss().ValueAt(4, 4), Touch(bench).ValueAt(4, 4), Touch(bench).Count(VASE),
            ],
            [1, 2, 1, 0]),
        ["A lion sleeps until a booster wakes it"] = (
            bench =>
            [
                Touch(bench.Put(LION, 4, 4, 2)).ValueAt(4, 4), Touch(bench).ValueAt(4, 4), bench.Fire(ROCKET_V, 4, 6).ValueAt(4, 4),
                Touch(bench).Count(LION),
            ],
            [2, 2, 1, 0]),
        ["A bouquet scatters what the goal needs and withers"] = (
            bench =>
            [
                Along(Along(Along(bench.Put(BOUQUET, 4, 4).Goal(PETAL, 12)))).GoalOf(PETAL).m_SeenGoals, bench.Count(BOUQUET),
                Along(bench).GoalOf(PETAL).m_SeenGoals, bench.Count(BOUQUET),
            ],
            [9, 1, 12, 0]),
        ["Frost takes a match for each layer"] = (
            bench => [Touch(bench.Put(FROST, 4, 4, 2)).ValueAt(4, 4, layer: 3), Touch(bench).Count(FROST)],
            [1, 0]),
        ["A safe counts the first booster once, then every cell that is touched"] = (
            bench => [Along(bench.Put(SAFE, 4, 4, 3)).ValueAt(4, 4), bench.Fire(BOMB, 6, 4).ValueAt(4, 4), Along(bench).Count(SAFE)],
            [3, 2, 0]),
        ["A songbird flies from a match beside it"] = (bench => [Touch(bench.Put(SONGBIRD, 4, 4)).Count(SONGBIRD)], [0]),
        ["A colour gift leaves its booster to a match of its colour"] = (
            bench =>
            [
                Touch(bench.Put(YELLOW_GIFT, 4, 4), RED).Holds(YELLOW_GIFT, 4, 4), Touch(bench, YELLOW).Holds(ROCKET_H, 4, 4),
                Touch(new ElementBench().Put(BLUE_GIFT, 4, 4), BLUE).Holds(ROCKET_V, 4, 4),
                Touch(new ElementBench().Put(GREEN_GIFT, 4, 4), GREEN).Holds(DRONE, 4, 4),
                Touch(new ElementBench().Put(PURPLE_GIFT, 4, 4), PURPLE).Holds(DISCO, 4, 4),
                Touch(new ElementBench().Put(RED_GIFT, 4, 4), RED).Holds(BOMB, 4, 4),
            ],
            [true, true, true, true, true, true]),
        ["A booster opens a colour gift as well, and finds one booster"] = (
            bench => [bench.Put(RED_GIFT, 4, 4).Fire(ROCKET_V, 4, 6).Holds(BOMB, 4, 4), bench.Count(BOMB)],
            [true, 1]),
        ["A chain of four cells winds in towards its last one with three hits"] = (
            bench =>
            [
                Above(Above(Row(bench, CHAIN), 5), 5).Holds(CHAIN, 3, 4), bench.Holds(CHAIN, 4, 4), Above(bench, 5).Count(CHAIN),
            ],
            [false, true, 0]),
        ["A piggy bank bursts into coins that the goal wants too"] = (
            bench => [Touch(bench.Put(PIGGY_BANK, 4, 4, 2).Goal(COIN, 1)).Count(COIN), Touch(bench).Count(COIN), bench.GoalOf(COIN).m_NeededAmount],
            [0, 4, 5]),
        ["Curtains of one colour fill from the top, then from the left"] = (
            bench =>
            [
                Curtain(Curtain(Curtain(bench, 2, 3), 6, 3), 6, 6).Miss().Holds(CURTAIN, 6, 6), bench.Holds(CURTAIN, 2, 3),
                bench.Miss().Holds(CURTAIN, 2, 3), bench.Holds(CURTAIN, 6, 3), bench.Miss().Holds(CURTAIN, 6, 3),
            ],
            [false, true, false, true, false]),
        ["Wedding rings leave together once they touch"] = (
            bench =>
            [
                Ring(Ring(bench, 4, 4), 6, 4).Miss().Miss().Miss().Count(WEDDING_RING),
                bench.Match((5, 4), (6, 4), (7, 4), (8, 4)).Count(WEDDING_RING),
            ],
            [2, 0]),
        ["A vault opens in the move that breaks its last lion"] = (
            bench =>
            [
                bench.Put(MAGIC_VAULT, 4, 4, 1, ("CompanionID", "19")).Put(LION, 5, 4, 2).Fire(ROCKET_V, 5, 6).Count(MAGIC_VAULT),
                bench.Match((6, 5), (6, 4), (7, 4), (8, 4)).Count(MAGIC_VAULT),
            ],
            [1, 0]),
        ["A leaf goes with one match"] = (bench => [Touch(bench.Put(LEAF, 4, 4)).Count(LEAF)], [0]),
        ["A crown turns to the next colour after every move"] = (
            bench =>
            [
                Along(bench.Put(CROWN, 4, 4, 6, ("Colours", "42354")), RED).ValueAt(4, 4), Along(bench, RED).ValueAt(4, 4),
                bench.Miss().Events[^1], bench.Miss().Events[^1],
            ],
            [4, 4, "Color 5", "Color 4"]),
        ["Every stone of a shelf must be touched"] = (
            bench =>
            [
                Above(Above(Above(Row(bench, SHELF, ("SecondaryBreakValue", "1")), 3), 4), 4).Count(SHELF), Above(Above(bench, 2), 5).Count(SHELF),
            ],
            [1, 0]),
        ["A bird house lets out as many birds as the goal needs, and stays"] = (
            bench =>
            [
                Touch(Touch(bench.Put(BIRD_HOUSE, 4, 4).Goal(SONGBIRD, 3))).GoalOf(SONGBIRD).m_SeenGoals, Touch(bench).GoalOf(SONGBIRD).m_SeenGoals,
                bench.Count(BIRD_HOUSE),
            ],
            [3, 3, 1]),
        ["A booster uncorks the breeze, which clears the row"] = (
            bench =>
            [
                Touch(bench.Put(BREEZE, 4, 4, 1, ("BombData", "9,9,0,0"))).Count(BREEZE), bench.Fire(ROCKET_V, 4, 6).Count(BREEZE),
                bench.ValueAt(0, 4), bench.ValueAt(8, 4), bench.ValueAt(8, 5),
            ],
            [1, 0, 0, 0, 1]),
        ["A hedge that is left alone throws a leaf"] = (
            bench => [Touch(bench.Put(HEDGE, 4, 4, 3)).Count(LEAF), bench.Miss().Count(LEAF)],
            [0, 1]),
        ["A coin breaks beside a match"] = (bench => [Touch(bench.Put(COIN, 4, 4)).Count(COIN)], [0]),
        ["A tea pot boils at the fourth touch, empties its columns and fills up again"] = (
            bench =>
            [
                Along(Along(bench.Put(TEA_POT, 4, 4, 5, ("BombData", "1,0,0,10")))).ValueAt(4, 4), bench.ValueAt(5, 0),
                bench.ValueAt(4, 4), bench.ValueAt(5, 0), bench.ValueAt(6, 0),
            ],
            [5, 0, 5, 0, 1]),
        ["A brick wall falls when one brick has had enough"] = (
            bench => [Above(Above(Row(bench, BRICK_WALL, ("SecondaryBreakValue", "2")), 3), 4).Count(BRICK_WALL), Above(bench, 4).Count(BRICK_WALL)],
            [1, 0]),
        ["Velvet goes layer by layer, and boosters pull it through the gems"] = (
            bench =>
            [
                bench.Put(VELVET, 4, 4, 2).Match((4, 5), (4, 4), (5, 4), (6, 4)).ValueAt(4, 4, layer: 1), bench.Fire(ROCKET_V, 4, 6).Count(VELVET),
            ],
            [1, 0]),
        ["A sweet jar gives one sweet for the first touch, then one for every cell"] = (
            bench =>
            [
                Along(bench.Put(SWEET_JAR, 4, 4).Goal(SWEET_JAR, 9)).GoalOf(SWEET_JAR).AmountLeft(), Along(bench).GoalOf(SWEET_JAR).AmountLeft(),
            ],
            [8, 6]),
        ["A heavy pearl strikes the whole bottom row"] = (
            bench =>
            [
                bench.Put(HEAVY_PEARL, 4, 0, 1, ("BombData", "9,9,0,0")).Count(HEAVY_PEARL),
                bench.ValueAt(0, 0), bench.ValueAt(8, 0), bench.ValueAt(8, 1),
            ],
            [0, 0, 0, 1]),
        ["A jackpot pig bursts after so many blockers"] = (
            bench =>
            [
                Touch(bench.Put(JACKPOT_PIG, 2, 4, 1, ("GoalId", "-1"), ("GoalAmount", "2")).Put(COIN, 4, 4).Put(COIN, 4, 2)).Count(JACKPOT_PIG),
                bench.Match((5, 3), (5, 2), (6, 2), (7, 2)).Count(JACKPOT_PIG), bench.Count(COIN),
            ],
            [1, 0, 10]),
        ["A lamp breaks only while it is lit, every other move"] = (
            bench => [Touch(bench.Put(LAMP, 4, 4, 2)).ValueAt(4, 4), Touch(bench).ValueAt(4, 4), Touch(bench).Count(LAMP)],
            [1, 1, 0]),
        ["An alexandrite yields to the colour that it shows"] = (
            bench =>
            [
                Touch(bench.Put(ALEXANDRITE, 4, 4, 1, ("Colours", "343")), RED).Count(ALEXANDRITE), Touch(bench, BLUE).Count(ALEXANDRITE),
                Touch(bench, BLUE).Count(ALEXANDRITE),
            ],
            [1, 1, 0]),
    };

    /// <summary>
    /// Only the sentences are handed to xUnit, as it can show and store a text but not a function;
    /// the test looks up the rest. A new entry in the table thus becomes a test without further
    /// work. The sentences must differ: the table is filled through its indexer, so a second entry
    /// with the same sentence would silently replace the first.
    /// </summary>
    public static TheoryData<string> Names => [.. Promises.Keys];

    /// <summary>
    /// Fails in two ways. If the board refuses a move, the assertion inside the bench stops the
    /// function at once and, for a match, names its first cell. If all moves go through, the lists
    /// are compared and the position of the difference tells which observation broke the promise.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void AnElementBehavesAsDesigned(string promise)
    {
        // The function has not run yet. The bench starts its game at the first look at the board,
        // so a function has to put its elements and goals before it makes a move or reads a value.
        var (see, expected) = Promises[promise];

        // Every case gets a new bench, so no promise sees the moves of another. Numbers, truth
        // values and texts may stand in one list, but each must have the type that the bench
        // returns. For the gift box with three wraps the list is 2, 1, 0: the bomb takes one wrap
        // although it covers the box and more, the next match leaves one, and the last match
        // removes the box, after which its count is 0.
        Assert.Equal(expected, see(new ElementBench()));
    }

    /// <summary>A match that ends to the right of the middle.</summary>
    private static ElementBench Touch(ElementBench bench, Element color = RED) => bench.Match(color, (5, 5), (5, 4), (6, 4), (7, 4));

    /// <summary>A match above both columns of a large element in the middle.</summary>
    private static ElementBench Along(ElementBench bench, Element color = RED) => bench.Match(color, (3, 6), (3, 5), (4, 5), (5, 5));

    /// <summary>A match that stands on one cell of the middle row.</summary>
    private static ElementBench Above(ElementBench bench, int column) =>
        bench.Match((column + 1, 5), (column, 5), (column, 6), (column, 7));

    /// <summary>A chain over four cells of the middle row.</summary>
    private static ElementBench Row(ElementBench bench, Element id, params (string, string)[] properties)
    {
        // Three cells point to their right neighbour, which ties them together with the fourth.
        // The bench counts distinct pieces, and a shelf or brick wall that still stands counts as
        // 1, so the four cells are one piece on the board. The given properties go to all four:
        // with a SecondaryBreakValue of 2 the wall survives one hit above column 3 and one above
        // column 4, and falls at the second above column 4.
        for (var x = 2; x < 5; x++) bench.Put(id, x, 4, 1, [.. properties, ("Dir", "Right")]);
        // The last cell gets no direction, which ends the row at column 5. The chain is hit above
        // this cell and shortens from the other end: after two hits column 3 is free and column 4
        // still covered, and the third hit clears the rest.
        return bench.Put(id, 5, 4, 1, properties);
    }

    /// <summary>
    /// All curtains ask for three of the same piece, as many as one match of the bench delivers, so
    /// each move can fill only one of them. That makes the order visible: the first move removes
    /// the one at (6, 6), the second the one at (2, 3) and the third the one at (6, 3). They are
    /// put on the board in another order, so the result can't come from that.
    /// </summary>
    private static ElementBench Curtain(ElementBench bench, int x, int y) =>
        bench.Put(CURTAIN, x, y, 1, ("GoalId", "6"), ("GoalAmount", "3"));

    /// <summary>
    /// Both rings name the same companion. They start in columns 4 and 6 with a gem between them,
    /// and three moves elsewhere leave them alone. The last match then switches the red gem from
    /// (5, 4) with the ring in (6, 4), which brings the rings side by side. This works only with a
    /// red match: for any other colour the bench would first lay a red gem over the ring.
    /// </summary>
    private static ElementBench Ring(ElementBench bench, int x, int y) => bench.Put(WEDDING_RING, x, y, 1, ("CompanionID", "32"));
}
