using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>The geometry that one step adds to one slot, while blocks are building it.</summary>
public sealed class PartDraft(MaterialSlot slot, int step)
{
    public MaterialSlot Slot => slot;
    public int Step => step;
    public MeshBuilder Solid { get; } = new();
    public Dictionary<GemCut, List<Matrix4x4>> Stones { get; } = [];

    /// <summary>The number of beads, such as pearls, in the solid.</summary>
    public int Beads { get; set; }
}

/// <summary>What a block works with: its place, its material, and the metal that holds its stones.</summary>
public sealed class Workpiece(PartDraft part, PartDraft holder, Matrix4x4 place, Func<Vector3, Vector3, (Vector3, Vector3)>? bend)
{
    private const float SmallStone = 0.05f;

    /// <summary>Whether the stones are round. Round stones in a row share small grains of metal; others sit in a channel.</summary>
    public bool IsRound => part.Slot.Cut == "ROUND";

    /// <summary>Metal for settings, rails and prongs.</summary>
    public MeshBuilder Metal => Ready(holder);

    /// <summary>The part's own body.</summary>
    public MeshBuilder Body => Ready(part);

    /// <summary>Sets a stone, or a pearl if the part is made of pearls. Its girdle is at the given place.</summary>
    public void Set(Vector3 at, Vector3 face, Vector3? up, float size)
    {
        if (part.Slot.Substance != Substance.GEMS)
        {
            Bead(at + face * size * 0.25f, size, 10);
            return;
        }
        var stone = Matrix4x4.CreateScale(size) * Placement.Facing(at, face, up) * place;
        if (stone.GetDeterminant() < 0) stone = Matrix4x4.CreateScale(-1, 1, 1) * stone;
        if (bend != null) stone = Bent(stone, size);
        var cut = Cut(size);
        if (!part.Stones.TryGetValue(cut, out var stones)) part.Stones[cut] = stones = [];
        stones.Add(stone);
    }

    /// <summary>Adds a ball, such as a pearl.</summary>
    public void Bead(Vector3 at, float radius, int fineness)
    {
        Body.Ball(at, radius, fineness);
        part.Beads++;
    }

    public GemCut Cut(float size) => GemCut.Named(part.Slot.Cut == "ROUND" && size < SmallStone ? "SMALL" : part.Slot.Cut);

    private MeshBuilder Ready(PartDraft draft)
    {
        draft.Solid.Pose = place;
        draft.Solid.Bend = bend;
        return draft.Solid;
    }

    private Matrix4x4 Bent(Matrix4x4 stone, float size)
    {
        var (at, face) = bend!(stone.Translation, Vector3.Normalize(new(stone.M31, stone.M32, stone.M33)));
        return Matrix4x4.CreateScale(size) * Placement.Facing(at, face, Vector3.Normalize(new(stone.M21, stone.M22, stone.M23)));
    }
}
