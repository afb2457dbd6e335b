/*
 * Joins the recipes of jewels with the sets that list them and turns both into the definitions of
 * the database. A "looks" line in sets.txt gives the prices for the sets below it, each set adds
 * its own factor, and the result is passed down through ToJewel and ToOption to each look for
 * sale. Recipes are matched to sets by the set number. ReadJewels needs the rooms from
 * profile.txt, so it runs after ReadEconomy.
 */
namespace Starveil.Rules;

/// <summary>The sets of jewels/sets.txt with the jewels of jewels/recipes.</summary>
public sealed partial class RulesContent
{
    /// <summary>Prices and values of new looks are rounded to this.</summary>
    private const int RoundTo = 5;

    /// <summary>
    /// How a set prices new looks: the price is that of the material times Factor, and the value is the price times Worth. For each option, as many
    /// looks as Open can be bought at once. The others require After looks on the same jewel.
    /// </summary>
    private readonly record struct LookPrices(float Factor, float Worth, int Open, int After);

    private void ReadJewels()
    {
        string folder = PathOf("jewels");
        // The database keeps the recipes themselves, besides the jewel definitions made from them
        // below.
        var recipes = m_Database.m_JewelRecipes = new JewelRecipeReader(new JewelMaterials(folder)).ReadFolder(Path.Combine(folder, "recipes"));
        var prices = default(LookPrices);
        foreach (var line in ContentLine.ReadWhole(Path.Combine(folder, "sets.txt")))
        {
            string word = line.Word("more");
            switch (word)
            {
                case "looks":
                    var keys = new ContentKeys(line);
                    // The factor 1 is only a filler, since ReadSet replaces it for each set.
                    // Without "open" no index reaches the limit, so all looks can be bought at
                    // once.
                    prices = new(1, keys.Number("worth", 1), keys.Whole("open", int.MaxValue), keys.Whole("after", 0));
                    keys.RequireAllKnown("looks");
                    break;
                case "set":
                    m_Database.m_JewelSets.Add(At(line, ReadSet(line, recipes, prices)));
                    break;
                // A star belongs to the set read last, so its line must stand below that set.
                // Before the first set the guard fails and the line ends in the complaint below.
                case "star" when m_Database.m_JewelSets.Count > 0:
                    AddStar(line, m_Database.m_JewelSets[^1]);
                    break;
                default:
                    throw line.Error(word, "is not one of looks, set, star, or comes before the first set");
            }
        }

        // Waits until all sets are read, because any of them may name the room as its default.
        foreach (var room in m_Database.m_Skyboxes)
        {
            room.m_SetEspecific = m_Database.m_JewelSets.Exists(set => set.m_DefaultSkyboxId == room.m_Id);
        }
        // ReadSet picks up only recipes with its own number. A recipe with an unlisted number
        // would otherwise be missing from the game without a word.
        if (recipes.Find(recipe => !m_Database.m_JewelSets.Exists(set => set.m_Id == recipe.Set)) is { } stray)
        {
            throw stray.Line!.Error($"set={stray.Set}", "is not in sets.txt");
        }
    }

    private JewelSetDef ReadSet(ContentLine line, List<JewelRecipe> recipes, LookPrices prices)
    {
        var (id, source) = (line.Whole("a number"), line.Name<Global.JEWEL_SOURCE_TYPE>("how its jewels are come by"));
        var keys = new ContentKeys(line);
        // Changes only this method's copy, so the factor of one set doesn't carry over to the
        // next.
        prices = prices with { Factor = keys.Number("looks", 1) };
        var set = new JewelSetDef
        {
            m_Id = id,
            m_NextSetId = keys.Whole("next", -1),
            m_DefaultSkyboxId = keys.Whole("room", 0),
            m_JewelDefs = [.. recipes.Where(recipe => recipe.Set == id).Select(recipe => At(recipe.Line!, ToJewel(recipe, source, prices)))],
        };
        keys.RequireAllKnown("set");
        return set;
    }

