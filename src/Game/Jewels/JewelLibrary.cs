namespace Starveil.Jewels;

/// <summary>All jewels and stands of the content folder.</summary>
public static class JewelLibrary
{
    public static readonly string Folder = ContentFiles.Find("jewels");

    public static JewelMaterials Materials { get; } = new(Folder);

    private static readonly JewelRecipeReader Reader = new(Materials);
    private static readonly List<JewelRecipe> StandRecipes = Reader.Read(Path.Combine(Folder, "stands.txt"));
    private static readonly Dictionary<string, JewelModel> Stands = [];

    /// <summary>
    /// The recipes of all jewels. The catalogue sets those that it has already read for the rules; otherwise they are read on first use.
    /// </summary>
    public static List<JewelRecipe> Recipes
    {
        get => field ??= Reader.ReadFolder(Path.Combine(Folder, "recipes"));
        set;
    }

    public static JewelRecipe FindRecipe(int id) =>
        Recipes.Find(recipe => recipe.Id == id) ?? throw new KeyNotFoundException($"There is no jewel {id}.");

    /// <summary>Builds a new jewel, which the caller has to dispose of.</summary>
    public static JewelModel Build(int id) => JewelBuilder.Build(FindRecipe(id));

    /// <summary>The stand on which jewels of this kind are shown. Built once and shared.</summary>
    public static JewelModel Stand(string kind)
    {
        if (!Stands.TryGetValue(kind, out var stand)) Stands[kind] = stand = PrepareStand(kind)();
        return stand;
    }

    /// <summary>Builds a jewel and its stand on another thread. Call the resulting function on the main thread to finish them.</summary>
    public static Task<Func<JewelModel>> Prepare(JewelRecipe recipe)
    {
        var isStandThere = Stands.ContainsKey(recipe.Kind);
        return Task.Run<Func<JewelModel>>(() =>
        {
            var (jewel, stand) = (JewelBuilder.Prepare(recipe), isStandThere ? null : PrepareStand(recipe.Kind));
            return () =>
            {
                if (stand != null && !Stands.ContainsKey(recipe.Kind)) Stands[recipe.Kind] = stand();
                return jewel();
            };
        });
    }

    private static Func<JewelModel> PrepareStand(string kind) => JewelBuilder.Prepare(StandRecipes.First(recipe => recipe.Kind == kind + "_STAND"));
}
