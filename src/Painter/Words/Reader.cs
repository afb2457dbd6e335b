using System.Globalization;
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Reads a player's words and finds out what they ask for.</summary>
internal static partial class Reader
{
    // A comma or a "but" counts as this many words, so that the words on its two sides are not related to each other.
    private const int Pause = 3;

    private static readonly char[] Stops = [',', ';', ':', '.', '!', '?', '(', ')', '\n', '、', '，', '。', '；', '！', '？'];

    public static Wish Read(string text, int seed)
    {
        var plain = Text.Plain(text);
        var wish = new Wish { Seed = Text.Hash(plain + '#' + seed), Turn = (Text.Hash(plain) & 0xFFFF) + Math.Max(0, seed) };
        var language = Vocabulary.LanguageOf(text);
        var found = new List<(Entry Entry, int From, int To)>();
        var strange = "";
        var place = 0;
        foreach (var part in text.Split(Stops, StringSplitOptions.RemoveEmptyEntries))
        {
            var first = found.Count;
            strange += ReadPart(part, language, found, ref place);
            LeaveOut(found, first, wish.Unwanted);
        }
        if (language < Vocabulary.JAPANESE) CountAnimals(found);
        Sort(found, wish);
        // If the painter knows none of the words, they still give the picture a colour.
        if (wish.Color == null && strange.Length > 3 && found.All(one => one.Entry.Kind == "article"))
            wish.Color = SKColor.FromHsv(Text.Hash(strange) % 360, 46, 92);
        return wish;
    }

    /// <summary>Removes what the words exclude, such as "no cats", "without people" or "猫のいない", and remembers it as unwanted.</summary>
    private static void LeaveOut(List<(Entry Entry, int From, int To)> found, int first, HashSet<string> unwanted)
    {
        static bool Describes(Entry entry) => entry.Describes || entry.Kind == "article";
        static bool Joins(Entry one, Entry other) => one.Kind == other.Kind || one.IsSolid && other.IsSolid;

        for (var i = first; i < found.Count; i++)
        {
            if (found[i].Entry.Kind != "without") continue;
            var step = found[i].Entry.Name.EndsWith('~') ? -1 : 1;
            int Gap(int a, int b) => step > 0 ? found[b].From - found[a].To : found[a].From - found[b].To;
            bool Follows(int at, int last, int reach) =>
                at >= first && at < found.Count && found[at].Entry.Kind is not ("relation" or "without") && Gap(last, at) <= reach;

            // Take the excluded thing and the words that describe it, then the things that follow after "and" or "or".
            var last = i;
            while (Follows(last + step, last, 2) && Describes(found[last + step].Entry)) last += step;
            if (Follows(last + step, last, 2)) last += step;
            while (last != i && Follows(last + step, last, 1) && Joins(found[last].Entry, found[last + step].Entry)) last += step;
            while (step < 0 && Follows(last - 1, last, 0) && Describes(found[last - 1].Entry)) last--;
            var (from, to) = (Math.Min(i, last), Math.Max(i, last));
            unwanted.UnionWith(found[from..(to + 1)].Select(one => one.Entry.Name));
            found.RemoveRange(from, to - from + 1);
            i = from - 1;
        }
    }

    /// <summary>
    /// Adds a number to animals that have none: one for "my dog", three for "dogs". Japanese, Korean and Chinese have no plurals to tell this from.
    /// </summary>
    private static void CountAnimals(List<(Entry Entry, int From, int To)> found)
    {
        for (var i = found.Count - 1; i >= 0; i--)
        {
            var (entry, from, _) = found[i];
            if (entry.Kind != "animal" || entry.Name == Vocabulary.PEOPLE || Figure.All[entry.Name].Home is "air" or "sea") continue;
            var before = i - 1;
            while (before >= 0 && found[before].Entry.Kind is "colour" or "size" or "mood") before--;
            var reach = before < 0 ? 0 : found[before].Entry.Kind switch { "number" => 4, "article" => 3, _ => 0 };
            if (reach > 0 && from - found[before].To < reach) continue;
            found.Insert(i, (new Entry("number", entry.IsMany ? "3" : "1"), from, from));
        }
    }

