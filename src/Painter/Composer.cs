using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>
/// Paints the picture that the words ask for: an entrance with a light behind it, a place around it, a way that leads to the door, company, and
/// something near that frames the view. The composition decides where everything is.
/// </summary>
internal static class Composer
{
    /// <summary>Everything that is decided before the first stroke.</summary>
    private sealed record Plan(Wish Wish, Setting Setting, Composition Composition, View View, Named? Carrier)
    {
        public string Place => Setting.Place;

        public Place Scene => Entrances.Place.All[Setting.Place];

        public Named Building => Setting.Building;

        /// <summary>Whether the near bank of a lake is the frame.</summary>
        public bool Mirrored => Composition.Near == Frames.Bank;

        /// <summary>Whether the entrance is on the ground of its place, where there can be water in front of it.</summary>
        public bool Grounded => Composition.Ground == null && !Composition.Filled;
    }

    public static SKImage Paint(Wish wish)
    {
        var random = new Random(wish.Seed);
        var plan = Decide(wish, random);
        var (place, view, composition) = (plan.Place, plan.View, plan.Composition);
        using var surface = SKSurface.Create(new SKImageInfo((int)Easel.WIDTH, (int)Easel.HEIGHT, SKColorType.Rgba8888, SKAlphaType.Premul));
        var light = LightFor(wish, plan.Scene, random, view, out var hour);
        using var easel = new Easel(surface.Canvas, surface, light, wish.Seed)
        {
            Soil = plan.Scene.Soil,
            Horizon = view.Horizon,
            Season = wish.Season ?? (wish.Weather.Contains("snow") ? "winter" : "summer"),
            Accent = wish.Color,
            Snowy = wish.Weather.Contains("snow") || wish.Season == "winter" && place is not ("underwater" or "space" or "cave"),
            Foot = view.Foot,
            DoorWidth = (composition.Filled ? CloseDoor.WIDTH : Buildings.All[plan.Building.Name].Door) * view.Size,
            Bend = (random.Next(2) * 2 - 1) * view.Bend,
            Stairs = random.Next(10) < 4,
            Pool = plan.Mirrored || plan.Grounded && (plan.Setting.Pond || plan.Setting.Afloat),
            Guest = GuestOf(wish, composition),
            Unwanted = wish.Unwanted,
        };

        // From the back to the front.
        if (!composition.Filled) Backdrop(easel, plan, hour);
        if (wish.Floats) easel.RecordLand();
        Middle(easel, plan);
        if (!composition.Foremost) new Gathering(easel, wish, plan.Setting, view).Paint();
        easel.Settle();
        if (composition.Near != null) composition.Near(easel, place); else plan.Scene.Near(easel);
        if (composition.Foremost) new Gathering(easel, wish, plan.Setting, view).Paint();
        easel.Settle();

        // All this was only the drawing. Now it is painted, lit and varnished.
        using (var under = surface.Snapshot())
        {
            Finish.Strokes(surface.Canvas, under, wish.Seed);
            easel.Stars(under);
        }
        easel.LightUp();
        easel.Depth = 0;
        if (easel.Opening is { } opening) easel.Within(new SKPath(opening), () => Weather.InAir(easel, wish, place));
        else Weather.InAir(easel, wish, place);
        Finish.Varnish(surface.Canvas, surface, light, wish.Seed);
        return surface.Snapshot();
    }

    private static Plan Decide(Wish wish, Random random)
    {
        var setting = Setting.For(wish, random);
        var (place, building) = setting;
        var composition = Composition.All[Composition.For(wish, setting)];
        var view = composition.See(random, Views.IsWide(building.Name));
        if (wish.Backlit)
            view = view with { Sun = new(view.Foot.X + view.Side * 60 * view.Size, view.Foot.Y - 520 * view.Size), Disc = 250 };
        if (place == "ice" && wish.Animals.FindIndex(animal => animal is { Name: "bear", Color: null }) is >= 0 and var polar)
            wish.Animals[polar] = wish.Animals[polar] with { Color = Hex(0xF6E8D2) };

        // A castle on the back of a turtle: the animal stands where the ground would be.
        var carrier = building.How == "on" ? wish.Animals.FirstOrDefault(animal => animal.Name == building.Ground) : null;
        if (carrier != null)
        {
            wish.Animals.Remove(carrier);
            view = view with { Foot = new(540, 1000), Size = 0.56f, Horizon = 1130 };
            Action<Easel, string> ground = Figure.All[carrier.Name].Home == "sea"
                ? (e, _) => Water.Surface(e, e.Horizon - 40, 1)
                : (e, _) => Place.All[place].Ground(e);
            composition = composition with { Ground = ground, Companions = false };
        }
        var plan = new Plan(wish, setting, composition, view, carrier);
        // A jetty leads to a ship.
        if (setting.Afloat && !plan.Mirrored && plan.Grounded) return plan with { View = view with { OnWay = true } };
        if (!setting.Pond || plan.Mirrored || !plan.Grounded) return plan;
        // The pond needs room in front of the door, and company stands on its shores.
        var door = new SKPoint(view.Foot.X, MathF.Min(1210, view.Foot.Y));
        return plan with { View = view with { Foot = door, Size = MathF.Min(0.95f, view.Size), Spots = null } };
    }

