using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Animals, plants and things that were wished for, each in the place where it belongs.</summary>
internal static class Company
{
    private static readonly HashSet<string> Trees = ["tree", "fir", "palm", "cactus", "cypress", "blossomtree", "willow", "bamboo"], Hanging = ["balloon", "star", "paperlantern", "planet", "heart"];

    // Places for company on the ground, as steps from the threshold: sideways, towards the viewer, and how large things are there.
    private static readonly (float X, float Y, float Size)[] spots =
    [
        (-265, 236, 2.1f), (300, 268, 2.2f), (-390, 70, 1.45f), (395, 82, 1.5f), (-175, 420, 2.6f), (215, 440, 2.7f), (-430, 330, 2.2f), (440, 372, 2.3f), (30, 500, 2.7f), (-300, 520, 2.8f),
    ];

    // The same at a lake: on its far shore and on the near bank.
    private static readonly (float X, float Y, float Size)[] shores = [(-300, 34, 1.5f), (320, 36, 1.5f), (-400, 640, 2.5f), (420, 640, 2.5f), (-430, 24, 1.3f), (450, 26, 1.3f)];

    // Places in the sky, around the head of a building: from the middle, from above, and how tall things are there.
    private static readonly (float X, float Y, float Size)[] skies = [(-370, 250, 330), (360, 150, 230), (-170, 110, 170), (415, 560, 190), (-420, 690, 150), (160, 90, 130), (240, 330, 120), (-450, 120, 120), (440, 800, 110)];

    // Places for what flies or swims around a building; the first are on the freer side.
    private static readonly (float X, float Y)[] airs = [(320, 560), (-330, 450), (375, 860), (-400, 760), (430, 1080), (-440, 1000), (-150, 250), (160, 290), (-440, 220), (440, 300)];

    private static readonly (float X, float Y, float Size)[] rock = [(-215, 96, 2f), (235, 104, 2.05f), (-330, 46, 1.25f), (345, 52, 1.25f), (-70, 150, 1.6f), (100, 160, 1.6f)];

    /// <summary>What flies or hangs, behind the entrance.</summary>
    public static void InSky(Easel e, Wish wish)
    {
        e.Depth = 0.12f;
        foreach (var thing in wish.Things.Where(thing => thing.How == null && Hanging.Contains(thing.Name)))
        {
            if (thing.Name == "paperlantern") continue;
            var count = thing.Count > 0 ? Math.Min(thing.Count, skies.Length) : thing.Name is "star" or "heart" ? 7 : 4;
            for (var i = count - 1; i >= 0; i--)
            {
                var (dx, y, size) = skies[i];
                float x = 540 + dx * -e.Side + e.Between(-14, 14);
                SKColor[] colors = [Colors.Hex(0xCF3056), Colors.Hex(0xEBA040), Colors.Hex(0x5A7AD0), Colors.Hex(0x3FA57C)];
                switch (thing.Name)
                {
                    case "balloon": e.Rimmed(() => Ships.Balloon(e, x, y + size, size, thing.Color ?? colors[i % 4])); break;
                    case "planet": Heights.Planet(e, x, y, size * 0.34f, thing.Color ?? colors[(i + 1) % 4], i == 0); break;
                    case "heart": Things.Heart(e, 540 + (x - 540) * 0.72f, y + size * 0.5f, size * 0.5f, thing.Color ?? Colors.Hex(i % 2 == 0 ? 0xE2466Cu : 0xF7A0B8u)); break;
                    default: Things.Star(e, x, y, size * 0.26f, thing.Color); break;
                }
            }
        }
    }

