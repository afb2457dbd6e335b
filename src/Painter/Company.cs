/*
 * Paints what the words ask for besides the entrance, choosing the painting routine by the thing's
 * name. The composer calls InSky for the backdrop and Behind before it paints the entrance, so
 * that the entrance covers both. Draw paints a single thing: it takes the height from Tall, tries
 * the figures first, and passes on trees to Tree and the remaining names to Thing. Variation comes
 * from the easel's seed, its random offsets and the running number nth. A Count of 0 means that no
 * number was given.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Animals, plants and things that the words ask for. Those on the ground are a <see cref="Gathering"/>.</summary>
internal static class Company
{
    /// <summary>
    /// Membership decides more than the label: trees are 300 tall in Tall and go to Tree, while
    /// hanging things are candidates for InSky.
    /// </summary>
    private static readonly HashSet<string>
        trees = ["tree", "fir", "palm", "cactus", "cypress", "blossomtree", "willow", "bamboo"],
        hanging = ["balloon", "star", "paperlantern", "planet", "heart"];

    // Places in the sky around the top of a building: from the middle, from above, and how tall things are there.
    private static readonly (float X, float Y, float Size)[] skies =
    [
        (-370, 250, 330), (360, 150, 230), (-170, 110, 170), (415, 560, 190), (-420, 690, 150),
        (160, 90, 130), (240, 330, 120), (-450, 120, 120), (440, 800, 110),
    ];

    private static readonly SKColor[] stones = [Hex(0xE2466C), Hex(0x4E7EE6), Hex(0x2FAE7C), Hex(0xF2B446), Hex(0x9A62E0)];

    public static bool IsTree(Named plant) => trees.Contains(plant.Name);

    /// <summary>Whether the thing hangs in the air instead of standing on the ground.</summary>
    public static bool IsHanging(Named thing) => hanging.Contains(thing.Name);

    /// <summary>What flies or hangs in the sky behind the entrance.</summary>
    public static void InSky(Easel e, Wish wish)
    {
        e.Depth = 0.12f;
        SKColor[] colors = [Hex(0xCF3056), Hex(0xEBA040), Hex(0x5A7AD0), Hex(0x3FA57C)];
        foreach (var thing in wish.Things.Where(thing => thing.How == null && IsHanging(thing) && thing.Name != "paperlantern"))
        {
            // A given number is capped at the nine places; without one there are seven stars or
            // hearts, or four of the others.
            var count = thing.Count > 0 ? Math.Min(thing.Count, skies.Length) : thing.Name is "star" or "heart" ? 7 : 4;
            // Runs backwards so that the first place, which has the largest size, is painted last
            // and lies over its neighbours.
            for (var i = count - 1; i >= 0; i--)
            {
                var (dx, y, size) = skies[i];
                // The side mirrors the layout: the first place, at -370, lands near 910 when Side
                // is 1 and near 170 when it is -1.
                float x = 540 + dx * -e.Side + e.Between(-14, 14);
                switch (thing.Name)
                {
                    case "balloon":
                        // The places give the top, but a balloon is placed by its foot, hence y +
                        // size.
                        e.Rimmed(() => Ships.Balloon(e, x, y + size, size, thing.Color ?? colors[i % 4]));
                        break;
                    case "planet":
                        Heights.Planet(e, x, y, size * 0.34f, thing.Color ?? colors[(i + 1) % 4], i == 0);
                        break;
                    case "heart":
                        var rose = Hex(i % 2 == 0 ? 0xE2466Cu : 0xF7A0B8u);
                        // Hearts are drawn in towards the middle: an x of 910 becomes about 806.
                        // Adding half the size to y keeps the top at the place's height.
                        Things.Heart(e, 540 + (x - 540) * 0.72f, y + size * 0.5f, size * 0.5f, thing.Color ?? rose);
                        break;
                    default:
                        Things.Star(e, x, y, size * 0.26f, thing.Color);
                        break;
                }
            }
        }
    }

    /// <summary>Paints the trees beside and behind the entrance.</summary>
    public static void Behind(Easel e, Wish wish)
    {
        // A plant with a Count of exactly 1 is left out here, as is one that is tied to something
        // else by How.
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && plant.Count != 1 && IsTree(plant)))
        {
            var count = plant.Count > 0 ? Math.Min(plant.Count, 8) : 4;
            for (var i = 0; i < count; i++)
            {
                // The integer division makes pairs: trees 0 and 1 stand about 330 to the left and
                // right, 2 and 3 about 460, up to 720 for the last pair of eight.
                float side = i % 2 == 0 ? -1 : 1, away = 330 + i / 2 * 130 + e.Between(-20, 20);
                // On a summit they crowd together, and are smaller.
                var size = e.Plateau / 430 ?? 1;
                // Each further tree stands lower and is taller, so it looks nearer and rightly
                // covers those painted before it. Without a plateau, tree 3 has its foot 68 below
                // the door's and is 520 tall.
                Tree(e, plant, e.Foot.X + side * away * size, e.Foot.Y - 10 + i * (e.Plateau == null ? 26 : 4), (430 + i * 30) * size);
            }
        }
    }

    public static void Tree(Easel e, Named plant, float x, float foot, float height)
    {
        // Plain trees and willows have no case of their own and reach the default with their name
        // dropped.
        switch (plant.Name)
        {
            case "fir": Plants.Fir(e, x, foot, height); break;
            case "palm": Plants.Palm(e, x, foot, height); break;
            case "cactus": Plants.Cactus(e, x, foot, height * 0.6f); break;
            case "cypress": Plants.Cypress(e, x, foot, height); break;
            case "blossomtree": Plants.Tree(e, x, foot, height, (plant.Color ?? Hex(0xF7B2CC)).Lift(0.3f * e.Light.Lamps)); break;
            case "bamboo":
                for (var i = 0; i < 7; i++)
                {
                    // Seven stalks spread from 78 left of x to 78 right, before the random shift.
                    // They can reach 1.7 times the height asked for.
                    float at = x + (i - 3) * 26 + e.Between(-8, 8), tall = height * e.Between(1, 1.7f), lean = e.Between(-30, 30);
                    e.Turned(Paths.Tube(at, foot, 8, at + lean * 0.3f, foot - tall * 0.5f, 7, at + lean, foot - tall, 3), Hex(0x7CA84E));
                    e.Crown(at + lean, foot - tall * 0.9f, 52, 74, Hex(0x6A9A4A), 0.9f);
                }
                break;
            default: Plants.Tree(e, x, foot, height, plant.Color); break;
        }
    }

    /// <summary>
    /// How tall something is at size 1. Small animals are drawn larger than they are and large ones smaller, so that all can be seen well.
    /// </summary>
    public static float Tall(Named one)
    {
        // The exponent below 1 squeezes the range: at size 1, a figure of height 60 becomes 100
        // tall, one of 120 about 160 and one of 30 about 62.
        if (Figure.All.TryGetValue(one.Name, out var figure)) return one.Size * 100 * MathF.Pow(figure.Height / 60, 0.68f);
        return one.Size * (one.Name is "boat" or "balloon" ? 130 : IsTree(one) ? 300 : 92);
    }

    /// <summary>Half the width of something at size 1.</summary>
    public static float Half(Named one) =>
        Tall(one) * (Figure.All.TryGetValue(one.Name, out var figure) ? MathF.Min(1, figure.Half) : 0.5f);

    /// <summary>Paints an animal, a plant or a thing that stands at x and foot.</summary>
    /// <param name="nth">Counts those of the same kind, which differ in pose or colour.</param>
    /// <param name="except">A pose that doesn't suit the place.</param>
    public static void Draw(Easel e, Named one, float x, float foot, float size, bool left, int nth, string except = "", bool flying = false)
    {
        var tall = Tall(one) * size;
        if (Figure.All.TryGetValue(one.Name, out var figure))
        {
            // Seed plus nth gives the same pose whenever the picture is painted again, while
            // neighbours of one kind get different numbers.
            var pose = flying && figure.Can("fly") ? "fly" : figure.Pose(e.Seed + nth, "fly", except);
            figure.Draw(e, x, foot, tall, left, one.Color, pose);
            return;
        }
        switch (one.Name)
        {
            case "boat": Ships.Boat(e, x, foot, tall, one.Color); break;
            case "ship": Ships.Tall(e, x, foot, tall * 3, true, one.Color); break;
            case "balloon": Ships.Balloon(e, x, foot, tall, one.Color); break;
            case "lantern": Things.Lantern(e, x, foot, tall, one.Color); break;
            // Unlike its neighbours here, this is given the upper edge, foot - tall, instead of
            // the foot.
            case "paperlantern": Things.PaperLantern(e, x, foot - tall, tall, one.Color ?? Hex(0xF2708A)); break;
            case "heart": Things.Heart(e, x, foot, tall, one.Color ?? Hex(0xE2466C)); break;
            case "star": Things.Star(e, x, foot, tall, one.Color); break;
            case "planet": Heights.Planet(e, x, foot - tall, tall * 0.6f, one.Color ?? Hex(0xD9963E), true); break;
            case "mushroom": Plants.Mushroom(e, x, foot, tall, one.Color); break;
            case "coral": Plants.Coral(e, x, foot, tall, one.Color ?? Hex(0xE8708A)); break;
            case "rose" or "tulip" or "sunflower" or "lavender" or "daisy": Plants.Flower(e, one.Name, x, foot, tall, one.Color); break;
            // Has to stay below the named cases and above the default, which would hand trees to
            // Thing and end in a jewel.
            case var _ when IsTree(one): Tree(e, one, x, foot, tall); break;
            default: Thing(e, one, x, foot, tall, nth); break;
        }
    }

    private static void Thing(Easel e, Named thing, float x, float foot, float height, int nth)
    {
        var color = thing.Color;
        // The remainder of a negative seed is negative, so 5 is added before the last remainder:
        // seed -7 with nth 0 gives -2 + 5 = 3. This relies on nth not being negative.
        var stone = color ?? stones[(nth + e.Seed % 5 + 5) % 5];
        switch (thing.Name)
        {
            case "jewel": Things.Jewel(e, x, foot, height * 0.66f, stone); break;
            case "crystal": Things.Crystal(e, x, foot, height * 1.6f, stone); break;
            case "ring": Things.Ring(e, x, foot, height * 1.2f, color); break;
            case "crown": Things.Crown(e, x, foot, height, color); break;
            case "pearl": Things.Pearl(e, x, foot, height * 1.2f); break;
            case "mirror": Things.Mirror(e, x, foot, height * 2.2f); break;
            case "clock": Things.Clock(e, x, foot, height * 2.4f); break;
            case "gear": Things.Gear(e, x, foot, height * 1.3f); break;
            case "chest": Things.Chest(e, x, foot, height); break;
            case "barrel": Things.Barrel(e, x, foot, height * 1.3f); break;
            case "book": Things.Book(e, x, foot, height); break;
            case "candle": Things.Candle(e, x, foot, height * 0.62f, color); break;
            case "umbrella": Umbrella(e, x, foot, height, color ?? stones[(nth + 3) % 5], nth); break;
            case "pumpkin": Things.Pumpkin(e, x, foot, height * 0.9f, color); break;
            case "snowman": Things.Snowman(e, x, foot, height * 1.9f); break;
            // Tested in order, so a name that StreetLife has is painted there even if a case below
            // also lists it.
            case var _ when StreetLife.Has(thing): StreetLife.Wished(e, thing, x, foot, height); break;
            case "fountain": Things.Fountain(e, x, foot, height * 2.2f); break;
            case "streetlamp": Things.StreetLamp(e, x, foot, height * 4); break;
            // A name without a case still yields something visible, a jewel.
            default: Things.Jewel(e, x, foot, height * 0.66f, color); break;
        }
    }

    /// <summary>An umbrella, and the figure that holds it.</summary>
    private static void Umbrella(Easel e, float x, float foot, float height, SKColor cloth, int nth)
    {
        // Right of the door this is true, and the umbrella is then shifted to the left, so it is
        // held towards the door on both sides.
        var left = x > e.Foot.X;
        // The mask gives 0 to 3 even for a negative seed. Seed 6 gives 2, so nth 1 picks index 3,
        // the sailor.
        var holder = Figure.All[new[] { "lady", "oldman", "child", "sailor" }[(nth + (e.Seed & 3)) % 4]];
        // Both sizes scale with the holder, 74 being the height that leaves them unchanged. At
        // height 100, a holder of 37 is drawn 72.5 tall and the umbrella is raised by 15 instead
        // of 30. The umbrella comes first so that the figure covers it where they overlap.
        Things.Umbrella(e, x + (left ? -0.26f : 0.26f) * height, foot - height * 0.3f * holder.Height / 74, height * 1.7f, cloth);
        holder.Draw(e, x, foot, height * 1.45f * holder.Height / 74, left);
    }
}
