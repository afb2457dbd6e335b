using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>
/// Everything that the words ask for on the ground around the entrance, or in the air above it. First all of it gets a place, and then it is painted
/// from far to near.
/// </summary>
internal sealed class Gathering(Easel e, Wish wish, Setting setting, View view)
{
    // Places on the ground, as offsets from the threshold: sideways, towards the viewer, and how large things are there.
    private static readonly (float X, float Y, float Size)[] spots =
    [
        (-265, 236, 2.1f), (300, 268, 2.2f), (-390, 70, 1.45f), (395, 82, 1.5f), (-175, 420, 2.6f),
        (215, 440, 2.7f), (-430, 330, 2.2f), (440, 372, 2.3f), (30, 500, 2.7f), (-300, 520, 2.8f),
    ];

    // Places at a lake: on its far shore and on the near bank.
    private static readonly (float X, float Y, float Size)[] shores =
        [(-300, 34, 1.5f), (320, 36, 1.5f), (-400, 640, 2.5f), (420, 640, 2.5f), (-430, 24, 1.3f), (450, 26, 1.3f)];

    // Places on a rock in space, where there is little room.
    private static readonly (float X, float Y, float Size)[] rock =
        [(-215, 96, 2f), (235, 104, 2.05f), (-330, 46, 1.25f), (345, 52, 1.25f), (-70, 150, 1.6f), (100, 160, 1.6f)];

    private readonly string m_Ground = setting.Ground;
    private readonly List<(float Y, Action Paint)> m_All = [];
    private int m_Standing, m_Flying;