    /// <summary>Trees and ships stand beside and behind the entrance.</summary>
    public static void Behind(Easel e, Wish wish, string place)
    {
        if (!e.Pool && place is "sea" or "harbour" or "beach" or "ice")
            foreach (var animal in wish.Animals.Where(animal => animal.How == null && Figure.All[animal.Name].Home == "sea"))
                for (var i = 0; i < (animal.Count > 0 ? Math.Min(animal.Count, 6) : Figure.All[animal.Name].Height > 60 ? 1 : 3); i++) Leaping(e, Figure.All[animal.Name], animal, i);
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && plant.Count != 1 && Trees.Contains(plant.Name)))
        {
            var count = plant.Count > 0 ? Math.Min(plant.Count, 8) : 4;
            for (var i = 0; i < count; i++)
            {
                float side = i % 2 == 0 ? -1 : 1, away = 330 + i / 2 * 130 + e.Between(-20, 20), y = e.Foot.Y - 10 + i * 26, size = 430 + i * 30;
                Tree(e, plant, e.Foot.X + side * away, y, size);
            }
        }
        foreach (var thing in wish.Things.Where(thing => thing.How == null && thing.Name is "ship" or "boat"))
        {
            if (wish.Buildings.Count == 0 && thing.Name == "ship") continue;
            for (var i = 0; i < Math.Clamp(thing.Count, 2, 5); i++)
            {
                float x = i % 2 == 0 ? e.Between(70, 200) : e.Between(870, 1010);
                e.Depth = 0.3f - i * 0.04f;
                if (thing.Name == "ship") Ships.Tall(e, x, e.Horizon + 10 + i * 34, 330 + i * 40, true, thing.Color);
                else Ships.Boat(e, x, e.Horizon + 40 + i * 40, 130 + i * 30, thing.Color);
            }
            e.Depth = 0.05f;
        }
    }

    private static void Tree(Easel e, Named plant, float x, float foot, float height)
    {
        switch (plant.Name)
        {
            case "fir": Plants.Fir(e, x, foot, height); break;
            case "palm": Plants.Palm(e, x, foot, height); break;
            case "cactus": Plants.Cactus(e, x, foot, height * 0.6f); break;
            case "cypress": Plants.Cypress(e, x, foot, height); break;
            case "blossomtree": Plants.Tree(e, x, foot, height, (plant.Color ?? Colors.Hex(0xF7B2CC)).Lift(0.3f * e.Light.Lamps)); break;
            case "bamboo":
                for (var i = 0; i < 7; i++)
                {
                    float at = x + (i - 3) * 26 + e.Between(-8, 8), tall = height * e.Between(1, 1.7f), lean = e.Between(-30, 30);
                    e.Turned(Shapes.Tube(at, foot, 8, at + lean * 0.3f, foot - tall * 0.5f, 7, at + lean, foot - tall, 3), Colors.Hex(0x7CA84E));
                    e.Crown(at + lean, foot - tall * 0.9f, 52, 74, Colors.Hex(0x6A9A4A), 0.9f);
                }
                break;
            default: Plants.Tree(e, x, foot, height, plant.Color); break;
        }
    }

    /// <summary>Everything on the ground, from far to near.</summary>
    public static void Around(Easel e, Wish wish, string place, View view)
    {
        List<(float Y, Action Paint)> all = [];
        int spot = 0, slot = 0;
        bool Carries(Named ground) => wish.All.Any(one => one.How != null && one.Ground == ground.Name);
        var first = e.Side > 0 ? 1 : 0;      // the near frame is heavier on the other side
        var alone = wish.Animals.Count == 1 && wish.Animals[0].Count == 1 ? 1.25f : 1;
        void Stand(Action<float, float, float, bool> paint)
        {
            var here = view.Spots ?? (place == "lake" ? shores : place == "space" ? rock : spots);
            if (spot >= here.Length) return;
            var (dx, dy, size) = here[spot++];
            size *= alone;
            if (first == 1 && view.Spots == null) dx = -dx;
            float y = e.Foot.Y + dy + e.Between(-10, 14), x = e.Foot.X + dx + e.Between(-24, 24);
            all.Add((y, () => paint(x, y, size, x > e.Foot.X)));
        }
        foreach (var animal in wish.Animals.Where(animal => animal.How == null))
        {
            var figure = Figure.All[animal.Name];
            var small = figure.Height < 24;
            var count = animal.Count > 0 ? Math.Min(animal.Count, 9) : figure.Home == "air" ? small ? 9 : 4 : figure.Home == "sea" && figure.Height < 60 ? 5 : figure.Height > 90 ? 1 : 2;
            for (var i = 0; i < count; i++)
            {
                // Small animals are shown larger than they are, large ones smaller: all want to be seen.
                var tall = 100 * MathF.Pow(figure.Height / 60, 0.68f);
                var nth = i;
                var above = figure.Home is "air" or "sea" && !small ? slot++ : 0;
                switch (figure.Home)
                {
                    case "air": all.Add((0, () => Flying(e, figure, animal, nth, above, tall))); break;
                    case "sea" when e.Pool: all.Add((0, () => Leaping(e, figure, animal, nth))); break;
                    case "sea" when place is "sea" or "harbour" or "beach" or "ice": break;      // already there, behind the entrance
                    case "sea": all.Add((0, () => Flying(e, figure, animal, nth, above, tall * 1.3f))); break;
                    case "water" when place is "lake" or "sea" or "harbour": all.Add((0, () => Swimming(e, figure, animal, nth, tall * 1.9f, place == "lake" ? e.Foot.Y + 170 : e.Horizon + 110))); break;
                    default:
                        Stand((x, y, size, left) =>
                        {
                            var room = MathF.Min(430, tall * size * figure.Half + 24);
                            x = Math.Clamp(x, room, Easel.WIDTH - room);
                            e.Shine(x - e.Side * tall * 0.14f, y, tall * size * 0.42f, e.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.16f);
                            // Whoever stands near the lower edge may turn their back and look at the door, as the viewer does.
                            var pose = figure.Can("back") && y > 1480 && MathF.Abs(x - 540) < 330 ? "back" : figure.Pose(e.Seed + nth, "fly", "back");
                            void Paint()
                            {
                                if (animal.Holds is { } cloth) Things.Umbrella(e, x + (left ? -0.2f : 0.2f) * tall * size, y - tall * size * 0.42f, tall * size * 1.1f, cloth);
                                figure.Draw(e, x, y, tall * size, left, animal.Color, pose);
                            }
                            e.Rimmed(Paint, 2.2f, 0.75f);
                            if (nth == 0 && Carries(animal)) Related.Riders(e, wish, animal.Name, x, y, size, e.Trace(Paint));
                        });
                        break;
                }
            }
        }
        // One single tree was wished for its own sake: it stands before the house, a fir with lights in it.
        foreach (var plant in wish.Plants.Where(plant => plant is { How: null, Count: 1 } && Trees.Contains(plant.Name) && !Carries(plant)))
            Stand((x, y, size, left) =>
            {
                var tall = 270 * size;
                e.Shine(x, y, tall * 0.34f, e.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.2f);
                Tree(e, plant, x, y, tall);
                if (plant.Name != "fir") return;
                for (var i = 0; i < 24; i++)
                {
                    float down = 0.12f + i / 24f * 0.8f, at = x + MathF.Sin(i * 2.4f) * tall * 0.2f * down;
                    e.Fill(Shapes.Oval(at, y - tall * (1 - down), tall * 0.014f, tall * 0.014f), Colors.Hex(new[] { 0xFFE08Au, 0xFF7A6Au, 0x8AC8FFu }[i % 3]));
                    e.Glow(at, y - tall * (1 - down), tall * 0.08f, Colors.Hex(0xFFD070).Fade(0.7f));
                }
                Things.Star(e, x, y - tall * 0.98f, tall * 0.12f);
            });
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && Carries(plant)))
            Stand((x, y, size, left) =>
            {
                var large = Trees.Contains(plant.Name) ? 1.9f : 3.4f;
                void Paint() => Draw(e, plant, x, y, size * large * 0.6f, left, 0);
                e.Rimmed(Paint);
                Related.Riders(e, wish, plant.Name, x, y, size, e.Trace(Paint));
            });
        foreach (var thing in wish.Things.Where(thing => thing.How == null && !Hanging.Contains(thing.Name) && (thing.Name is not ("ship" or "boat") || Carries(thing))))
        {
            if (thing.Name == "lantern" && !Carries(thing))
            {
                for (var i = 0; i < Math.Clamp(thing.Count, 6, 10); i++)
                {
                    var near = i / 2 / 3f;
                    float y = e.Foot.Y + 60 + near * near * 400 + near * 90;
                    var (middle, half) = Grounds.WayAt(e, y);
                    var x = middle + (i % 2 * 2 - 1) * (half + 34 + near * 20);
                    all.Add((y, () => Things.Lantern(e, x, y, 74 + near * 96, thing.Color)));
                }
                continue;
            }
            for (var i = 0; i < Math.Clamp(thing.Count, thing.Name is "jewel" or "crystal" or "pumpkin" or "candle" ? 4 : thing.Name == "umbrella" ? 3 : 1, 7); i++)
            {
                var nth = i;
                Stand((x, y, size, left) =>
                {
                    void Paint() => Draw(e, thing, x, y, size, left, nth);
                    e.Rimmed(Paint);
                    if (nth == 0 && Carries(thing)) Related.Riders(e, wish, thing.Name, x, y, size, e.Trace(Paint));
                });
            }
        }
        foreach (var plant in wish.Plants.Where(plant => plant.How == null && !Trees.Contains(plant.Name)))
            for (var i = 0; i < (plant.Count > 0 ? Math.Min(plant.Count, 12) : plant.Name is "mushroom" ? 9 : 46); i++)
            {
                float near = MathF.Sqrt(e.Random.NextSingle()), y = e.Foot.Y + 24 + near * 520;
                var (middle, half) = Grounds.WayAt(e, y);
                float x = e.Chance(0.5f) ? middle - half - e.Between(16, 400) : middle + half + e.Between(16, 400), size = 60 + near * 130;
                // Nothing but reeds and corals grows in the water: the rest stands on its far and near banks.
                if (e.Pool && plant.Name is not ("reed" or "coral"))
                    (x, y, size) = i % 5 < 3 ? (e.Between(20, 1060), e.Foot.Y + e.Between(20, 46), e.Between(50, 76)) : (540 - e.Side * e.Between(250, 530), e.Between(1850, 1940), e.Between(150, 250));
                all.Add((y, () =>
                {
                    if (plant.Name == "mushroom") Plants.Mushroom(e, x, y, size * 0.9f, plant.Color);
                    else if (plant.Name == "reed") Plants.Reed(e, x, y, size * 1.8f);
                    else if (plant.Name == "coral") Plants.Coral(e, x, y, size * 1.2f, plant.Color ?? Colors.Hex(0xE8708A));
                    else Plants.Flower(e, plant.Name, x, y, size, plant.Color);
                }
                ));
            }
        foreach (var (_, paint) in all.OrderBy(one => one.Y)) paint();
        if (wish.Things.Any(thing => thing.Name == "paperlantern")) Things.Bunting(e, 70, 210, true);
    }

    /// <summary>How tall something is at size 1. Small animals are shown larger than they are, large ones smaller: all want to be seen.</summary>
    public static float Tall(Named one) => Figure.All.TryGetValue(one.Name, out var figure) ? 100 * MathF.Pow(figure.Height / 60, 0.68f) : one.Name is "boat" or "balloon" ? 130 : Trees.Contains(one.Name) ? 300 : 92;

    /// <summary>Half the room that something takes at size 1.</summary>
    public static float Half(Named one) => Tall(one) * (Figure.All.TryGetValue(one.Name, out var figure) ? MathF.Min(1, figure.Half) : 0.5f);

    /// <summary>Paints one animal, thing or plant on its foot.</summary>
    public static void Draw(Easel e, Named one, float x, float foot, float size, bool left, int nth, string except = "", bool flying = false)
    {
        var tall = Tall(one) * size;
        if (Figure.All.TryGetValue(one.Name, out var figure)) figure.Draw(e, x, foot, tall, left, one.Color, flying && figure.Can("fly") ? "fly" : figure.Pose(e.Seed + nth, "fly", except));
        else if (one.Name == "boat") Ships.Boat(e, x, foot, tall, one.Color);
        else if (one.Name == "ship") Ships.Tall(e, x, foot, tall * 3, true, one.Color);
        else if (one.Name == "balloon") Ships.Balloon(e, x, foot, tall, one.Color);
        else if (one.Name == "lantern") Things.Lantern(e, x, foot, tall, one.Color);
        else if (one.Name == "paperlantern") Things.PaperLantern(e, x, foot - tall, tall, one.Color ?? Colors.Hex(0xF2708A));
        else if (one.Name == "heart") Things.Heart(e, x, foot, tall, one.Color ?? Colors.Hex(0xE2466C));
        else if (one.Name == "star") Things.Star(e, x, foot, tall, one.Color);
        else if (one.Name == "planet") Heights.Planet(e, x, foot - tall, tall * 0.6f, one.Color ?? Colors.Hex(0xD9963E), true);
        else if (Trees.Contains(one.Name)) Tree(e, one, x, foot, tall);
        else if (one.Name == "mushroom") Plants.Mushroom(e, x, foot, tall, one.Color);
        else if (one.Name == "coral") Plants.Coral(e, x, foot, tall, one.Color ?? Colors.Hex(0xE8708A));
        else if (one.Name is "rose" or "tulip" or "sunflower" or "lavender" or "daisy") Plants.Flower(e, one.Name, x, foot, tall, one.Color);
        else Thing(e, one, x, foot, tall, nth);
    }

    private static void Flying(Easel e, Figure figure, Named animal, int nth, int slot, float tall)
    {
        var small = figure.Height < 18;
        var size = tall * (small ? e.Between(1.1f, 1.9f) : e.Between(1.7f, 2.2f) * (figure.Height > 60 ? 0.85f : 1));
        var (slotX, slotY) = airs[slot % airs.Length];
        float side = small ? nth % 2 == 0 ? -1 : 1 : MathF.Sign(slotX) * e.Side, room = small ? 60 : size * 1.1f;
        float x = small ? e.Foot.X + side * e.Between(150, 460) : 540 + slotX * e.Side + e.Between(-16, 16), y = small ? e.Between(760, 1440) : slotY + e.Between(-16, 16);
        e.Depth = 0.1f;
        e.Rimmed(() => figure.Draw(e, Math.Clamp(x, room, Easel.WIDTH - room), y, size, side > 0, animal.Color));
        e.Depth = 0.03f;
    }

    private static void Swimming(Easel e, Figure figure, Named animal, int nth, float tall, float line)
    {
        float x = nth % 2 == 0 ? 220 + nth * 40 : 880 - nth * 40, y = line + nth * 52;
        e.Shine(x, y + 4, tall * 0.6f, e.Light.Shade.Fade(0.5f), SKBlendMode.SrcOver, 0.2f);
        e.Rimmed(() => figure.Draw(e, x, y, tall, nth % 2 == 1, animal.Color));
        for (var i = 0; i < 5; i++) e.Line(Shapes.Open(x - tall * (0.3f + i * 0.09f), y + 3 + i * 7, x, y + 7 + i * 9, x + tall * (0.3f + i * 0.09f), y + 3 + i * 7), 3, e.Light.Low.Mix(SKColors.White, 0.3f).Fade(0.6f - i * 0.1f));
    }

    private static void Leaping(Easel e, Figure figure, Named animal, int nth)
    {
        var large = figure.Height > 60;
        float tall = large ? 215 : 165 - nth * 12, room = tall * 1.1f, away = large ? 390 : 400;
        // The first ones leap on the free side, where the light lies on the water.
        float side = nth % 3 == 2 ? -e.Side : e.Side, x = Math.Clamp(e.Foot.X + side * away, room, Easel.WIDTH - room) - (nth % 3 == 1 ? side * 150 : 0);
        float y = (e.Pool ? e.Foot.Y + 190 : e.Horizon) + (large ? 66 : 30 + nth * 44);
        e.Depth = 0.16f;
        // Whales only rise a little; smaller ones leap.
        e.Canvas.Save();
        if (large) e.Canvas.ClipRect(new SKRect(0, 0, Easel.WIDTH, y + 6));
        e.Rimmed(() => e.At(x, y, 1, () => figure.Draw(e, 0, tall * (large ? 0.3f : 0.1f), tall, x > e.Foot.X, animal.Color), turn: (x > e.Foot.X ? 1 : -1) * (large ? 7 : 15)), 2.5f);
        e.Canvas.Restore();
        var foam = new Dabs(Brushes.Kind.Puff);
        for (var i = 0; i < 18; i++) foam.Add(e.Random, x + e.Between(-0.9f, 0.9f) * tall, y + 8 + e.Between(-6, 8), e.Between(16, 44), e.Between(0, 6), e.Light.Low.Mix(SKColors.White, 0.5f).Fade(0.4f));
        foam.Draw(e.Canvas);
        e.Depth = 0.05f;
    }

    private static void Thing(Easel e, Named thing, float x, float foot, float height, int nth)
    {
        SKColor[] stones = [Colors.Hex(0xE2466C), Colors.Hex(0x4E7EE6), Colors.Hex(0x2FAE7C), Colors.Hex(0xF2B446), Colors.Hex(0x9A62E0)];
        var color = thing.Color;
        switch (thing.Name)
        {
            case "jewel": Things.Jewel(e, x, foot, height * 0.66f, color ?? stones[(nth + e.Seed % 5 + 5) % 5]); break;
            case "crystal": Things.Crystal(e, x, foot, height * 1.6f, color ?? stones[(nth + e.Seed % 5 + 5) % 5]); break;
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
            case "umbrella":
                var left = x > e.Foot.X;
                var under = Figure.All[new[] { "lady", "oldman", "child", "sailor" }[(nth + (e.Seed & 3)) % 4]];
                Things.Umbrella(e, x + (left ? -0.26f : 0.26f) * height, foot - height * 0.3f * under.Height / 74, height * 1.7f, color ?? stones[(nth + 3) % 5]);
                under.Draw(e, x, foot, height * 1.45f * under.Height / 74, left);
                break;
            case "pumpkin": Things.Pumpkin(e, x, foot, height * 0.9f, color); break;
            case "snowman": Things.Snowman(e, x, foot, height * 1.9f); break;
            case "fountain": Things.Fountain(e, x, foot, height * 2.2f); break;
            case "streetlamp": Things.StreetLamp(e, x, foot, height * 4); break;
            default: Things.Jewel(e, x, foot, height * 0.66f, color); break;
        }
    }
}
