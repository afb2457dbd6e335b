using Starveil.Content;
using Starveil.Ui;
using MaterialKind = Starveil.Rules.Global.MATERIAL_TYPE;

namespace Starveil.Jewels;

/// <summary>The names and pictures of the materials that jewels can be made of.</summary>
public sealed class JewelMaterialData
{
    // Has the same metal type as plain silver, so it is kept apart.
    private const string BlackSilver = "SILVER.BLACK";

    private readonly Dictionary<Global.COLOR, ColorDisplayData> m_ColorData = [];
    private readonly Dictionary<Global.METAL_TYPE, MetalDisplayData> m_MetalData = [];
    private readonly Dictionary<Global.GEM_TYPE, ColorMaterialDisplayData> m_GemData = [];
    private readonly Dictionary<Global.PEARL_TYPE, ColorMaterialDisplayData> m_PearlData = [];
    private readonly MetalDisplayData? m_BlackSilver;

    /// <summary>Creates an empty catalogue, in which no material has a name or a picture.</summary>
    public JewelMaterialData() { }

    internal JewelMaterialData(IEnumerable<JewelMaterial> materials)
    {
        foreach (var color in Enum.GetValues<Global.COLOR>())
            if (color != Global.COLOR.UNDEFINED) m_ColorData[color] = new(Named("COLORS", color));
        foreach (var group in materials.GroupBy(material => (material.Substance, material.Kind)))
        {
            switch (group.Key.Substance)
            {
                case Substance.METAL:
                    foreach (var metal in group)
                    {
                        var entry = new MetalDisplayData(metal, new TextReference($"JEWELRY/METALS/TID_{metal.Name.Replace('.', '_')}", metal.Name));
                        if (metal.Name == BlackSilver) m_BlackSilver = entry;
                        else m_MetalData[(Global.METAL_TYPE)metal.Kind] = entry;
                    }
                    break;
                case Substance.GEMS:
                    m_GemData[(Global.GEM_TYPE)group.Key.Kind] =
                        new(Named("GEMS", (Global.GEM_TYPE)group.Key.Kind), [.. group.Select(gem => new ColorMaterial(gem))]);
                    break;
                case Substance.PEARLS:
                    m_PearlData[(Global.PEARL_TYPE)group.Key.Kind] =
                        new(Named("PEARLS", (Global.PEARL_TYPE)group.Key.Kind), [.. group.Select(pearl => new ColorMaterial(pearl))]);
                    break;
            }
        }

        static TextReference Named<T>(string area, T name) where T : struct, Enum => new($"JEWELRY/{area}/TID_{name}", $"{name}");
    }

    private static JewelMaterialData? Catalogue => GameUtils.DataManager?.GetJewelMaterialData();

    public ColorDisplayData? GetColorDisplayData(Global.COLOR color) => m_ColorData.GetValueOrDefault(color);

    /// <param name="color">Black for blackened silver; no other metal has a colour.</param>
    public MetalDisplayData? GetMetalDisplayData(Global.METAL_TYPE metal, Global.COLOR color = Global.COLOR.UNDEFINED) =>
        color == Global.COLOR.BLACK ? m_BlackSilver : m_MetalData.GetValueOrDefault(metal);

    public ColorMaterialDisplayData? GetGemDisplayData(Global.GEM_TYPE gem) => m_GemData.GetValueOrDefault(gem);
    public ColorMaterialDisplayData? GetPearlDisplayData(Global.PEARL_TYPE pearl) => m_PearlData.GetValueOrDefault(pearl);

    public static string GetMetalName(Global.METAL_TYPE metal, Global.COLOR color = Global.COLOR.UNDEFINED) =>
        $"{Catalogue?.GetMetalDisplayData(metal, color)?.m_Name}";

    public static string GetGemName(Global.GEM_TYPE gem, Global.COLOR color) => WithColor(color, Catalogue?.GetGemDisplayData(gem));
    public static string GetPearlName(Global.PEARL_TYPE pearl, Global.COLOR color) => WithColor(color, Catalogue?.GetPearlDisplayData(pearl));

    /// <summary>The name of a look, such as "Blue sapphire".</summary>
    public static string GetCustomizationName(MaterialKind kind, Jewel.Customization look) => kind switch
    {
        MaterialKind.METAL => GetMetalName(look.m_MetalType, look.m_Color),
        MaterialKind.GEMS => GetGemName(look.m_GemType, look.m_Color),
        MaterialKind.PEARLS => GetPearlName(look.m_PearlType, look.m_Color),
        _ => "",
    };

