/*
 * Reads jewels line by line: a "jewel" line opens a recipe, and the lines after it add parts,
 * steps, options and blocks to the recipe opened last. Order therefore matters: the part and the
 * step must stand before a block that uses them. Read checks what can be judged while the lines
 * come in, and ReadFolder adds the checks that need finished recipes.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Turns recipe files into recipes.</summary>
public static class RecipeReader
{
    public static List<Recipe> ReadFolder(string folder)
    {
        var recipes = Directory.GetFiles(folder, "*.txt").SelectMany(Read).OrderBy(r => r.Id).ToList();
        // CountBy yields structs, so without a duplicate FirstOrDefault returns a count of 0,
        // which the pattern rejects. Ids are compared across files.
        if (recipes.CountBy(r => r.Id).FirstOrDefault(r => r.Value > 1) is { Value: > 1 } twice) throw new RecipeException($"Jewel {twice.Key} is described twice");
        foreach (var recipe in recipes)
        {
            // Options may follow the parts, so this waits until the recipe is complete. It finds a
            // part with no option as well as one with two: options "a" and "ab" would claim a
            // twice.
            if (recipe.Slots.Find(s => recipe.Options.Count(o => o.Slots.Contains(s.Letter)) != 1) is { } slot)
                throw new RecipeException($"Jewel {recipe.Id}: part {slot.Letter} must belong to one option");
        }

        return recipes;
    }

    public static List<Recipe> Read(string path)
    {
        var recipes = new List<Recipe>();
        foreach (var line in RecipeLine.Read(path))
        {
            var word = line.Word("more");
            if (word == "jewel") recipes.Add(Jewel(line));
            else if (recipes.Count == 0) throw line.Error(word, "stands before the first jewel");
            else Continue(recipes[^1], word, line);
        }
        return recipes;
    }

    private static void Continue(Recipe recipe, string word, RecipeLine line)
    {
        switch (word)
        {
            case "parts":
                while (!line.AtEnd) recipe.Slots.Add(Slot(line));
                break;
            case "step":
                recipe.Steps.Add(Step(line, recipe.Steps.Count));
                break;
            case "option":
                recipe.Options.Add(Option(line));
                break;
            default:
                // The keywords are tested first; what is left must equal a part's letter as a
                // whole word, so "ab" does not find part a.
                var slot = recipe.Slots.Find(s => word == s.Letter.ToString()) ?? throw line.Error(word, "is neither a part of this jewel nor a keyword");
                if (recipe.Steps.Count == 0) throw line.Error(word, "stands before the first step");
                recipe.Steps[^1].Blocks.Add(new(slot, line.Word("a block"), new Keys(line)));
                break;
        }
    }

    private static Recipe Jewel(RecipeLine line)
    {
        var (id, name, kind, rarity) = ((int)line.Number("an id"), line.Word("a name"), line.Word("a kind"), line.Word("a rarity"));
        var keys = new Keys(line);
        var recipe = new Recipe(id, name, kind, rarity, (int)keys.Number("set", 0), (int)keys.Number("level", 0), (int)keys.Number("base", 0));
        keys.RequireAllKnown("jewel");
        return recipe;
    }

    private static MaterialSlot Slot(RecipeLine line)
    {
        var (letter, substance) = (line.Word("a letter")[0], line.Name<Substance>("a material"));
        // The cut is read for gems alone, so a gem takes four words and the others three, as in "a
        // METAL 12" and "b GEMS oval 2".
        return new(letter, substance, substance == Substance.GEMS ? line.Word("a cut") : "", line.Number("a size"));
    }

    /// <summary>Steps are numbered from 0; a jewel that is handed over finished has one step "-".</summary>
    private static CraftStep Step(RecipeLine line, int expected)
    {
        var id = line.Word("a number");
        // The written number is a check against missing or swapped steps. The step's Id is its
        // position, also for "-".
        if (id != "-" && id != expected.ToString()) throw line.Error(id, $"should be step {expected}");
        var task = line.Word("a task");
        var keys = new Keys(line);
        var needs = keys.Text("needs", "-") == "-" ? [] : keys.Numbers("needs").Select(n => (int)n).ToArray();
        // Needs point backwards, so steps cannot wait for each other in a circle: step 2 may need
        // 0 and 1, step 0 nothing.
        if (needs.Any(n => n < 0 || n >= expected)) throw keys.Error("needs", "names a step that does not come before this one");
        var at = keys.Numbers("at", 0, 0);
        var step = new CraftStep(expected, task, (int)keys.Number("cost", 0), (int)keys.Number("value", 0), needs, new Vector2(at[0], at[1]));
        keys.RequireAllKnown("step");
        return step;
    }

    private static LookOption Option(RecipeLine line)
    {
        var (name, substance, slots) = (line.Word("a name"), line.Name<Substance>("a material"), line.Word("part letters"));
        // Words are split at spaces, so "=" and ":" must stand apart from their neighbours.
        line.Expect("=");
        var look = line.Word("a look");
        if (!Looks.Has(substance, look)) throw line.Error(look, $"is not in looks.txt as {substance.ToString().ToUpperInvariant()}");
        line.Expect(":");
        var palette = line.Word("a palette");
        return Looks.HasPalette(palette) ? new(name, substance, slots, look, palette) : throw line.Error(palette, "is not in palettes.txt");
    }
}
