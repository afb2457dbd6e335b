using System.Numerics;
using Starveil.Ui;
using MaterialKind = Starveil.Rules.Global.MATERIAL_TYPE;

namespace Starveil.Jewels;

/// <summary>The materials of a jewel's parts, and the looks that the player can choose for them.</summary>
public sealed partial class Jewel
{
    /// <summary>All parts of one material, which change their look together.</summary>
    /// <param name="m_CutType">The cut of gems; undefined for other materials.</param>
    /// <param name="m_Size">Grams of metal, carats of a gem, or millimetres of a pearl.</param>
    public sealed record Part(MaterialKind m_Type, Global.CUT_TYPE m_CutType, float m_Size);

    /// <summary>A choice of looks for some parts.</summary>
    /// <param name="m_PartIdx">The parts, as indexes into <see cref="m_Parts"/>.</param>
    /// <param name="m_DefaultCustomization">The look of the parts until the player chooses another one.</param>
    public sealed record CustomizationOption(
        TextReference m_Name, MaterialKind m_Type, IReadOnlyList<int> m_PartIdx,
        Customization m_DefaultCustomization, IReadOnlyList<Customization> m_Customizations)
    {
        /// <summary>Where the option's bubble is around the jewel: -1 to 1, from the middle to the right and up.</summary>
        public Vector2 m_BubblePosition { get; internal set; }
    }

    /// <summary>One look: a metal, a gem or a pearl, depending on the option.</summary>
    public sealed record Customization
    {
        public Global.METAL_TYPE m_MetalType { get; init; }
        public Global.GEM_TYPE m_GemType { get; init; }
        public Global.PEARL_TYPE m_PearlType { get; init; }
        public Global.COLOR m_Color { get; init; }

        /// <summary>The cut of the gems.</summary>
        public Global.CUT_TYPE m_CutType { get; init; }

        /// <summary>The wealth that the player must have reached at some time to unlock the look.</summary>
        public int m_UnlockValue { get; init; }

        /// <summary>How many other looks of the jewel must be unlocked first.</summary>
        public int m_UnlocksNeeded { get; init; }

        /// <summary>How much the look adds to the value of the jewel.</summary>
        public int m_Value { get; init; }

        /// <summary>The price of the look in Lustre.</summary>
        public int m_Cost { get; init; }
    }

    public IReadOnlyList<Part> m_Parts { get; }

    /// <summary>The options, in the order in which the player's document numbers them.</summary>
    public IReadOnlyList<CustomizationOption> m_CustomizationOptions => field ??= [.. m_Recipe.Options.Select(ToOption)];

    /// <summary>The number of gems or pearls in the finished part; 0 without a window.</summary>
    public int CountStones(int part) => Model?.Parts.Where(made => made.Slot == m_Recipe.Slots[part]).Sum(made => made.CountOfStones) ?? 0;

    /// <summary>Whether a part changes its look with an option.</summary>
    internal bool IsOfOption(JewelPart part, int option) => m_Recipe.Options[option].Slots.Contains(part.Slot.Letter);

    private static Part ToPart(MaterialSlot slot) =>
        new(KindOf(slot.Substance), Enum.TryParse<Global.CUT_TYPE>(slot.Cut, out var cut) ? cut : default, slot.Size);

    private static MaterialKind KindOf(Substance substance) => substance switch
    {
        Substance.METAL => MaterialKind.METAL,
        Substance.GEMS => MaterialKind.GEMS,
        Substance.PEARLS => MaterialKind.PEARLS,
        _ => MaterialKind.UNDEFINED,
    };

    private CustomizationOption ToOption(LookOption option, int index)
    {
        // The rules know the prices, which depend on the set.
        var prices = GameUtils.DataManager?.GetJewelDataDef(m_Recipe.Id)?.m_JewelDef.m_CustomizationOptionDefs.ElementAtOrDefault(index);
        int[] parts = [.. option.Slots.Select(letter => m_Recipe.Slots.FindIndex(slot => slot.Letter == letter))];
        return new(new($"JEWELRY/OPTIONS/TID_JEWEL_{m_Recipe.Id}_{index}", option.Name), KindOf(option.Substance), parts,
            ToLook(option.Look, null),
            [.. option.Others.Select((look, choice) => ToLook(look, prices?.m_Customizations.ElementAtOrDefault(choice)))]);

        Customization ToLook(JewelMaterial material, JewelDef.CustomizationDef? price) => new()
        {
            m_MetalType = material.Substance == Substance.METAL ? (Global.METAL_TYPE)material.Kind : default,
            m_GemType = material.Substance == Substance.GEMS ? (Global.GEM_TYPE)material.Kind : default,
            m_PearlType = material.Substance == Substance.PEARLS ? (Global.PEARL_TYPE)material.Kind : default,
            m_Color = material.Tone,
            m_CutType = m_Parts[parts[0]].m_CutType,
            m_UnlockValue = price?.m_UnlockValue ?? 0,
            m_UnlocksNeeded = price?.m_UnlocksNeeded ?? 0,
            m_Value = price?.m_Value ?? 0,
            m_Cost = price?.m_Cost ?? 0,
        };
    }
}
