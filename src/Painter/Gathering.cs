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
    private readonly HashSet<int> m_Used = [];
    private readonly OpenWater? m_Water = e.FindWater();

    public void Paint()
    {
        // The fewer animals of a kind, the earlier they get their places: one dragon before five owls.
        foreach (var animal in wish.Animals.Where(animal => animal.How == null).OrderBy(one => CountOf(one, Figure.All[one.Name]))) Add(animal);
        var trees = wish.Plants.Where(plant => plant.How == null && Company.IsTree(plant)).ToArray();
        foreach (var tree in trees.Where(tree => tree.Count == 1 && !Carries(tree)))
        {
            // On a bridge or a stair the tree would hide the door, so it is painted beside it.
            if (view.OnWay && e.Plateau is { } room) m_All.Add((0, () => SingleTree(tree, e.Foot.X + e.Side * room * 0.8f, e.Foot.Y + 16, 1)));
            else Stand(90, 250, (x, y, size, _) => SingleTree(tree, x, y, size));
        }
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && Carries(plant)))
        {
            Stand(Company.Half(plant), Company.Tall(plant), (x, y, size, left) => WithRiders(plant, x, y, size, () =>
                Company.Draw(e, plant, x, y, size * (Company.IsTree(plant) ? 1.9f : 3.4f) * 0.6f, left, 0)));
        }
        foreach (var thing in wish.Things.Where(thing => thing.How == null && !Company.IsHanging(thing)))
        {
            if (Carries(thing)) AddThing(thing);
            else if (thing.Name == "lantern") AddLanterns(thing);
            else if (thing.Name is "ship" or "boat") AddBoats(thing);
            else AddThing(thing);
        }
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && !Company.IsTree(plant))) AddBed(plant);
        foreach (var (_, paint) in m_All.OrderBy(one => one.Y)) paint();
        if (wish.Things.Any(thing => thing.Name == "paperlantern")) Things.Bunting(e, 70, 210, true);
    }

    private bool Carries(Named ground) => wish.All.Any(one => one.How != null && one.Ground == ground.Name);

    /// <summary>
    /// Paints something at the next free place, if there is one. half is half its width and tall its height, both at size 1. The callback gets x and
    /// y, the size there, and whether to look left.
    /// </summary>
    private void Stand(float half, float tall, Action<float, float, float, bool> paint)
    {
        var here = view.Spots ?? (m_Ground == "lake" ? shores : m_Ground == "space" ? rock : spots);
        // There is water beside a ship. If no jetty leads to the ship, everything is on the near bank.
        if (setting.Afloat && e.Pool && !view.OnWay) here = [.. here.Where(spot => spot.Y > 100)];
        var large = wish.Animals.Count == 1 && wish.Animals[0].Count == 1 ? 1.25f : 1;      // the only animal is worth a closer look
        (float Share, int Nth, float X, float Y, float Size) best = (0.4f, -1, 0, 0, 0);
        for (var i = 0; i < here.Length * 2 && best.Share > 0.1f; i++)
        {
            var nth = i % here.Length;
            if (m_Used.Contains(nth)) continue;
            var (dx, dy, size) = here[nth];
            // Nothing is wider than about a third of the picture. The second round tries the same places at a smaller size.
            size = MathF.Min(size * large, 200 / half) * (i < here.Length ? 1 : 0.7f);
            if (e.Side > 0 && view.Spots == null) dx = -dx;         // the near frame is heavier on the other side
            float y = e.Foot.Y + dy + e.Between(-10, 14), x = e.Foot.X + dx + e.Between(-24, 24);
            if (view.OnWay && (setting.Afloat || dy > 100))
            {
                var (middle, way) = Grounds.WayAt(e, y);
                x = middle + MathF.Sign(dx) * way * 0.5f;
                size = MathF.Min(size, (way * 1.5f + 24) / half);
                if (setting.Afloat) size *= 0.6f;       // or it would hide the door
            }
            x = Easel.Inside(x, half * size + 24);
            var share = e.Taken.Share(Taken.Area(x, y, half * size, tall * size));
            if (share < best.Share) best = (share, nth, x, y, size);
        }
        if (best.Nth < 0) return;
        m_Used.Add(best.Nth);
        e.Taken.Add(Taken.Area(best.X, best.Y, half * best.Size, tall * best.Size));
        m_All.Add((best.Y, () => paint(best.X, best.Y, best.Size, best.X > e.Foot.X)));
    }

    private void WithRiders(Named carrier, float x, float y, float size, Action paint)
    {
        e.Rimmed(paint);
        Related.Riders(e, wish, carrier.Name, x, y, size, e.Trace(paint));
    }

    private void Add(Named animal)
    {
        var figure = Figure.All[animal.Name];
        var tall = Company.Tall(animal);
        var count = CountOf(animal, figure);
        if (figure.Home is "water" or "sea" && m_Ground != "underwater" && OnWater(animal, figure, count)) return;
        for (var i = 0; i < count; i++)
        {
            var nth = i;
            if (figure.Home is "air" or "sea" or "sky")
            {
                var high = Moving.Tall(e, figure, figure.Home == "sea" ? tall * 1.3f : tall);
                if ((figure.Height < 18 ? Moving.Swarm(e, i) : Moving.Air(e, high * figure.Half, high)) is not { } at) break;
                m_All.Add((0, () => Moving.Fly(e, figure, animal, at, high)));
            }
            else Stand(tall * MathF.Min(1.2f, figure.Half), tall, (x, y, size, left) => OnFoot(animal, figure, nth, x, y, size, left));
        }
    }

    /// <summary>Adds animals that swim or leap on the open water. Returns false if there is no room for them.</summary>
    private bool OnWater(Named animal, Figure figure, int count)
    {
        var tall = Company.Tall(animal) * (figure.Home == "sea" ? 1.5f : 1.4f);
        var places = Float(count, tall, tall * MathF.Max(0.7f, figure.Half));
        foreach (var (nth, (x, y, size)) in places.Index()) m_All.Add((y, () => Paint(nth, x, y, tall * size)));
        return places.Count > 0;

        void Paint(int nth, float x, float y, float high)
        {
            if (figure.Home == "sea") Moving.Leap(e, figure, animal, x, y, high);
            else Moving.Swim(e, figure, animal, nth, x, y, high);
        }
    }

    /// <summary>Finds and reserves places on the open water. The first ones are on the side of the light.</summary>
    private List<(float X, float Y, float Size)> Float(int count, float tall, float half) =>
        m_Water?.Find(count, tall, half, nth => e.Foot.X + (nth % 3 == 2 ? -e.Side : e.Side) * (300 + nth * 20), e.Taken) ?? [];

    private static int CountOf(Named animal, Figure figure)
    {
        if (animal.Count > 0) return Math.Min(animal.Count, 9);
        if (figure.Home is "street" or "sky") return 1;
        if (figure.Home == "air") return figure.Height < 24 ? 9 : 4;
        if (figure.Home == "sea" && figure.Height < 60) return figure.Height < 40 ? 5 : 3;
        return figure.Height > 90 ? 1 : 2;
    }

    private void OnFoot(Named animal, Figure figure, int nth, float x, float y, float size, bool left)
    {
        float natural = Company.Tall(animal), tall = natural * size;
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
            e.Fill(Paths.Oval(at, height, tall * 0.014f, tall * 0.014f), Hex(new[] { 0xFFE08Au, 0xFF7A6Au, 0x8AC8FFu }[i % 3]));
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

    /// <summary>Adds boats or ships on the water. If there is no free water, a boat is put on the ground and a ship is left out.</summary>
    private void AddBoats(Named boat)
    {
        if (boat.Name == "ship" && wish.Buildings.Count == 0) return;       // this ship is the entrance
        var isShip = boat.Name == "ship";
        float tall = isShip ? 300 : 150;
        var places = Float(boat.Count > 0 ? Math.Min(boat.Count, 5) : 2, tall, tall * 0.5f);
        foreach (var (x, y, size) in places)
        {
            m_All.Add((y, () => e.Rimmed(() =>
            {
                if (isShip) Ships.Tall(e, x, y, tall * size, true, boat.Color); else Ships.Boat(e, x, y, tall * size, boat.Color);
            })));
        }
        if (places.Count == 0 && !isShip) Stand(65, 130, (x, y, size, _) => e.Rimmed(() => Ships.Boat(e, x, y, 130 * size, boat.Color)));
    }

    private void AddThing(Named thing)
    {
        var least = thing.Name switch { "jewel" or "crystal" or "pumpkin" or "candle" => 4, "umbrella" => 3, _ => 1 };
        for (var i = 0; i < Math.Clamp(thing.Count, least, 7); i++)
        {
            var nth = i;
            Stand(Company.Half(thing), Company.Tall(thing), (x, y, size, left) =>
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
            // Nothing can grow beside a bridge or a stair, so the plants are painted around the door.
            if (view.OnWay && e.Plateau is { } room)
            {
                x = e.Foot.X + (i % 2 * 2 - 1) * e.Between(e.DoorWidth * 0.8f, room * 0.9f);
                (y, size) = (e.Foot.Y + e.Between(6, 26), e.Between(40, 64));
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
