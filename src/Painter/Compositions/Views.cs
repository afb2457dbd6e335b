using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Where the entrance is in the picture, and how large it is. The light is on the emptier side: -1 is left, 1 is right.</summary>
internal sealed record View(SKPoint Foot, float Size, int Side)
{
    public float Horizon { get; init; } = 1090;

    /// <summary>Where the sun or moon is, if not in its usual place. <see cref="Disc"/> is its size.</summary>
    public SKPoint? Sun { get; init; }

    public float Disc { get; init; }

    public float Bend { get; init; } = 1;

    /// <summary>The places for company on the ground, as offsets from the threshold, and the size of things there; null for the usual ones.</summary>
    public (float X, float Y, float Size)[]? Spots { get; init; }

    /// <summary>Whether company can only be on the way itself.</summary>
    public bool OnWay { get; init; }
}

/// <summary>The views of the compositions. Wide buildings are further away.</summary>
internal static class Views
{
    private static readonly HashSet<string> wide =
    [
        "ship", "bridge", "palace", "castle", "moongate", "pyramid", "teapot", "arch", "theatre", "grotto", "twins", "arcade", "store",
    ];

    public static bool IsWide(string building) => wide.Contains(building);

    private static int Side(Random random) => random.Next(2) * 2 - 1;

    public static View Middle(Random random, bool isWide)
    {
        var side = Side(random);
        var (aside, foot, size) = random.Next(4) switch
        {
            0 => (40, 1300, 1f),
            1 => (105, 1235, 0.8f),
            2 => (20, 1350, 1.16f),
            _ => (130, 1290, 0.94f),
        };
        if (isWide) (aside, size) = (aside / 4, size * 0.92f);
        return new(new(540 - side * aside, foot), size, side) { Horizon = foot - new[] { 150, 200, 280 }[random.Next(3)] };
    }

    /// <summary>The door on one third, something tall on the other.</summary>
    public static View Aside(Random random, bool isWide)
    {
        var side = Side(random);
        var low = random.Next(2) == 0;
        return new(new(540 - side * (isWide ? 165 : 215), low ? 1345 : 1215), (isWide ? 0.72f : 0.92f) * (low ? 1.1f : 0.92f), side)
        {
            Horizon = low ? 1210 : 960,
            Sun = new(540 + side * random.Next(120, 220), low ? 520 : 420),
            Spots =
            [
                (side * 190, 190, 2f), (side * -60, 330, 2.5f), (side * 300, 110, 1.5f),
                (side * 420, 330, 2.3f), (side * 120, 470, 2.8f), (side * -170, 130, 1.6f),
            ],
        };
    }

    /// <summary>A small lit door in a great landscape, and a long way to it.</summary>
    public static View Far(Random random, bool isWide)
    {
        var side = Side(random);
        var foot = random.Next(930, 1060);
        return new(new(540 - side * random.Next(90, 200), foot), isWide ? 0.27f : 0.34f, side)
        {
            Horizon = foot - 66,
            Sun = new(540 + side * random.Next(60, 240), foot - random.Next(330, 520)),
            Disc = random.Next(3) == 0 ? 170 : 0,
            Bend = 2.1f,
            Spots =
            [
                (side * 330, 560, 2.6f), (side * -120, 640, 2.9f), (side * 170, 300, 1.5f),
                (side * -150, 240, 1.2f), (side * 420, 420, 2f), (side * -230, 500, 2.2f),
            ],
        };
    }

    /// <summary>From below: a hill, the door on top of it, and much sky.</summary>
    public static View Hill(Random random, bool isWide)
    {
        var side = Side(random);
        var x = 540 - side * random.Next(20, 130);
        return new(new(x, random.Next(1090, 1180)), isWide ? 0.52f : 0.66f, side)
        {
            Horizon = 1480,
            Sun = new(x + side * random.Next(40, 150), random.Next(560, 760)),
            Disc = random.Next(210, 290),
            Spots =
            [
                (side * 250, 180, 1.5f), (side * -270, 230, 1.7f), (side * 330, 460, 2.5f),
                (side * -250, 520, 2.7f), (side * 150, 70, 1f), (side * -170, 76, 1f),
            ],
        };
    }

