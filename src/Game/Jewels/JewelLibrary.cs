namespace Starveil.Jewels;

/// <summary>All jewels and stands of the content folder.</summary>
public static class JewelLibrary
{
    public static readonly string Folder = ContentFiles.Find("jewels");

    public static JewelMaterials Materials { get; } = new(Folder);

    private static readonly JewelRecipeReader Reader = new(Materials);
    private static readonly List<JewelRecipe> StandRecipes = Reader.Read(Path.Combine(Folder, "stands.txt"));
    private static readonly Dictionary<string, JewelModel> Stands = [];

    public static List<JewelRecipe> Recipes { get; } = Reader.ReadFolder(Path.Combine(Folder, "recipes"));

    /// <summary>A new jewel; whoever asks for it disposes of it.</summary>
    public static JewelModel Build(int id) =>
        JewelBuilder.Build(Recipes.Find(recipe => recipe.Id == id) ?? throw new ArgumentException($"There is no jewel {id}"));

    /// <summary>What jewels of this kind are shown on; built once and shared.</summary>
    public static JewelModel Stand(string kind)
    {
        if (!Stands.TryGetValue(kind, out var stand))
        {
            Stands[kind] = stand = JewelBuilder.Build(StandRecipes.First(recipe => recipe.Kind == kind + "_STAND"));
        }
        return stand;
    }
}
