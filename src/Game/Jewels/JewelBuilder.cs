using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>Builds a jewel from its recipe: one part for every material of every step.</summary>
public static class JewelBuilder
{
    public static JewelModel Build(JewelRecipe recipe)
    {
        var drafts = new Dictionary<(char, int), PartDraft>();
        var metal = recipe.Slots.Find(s => s.Substance == Substance.METAL);
        foreach (var step in recipe.Steps)
            foreach (var line in step.Blocks) Add(line, step);
        var jewel = new JewelModel(recipe, [.. drafts.Values.Where(d => !d.Solid.IsEmpty || d.Stones.Count > 0).Select(Finish)]);
        foreach (var option in recipe.Options) jewel.Wear(option.Slots, option.Look.Name);
        return jewel;

        void Add(BlockLine line, CraftStep step)
        {
            var build = BlockList.Find(line);
            var holder = line.Slot.Substance == Substance.METAL ? line.Slot : metal ?? line.Slot;
            var drape = recipe.Kind == "NECKLACE" ? Bust.Drape : (Func<Vector3, Vector3, (Vector3, Vector3)>?)null;
            try
            {
                foreach (var place in Placement.All(line.Keys)) build(new(Draft(line.Slot, step), Draft(holder, step), place, drape), line.Keys);
            }
            catch (InvalidOperationException problem) { throw line.Keys.Error(line.Block, problem.Message); }
            line.Keys.RequireAllKnown(line.Block);
        }

        PartDraft Draft(MaterialSlot slot, CraftStep step)
        {
            if (!drafts.TryGetValue((slot.Letter, step.Id), out var draft)) drafts[(slot.Letter, step.Id)] = draft = new(slot, step.Id);
            return draft;
        }
    }

    private static JewelPart Finish(PartDraft draft)
    {
        var points = draft.Solid.Positions.Concat(draft.Stones.SelectMany(s => s.Value)
            .SelectMany(m => new[] { m.Translation - Size(m), m.Translation + Size(m) })).ToList();
        return new(draft.Slot, draft.Step, draft.Solid.IsEmpty ? null : draft.Solid.Upload(),
            [.. draft.Stones.Select(s => new StoneGroup(s.Key, [.. s.Value]))],
            points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max),
            draft.Stones.Count > 0 ? draft.Stones.First().Value[0].Translation : points[points.Count / 3]);

        static Vector3 Size(Matrix4x4 stone) => new(0.8f * new Vector3(stone.M11, stone.M12, stone.M13).Length());
    }
}
