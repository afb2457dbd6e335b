/*
 * Turns a recipe into a model in two stages. Prepare runs the block of each line at all its
 * places, which fills one draft per slot letter and step id, and Finish then measures each draft.
 * The function that Prepare returns uploads the meshes, creates the model and puts on the looks of
 * the recipe's options. Build runs both stages at once, so it belongs on the main thread.
 */
using System.Collections.Immutable;
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>Builds a jewel from its recipe: one part for every material of every step.</summary>
public static class JewelBuilder
{
    private const int PointsOfCourse = 64;

    public static JewelModel Build(JewelRecipe recipe) => Prepare(recipe)();

    /// <summary>Does the slow part of the work, on any thread. Call the returned function on the main thread to do the rest.</summary>
    public static Func<JewelModel> Prepare(JewelRecipe recipe)
    {
        var drafts = new Dictionary<(char, int), PartDraft>();
        var metal = recipe.Slots.Find(s => s.Substance == Substance.METAL);
        // The recipe's lines record which of their keys have been read, so only one thread may use them at a time.
        lock (recipe)
        {
            foreach (var step in recipe.Steps)
                foreach (var line in step.Blocks) Add(line, step);
        }
        // Draft also creates entries that a block may leave empty. They are dropped here because
        // Finish cannot measure a part without points. Filling the array runs Finish now, on the
        // calling thread.
        Func<JewelPart>[] parts = [.. drafts.Values.Where(d => !d.Solid.IsEmpty || d.Stones.Count > 0).Select(Finish)];
        return () =>
        {
            var jewel = new JewelModel(recipe, [.. parts.Select(part => part())]);
            foreach (var option in recipe.Options) jewel.Wear(option.Slots, option.Look.Name);
            return jewel;
        };

        void Add(BlockLine line, CraftStep step)
        {
            var build = BlockList.Find(line);
            // Blocks of gems or pearls also get the draft of the recipe's first metal, or their
            // own draft twice if there is none.
            var holder = line.Slot.Substance == Substance.METAL ? line.Slot : metal ?? line.Slot;
            var drape = recipe.Kind == "NECKLACE" ? Bust.Drape : (Func<Vector3, Vector3, (Vector3, Vector3)>?)null;
            try
            {
                foreach (var place in Placement.All(line.Keys)) build(new(Draft(line.Slot, step), Draft(holder, step), place, drape), line.Keys);
            }
            catch (InvalidOperationException problem) { throw line.Keys.Error(line.Block, problem.Message); }
            // Reading marks a key as known, so this check has to follow the build.
            line.Keys.RequireAllKnown(line.Block);
        }

        PartDraft Draft(MaterialSlot slot, CraftStep step)
        {
            if (!drafts.TryGetValue((slot.Letter, step.Id), out var draft)) drafts[(slot.Letter, step.Id)] = draft = new(slot, step.Id);
            return draft;
        }
    }

    private static Func<JewelPart> Finish(PartDraft draft)
    {
        var solid = draft.Solid;
        ImmutableArray<StoneGroup> stones = [.. draft.Stones.Select(s => new StoneGroup(s.Key, [.. s.Value]))];
        // A stone counts as a box around its centre: at scale 2 it reaches 0.8 * 2 = 1.6 each way.
        var points = solid.Positions.Concat(stones.SelectMany(s => s.Places)
            .SelectMany(m => new[] { m.Translation - Size(m), m.Translation + Size(m) })).ToList();
        var (low, high) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        // Samples the positions at even steps through their list; with fewer than 64, some repeat.
        ImmutableArray<Vector3> course = solid.IsEmpty
            ? []
            : [.. Enumerable.Range(0, PointsOfCourse).Select(i => solid.Positions[i * solid.Positions.Count / PointsOfCourse])];
        return () => new(draft.Slot, draft.Step, solid.IsEmpty ? null : solid.Upload(), stones, low, high, course) { Beads = draft.Beads };

        static Vector3 Size(Matrix4x4 stone) => new(0.8f * new Vector3(stone.M11, stone.M12, stone.M13).Length());
    }
}