    /// <summary>Picks a small animal that sits with the viewer, on the sill or on the railing; null if there is none.</summary>
    private static Named? GuestOf(Wish wish, Composition composition)
    {
        if (composition.Near != FromWindow.Paint && composition.Near != Frames.Balcony) return null;
        var guest = wish.Animals.FirstOrDefault(animal => animal is { How: null, Holds: null, Count: < 2 } and not { Name: "child" or "musician" }
            && Figure.All[animal.Name] is { Home: "ground", Height: < 66 });
        if (guest != null) wish.Animals.Remove(guest);
        return guest;
    }

    /// <summary>The sky and the far land.</summary>
    private static void Backdrop(Easel easel, Plan plan, string hour)
    {
        var (wish, place, composition) = (plan.Wish, plan.Place, plan.Composition);
        var stars = hour switch { "night" => 1, "dusk" => 0.22f, "dawn" => 0.08f, "space" => 0.6f, _ => 0 };
        var clouds = wish.Weather.Contains("storm") || wish.Weather.Contains("rain") ? 1.5f : plan.Scene.Clouds;
        easel.Sky(stars + (wish.Weather.Contains("stars") && hour != "day" ? 0.8f : 0), clouds, place == "space" ? 1.75f : 0.9f);
        Weather.InSky(easel, wish);
        var beyond = wish.Places.Skip(1).FirstOrDefault(other => other != place && Place.All[other].Hour == null);
        if (beyond != null && composition.Far == null && place != "underwater") Beyond(easel, beyond);
        if (composition.Far != null) composition.Far(easel, place); else plan.Scene.Far(easel);
        if (place == "underwater" && wish.Places.Contains("harbour")) Depths.Pier(easel);
        if (wish.Weather.Contains("waterfall")) Water.Fall(easel);
        if (wish.Weather.Contains("volcano")) Land.Volcano(easel);
        Weather.BeforeFar(easel, wish);
        Company.InSky(easel, wish);
    }

    /// <summary>The ground with the entrance on it, and whatever belongs to the entrance.</summary>
    private static void Middle(Easel easel, Plan plan)
    {
        var (wish, place, composition, view, building) = (plan.Wish, plan.Place, plan.Composition, plan.View, plan.Building);
        if (composition.Ground != null) composition.Ground(easel, place);
        else if (!composition.Filled) plan.Scene.Ground(easel);
        // Reserves the place of the door, so that animals and things don't hide it.
        easel.Taken.Add(Taken.Area(easel.Foot.X, easel.Foot.Y, easel.DoorWidth * 0.5f, easel.DoorWidth * 1.7f));
        easel.Depth = 0.05f;
        if (!composition.Filled)
            foreach (var (nth, other) in wish.Buildings.Skip(1).Take(2).Index()) Distant(easel, other, place, nth);
        // Things can be on, behind or around the roofs, so find out first where those will be.
        var stand = composition.Door ?? Stand;
        var isBound = !composition.Filled && wish.All.Any(one => one is { How: not null, Ground: "" });
        var outline = isBound ? easel.Trace(() => stand(easel, building, view.Size), building.Name == "bridge" ? Buildings.BRIDGE_ARCH : null) : null;
        if (composition.Companions) Besides.Behind(easel, place, view.Size);
        easel.Depth = 0.05f;
        if (!composition.Filled) Company.Behind(easel, wish);
        if (outline != null) Related.Behind(easel, wish, view, outline);
        if (plan.Carrier != null) Related.Carrier(easel, plan.Carrier);
        easel.Settle();
        if (composition.Door != null) composition.Door(easel, building, view.Size); else Entrance(easel, building, view.Size);
        if (composition.Companions && building.Name != "ship") Besides.Before(easel, place, view.Size, Views.IsWide(building.Name));
        if (outline != null) Related.Above(easel, wish, view, outline);
        if (easel.Pool) Grounds.Mirror(easel, plan.Setting.Afloat, !plan.Mirrored);
        if (outline != null) Related.Before(easel, wish, view, outline);
        if (wish.Weather.Contains("rain") && easel.Soil == Soil.Stone && !plan.Setting.Afloat) Water.Wet(easel);
        easel.Settle();
    }

