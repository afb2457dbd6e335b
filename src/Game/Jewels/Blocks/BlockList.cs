/*
 * Maps the block name in a recipe line to the method that builds it. The caller gets the method
 * from Find and runs it with a workpiece and the line's keys.
 */
namespace Starveil.Jewels;

/// <summary>The building blocks by the names recipes use.</summary>
public static class BlockList
{
    private static readonly Dictionary<string, Action<Workpiece, ContentKeys>> Blocks = new()
    {
        ["wire"] = Wires.Wire,
        ["rope"] = Wires.Rope,
        ["chain"] = Wires.Chain,
        ["stone"] = Stones.Stone,
        ["row"] = Stones.Row,
        ["halo"] = Stones.Halo,
        ["bead"] = Stones.Bead,
        ["turn"] = Bodies.Turn,
        ["band"] = Bodies.Band,
        ["plate"] = Bodies.Plate,
        ["petal"] = Petals.Petal,
        ["finding"] = Findings.Finding,
        ["bust"] = Bust.Build,
    };

    /// <summary>
    /// Names must match exactly, including case; an unknown one throws an error that lists the
    /// valid names.
    /// </summary>
    public static Action<Workpiece, ContentKeys> Find(BlockLine line) =>
        Blocks.TryGetValue(line.Block, out var block) ? block
            : throw line.Keys.Error(line.Block, $"is not a block; there are {string.Join(", ", Blocks.Keys)}");
}