    /// <summary>Reads a star and the purchase that it grants.</summary>
    private void AddStar(ContentLine line, JewelSetDef set)
    {
        var (requirement, amount) = (line.Name<JewelSetDef.SetCompletionData.REQUIREMENT>("what to reach"), line.Whole("a number"));
        // Numbered from 1 within the set: the third star of set 4 is Star_4_3. The star refers to
        // its purchase by this id alone, so both must use the same string.
        string reward = $"Star_{set.m_Id}_{set.m_SetCompletionData.Count + 1}";
        // The requirement and the amount stand before "=", so they have to be read before
        // ReadGrant is called.
        AddPurchase(line, reward, Free(Global.SOURCE_TYPE.SET_PROGRESSION), ReadGrant(line));
        set.m_SetCompletionData.Add(new() { m_RequirementType = requirement, m_RequirementAmount = amount, m_Rewards = [reward] });
    }

    /// <summary>
    /// Steps without a task are left out of the definition. The type is parsed from the recipe's
    /// kind through its line, so that an unknown kind is reported there.
    /// </summary>
    private static JewelDef ToJewel(JewelRecipe recipe, Global.JEWEL_SOURCE_TYPE source, LookPrices prices) => new()
    {
        m_Id = recipe.Id,
        m_RequiredLevel = recipe.Level,
        m_BaseValue = recipe.BaseValue,
        m_IsProgression = source == Global.JEWEL_SOURCE_TYPE.PROGRESSION,
        m_JewelCompletionReward = $"JewelReward_{recipe.Id}",
        m_Type = recipe.Line!.Name<Global.JEWEL_TYPE>(recipe.Kind, recipe.Kind),
        m_Rarity = recipe.Rarity,
        m_SourceType = source,
        m_Season = recipe.Season,
        m_StepDefs =
        [
            .. recipe.Steps.Where(step => step.Task != null)
                .Select(step => new JewelDef.JewelStepDef { m_Id = step.Id, m_Value = step.Value, m_Cost = step.Cost, m_Deps = [.. step.Needs] }),
        ],
        m_CustomizationOptionDefs = [.. recipe.Options.Select(option => ToOption(recipe, option, prices))],
    };

    /// <summary>
    /// The substance is matched to MATERIAL_TYPE by name, so the names in both enums must agree, or
    /// Enum.Parse throws. Slot letters become positions in the recipe: with slots A, B, C, the
    /// letters A and C give 0 and 2.
    /// </summary>
    private static JewelDef.CustomizationOptionDef ToOption(JewelRecipe recipe, LookOption option, LookPrices prices) => new()
    {
        m_Type = Enum.Parse<Global.MATERIAL_TYPE>($"{option.Substance}"),
        m_PartIdx = [.. option.Slots.Select(letter => recipe.Slots.FindIndex(slot => slot.Letter == letter))],
        m_Default = ToLook(option.Look),
        m_Customizations = [.. option.Others.Select((look, index) => ToPricedLook(look, index, prices))],
    };

    private static JewelDef.CustomizationDef ToPricedLook(JewelMaterial material, int index, LookPrices prices)
    {
        var look = ToLook(material);
        look.m_Cost = Round(material.Price * prices.Factor);
        // Worked out from the rounded cost, not from the material's price. A price of 42 with
        // factor 1.5 gives 63, rounded to 65; with a worth of 0.5 the value is 32.5, rounded to
        // 35.
        look.m_Value = Round(look.m_Cost * prices.Worth);
        look.m_UnlockValue = material.Wealth;
        // The index counts the looks of one option from 0. With open=2 and after=3, the first two
        // need nothing and the others need 3.
        look.m_UnlocksNeeded = index < prices.Open ? 0 : prices.After;
        return look;
    }

    /// <summary>
    /// Used alone for the default look, which gets no cost, value or condition.
    /// </summary>
    private static JewelDef.CustomizationDef ToLook(JewelMaterial material) => new() { m_Type = material.Kind, m_Color = material.Tone };

    /// <summary>
    /// Halves go away from zero: 12.5 is 2.5 steps and becomes 15, where the default rounding of
    /// MathF would give 10. Amounts below 2.5 become 0.
    /// </summary>
    private static int Round(float amount) => (int)MathF.Round(amount / RoundTo, MidpointRounding.AwayFromZero) * RoundTo;
}