    public void Paint()
    {
        foreach (var animal in wish.Animals.Where(animal => animal.How == null)) Add(animal);
        var trees = wish.Plants.Where(plant => plant.How == null && Company.IsTree(plant)).ToArray();
        foreach (var tree in trees.Where(tree => tree.Count == 1 && !Carries(tree)))
        {
            // On a bridge or a stair the tree would hide the door, so it is painted beside it.
            if (view.OnWay && e.Plateau is { } room) m_All.Add((0, () => SingleTree(tree, e.Foot.X + e.Side * room * 0.8f, e.Foot.Y + 16, 1)));
            else Stand((x, y, size, _) => SingleTree(tree, x, y, size));
        }
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && Carries(plant)))
        {
            Stand((x, y, size, left) => WithRiders(plant, x, y, size, () =>
                Company.Draw(e, plant, x, y, size * (Company.IsTree(plant) ? 1.9f : 3.4f) * 0.6f, left, 0)));
        }
        foreach (var thing in wish.Things.Where(thing => thing.How == null && !Company.IsHanging(thing)))
        {
            if (Carries(thing)) AddThing(thing);
            else if (thing.Name == "lantern") AddLanterns(thing);
            else if (thing.Name == "boat" && e.Pool && !setting.HasSea) AddBoats(thing);
            else if (thing.Name is not ("ship" or "boat")) AddThing(thing);         // those lie behind the entrance
        }
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && !Company.IsTree(plant))) AddBed(plant);
        foreach (var (_, paint) in m_All.OrderBy(one => one.Y)) paint();
        if (wish.Things.Any(thing => thing.Name == "paperlantern")) Things.Bunting(e, 70, 210, true);
    }

    private bool Carries(Named ground) => wish.All.Any(one => one.How != null && one.Ground == ground.Name);

    /// <summary>
    /// Paints something at the next free place, if there is one. The callback gets x and y, the size there, and whether to look left.
    /// </summary>
    private void Stand(Action<float, float, float, bool> paint)
    {
        var here = view.Spots ?? (m_Ground == "lake" ? shores : m_Ground == "space" ? rock : spots);
        // There is water beside a ship. If no jetty leads to the ship, everything is on the near bank.
        if (setting.Afloat && e.Pool && !view.OnWay) here = [.. here.Where(spot => spot.Y > 100)];
        if (m_Standing >= here.Length) return;
        var (dx, dy, size) = here[m_Standing++];
        if (wish.Animals.Count == 1 && wish.Animals[0].Count == 1) size *= 1.25f;       // the only animal is worth a closer look
        if (e.Side > 0 && view.Spots == null) dx = -dx;         // the near frame is heavier on the other side
        float y = e.Foot.Y + dy + e.Between(-10, 14), x = e.Foot.X + dx + e.Between(-24, 24);
        if (view.OnWay && (setting.Afloat || dy > 100))
        {
            var (middle, half) = Grounds.WayAt(e, y);
            x = middle + MathF.Sign(dx) * half * 0.5f;
            if (setting.Afloat) size *= 0.6f;       // or it would hide the door
        }
        m_All.Add((y, () => paint(x, y, size, x > e.Foot.X)));
    }

    private void WithRiders(Named carrier, float x, float y, float size, Action paint)
    {
        e.Rimmed(paint);
        Related.Riders(e, wish, carrier.Name, x, y, size, e.Trace(paint));
    }

    private void Add(Named animal)
    {
        var figure = Figure.All[animal.Name];
        var isSmall = figure.Height < 24;
        var tall = Company.Tall(animal);
        for (var i = 0; i < CountOf(animal, figure); i++)
        {
            var nth = i;
            var slot = figure.Home is "air" or "sea" && !isSmall ? m_Flying++ : 0;
            switch (figure.Home)
            {
                case "air":
                    m_All.Add((0, () => Moving.Fly(e, figure, animal, nth, slot, tall)));
                    break;
                case "sea" when e.Pool:
                    m_All.Add((0, () => Moving.Leap(e, figure, animal, nth)));
                    break;
                case "sea" when m_Ground is "sea" or "harbour" or "beach" or "ice":
                    break;      // already there, behind the entrance
                case "sea":
                    m_All.Add((0, () => Moving.Fly(e, figure, animal, nth, slot, tall * 1.3f)));
                    break;
                case "water" when m_Ground is "lake" or "sea" or "harbour":
                    // Close in front of the entrance, or beside a bridge; otherwise on the water behind the land, and smaller if that is far away.
                    var (size, line) = e.Pool || view.OnWay && view.Horizon < e.Foot.Y ? (1.9f, e.Foot.Y + 170)
                        : m_Ground == "sea" ? (1.9f, e.Horizon + 110)
                        : (0.9f, e.Horizon + 20);
                    m_All.Add((0, () => Moving.Swim(e, figure, animal, nth, tall * size, line)));
                    break;
                default:
                    Stand((x, y, size, left) => OnFoot(animal, figure, nth, x, y, size, left));
                    break;
            }
        }
    }

    private static int CountOf(Named animal, Figure figure)
    {
        if (animal.Count > 0) return Math.Min(animal.Count, 9);
        if (figure.Home == "air") return figure.Height < 24 ? 9 : 4;
        if (figure.Home == "sea" && figure.Height < 60) return 5;
        return figure.Height > 90 ? 1 : 2;
    }

    private void OnFoot(Named animal, Figure figure, int nth, float x, float y, float size, bool left)
    {
        float natural = Company.Tall(animal), tall = natural * size;
        var room = MathF.Min(430, tall * figure.Half + 24);
        x = Math.Clamp(x, room, Easel.WIDTH - room);
        e.Shine(x - e.Side * natural * 0.14f, y, tall * 0.42f, e.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.16f);
        // Figures near the lower edge may turn their back and look at the door, like the viewer.
        var looksAtDoor = figure.Can("back") && y > 1480 && MathF.Abs(x - 540) < 330;
        var pose = looksAtDoor ? "back" : figure.Pose(e.Seed + nth, "fly", "back");
        e.Rimmed(Paint, 2.2f, 0.75f);
        if (nth == 0 && Carries(animal)) Related.Riders(e, wish, animal.Name, x, y, size, e.Trace(Paint));

        void Paint()
        {
            if (animal.Holds is { } cloth) Things.Umbrella(e, x + (left ? -0.2f : 0.2f) * natural * size, y - tall * 0.42f, tall * 1.1f, cloth);
            figure.Draw(e, x, y, tall, left, animal.Color, pose);
        }
    }

    /// <summary>Paints a single tree that the words ask for, in front of the house. A fir has lights in it.</summary>
    private void SingleTree(Named plant, float x, float y, float size)
    {
        var tall = 270 * size;
        e.Shine(x, y, tall * 0.34f, e.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.2f);
        Company.Tree(e, plant, x, y, tall);
        if (plant.Name != "fir") return;
        for (var i = 0; i < 24; i++)
        {
            float down = 0.12f + i / 24f * 0.8f, at = x + MathF.Sin(i * 2.4f) * tall * 0.2f * down, height = y - tall * (1 - down);
            e.Fill(Shapes.Oval(at, height, tall * 0.014f, tall * 0.014f), Hex(new[] { 0xFFE08Au, 0xFF7A6Au, 0x8AC8FFu }[i % 3]));
            e.Glow(at, height, tall * 0.08f, Hex(0xFFD070).Fade(0.7f));
        }
        Things.Star(e, x, y - tall * 0.98f, tall * 0.12f);
    }

    /// <summary>Lanterns line the way to the door.</summary>
    private void AddLanterns(Named lantern)
    {
        for (var i = 0; i < Math.Clamp(lantern.Count, 6, 10); i++)
        {
            var near = i / 2 / 3f;
            float y = e.Foot.Y + 60 + near * near * 400 + near * 90;
            var (middle, half) = Grounds.WayAt(e, y);
            var x = middle + (i % 2 * 2 - 1) * (half + 34 + near * 20);
            m_All.Add((y, () => Things.Lantern(e, x, y, 74 + near * 96, lantern.Color)));
        }
    }

    /// <summary>Boats on a pond or a canal in front of the entrance.</summary>
    private void AddBoats(Named boat)
    {
        for (var i = 0; i < Math.Clamp(boat.Count, 2, 4); i++)
        {
            var side = i % 2 == 0 ? e.Side : -e.Side;
            float x = e.Foot.X + side * e.Between(330, 400) * view.Size, y = e.Foot.Y + (130 + i * 110) * view.Size;
            var height = (190 + i * 50) * view.Size;
            m_All.Add((y, () => e.Rimmed(() => Ships.Boat(e, x, y, height, boat.Color))));
        }
    }

    private void AddThing(Named thing)
    {
        var least = thing.Name switch { "jewel" or "crystal" or "pumpkin" or "candle" => 4, "umbrella" => 3, _ => 1 };
        for (var i = 0; i < Math.Clamp(thing.Count, least, 7); i++)
        {
            var nth = i;
            Stand((x, y, size, left) =>
            {
                void Paint() => Company.Draw(e, thing, x, y, size, left, nth);
                if (nth == 0 && Carries(thing)) WithRiders(thing, x, y, size, Paint); else e.Rimmed(Paint);
            });
        }
    }

    /// <summary>Flowers, mushrooms, reeds or corals on both sides of the way.</summary>
    private void AddBed(Named plant)
    {
        var count = plant.Count > 0 ? Math.Min(plant.Count, 12) : plant.Name == "mushroom" ? 9 : 46;
        for (var i = 0; i < count; i++)
        {
            float near = MathF.Sqrt(e.Random.NextSingle()), y = e.Foot.Y + 24 + near * 520, size = 60 + near * 130;
            var (middle, half) = Grounds.WayAt(e, y);
            var x = e.Chance(0.5f) ? middle - half - e.Between(16, 400) : middle + half + e.Between(16, 400);
            // Only reeds and corals grow in the water. Everything else is on the far and near banks.
            if (e.Pool && plant.Name is not ("reed" or "coral"))
            {
                (x, y, size) = i % 5 < 3
                    ? (e.Between(20, 1060), e.Foot.Y + e.Between(20, 46), e.Between(50, 76))
                    : (540 - e.Side * e.Between(250, 530), e.Between(1850, 1940), e.Between(150, 250));
            }
            m_All.Add((y, () => Grow(plant, x, y, size)));
        }
    }

    private void Grow(Named plant, float x, float y, float size)
    {
        switch (plant.Name)
        {
            case "mushroom": Plants.Mushroom(e, x, y, size * 0.9f, plant.Color); break;
            case "reed": Plants.Reed(e, x, y, size * 1.8f); break;
            case "coral": Plants.Coral(e, x, y, size * 1.2f, plant.Color ?? Hex(0xE8708A)); break;
            default: Plants.Flower(e, plant.Name, x, y, size, plant.Color); break;
        }
    }
}
