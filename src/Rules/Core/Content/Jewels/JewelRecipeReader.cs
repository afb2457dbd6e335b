/*
 * Parses recipe files line by line, with the first word deciding what a line means: "jewel" opens
 * a recipe, and each later line adds to the recipe opened last. ReadFolder calls Read for each
 * file and then compares ids across files, while Read passes the lines within a recipe to
 * Continue. Order matters: a part must be declared before a block uses it, and a step before its
 * blocks. The materials passed in must be loaded already, since options look up their looks and
 * palettes there.
 */
using System.Numerics;

namespace Starveil.Rules;

/// <summary>Turns the recipe files of content/jewels into recipes.</summary>
public sealed class JewelRecipeReader(JewelMaterials materials)
{
    /// <summary>All jewels, in the order of their ids.</summary>
    public List<JewelRecipe> ReadFolder(string folder)
    {
        var recipes = Directory.GetFiles(folder, "*.txt").SelectMany(Read).OrderBy(recipe => recipe.Id).ToList();
        // Sorting puts equal ids side by side, so comparing neighbours is enough: ids 3, 5, 5 give
        // the pairs (3, 5) and (5, 5), and the second pair throws.
        foreach (var (first, second) in recipes.Zip(recipes.Skip(1)).Where(pair => pair.First.Id == pair.Second.Id))
        {
            throw second.Line!.Error($"{second.Id}", $"is the number of \"{first.Name}\" already");
        }
        return recipes;
    }

    public List<JewelRecipe> Read(string path)
    {
        var recipes = new List<JewelRecipe>();
        foreach (var line in ContentLine.ReadWhole(path))
        {
            string word = line.Word("more");
            if (word == "jewel") recipes.Add(ReadJewel(line));
            else if (recipes.Count == 0) throw line.Error(word, "comes before the first jewel");
            else Continue(recipes[^1], word, line);
        }

        // This check waits for the end of the file because parts and options of a jewel may come
        // in any order. With parts a and b and the options "a" and "ab", part a is counted twice
        // and throws, as would a part in no option.
        foreach (var recipe in recipes)
        {
            if (recipe.Slots.Find(slot => recipe.Options.Count(option => option.Slots.Contains(slot.Letter)) != 1) is { } slot)
            {
                throw recipe.Line!.Error(recipe.Name, $"must have each part in one option, but part {slot.Letter} is not");
            }
        }
        return recipes;
    }

    private void Continue(JewelRecipe recipe, string word, ContentLine line)
    {
        switch (word)
        {
            case "parts":
                while (!line.AtEnd) recipe.Slots.Add(ReadSlot(line));
                break;
            case "step":
                recipe.Steps.Add(ReadStep(line, recipe.Steps.Count));
                break;
            case "option":
                recipe.Options.Add(ReadOption(line));
                break;
            default:
                // Any other word must equal the letter of a part that was already read.
                var slot = recipe.Slots.Find(slot => word == slot.Letter.ToString())
                    ?? throw line.Error(word, "is neither a part of this jewel nor a keyword");
                if (recipe.Steps.Count == 0) throw line.Error(word, "comes before the first step");
                recipe.Steps[^1].Blocks.Add(new(slot, line.Word("a block"), new ContentKeys(line)));
                break;
        }
    }

    private static JewelRecipe ReadJewel(ContentLine line)
    {
        var (id, name, kind) = (line.Whole("an id"), line.Word("a name"), line.Word("a kind"));
        var rarity = line.Name<Global.RARITY>("a rarity");
        var keys = new ContentKeys(line);
        var recipe = new JewelRecipe(line, id, name, kind)
        {
            Rarity = rarity,
            Set = keys.Whole("set", 0),
            Season = keys.Whole("season", 0),
            Level = keys.Whole("level", 0),
            BaseValue = keys.Whole("base", 0),
        };
        keys.RequireAllKnown("jewel");
        return recipe;
    }

    private static MaterialSlot ReadSlot(ContentLine line)
    {
        var (letter, substance) = (line.Word("a letter")[0], line.Name<Substance>("a material"));
        // Only gems have a cut, so the word before the size is read for them alone.
        return new(letter, substance, substance == Substance.GEMS ? line.Word("a cut") : "", line.Number("a size"));
    }

    /// <summary>Reads a step. Steps are numbered from 0; a jewel that players get finished has a single step "-".</summary>
    private static CraftStep ReadStep(ContentLine line, int expected)
    {
        string id = line.Word("a number");
        if (id == "-")
        {
            line.Expect("ready made");
            return new CraftStep(expected, null, 0, 0, [], default);
        }
        if (id != $"{expected}") throw line.Error(id, $"should be step {expected}");

        string task = line.Word("a task");
        var keys = new ContentKeys(line);
        int[] needs = keys.Text("needs", "-") == "-" ? [] : [.. keys.Numbers("needs").Select(number => (int)number)];
        // A step can need only smaller numbers, which rules out cycles: step 2 accepts 0 and 1,
        // and step 0 can need nothing.
        if (needs.Any(need => need < 0 || need >= expected)) throw keys.Error("needs", "names a step that does not come before this one");
        var at = keys.Numbers("at", 0, 0);
        var step = new CraftStep(expected, task, keys.Whole("cost", 0), keys.Whole("value", 0), needs, new Vector2(at[0], at[1]));
        keys.RequireAllKnown("step");
        return step;
    }

    private LookOption ReadOption(ContentLine line)
    {
        var (name, substance, slots) = (line.Word("a name"), line.Name<Substance>("a material"), line.Word("part letters"));
        line.Expect("=");
        var look = materials.Read(line, substance);
        line.Expect(":");
        var palette = materials.ReadPaletteName(line);
        // A palette may list the look itself, which is left out here so that the player is not
        // offered it twice.
        return new(name, substance, slots, look, [.. palette.Where(other => other != look)]);
    }
}
