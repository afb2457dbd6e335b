using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>How a part is shown: finished, as a see-through dream of itself, or not at all.</summary>
public enum Showing { MADE, DREAM, HIDDEN }

/// <summary>Equal stones of one part.</summary>
public sealed record StoneGroup(GemCut Cut, Matrix4x4[] Places);

/// <summary>What one step adds in one material. The game changes its look, how it is shown and where it is.</summary>
public sealed class JewelPart(MaterialSlot slot, int step, Mesh? solid, StoneGroup[] stones, Vector3 low, Vector3 high, Vector3 anchor = default)
{
    public MaterialSlot Slot => slot;
    public int Step => step;
    public Mesh? Solid => solid;
    public IReadOnlyList<StoneGroup> Stones => stones;
    public (Vector3 Low, Vector3 High) Bounds => (low, high);

    /// <summary>A point on the part, for labels.</summary>
    public Vector3 Anchor => anchor;

    public Look Look { get; set; }
    public Showing Showing { get; set; }
    public Matrix4x4 Pose { get; set; } = Matrix4x4.Identity;

    /// <summary>0 to 1 while the part is being made: metal grows along its curves, stones drop in one by one.</summary>
    public float Grown { get; set; } = 1;
}

/// <summary>A built jewel.</summary>
public sealed class JewelModel(JewelRecipe recipe, IReadOnlyList<JewelPart> parts) : IDisposable
{
    public JewelRecipe Recipe => recipe;
    public IReadOnlyList<JewelPart> Parts => parts;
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

    /// <summary>How far the work on a step has come, 0 to 1.</summary>
    public JewelModel Grow(int step, float grown)
    {
        foreach (var part in parts.Where(p => p.Step == step)) part.Grown = grown;
        return this;
    }

    /// <summary>Shows the finished steps as made and the others in another way.</summary>
    public JewelModel Show(Predicate<int> finished, Showing others = Showing.DREAM)
    {
        foreach (var part in parts) part.Showing = finished(part.Step) ? Showing.MADE : others;
        return this;
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Solid?.Dispose();
    }
}