    /// <summary>Assigns colours, numbers, sizes and relations to the things that they belong to, and adds everything to the wish.</summary>
    private static void Sort(List<(Entry Entry, int From, int To)> found, Wish wish)
    {
        var colors = new SKColor?[found.Count];
        var counts = new int[found.Count];
        var sizes = new float[found.Count];
        bool Solid(int i) => found[i].Entry.IsSolid;
        for (var i = 0; i < found.Count; i++)
        {
            var (entry, from, to) = found[i];
            if (entry.Kind is not ("colour" or "number" or "size" or "article")) continue;
            var next = i + 1;
            while (next < found.Count - 1 && found[next].Entry.Describes) next++;
            if (entry.Kind == "article")
            {
                // "A sunflower field" has more than one sunflower.
                var isBed = next + 1 < found.Count && found[next].Entry.Kind == "plant" && found[next + 1] is { Entry.Kind: "place" } bed
                    && bed.From == found[next].To;
                if (next < found.Count && Solid(next) && !isBed && found[next].From - to < 3) counts[next] = 1;
                continue;
            }
            // A word belongs to the next thing ("two red foxes") or else to the one before it ("roses in red").
            var reach = entry.Kind == "number" ? 4 : 2;
            var target = next < found.Count && Solid(next) && found[next].From - to < reach ? next
                : i > 0 && Solid(i - 1) && from - found[i - 1].To < 2 ? i - 1
                : -1;
            if (entry.Kind == "size")
            {
                if (target >= 0) sizes[target] = float.Parse(entry.Name, CultureInfo.InvariantCulture);
                continue;
            }
            if (entry.Kind == "number")
            {
                if (target >= 0) counts[target] = int.Parse(entry.Name);
                continue;
            }
            var color = Hex(Convert.ToUInt32(entry.Name, 16));
            if (target >= 0) colors[target] = color; else wish.Color ??= color;
        }
        var bonds = Bonds(found, wish);
        for (var i = 0; i < found.Count; i++)
        {
            var (kind, name) = (found[i].Entry.Kind, found[i].Entry.Name);
            var named = new Named(name, counts[i], colors[i])
            {
                How = bonds[i].How,
                Ground = bonds[i].Ground ?? "",
                Size = sizes[i] > 0 ? sizes[i] : 1,
            };
            switch (kind)
            {
                case "place": if (!wish.Places.Contains(name)) wish.Places.Add(name); break;
                case "building": Add(wish.Buildings, named); break;
                case "animal": Add(wish.Animals, named); break;
                case "plant": Add(wish.Plants, named); break;
                case "thing": Add(wish.Things, named); break;
                // "A house with blue windows" doesn't ask for the view through a window.
                case "view": if (name != "window" || !found[i].Entry.IsMany) wish.Views.Add(name); break;
                case "hour": wish.Hour ??= name; break;
                case "season": wish.Season ??= name; break;
                case "weather": wish.Weather.Add(name); break;
                case "mood": wish.Moods.Add(name); break;
            }
        }
        Complete(wish);
    }

    /// <summary>Adds what goes without saying.</summary>
    private static void Complete(Wish wish)
    {
        if (wish.Things.Any(thing => thing.Name == "snowman")) wish.Weather.Add("snow");
        if (wish.Things.Any(thing => thing.Name == "heart")) wish.Moods.Add("warm");
        if (wish.Plants.Any(plant => plant.Name is "blossomtree" or "fir" or "palm" or "cypress" or "bamboo"))
            wish.Plants.RemoveAll(plant => plant.Name == "tree");
        // A city in the clouds lies in the clouds, whichever comes first.
        wish.Places.Sort((a, b) => Rank(a) - Rank(b));
        var isOnLand = wish.Places.Count > 0 && wish.Places.All(place => place is "village" or "meadow" or "forest" or "mountain" or "garden");
        if (isOnLand && wish.Things.Any(thing => thing.Name == "boat")) wish.Places.Insert(0, "lake");
        if (wish.Animals.Find(one => one.Name == Vocabulary.PEOPLE) is { } people)
        {
            wish.Animals.Remove(people);
            string[] some = ["lady", "oldman", "child", "sailor"];
            foreach (var (i, one) in some.Take(people.Count > 0 ? people.Count : 3).Index())
                Add(wish.Animals, people with { Name = one, Count = people.Count > 4 ? 1 + (people.Count - 1 - i) / 4 : 1 });
        }
        GiveUmbrella(wish);
        // Swimming animals and boats get a place on the water, not behind or beside the entrance.
        for (var i = 0; i < wish.Animals.Count; i++)
            if (wish.Animals[i] is { How: "behind" or "beside" or "front" } one && Figure.All[one.Name].Home is "sea" or "water")
                wish.Animals[i] = one with { How = null };
        for (var i = 0; i < wish.Things.Count; i++)
            if (wish.Things[i] is { Name: "boat" or "ship", How: "behind" or "beside" or "front", Ground: "" } one)
                wish.Things[i] = one with { How = null };
        // A plane can't sit on a roof, so it flies above it.
        for (var i = 0; i < wish.Animals.Count; i++)
            if (wish.Animals[i] is { How: "on" } one && Figure.All[one.Name].Home == "sky") wish.Animals[i] = one with { How = "above" };
        if (wish.Weather.Contains("sky") && wish.Places.Count == 0 && wish.Buildings.Count == 0) wish.Places.Add("clouds");
    }

