using System.Collections.Immutable;
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>How a part is shown: finished, as a translucent preview (its dream), or not at all.</summary>
public enum Showing { MADE, DREAM, HIDDEN }

/// <summary>The stones of one part that have the same cut, with the transform of each.</summary>
public sealed record StoneGroup(GemCut Cut, Matrix4x4[] Places);

/// <summary>The geometry that one crafting step adds in one material.</summary>
public sealed class JewelPart(MaterialSlot slot, int step, Mesh? solid, ImmutableArray<StoneGroup> stones, Vector3 low, Vector3 high,
    ImmutableArray<Vector3> course)
{
    public MaterialSlot Slot => slot;
    public int Step => step;
    public Mesh? Solid => solid;
    public ImmutableArray<StoneGroup> Stones => stones;
    public (Vector3 Low, Vector3 High) Bounds => (low, high);

    /// <summary>The number of pearls. They belong to the solid mesh, not to the stones.</summary>
    public int Beads { get; init; }

    public int CountOfStones => Beads + stones.Sum(group => group.Places.Length);

    /// <summary>Points of the solid mesh, evenly spaced in the order in which it grows.</summary>
    public ImmutableArray<Vector3> Course => course;

    public Look Look { get; set; }
    public Showing Showing { get; set; }

    /// <summary>0 to 1 while the part is being made: metal grows along its curves, stones drop in one by one.</summary>
    public float Grown { get; set; } = 1;
}

/// <summary>The 3D model of a jewel, built from its recipe.</summary>
public sealed class JewelModel(JewelRecipe recipe, ImmutableArray<JewelPart> parts) : IDisposable
{
    public JewelRecipe Recipe => recipe;
    public ImmutableArray<JewelPart> Parts => parts;
    public (Vector3 Low, Vector3 High) Bounds { get; } =
        (parts.Select(p => p.Bounds.Low).Aggregate(Vector3.Min), parts.Select(p => p.Bounds.High).Aggregate(Vector3.Max));

    public int CountOfTriangles { get; } = parts.Sum(part => part.Solid?.CountOfTriangles ?? 0);

    /// <summary>Gives every part of the slots a look, such as GOLD_18 or SAPPHIRE.BLUE.</summary>
    public JewelModel Wear(string slots, string look)
    {
        foreach (var part in parts.Where(part => slots.Contains(part.Slot.Letter)))
        {
            part.Look = Look.Of(JewelLibrary.Materials.Find(part.Slot.Substance, look));
        }
        return this;
    }

    /// <summary>Shows finished steps as made, even if their animation was interrupted, and all others as dreams.</summary>
    public void Show(Predicate<int> finished)
    {
        foreach (var part in parts) (part.Showing, part.Grown) = (finished(part.Step) ? Showing.MADE : Showing.DREAM, 1);
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Solid?.Dispose();
    }
}
