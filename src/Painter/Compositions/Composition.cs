using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>
/// A way to compose the picture: where the door is, how large it is, how high the land is, and which parts are painted differently from what is usual
/// in the place. The compositions for each place are in homes.txt.
/// </summary>
internal sealed record Composition(Func<Random, bool, View> See)
{
    /// <summary>Paints the far land; null for that of the place.</summary>
    public Action<Easel, string>? Far { get; init; }

    /// <summary>Paints the land under the entrance; null for the ground of the place.</summary>
    public Action<Easel, string>? Ground { get; init; }

    /// <summary>Paints what is close to the viewer; null for the frame of the place.</summary>
    public Action<Easel, string>? Near { get; init; }

    /// <summary>Paints the entrance; null if it simply stands on the ground.</summary>
    public Action<Easel, Named, float>? Door { get; init; }

    /// <summary>Whether company is in front of what is close to the viewer.</summary>
    public bool Foremost { get; init; }

    /// <summary>Whether trees, bushes and pots stand around the entrance.</summary>
    public bool Companions { get; init; } = true;

    /// <summary>Whether everything behind the entrance is hidden.</summary>
    public bool Filled { get; init; }

    public static readonly Dictionary<string, Composition> All = new()
    {
        ["middle"] = new(Views.Middle),
        ["aside"] = new(Views.Aside) { Near = Counterweight.Paint, Foremost = true },
        ["far"] = new(Views.Far) { Ground = Distance.Paint, Near = Frames.Low, Companions = false },
        ["hill"] = new(Views.Hill) { Ground = Summits.Hill, Near = Frames.Low, Companions = false },
        ["rock"] = new(Views.Rock) { Ground = Summits.Rock, Near = Summits.Below, Foremost = true, Companions = false },
        ["mirror"] = new(Views.Mirror) { Near = Frames.Bank },
        ["passage"] = new(Views.Passage) { Near = Passage.Paint, Foremost = true },
        ["window"] = new(Views.Window) { Near = FromWindow.Paint },
        ["causeway"] = new(Views.Causeway) { Ground = Causeway.Paint, Near = (_, _) => { }, Companions = false },
        ["balcony"] = new(Views.Balcony) { Near = Frames.Balcony, Foremost = false },
        ["steps"] = new(Views.Steps)
        {
            Far = StairStreet.Beyond,
            Ground = StairStreet.Paint,
            Near = StairStreet.Above,
            Foremost = true,
            Companions = false,
        },
        ["street"] = new(Views.Street)
        {
            Ground = SideStreet.Paint,
            Door = SideStreet.Door,
            Near = SideStreet.Near,
            Foremost = true,
            Companions = false,
        },
        ["close"] = new(Views.Close) { Door = CloseDoor.Paint, Near = CloseDoor.Near, Foremost = true, Companions = false, Filled = true },
    };

    private static readonly HashSet<string>
        // What can stand in a row of houses …
        fronts =
        [
            "house", "shop", "theatre", "bookhouse", "clocktower", "temple", "arch", "twins",
            "store", "lift", "arcade", "palace", "castle", "pagoda", "greenhouse", "gate",
        ],
        // … what has a door worth a closer look …
        doors =
        [
            "house", "shop", "theatre", "bookhouse", "clocktower", "castle", "tower",
            "greenhouse", "palace", "temple", "twins", "arcade", "observatory", "store",
        ],
        // … and what is too wide for a small ground.
        rambling = ["bridge", "ship", "arcade"],
        skies = ["waterfall", "volcano", "aurora", "rainbow", "comet"];

    /// <summary>
    /// Returns the composition that the words ask for. If they name none, every new seed moves on to the next one that the place offers.
    /// </summary>
    public static string For(Wish wish, Setting setting)
    {
        if (setting.Building.How != null) return "middle";
        var building = setting.Building.Name;
        var bound = wish.All.Where(one => one is { How: not null, Ground: "" }).ToArray();
        var isWholeWanted = bound.Length > 0 || wish.Backlit;
        if (!isWholeWanted && wish.Views.FirstOrDefault(Allows) is { } asked) return asked;

        // "A door in the forest" has to show the forest, too.
        bool IsInTown() => wish.Places.Count == 0 || wish.Places[0] is "city" or "village";

        bool Allows(string name) => name switch
        {
            "close" => IsInTown(),
            "street" => fronts.Contains(building),
            "hill" or "rock" or "steps" => !rambling.Contains(building),
            _ => true,
        };

        // Something on the roof or around the tower needs a whole building …
        bool ShowsWhole(string name) => name switch
        {
            "middle" or "aside" => true,
            "balcony" => building != "bridge",
            "hill" or "rock" or "causeway" => !rambling.Contains(building),
            "mirror" => building == "bridge" || bound.All(one => one.How is "on" or "above" or "around"),
            _ => false,
        };

        // … and whatever happens in the sky or in the water must be seen.
        bool Suits(string name) => name switch
        {
            // Things that swim or float need open water that no card covers.
            "window" or "passage" or "steps" or "street" or "hill" or "rock" when wish.Floats && setting.HasSea => false,
            "window" or "passage" or "steps" or "street" or "hill" or "rock" or "far" or "causeway" when wish.Floats && setting.Pond => false,
            // There is little room behind a window sill.
            "window" when wish.Animals.Count > 1 || wish.Animals.Any(animal => animal.Holds != null || Figure.All[animal.Name].Height > 60) => false,
            "far" when setting.Building.Size > 1 => false,
            // On the far shore of a lake, a car would seem to swim. On a stair, it has no room.
            "mirror" or "steps" when wish.Animals.Any(animal => Figure.All[animal.Name].Home == "street") || wish.Things.Any(StreetLife.Has) => false,
            "window" or "far" or "steps" when wish.All.Any(one => one.How != null) => false,
            "far" or "balcony" => building != "bridge",
            "street" => fronts.Contains(building),
            "close" => IsInTown() && doors.Contains(building) && !wish.Weather.Overlaps(skies)
                && wish.Animals.All(animal => Figure.All[animal.Name].Home == "ground")
                && wish.Things.All(thing => thing.Name is not ("balloon" or "boat" or "planet")),
            "passage" or "steps" or "window" => !rambling.Contains(building) && !wish.Weather.Overlaps(skies)
                && wish.Things.All(thing => thing.Name is not ("balloon" or "planet" or "heart")),
            "hill" or "rock" or "causeway" => !rambling.Contains(building),
            _ => true,
        };

        var offered = Setting.Views(setting.Place).Where(isWholeWanted ? ShowsWhole : Suits).ToArray();
        return offered.Length == 0 ? "middle" : offered[wish.Turn % offered.Length];
    }
}