    /// <summary>"A girl with a red umbrella" holds it, and so does a fox under one.</summary>
    private static void GiveUmbrella(Wish wish)
    {
        // The couple already has an umbrella.
        if (wish.Animals.Any(one => one.Name == "couple")) wish.Things.RemoveAll(thing => thing.Name == "umbrella");
        var holder = wish.Animals.FindIndex(one => one is { How: "under", Ground: "umbrella" }
            or { Name: "child" or "lady" or "oldman" or "sailor" or "person" or "musician" });
        if (holder < 0 || wish.Things.Find(thing => thing.Name == "umbrella") is not { } umbrella) return;
        wish.Things.Remove(umbrella);
        var one = wish.Animals[holder];
        wish.Animals[holder] = one with
        {
            How = one.Ground == "umbrella" ? null : one.How,
            Ground = "",
            Holds = umbrella.Color ?? Hex(0xC8364E),
        };
    }

    /// <summary>
    /// Returns what each thing is on, under, behind and so on. Japanese, Korean and Chinese say this after the thing that it refers to.
    /// </summary>
    private static (string? How, string? Ground)[] Bonds(List<(Entry Entry, int From, int To)> found, Wish wish)
    {
        var bonds = new (string? How, string? Ground)[found.Count];
        bool Solid(int i) => found[i].Entry.IsSolid || found[i].Entry.Kind == "part";
        bool Light(int i) => found[i].Entry is { Kind: "hour" } or { Kind: "thing", Name: "planet" };
        int Next(int from, int step, int reach)
        {
            for (var i = from + step; i >= 0 && i < found.Count && Math.Abs(found[i].From - found[from].From) <= reach; i += step)
            {
                if (Solid(i) || Light(i)) return i;
                if (found[i].Entry.Kind is "relation" or "place") return -1;
            }
            return -1;
        }
        for (var i = 0; i < found.Count; i++)
        {
            if (found[i].Entry.Kind != "relation") continue;
            var after = found[i].Entry.Name.EndsWith('~');
            var how = found[i].Entry.Name.TrimEnd('~');
            int ground = Next(i, after ? -1 : 1, 5), figure = Next(i, after ? 1 : -1, 5);
            if (how == "top")       // "a tower with ravens on top"
            {
                if (figure >= 0 && found[figure].Entry.Kind == "animal") bonds[figure] = ("on", "");
                continue;
            }
            if (ground < 0 || !Solid(ground)) continue;
            // "A snail carrying a house" means a house on a snail.
            if (how == "carry")
            {
                if (figure < 0) continue;
                (how, ground, figure) = ("on", figure, ground);
            }
            // Spanish and Portuguese use the same word in "on the roof" and "at the station".
            if (how == "at") how = found[ground].Entry.Kind == "building" ? "front" : "on";
            if (figure < 0) figure = Next(ground, after ? -1 : 1, 5);
            if (figure < 0 || figure == ground || found[figure].Entry.Kind == "part") continue;
            if (Light(figure))
            {
                wish.Backlit |= how == "behind";
                continue;
            }
            // A ship under a bridge is a boat, not the entrance.
            if (found[figure].Entry is { Kind: "building", Name: "ship" } && found[ground].Entry.Kind == "building")
                found[figure] = found[figure] with { Entry = new("thing", "boat") };
            var name = found[ground].Entry.Kind is "part" or "building" ? "" : found[ground].Entry.Name;
            if (found[figure].Entry.Kind == "building" && (name == "" || found[ground].Entry.Kind != "animal")) continue;
            bonds[figure] = (how, name);
            // "A cat and an owl on the roof" are both there.
            for (var other = figure - 1; !after && other >= 0 && found[other + 1].From - found[other].To < 2; other--)
            {
                if (found[other].Entry.Kind is not ("animal" or "article" or "number" or "size" or "colour")) break;
                if (found[other].Entry.Kind == "animal" && bonds[other].How == null) bonds[other] = (how, name);
            }
        }
        return bonds;
    }

    private static int Rank(string place) => place switch
    {
        "underwater" => 0,
        "space" => 1,
        "clouds" => 2,
        "cave" => 3,
        "meadow" or "jungle" => 5,
        "mountain" => 6,
        _ => 4,
    };

    private static void Add(List<Named> list, Named named)
    {
        if (list.All(other => other.Name != named.Name)) list.Add(named);
    }
}
