/*
 * Builds named, seeded boards for the simulation tests. A name picks a builder from one
 * dictionary; the builder starts from a drawing or a seeded field and chains calls that add
 * elements, goals and drops to a TestLevel, with Row, Pair, Line and Mix for the layouts that
 * recur. The level comes back unstarted, so that options such as Refills or Bonus can still be
 * set, and the caller calls Start on it. The same name and seed give the same level, which
 * replaying a recorded game depends on.
 */
namespace Starveil.Rules.Tests.Simulation;

/// <summary>Boards on which an element plays its part, each with everything that the element needs.</summary>
internal static class Scenes
{
    /// <summary>
    /// Each entry is a function rather than a finished level, because Start adds the standard gems
    /// to the level's own refill pools: a level started twice would hold them twice. Coordinates
    /// count from the bottom left cell, so y = 8 is the top row of a field, although drawings list
    /// their top row first.
    /// </summary>
    private static readonly Dictionary<string, Func<int, TestLevel>> Builders = new()
    {
        ["gems"] = seed => TestLevel.Field(seed).Goal(Element.RED, 60),
        ["holes"] = seed => new TestLevel(seed, "#??????#", "????????", "???##???", "???##???", "?#????#?", "????????", "##????##")
            .Goal(Element.BLUE, 60),
        ["boosters"] = seed => new TestLevel(seed, "HV?B?VH", "?D?O?D?", "BBHVOOD", "?????DD", "VO?D?BB", "HVBOD??", "???????")
            .Goal(Element.YELLOW, 90),
        ["golden boosters"] = seed =>
        {
            // Start reads both switches, so they must be set before it is called.
            var level = TestLevel.Field(seed).Goal(Element.GREEN, 90);
            (level.GoldenBoosters, level.DoubleDisco) = (true, true);
            return level;
        },
        ["no refill"] = seed =>
        {
            var level = TestLevel.Field(seed).Goal(Element.RED, 5);
            // Start turns this into an empty list of layers to refill.
            level.Refills = false;
            return level;
        },
        ["last boosters"] = seed =>
        {
            // Three of the twenty cells are drawn as gems and the others as boosters, so 40 reds
            // are more than the drawing holds and the play rests on the boosters.
            var level = new TestLevel(seed, "DDHVB", "O?D?D", "BDODB", "HDD?O").Put(Element.LETTER_BOX, 3, 1, 4).Goal(Element.RED, 40);
            level.Refills = false;
            return level;
        },
        ["a narrow shaft"] = seed => new TestLevel(seed, "#?#", "#?#", "???", "?#?", "???", "?#D").Goal(Element.BLUE, 20),
        ["a bit of everything"] = Mix,
        ["gift boxes"] = seed => Row(seed, Element.GIFT_BOX, 3).Goal(Element.GIFT_BOX, 9),
        ["petals"] = seed => Row(seed, Element.PETAL, 1).Goal(Element.PETAL, 9),
        ["velvet"] = seed => Row(seed, Element.VELVET, 2).Goal(Element.VELVET, 9),
        ["frost"] = seed => Row(seed, Element.FROST, 2).Goal(Element.FROST, 9),
        ["leaves"] = seed => Row(seed, Element.LEAF, 1).Goal(Element.LEAF, 9),
        ["pearl boxes"] = seed => Pair(seed, Element.PEARL_BOX, 1).Goal(Element.PEARL_BOX, 8),
        ["letter boxes"] = seed => Pair(seed, Element.LETTER_BOX, 4).Goal(Element.RED, 60),
        ["eggs"] = seed => TestLevel.Field(seed).Put(Element.EGG, 1, 8).Put(Element.EGG, 7, 8).Goal(Element.EGG, 6, 10),
        ["perfume cases"] = seed => Pair(seed, Element.PERFUME_CASE, 1, ("Colours", "2345")).Goal(Element.PERFUME_CASE, 2),
        ["vases"] = seed => Row(seed, Element.VASE, 2).Drop(Element.VASE, 5, 2).Goal(Element.VASE, 12),
        ["lions and vaults"] = seed => Pair(seed, Element.LION, 2).Put(Element.MAGIC_VAULT, 1, 5, 1, ("CompanionID", "19"))
            .Put(Element.MAGIC_VAULT, 3, 5, 1, ("CompanionID", "19")).Goal(Element.MAGIC_VAULT, 2),
        ["bouquets"] = seed => Pair(seed, Element.BOUQUET, 1).Goal(Element.PETAL, 30),
        ["safes"] = seed => Pair(seed, Element.SAFE, 4).Goal(Element.SAFE, 2),
        ["songbirds"] = seed => Pair(seed, Element.BIRD_HOUSE, 1).Put(Element.SONGBIRD, 4, 4).Goal(Element.SONGBIRD, 20),
        ["colour gifts"] = seed => TestLevel.Field(seed).Put(Element.YELLOW_GIFT, 0, 4).Put(Element.BLUE_GIFT, 2, 4).Put(Element.GREEN_GIFT, 4, 4)
            .Put(Element.PURPLE_GIFT, 6, 4).Put(Element.RED_GIFT, 8, 4).Goal(Element.RED, 60),
        ["chains"] = seed => Line(Line(TestLevel.Field(seed), Element.CHAIN, 1, 5, 4), Element.CHAIN, 6, 7, 2).Goal(Element.CHAIN, 2),
        ["shelves"] = seed => Line(Line(TestLevel.Field(seed), Element.SHELF, 1, 5, 3, "2"), Element.SHELF, 6, 7, 4, "1").Goal(Element.SHELF, 2),
        ["brick walls"] = seed => Line(Line(TestLevel.Field(seed), Element.BRICK_WALL, 1, 5, 5, "2"), Element.BRICK_WALL, 6, 7, 3, "3")
            .Goal(Element.BRICK_WALL, 2),
        ["curtains"] = seed => TestLevel.Field(seed).Put(Element.CURTAIN, 1, 8, 1, ("GoalId", "6"), ("GoalAmount", "12"), ("Size", "3,2"))
            .Put(Element.CURTAIN, 5, 4, 1, ("GoalId", "6"), ("GoalAmount", "8"), ("Size", "2,3")).Goal(Element.CURTAIN, 2).Goal(Element.RED, 30),
        ["wedding rings"] = seed => TestLevel.Field(seed).Put(Element.WEDDING_RING, 3, 4, 1, ("CompanionID", "32"))
            .Put(Element.WEDDING_RING, 5, 4, 1, ("CompanionID", "32")).Goal(Element.WEDDING_RING, 2),
        ["crowns"] = seed => Pair(seed, Element.CROWN, 5, ("Colours", "42354")).Goal(Element.CROWN, 2),
        ["breezes"] = seed => Row(seed, Element.BREEZE, 1, ("BombData", "9,9,0,0")).Goal(Element.BREEZE, 9),
        ["marble"] = seed => Row(seed, Element.MARBLE, 1).Goal(Element.RED, 60),
        ["hedges"] = seed => Row(seed, Element.HEDGE, 3).Goal(Element.LEAF, 3).Goal(Element.HEDGE, 9),
        ["tea pots"] = seed => Pair(seed, Element.TEA_POT, 5, ("BombData", "1,0,0,10")).Goal(Element.RED, 60),
        ["sweet jars"] = seed => Pair(seed, Element.SWEET_JAR, 1).Goal(Element.SWEET_JAR, 12),
        ["heavy pearls"] = seed => TestLevel.Field(seed).Put(Element.HEAVY_PEARL, 2, 8, 1, ("BombData", "9,9,0,0"))
            .Put(Element.HEAVY_PEARL, 6, 5, 1, ("BombData", "9,9,0,0")).Goal(Element.HEAVY_PEARL, 2),
        ["coins and pigs"] = seed =>
        {
            // A goal of 0 coins needs nothing broken, but its rate of 1 still puts coins among the
            // goal drops. A goal rate above zero also makes Start set m_BlockVsGoalRate to 90
            // instead of 100.
            var level = Row(seed, Element.PIGGY_BANK, 2)
                .Put(Element.JACKPOT_PIG, 4, 8, 1, ("GoalId", "-1"), ("GoalAmount", "25")).Goal(Element.COIN, 0, 1);
            // Makes Start return a BonusLevel in place of a plain Simulator.
            level.Bonus = true;
            return level;
        },
        ["lamps"] = seed => Row(seed, Element.LAMP, 2).Goal(Element.LAMP, 9),
        ["alexandrites"] = seed => Row(seed, Element.ALEXANDRITE, 1, ("Colours", "343")).Goal(Element.ALEXANDRITE, 9),
    };

