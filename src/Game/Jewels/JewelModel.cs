using System.Collections.Immutable;
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>How a part is shown: finished, as a see-through dream of itself, or not at all.</summary>
public enum Showing { MADE, DREAM, HIDDEN }

/// <summary>Equal stones of one part.</summary>
public sealed record StoneGroup(GemCut Cut, Matrix4x4[] Places);

/// <summary>What one step adds in one material. The game changes its look and how it is shown.</summary>
public sealed class JewelPart(MaterialSlot slot, int step, Mesh? solid, ImmutableArray<StoneGroup> stones, Vector3 low, Vector3 high,
    ImmutableArray<Vector3> course)
{
    public MaterialSlot Slot => slot;
    public int Step => step;
    public Mesh? Solid => solid;
    public ImmutableArray<StoneGroup> Stones => stones;
    public (Vector3 Low, Vector3 High) Bounds => (low, high);

    /// <summary>Pearls are solid, so they are not among the stones.</summary>
    public int Beads { get; init; }

    public int CountOfStones => Beads + stones.Sum(group => group.Places.Length);

    /// <summary>Points of the metal, evenly spread over the way on which it grows.</summary>
    public ImmutableArray<Vector3> Course => course;

    public Look Look { get; set; }
    public Showing Showing { get; set; }

    /// <summary>0 to 1 while the part is being made: metal grows along its curves, stones drop in one by one.</summary>
    public float Grown { get; set; } = 1;
}

/// <summary>A built jewel.</summary>
public sealed class JewelModel(JewelRecipe recipe, ImmutableArray<JewelPart> parts) : IDisposable
{
    public JewelRecipe Recipe => recipe;
    public ImmutableArray<JewelPart> Parts => parts;
    public (Vector3 Low, Vector3 High) Bounds { get; } =
        (parts.Select(p => p.Bounds.Low).Aggregate(Vector3.Min), parts.Select(p => p.Bounds.High).Aggregate(Vector3.Max));

    /// <summary>Gives every part of the slots a look, such as GOLD_18 or SAPPHIRE.BLUE.</summary>
    public JewelModel Wear(string slots, string look)
    {
        foreach (var part in parts.Where(part => slots.Contains(part.Slot.Letter)))
        {
            part.Look = Look.Of(JewelLibrary.Materials.Find(part.Slot.Substance, look));
        }
        return this;
    }

    /// <summary>Shows the finished steps as made, also one whose making was not seen to its end, and the others as dreams.</summary>
    public void Show(Predicate<int> finished)
    {
        foreach (var part in parts) (part.Showing, part.Grown) = (finished(part.Step) ? Showing.MADE : Showing.DREAM, 1);
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Solid?.Dispose();
    }
}
