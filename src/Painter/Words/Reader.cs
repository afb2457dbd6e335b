using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Reads a player's words and finds out what they ask for.</summary>
internal static class Reader
{
    private sealed record Entry(string Kind, string Name);

    private static readonly Dictionary<string, Entry> Known = [];

    // The plural endings of the European languages, and what replaces them in the singular.
    private static readonly (string Ending, string Instead)[] PluralEndings =
    [
        ("ies", "y"), ("ves", "f"), ("oes", "ao"), ("ais", "al"), ("es", ""), ("s", ""), ("en", ""), ("n", ""), ("er", ""),
        ("e", ""), ("x", ""), ("i", "o"), ("i", "e"), ("i", "a"), ("e", "a"), ("he", "a"),
    ];

    private static readonly string[] KoreanEndings =
    [
        "", "이", "가", "은", "는", "을", "를", "의", "에", "에서", "로", "으로", "와", "과", "도", "들", "들이", "들과", "들의",
        "속", "속의", "속에", "위", "위의", "위에", "밑", "옆", "인", "처럼",
    ];

    static Reader()
    {
        foreach (var line in Tables.Lines("words.txt"))
        {
            var cells = line.Split('|');
            var head = cells[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var painted = head[0] switch
            {
                "place" => Place.All.ContainsKey(head[1]),
                "building" => Buildings.All.ContainsKey(head[1]),
                "animal" => Figure.All.ContainsKey(head[1]),
                "view" => Composition.All.ContainsKey(head[1]),
                "plant" or "thing" or "relation" or "part" or "hour" or "season" or "weather" or "mood" => true,
                "colour" or "number" or "article" => true,
                _ => false,
            };
            if (!painted) throw new InvalidDataException($"words.txt: nobody can paint the {head[0]} \"{head[1]}\".");
            foreach (var written in cells.Skip(1).SelectMany(cell => cell.Split(',', StringSplitOptions.TrimEntries)))
            {
                var word = Text.Plain(written);
                // In Japanese, Korean and Chinese, a relation such as "on" follows the thing that it refers to, unless the table marks it with a <.
                var follows = head[0] == "relation" && written.Length > 0 && written[0] != '<'
                    && word.Any(letter => Text.IsEastern(letter) || Text.IsKorean(letter));
                if (word.Length > 0) Known.TryAdd(word, new Entry(head[0], follows ? head[1] + '~' : head[1]));
            }
        }
    }

    public static Wish Read(string text, int seed)
    {
        var plain = Text.Plain(text);
        var wish = new Wish { Seed = Text.Hash(plain + '#' + seed), Turn = (Text.Hash(plain) & 0xFFFF) + Math.Max(0, seed) };
        var found = new List<(Entry Entry, int From, int To)>();
        var strange = "";
        var tokens = plain.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var place = 0;
        for (var i = 0; i < tokens.Length;)
        {
            var token = tokens[i];
            if (token.Any(Text.IsEastern) || token.Any(Text.IsKorean))
            {
                strange += Within(token, found, ref place);
                place++;
                i++;
                continue;
            }
            var taken = 0;
            for (var count = Math.Min(5, tokens.Length - i); count > 0 && taken == 0; count--)
                if (Find(string.Join(' ', tokens[i..(i + count)])) is { } entry)
                {
                    found.Add((entry, place, place + count));
                    taken = count;
                }
            if (taken == 0 && !Compound(token, found, place)) strange += token;
            place += Math.Max(1, taken);
            i += Math.Max(1, taken);
        }
        Sort(found, wish);
        // Words that the painter doesn't know still give the picture a colour.
        if (wish.Color == null && strange.Length > 3 && found.Count(one => one.Entry.Kind != "article") < 2)
            wish.Color = SKColor.FromHsv(Text.Hash(strange) % 360, 46, 92);
        return wish;
    }

    /// <summary>Assigns colours, numbers and relations to the things that they belong to, and adds everything to the wish.</summary>
    private static void Sort(List<(Entry Entry, int From, int To)> found, Wish wish)
    {
        var colors = new SKColor?[found.Count];
        var counts = new int[found.Count];
        bool Solid(int i) => found[i].Entry.Kind is "building" or "animal" or "plant" or "thing";
        for (var i = 0; i < found.Count; i++)
        {
            var (entry, from, to) = found[i];
            if (entry.Kind is not ("colour" or "number" or "article")) continue;
            var next = i + 1;
            while (next < found.Count - 1 && found[next].Entry.Kind is "colour" or "number" or "mood") next++;
            if (entry.Kind == "article")
            {
                if (next < found.Count && Solid(next) && found[next].From - to < 3) counts[next] = 1;
                continue;
            }
            // A word belongs to the next thing ("two red foxes") or else to the one before it ("roses in red").
            var reach = entry.Kind == "number" ? 4 : 2;
            var target = next < found.Count && Solid(next) && found[next].From - to < reach ? next
                : i > 0 && Solid(i - 1) && from - found[i - 1].To < 2 ? i - 1
                : -1;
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
            var named = new Named(name, counts[i], colors[i]) { How = bonds[i].How, Ground = bonds[i].Ground ?? "" };
            switch (kind)
            {
                case "place": if (!wish.Places.Contains(name)) wish.Places.Add(name); break;
                case "building": Add(wish.Buildings, named); break;
                case "animal": Add(wish.Animals, named); break;
                case "plant": Add(wish.Plants, named); break;
                case "thing": Add(wish.Things, named); break;
                case "view": wish.Views.Add(name); break;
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
        GiveUmbrella(wish);
        // Sea animals rise behind the entrance anyway.
        for (var i = 0; i < wish.Animals.Count; i++)
            if (wish.Animals[i] is { How: "behind" or "beside" or "front" } one && Figure.All[one.Name].Home == "sea")
                wish.Animals[i] = one with { How = null };
        if (wish.Weather.Contains("sky") && wish.Places.Count == 0 && wish.Buildings.Count == 0) wish.Places.Add("clouds");
    }

    /// <summary>"A girl with a red umbrella" holds it, and so does a fox under one.</summary>
    private static void GiveUmbrella(Wish wish)
    {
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
        bool Solid(int i) => found[i].Entry.Kind is "building" or "animal" or "plant" or "thing" or "part";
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
                if (found[other].Entry.Kind is not ("animal" or "article" or "number" or "colour")) break;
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

    /// <summary>Finds a word in the table, either as it is or without its plural ending.</summary>
    private static Entry? Find(string word)
    {
        if (Known.TryGetValue(word, out var entry)) return entry;
        if (word == "been") return null;
        foreach (var (ending, instead) in PluralEndings)
        {
            if (word.Length - ending.Length < 3 || !word.EndsWith(ending, StringComparison.Ordinal)) continue;
            if (Known.TryGetValue(word[..^ending.Length] + instead, out entry)) return entry;
        }
        return null;
    }

    /// <summary>Splits compound words, as in German. Both halves must be known.</summary>
    private static bool Compound(string word, List<(Entry, int, int)> found, int place)
    {
        for (var cut = 3; cut <= word.Length - 3; cut++)
        {
            if (word.Length < 7 || Find(word[cut..]) is not { } tail) continue;
            var first = word[..cut];
            if ((Find(first) ?? (first.Length > 4 && first[^1] == 's' ? Find(first[..^1]) : null)) is not { } head) continue;
            found.Add((head, place, place + 1));
            found.Add((tail, place, place + 1));
            return true;
        }
        return false;
    }

    /// <summary>Finds words in a text without spaces, the longest first, and returns what is left.</summary>
    private static string Within(string token, List<(Entry, int, int)> found, ref int place)
    {
        var rest = "";
        for (var i = 0; i < token.Length;)
        {
            var taken = 0;
            for (var length = Math.Min(8, token.Length - i); length > 0 && taken == 0; length--)
            {
                if (!Known.TryGetValue(token.Substring(i, length), out var entry)) continue;
                // A single Korean syllable is only a word if nothing but an ending follows.
                if (length == 1 && Text.IsKorean(token[i]) && (i > 0 || !KoreanEndings.Contains(token[1..]))) continue;
                found.Add((entry, place, place + 1));
                taken = length;
            }
            if (taken == 0) rest += token[i];
            if (taken > 0 || !Text.IsKorean(token[i])) place++;
            i += Math.Max(1, taken);
        }
        return rest.Length > 3 ? rest : "";
    }
}