    /// <summary>
    /// The settling test takes its cases from here, so a scene added to the dictionary is tested
    /// without further change.
    /// </summary>
    public static IEnumerable<string> Names => Builders.Keys;

    /// <summary>
    /// Gives a new level on each call; an unknown name throws a KeyNotFoundException.
    /// </summary>
    public static TestLevel Build(string name, int seed) => Builders[name](seed);

    /// <summary>Elements that no designer would put on one board, each in a place of its own.</summary>
    private static TestLevel Mix(int seed)
    {
        (Element Id, int Value, (string, string)[] Properties)[] elements =
        [
            (Element.GIFT_BOX, 3, []), (Element.VELVET, 2, []), (Element.FROST, 2, []), (Element.PEARL_BOX, 1, []), (Element.LETTER_BOX, 4, []),
            (Element.EGG, 1, []), (Element.PERFUME_CASE, 1, [("Colours", "2345")]), (Element.VASE, 2, []), (Element.LION, 2, []),
            (Element.BOUQUET, 1, []), (Element.SAFE, 4, []), (Element.SONGBIRD, 1, []), (Element.PURPLE_GIFT, 1, []), (Element.RED_GIFT, 1, []),
            (Element.CHAIN, 1, []), (Element.PIGGY_BANK, 2, []), (Element.CURTAIN, 1, [("GoalId", "6"), ("GoalAmount", "9"), ("Size", "2,2")]),
            (Element.WEDDING_RING, 1, [("CompanionID", "32")]), (Element.MAGIC_VAULT, 1, [("CompanionID", "19")]), (Element.LEAF, 1, []),
            (Element.CROWN, 4, [("Colours", "42354")]), (Element.SHELF, 1, [("SecondaryBreakValue", "1")]), (Element.BIRD_HOUSE, 1, []),
            (Element.BREEZE, 1, [("BombData", "9,9,0,0")]), (Element.HEDGE, 3, []), (Element.COIN, 1, []),
            (Element.TEA_POT, 5, [("BombData", "1,0,0,10")]), (Element.BRICK_WALL, 1, [("SecondaryBreakValue", "2")]), (Element.SWEET_JAR, 1, []),
            (Element.HEAVY_PEARL, 1, [("BombData", "9,9,0,0")]), (Element.LAMP, 2, []), (Element.ALEXANDRITE, 1, [("Colours", "343")]),
            (Element.MARBLE, 1, []), (Element.BOMB, 1, []), (Element.DISCO, 1, []), (Element.DRONE, 1, []),
        ];
        // One generator picks the elements and their cells in turn, so adding an element to the
        // list or changing the order of the draws gives other boards for the same seeds.
        var random = new Random(seed);
        // Songbirds drop at a goal rate of 5 and vases at 3 percent, so Start leaves 97 for the
        // standard gems against blockers.
        var level = TestLevel.Field(seed).Goal(Element.PETAL, 12).Goal(Element.SONGBIRD, 6, 5).Goal(Element.RED, 25).Drop(Element.VASE, 3, 2);
        for (var place = 0; place < 9; place++)
        {
            // Elements are drawn with repetition, so one may appear several times, and one with a
            // CompanionID may stand without a partner.
            var (id, value, properties) = elements[random.Next(elements.Length)];
            // Each place owns a block of three by three cells. Place 4 gets x = 3 or 4 and y = 4
            // or 5; a piece of two by two cells grows right and down from there and stays within
            // columns 3 to 5 and rows 3 to 5, clear of its neighbours.
            level.Put(id, place % 3 * 3 + random.Next(2), place / 3 * 3 + 1 + random.Next(2), value, properties);
        }
        return level;
    }