    /// <summary>A picture of a look, with gems in the cut that the jewel uses. Null if there is no such material.</summary>
    public static CaskelData<IPicture>? GetCustomizationSprite(MaterialKind kind, Jewel.Customization look) =>
        FindMaterial(kind, look)?.GetDisplayImage(look.m_CutType);

    /// <summary>Whether the gem is a natural diamond, not one from a laboratory.</summary>
    public static bool IsDiamondGem(Global.GEM_TYPE gem) => gem == Global.GEM_TYPE.DIAMOND;

    public static bool IsDiamond(MaterialKind kind, Jewel.Customization look) => kind == MaterialKind.GEMS && IsDiamondGem(look.m_GemType);

    /// <summary>The materials that are unlocked at exactly this wealth.</summary>
    public IReadOnlyList<UnlockedMaterial> FindUnlockedAt(int wealth) =>
    [
        .. from metal in m_MetalData
           where metal.Value.m_UnlockValue == wealth
           select new UnlockedMaterial(GetMetalName(metal.Key), metal.Value.m_DisplayImage),
        .. from gem in m_GemData
           from color in gem.Value.m_Materials
           where color.m_UnlockValue == wealth
           select new UnlockedMaterial(GetGemName(gem.Key, color.m_Type), color.m_DisplayImage, IsDiamondGem(gem.Key)),
        .. from pearl in m_PearlData
           from color in pearl.Value.m_Materials
           where color.m_UnlockValue == wealth
           select new UnlockedMaterial(GetPearlName(pearl.Key, color.m_Type), color.m_DisplayImage),
    ];

    private static CustomizationMaterial? FindMaterial(MaterialKind kind, Jewel.Customization look) => kind switch
    {
        MaterialKind.METAL => Catalogue?.GetMetalDisplayData(look.m_MetalType, look.m_Color),
        MaterialKind.GEMS => Catalogue?.GetGemDisplayData(look.m_GemType)?.Find(look.m_Color),
        MaterialKind.PEARLS => Catalogue?.GetPearlDisplayData(look.m_PearlType)?.Find(look.m_Color),
        _ => null,
    };

    private static string WithColor(Global.COLOR color, ColorMaterialDisplayData? material) =>
        Texts.Fill(LocalizedTexts.MaterialWithColor, Catalogue?.GetColorDisplayData(color)?.m_Name, material?.m_Name);
}

/// <summary>A newly unlocked material, as it is presented to the player.</summary>
/// <param name="m_IsShiny">Whether light runs over the picture.</param>
public sealed record UnlockedMaterial(string m_Name, CaskelData<IPicture> m_DisplayImage, bool m_IsShiny = false);

public sealed record ColorDisplayData(TextReference m_Name);

/// <summary>A kind of gem or pearl in all its colours.</summary>
public sealed record ColorMaterialDisplayData(TextReference m_Name, IReadOnlyList<ColorMaterial> m_Materials)
{
    public ColorMaterial? Find(Global.COLOR color) => m_Materials.FirstOrDefault(material => material.m_Type == color);
}

/// <summary>A material that players can choose: a metal, or a gem or pearl in one colour.</summary>
public abstract class CustomizationMaterial(JewelMaterial material)
{
    private readonly Dictionary<Global.CUT_TYPE, CaskelData<IPicture>> m_Pictures = [];

    /// <summary>The wealth that unlocks the material.</summary>
    public int m_UnlockValue => material.Wealth;

    /// <summary>The picture for lists of materials, with gems in a round cut.</summary>
    public CaskelData<IPicture> m_DisplayImage => GetDisplayImage(Global.CUT_TYPE.ROUND);

    protected JewelMaterial Material => material;

    /// <param name="cut">Only affects gems.</param>
    public CaskelData<IPicture> GetDisplayImage(Global.CUT_TYPE cut)
    {
        if (material.Substance != Substance.GEMS || cut == Global.CUT_TYPE.UNDEFINED) cut = Global.CUT_TYPE.ROUND;
        if (!m_Pictures.TryGetValue(cut, out var picture)) m_Pictures[cut] = picture = new(JewelPictures.Look(material, $"{cut}"));
        return picture;
    }
}

public sealed class ColorMaterial(JewelMaterial material) : CustomizationMaterial(material)
{
    public Global.COLOR m_Type => Material.Tone;
}

public sealed class MetalDisplayData(JewelMaterial material, TextReference name) : CustomizationMaterial(material)
{
    public TextReference m_Name => name;
}
