using System.Globalization;
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>How a material looks. Bend is the refraction of a stone, fire its colour split; depth darkens the hollows of metal.</summary>
public readonly record struct Look(Substance Substance, Vector3 Tint, float Bend = 1.7f, float Fire = 0.03f, float Depth = 0);

/// <summary>The looks of data/looks.txt and the palettes they are offered in.</summary>
public static class Looks
{
    private static readonly Dictionary<string, Look> ByName = RecipeLine.Read(Path.Combine(JewelLibrary.Folder, "looks.txt")).Select(Read).ToDictionary();
    private static readonly Dictionary<string, string[]> Palettes = RecipeLine.Read(Path.Combine(JewelLibrary.Folder, "palettes.txt")).Select(ReadPalette).ToDictionary();

    public static bool Has(Substance substance, string name) => ByName.TryGetValue(name, out var look) && look.Substance == substance;

    public static bool HasPalette(string name) => Palettes.ContainsKey(name);

    public static Look Find(Substance substance, string name) =>
        Has(substance, name) ? ByName[name] : throw new ArgumentException($"There is no look {name} for {substance}");

    /// <summary>The looks an option offers: its own first, then the others of its palette.</summary>
    public static IEnumerable<string> Choices(LookOption option) => Palettes[option.Palette].Prepend(option.Look).Distinct();

    private static KeyValuePair<string, string[]> ReadPalette(RecipeLine line)
    {
        var (name, names) = (line.Word("a name"), new List<string>());
        while (!line.AtEnd)
        {
            names.Add(line.Word("a look"));
            if (!ByName.ContainsKey(names[^1])) throw line.Error(names[^1], "is not in looks.txt");
        }
        return new(name, [.. names]);
    }

    private static KeyValuePair<string, Look> Read(RecipeLine line)
    {
        var (substance, name, colour) = (line.Name<Substance>("a material"), line.Word("a name"), line.Word("a colour"));
        if (!int.TryParse(colour.AsSpan(1), NumberStyles.HexNumber, null, out var c)) throw line.Error(colour, "is not a colour like #FFAD45");
        var keys = new Keys(line);
        var look = new Look(substance, new Vector3(c >> 16 & 255, c >> 8 & 255, c & 255) / 255, keys.Number("bend", 1.7f), keys.Number("fire", 0.03f), keys.Number("depth", 0));
        keys.RequireAllKnown("look");
        return new(name, look);
    }
}
