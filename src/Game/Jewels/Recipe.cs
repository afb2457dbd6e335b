using System.Numerics;

namespace Starveil.Jewels;

public enum Substance { METAL, GEMS, PEARLS, CLOTH }

/// <summary>A jewel as written down: what it is made of, in which steps, and what the player may change.</summary>
public sealed record Recipe(int Id, string Name, string Kind, string Rarity, int Set, int Level, int BaseValue)
{
    public List<MaterialSlot> Slots { get; } = [];
    public List<CraftStep> Steps { get; } = [];
    public List<LookOption> Options { get; } = [];
}

/// <summary>A material of the jewel. Size is in grams, carats or millimetres; cut is for gems only.</summary>
public sealed record MaterialSlot(char Letter, Substance Substance, string Cut, float Size);

/// <summary>One task at the bench and the geometry it adds.</summary>
public sealed record CraftStep(int Id, string Task, int Cost, int Value, int[] Needs, Vector2 At)
{
    public List<BlockLine> Blocks { get; } = [];
}

public sealed record BlockLine(MaterialSlot Slot, string Block, Keys Keys);

/// <summary>A choice of looks for some slots; the palette lists the alternatives to the default look.</summary>
public sealed record LookOption(string Name, Substance Substance, string Slots, string Look, string Palette);
