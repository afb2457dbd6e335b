using System.Globalization;

namespace Starveil.Rules;

/// <summary>A material of jewels: how it looks, the wealth at which players can buy it, and its price in Lustre.</summary>
/// <param name="Name">A metal such as GOLD_18, or a gem or pearl with its colour such as TOPAZ.GOLDEN.</param>
/// <param name="Colour">Red, green and blue, 8 bits each.</param>
/// <param name="Bend">The refraction of a stone.</param>
/// <param name="Fire">How far a stone splits the colours of light.</param>
/// <param name="Depth">How much the hollows of a metal darken.</param>
/// <param name="Price">0 for a material that is not for sale.</param>
public sealed record JewelMaterial(
    Substance Substance, string Name, int Colour, float Bend, float Fire, float Depth, int Wealth, int Price)
{
    /// <summary>The number of the metal, gem or pearl in the rules.</summary>
    public int Kind { get; init; }

    /// <summary>The colour in the name.</summary>
    public Global.COLOR Tone { get; init; }
}

/// <summary>The materials of content/jewels/looks.txt and the palettes of palettes.txt in which jewels offer them.</summary>
public sealed class JewelMaterials
{
    private readonly Dictionary<string, JewelMaterial> m_Materials = [];
    private readonly Dictionary<string, List<JewelMaterial>> m_Palettes = [];

    public JewelMaterials(string jewelFolder)
    {
        foreach (var line in ContentLine.Read(Path.Combine(jewelFolder, "looks.txt")))
        {
            var material = ReadMaterial(line);
            if (!m_Materials.TryAdd(material.Name, material)) throw line.Error(material.Name, "is there already");
        }
        foreach (var line in ContentLine.Read(Path.Combine(jewelFolder, "palettes.txt"))) ReadPalette(line);
    }

    /// <summary>All materials, in the order of their file.</summary>
    public IReadOnlyCollection<JewelMaterial> All => m_Materials.Values;

    public JewelMaterial Find(Substance substance, string name) => m_Materials.TryGetValue(name, out var material) && material.Substance == substance
        ? material
        : throw new ArgumentException($"There is no {substance} {name}");

    /// <summary>Reads the name of a material.</summary>
    public JewelMaterial Read(ContentLine line, Substance substance)
    {
        string name = line.Word("a look");
        return m_Materials.TryGetValue(name, out var material) && material.Substance == substance
            ? material
            : throw line.Error(name, $"is not in looks.txt as {substance}");
    }

    /// <summary>Reads the name of a palette; gives its materials in the order in which players see them.</summary>
    public IReadOnlyList<JewelMaterial> ReadPaletteName(ContentLine line)
    {
        string name = line.Word("a palette");
        return m_Palettes.TryGetValue(name, out var palette) ? palette : throw line.Error(name, "is not in palettes.txt");
    }

    private static JewelMaterial ReadMaterial(ContentLine line)
    {
        var (substance, name, colour) = (line.Name<Substance>("a material"), line.Word("a name"), line.Word("a colour"));
        if (colour.Length != 7 || !int.TryParse(colour.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int rgb))
        {
            throw line.Error(colour, "is not a colour like #FFAD45");
        }
        var keys = new ContentKeys(line);
        var material = new JewelMaterial(substance, name, rgb, keys.Number("bend", 1.7f), keys.Number("fire", 0.03f), keys.Number("depth", 0),
            keys.Whole("wealth", 0), keys.Whole("price", 0))
        {
            Kind = ReadKind(line, substance, name),
            Tone = name.Split('.') is [_, var tone] ? line.Name<Global.COLOR>(tone, name) : Global.COLOR.UNDEFINED,
        };
        keys.RequireAllKnown("look");
        return material;
    }

    private static int ReadKind(ContentLine line, Substance substance, string name)
    {
        string kind = name.Split('.')[0];
        return substance switch
        {
            Substance.METAL => (int)line.Name<Global.METAL_TYPE>(kind, name),
            Substance.GEMS => (int)line.Name<Global.GEM_TYPE>(kind, name),
            Substance.PEARLS => (int)line.Name<Global.PEARL_TYPE>(kind, name),
            _ => 0,
        };
    }

    private void ReadPalette(ContentLine line)
    {
        var (palette, paletteName) = (new List<JewelMaterial>(), line.Word("a name"));
        if (!m_Palettes.TryAdd(paletteName, palette)) throw line.Error(paletteName, "is there already");
        while (!line.AtEnd)
        {
            string name = line.Word("a look");
            palette.Add(m_Materials.TryGetValue(name, out var material) ? material : throw line.Error(name, "is not in looks.txt"));
        }
    }
}