    /// <summary>A stair winds up a rock.</summary>
    public static View Rock(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * random.Next(30, 120), random.Next(860, 950)), isWide ? 0.44f : 0.58f, side)
        {
            Horizon = 1360,
            Sun = new(540 + side * random.Next(230, 330), random.Next(300, 620)),
            OnWay = true,
            Spots = [(side * 30, 620, 2.2f), (side * 130, 34, 0.95f), (side * -150, 850, 2.6f), (side * -130, 36, 0.95f), (side * 240, 860, 2.6f)],
        };
    }

    /// <summary>Half the picture is its own reflection.</summary>
    public static View Mirror(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * (isWide ? 20 : random.Next(0, 150)), 1010), isWide ? 0.72f : 0.82f, side)
        {
            Horizon = 905,
            Sun = new(540 + side * random.Next(200, 320), random.Next(380, 560)),
            Spots =
            [
                (side * 300, 24, 1.6f), (side * -310, 22, 1.55f), (side * -400, 840, 2.5f),
                (side * -230, 880, 2.5f), (side * 420, 10, 1f), (side * -430, 8, 1f),
            ],
        };
    }

    /// <summary>From inside a dark passage, into the light.</summary>
    public static View Passage(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * random.Next(0, 60), 1180), isWide ? 0.54f : 0.66f, side)
        {
            Horizon = 1050,
            Sun = new(540 + side * random.Next(60, 150), random.Next(520, 640)),
            Spots =
            [
                (side * 225, 335, 1.9f), (side * -225, 350, 1.9f), (side * 120, 96, 1f),
                (side * -130, 90, 1f), (side * 290, 520, 2.9f), (side * -280, 500, 2.9f),
            ],
        };
    }

    /// <summary>A bridge that leads to the door.</summary>
    public static View Causeway(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * random.Next(0, 90), random.Next(1020, 1110)), isWide ? 0.54f : 0.68f, side)
        {
            Horizon = 960,
            Sun = new(540 + side * random.Next(170, 300), random.Next(430, 640)),
            Disc = random.Next(90, 200),
            OnWay = true,
            Spots = [(side * 60, 300, 1.6f), (side * -50, 480, 2.2f), (side * 120, 620, 2.7f), (side * -20, 160, 1f), (side * -170, 700, 2.9f)],
        };
    }

    /// <summary>From a balcony across a square or a garden.</summary>
    public static View Balcony(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * (isWide ? 50 : random.Next(60, 170)), random.Next(1200, 1260)), isWide ? 0.78f : 0.9f, side)
        {
            Horizon = random.Next(880, 1040),
            Spots = [(side * 250, 170, 1.7f), (side * -230, 180, 1.7f), (side * 380, 60, 1.3f), (side * -390, 70, 1.3f), (side * 60, 300, 2f)],
        };
    }

    /// <summary>Through the window of a room.</summary>
    public static View Window(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * random.Next(0, 90), 1200), isWide ? 0.52f : 0.64f, side)
        {
            Horizon = 1060,
            Sun = new(540 + side * random.Next(90, 210), random.Next(400, 560)),
            Spots =
            [
                (side * 210, 120, 1.35f), (side * -190, 130, 1.35f), (side * 110, 60, 0.9f),
                (side * -290, 40, 1f), (side * 300, 30, 1f), (0, 170, 1.5f),
            ],
        };
    }

    /// <summary>Down a stair street, over the roofs.</summary>
    public static View Steps(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * random.Next(10, 80), 1090), isWide ? 0.5f : 0.62f, side)
        {
            Horizon = 560,
            Sun = new(540 + side * random.Next(130, 300), random.Next(230, 420)),
            Disc = 74,
            Spots = [(side * 130, 250, 1.5f), (side * -170, 420, 2.1f), (side * 190, 600, 2.6f), (side * -110, 130, 1.1f), (side * -60, 560, 2.5f)],
        };
    }

    /// <summary>A street that runs away to one side.</summary>
    public static View Street(Random random, bool isWide)
    {
        var side = Side(random);
        return new(new(540 - side * SideStreet.DOOR_ASIDE, 1284), 1, side)
        {
            Horizon = 1010,
            Sun = new(540 + side * 250, random.Next(420, 620)),
            Disc = random.Next(90, 150),
            Spots = [(side * 330, 150, 2f), (side * 200, 330, 2.5f), (side * 470, 30, 1.3f), (side * 560, 280, 2.5f), (side * 20, 420, 2.6f)],
        };
    }

    /// <summary>The door fills the picture.</summary>
    public static View Close(Random random, bool isWide)
    {
        var side = Side(random);
        var size = new[] { 0.92f, 1.06f, 1.2f }[random.Next(3)];
        return new(new(540 - side * random.Next(70, 150), 1370 + 70 * size), size, side)
        {
            Horizon = 1400,
            Sun = new(540 + side * 500, 100),
            Spots = [(side * 360, 46, 2.7f), (side * 430, 250, 3.2f), (side * -330, 240, 3f), (side * 140, 330, 3f)],
        };
    }
}