    private static Light LightFor(Wish wish, Place scene, Random random, View view, out string hour)
    {
        hour = scene.Hour ?? wish.Hour ?? HourOf(wish, random);
        if (wish.Weather.Contains("storm") && hour == "day") hour = "storm";
        if (wish.Weather.Contains("fog") && hour == "day") hour = "grey";
        var low = hour is "dusk" or "dawn";
        var (x, y) = (view.Foot.X, view.Foot.Y);
        var large = random.Next(3) == 0 && (low || hour == "night");       // a great disc right behind the roofs
        var light = Light.Of(hour, random.Next(4));
        light = light with
        {
            At = scene.Hour switch
            {
                "cave" => new(540 + view.Side * 40, 640),
                "sea" => new(540 + view.Side * 120, -40),
                _ when view.Sun is { } sun => sun,
                _ when large => new(x + view.Side * 120, low ? y - 560 : y - 760),
                _ => new(Math.Clamp(x + view.Side * random.Next(250, 330), 130, 950), low ? random.Next(620, 800) : random.Next(240, 400)),
            },
            Disc = scene.Hour is "cave" or "sea" or "space" || hour is "grey" or "storm" ? 0
                : view.Disc > 0 ? view.Disc * (hour == "day" ? 0.5f : 1)
                : large ? random.Next(170, 230)
                : low ? 76
                : hour == "night" ? 84
                : 54,
        };
        if (wish.Moods.Contains("dark")) light = light.Tinted(Hex(0x4A3A8A), 0.3f);
        if (wish.Moods.Contains("warm")) light = light.Tinted(Hex(0xFFA860), 0.3f);
        if (wish.Moods.Contains("cold")) light = light.Tinted(Hex(0x78B4FF), 0.3f);
        if (wish.Moods.Contains("mystic")) light = light.Tinted(Hex(0xB07AF0), 0.3f);
        return wish.Color is { } color ? light.Tinted(color, 0.42f) : light;
    }

    /// <summary>Picks an hour that suits the words, if they name none.</summary>
    private static string HourOf(Wish wish, Random random)
    {
        string Pick(params string[] hours)
        {
            var wanted = hours.Where(hour => !wish.Unwanted.Contains(hour)).ToArray();
            return wanted.Length == 0 ? "dusk" : wanted[random.Next(wanted.Length)];
        }

        var (weather, moods) = (wish.Weather, wish.Moods);
        if (weather.Contains("storm")) return "storm";
        if (weather.Contains("stars") || weather.Contains("aurora") || weather.Contains("comet")) return "night";
        if (weather.Contains("snow")) return Pick("dusk", "night", "grey", "night");
        if (weather.Contains("fog")) return "grey";
        if (weather.Contains("rain")) return Pick("grey", "dusk");
        if (weather.Contains("rainbow")) return "day";
        if (moods.Contains("dark") || moods.Contains("mystic")) return "night";
        return moods.Contains("bright") ? "dawn" : Pick("dusk", "night", "dawn", "day", "dusk", "night", "dawn", "day");
    }

    /// <summary>Paints the second place that was named, small and behind the first.</summary>
    private static void Beyond(Easel easel, string place)
    {
        var (soil, horizon) = (easel.Soil, easel.Horizon);
        easel.Soil = Place.All[place].Soil;
        easel.Horizon = horizon - 40;
        Place.All[place].Far(easel);
        (easel.Soil, easel.Horizon) = (soil, horizon);
        easel.Mist(horizon - 20, 240, 0.4f);
    }

    /// <summary>Paints another building that was named, small in the distance, and on a rock if there is water.</summary>
    private static void Distant(Easel easel, Named building, string place, int nth)
    {
        float side = nth == 0 ? easel.Side : -easel.Side, x = Math.Clamp(easel.Foot.X + side * 360, 150, 930), y = easel.Horizon + 48;
        easel.Depth = 0.3f;
        if (building.Name == "ship" && place is "sea" or "harbour" or "lake" or "beach" or "ice")
        {
            Ships.Tall(easel, x, y, 330, true, building.Color);
            return;
        }
        if (place is "sea" or "harbour" or "beach" or "ice")
            foreach (var dx in new[] { -70f, 70f, 0f }) Besides.Boulder(easel, x + dx, y + 40, 74, Hex(0x7C6A86));
        easel.At(x, y, 0.42f, () => Buildings.All[building.Name].Paint(easel, building.Color));
        easel.Mist(y + 6, 60, 0.2f);
    }

    private static void Stand(Easel easel, Named building, float size) =>
        easel.At(easel.Foot.X, easel.Foot.Y, size, () => Buildings.All[building.Name].Paint(easel, building.Color));

    private static void Entrance(Easel easel, Named building, float size)
    {
        var (x, y) = (easel.Foot.X, easel.Foot.Y);
        // A shadow on the ground, and light behind the roofs.
        easel.Shine(x, y - 420 * size, 620 * size, easel.Light.Sun.Blend(easel.Light.Low, 0.5f).Fade(0.3f));
        easel.Shine(x - easel.Side * 90 * size, y + 14 * size, 390 * size, easel.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.16f);
        easel.Depth = 0.05f;
        easel.Rimmed(() => Stand(easel, building, size), 3);
        easel.Depth = 0.03f;
        for (var side = -1; side <= 1; side += 2) easel.Hem(x + side * 225 * size, y + 14 * size, 230 * size, MathF.Min(1, size + 0.15f));
        easel.Shine(x, y + 90 * size, 300 * size, Hex(0xFFB468).Fade(0.2f + 0.3f * easel.Light.Lamps), flat: 0.42f);
    }
}
