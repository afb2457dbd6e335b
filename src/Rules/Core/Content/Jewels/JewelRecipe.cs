using System.Numerics;

namespace Starveil.Rules;

/// <summary>What parts of a jewel are made of. Cloth is for the stands that jewels are shown on.</summary>
public enum Substance
{
    METAL, GEMS, PEARLS, CLOTH,
}

/// <summary>
/// A jewel as designers describe it: what it is made of, the steps to craft it, and what the player may change. The rules take prices and values from
/// it, the game takes the shape.
/// </summary>
/// <param name="Line">The line where the recipe begins; null for one that was created in code.</param>
/// <param name="Kind">A <see cref="Global.JEWEL_TYPE"/>, or a stand for one such as RING_STAND.</param>
public sealed record JewelRecipe(ContentLine? Line, int Id, string Name, string Kind)
{
    public Global.RARITY Rarity { get; init; }
    public int Set { get; init; }

    /// <summary>The season whose pass brings the jewel, counted from 1; 0 for none.</summary>
    public int Season { get; init; }

    /// <summary>The player's level from which the jewel is offered.</summary>
    public int Level { get; init; }

    /// <summary>What the jewel is worth before the first step.</summary>
    public int BaseValue { get; init; }

    public List<MaterialSlot> Slots { get; } = [];
    public List<CraftStep> Steps { get; } = [];
    public List<LookOption> Options { get; } = [];
}

/// <summary>A material of the jewel. Size is in grams, carats or millimetres; cut is for gems only.</summary>
public sealed record MaterialSlot(char Letter, Substance Substance, string Cut, float Size);

/// <summary>
/// One task at the bench and the geometry that it adds to the jewel. Jewels that players get finished have a single step without a task.
/// </summary>
public sealed record CraftStep(int Id, string? Task, int Cost, int Value, int[] Needs, Vector2 At)
{
    public List<BlockLine> Blocks { get; } = [];
}

/// <summary>One building block. Its keys are read by the code that draws it.</summary>
public sealed record BlockLine(MaterialSlot Slot, string Block, ContentKeys Keys);

/// <summary>A choice of looks for some slots: their own look and the others that the player can have.</summary>
public sealed record LookOption(string Name, Substance Substance, string Slots, JewelMaterial Look, IReadOnlyList<JewelMaterial> Others);