    /// <summary>Every other cell of two rows.</summary>
    private static TestLevel Row(int seed, Element id, int value, params (string, string)[] properties)
    {
        var level = TestLevel.Field(seed);
        // Even columns use row 3 and odd columns row 5, which makes nine pieces, five below and
        // four above.
        for (var i = 0; i < 9; i++) level.Put(id, i, 3 + i % 2 * 2, value, properties);
        return level;
    }

    /// <summary>
    /// Both cells are top left corners. The first piece can be four cells wide before it reaches
    /// the second, and the second three before it leaves the field.
    /// </summary>
    private static TestLevel Pair(int seed, Element id, int value, params (string, string)[] properties) =>
        TestLevel.Field(seed).Put(id, 2, 5, value, properties).Put(id, 6, 4, value, properties);

    /// <summary>A group of cells from left to right.</summary>
    private static TestLevel Line(TestLevel level, Element id, int x, int y, int length, string breakValue = "1")
    {
        // Cuts the line at the right edge: on a field of width 9, a length of 4 from x = 7 becomes
        // 2.
        length = Math.Min(length, level.Width - x);
        for (var i = 0; i < length; i++)
        {
            (string, string) value = ("SecondaryBreakValue", breakValue);
            // A cell with Dir points to its right neighbour, so the last one must go without it or
            // the group would point past its end. A length of 3 gives Right, Right and none, with
            // the break value on all three.
            level.Put(id, x + i, y, 1, i < length - 1 ? [("Dir", "Right"), value] : [value]);
        }
        return level;
    }
}
