using System.Globalization;
using Starveil.Entrances;
using Starveil.Jewels;
using Starveil.LevelVisuals;

namespace Starveil.Content;

/// <summary>Reads assets from the content folder: the catalogue at the start, packs of levels, pieces and rooms when they are needed.</summary>
internal sealed class ContentFolder(string folder)
{
    private const string Levels = "levels";

    public static readonly AssetReference Catalogue = new("catalogue", "");

    private readonly Lazy<SortedDictionary<byte, PieceDef>> m_Elements =
        new(() => BoardContent.ReadElements(File.ReadAllText(Path.Combine(folder, "board", "elements.json"))));

    private readonly Lazy<Task<object>> m_Catalogue = new(() => Task.Run<object>(() => ReadCatalogue(folder)));

    /// <summary>Read at the start, because every player needs the first levels, and because reading the first pack takes longest.</summary>
    private readonly Lazy<Task<object>> m_FirstPack = new(() => ReadPack(folder, FindPacks(folder).First()));

    public static AssetReference Piece(int id) => new("piece", $"{id}");

    public static AssetReference Room(int id) => new("room", $"{id}");

    public static AssetReference Jewel(int id) => new("jewel", $"{id}");

    /// <summary>A painted entrance that every player can choose for their gallery.</summary>
    public static AssetReference PremadeGallery(int id) => new("gallery", $"{id}");

    /// <summary>A smaller version of a premade entrance, for lists and popups.</summary>
    public static AssetReference SmallPremadeGallery(int id) => new("small-gallery", $"{id}");

    public void AddTo(AssetSystem assets)
    {
        assets.Add(Catalogue.Source, _ => m_Catalogue.Value);
        assets.Add(Levels, name => name == FindPacks(folder).First() && !m_FirstPack.Value.IsFaulted ? m_FirstPack.Value : ReadPack(folder, name));
        assets.Add(Piece(0).Source, name => Task.FromResult<object>(GetPiece(byte.Parse(name, CultureInfo.InvariantCulture))));
        assets.Add(Room(0).Source, name => Task.FromResult<object>(FindRoom(name)));
        assets.Add(PremadeGallery(0).Source, name => Task.Run<object>(() => ReadPremadeGallery(name, scale: 1)));
        assets.Add(SmallPremadeGallery(0).Source, name => Task.Run<object>(() => ReadPremadeGallery(name, ExternalImageLoader.SMALL)));
        assets.Add(Jewel(0).Source, name => Task.FromResult<object>(Jewels.Jewel.FindTemplate(int.Parse(name, CultureInfo.InvariantCulture))));
    }

    private static ImagePicture ReadPremadeGallery(string id, float scale) =>
        ImagePicture.Decode(File.ReadAllBytes(EntranceArtist.FileOf(int.Parse(id, CultureInfo.InvariantCulture))), scale);

    private static Jewels.Room FindRoom(string name) => Jewels.Room.All.First(room => $"{room.Id}" == name);

    /// <summary>Starts reading the catalogue and the first levels before they are needed, and creates the templates of all pieces.</summary>
    public void Prepare()
    {
        m_Catalogue.Value.ContinueWith(_ => m_FirstPack.Value, TaskScheduler.Default);
        Task.Run(() => PieceTemplates.Find(0));
    }

    private static DataCollection ReadCatalogue(string folder)
    {
        var rules = RulesContent.ReadForPlayers(folder);
        JewelLibrary.Recipes = rules.m_JewelRecipes;
        return CatalogueReader.Read(rules, folder, ListPacks(folder), problem => Log.Error(problem));
    }

    /// <summary>
    /// Every folder is a pack, named by its first and its last level. A pack begins where the previous one ends, so that a missing pack does not
    /// shift the levels of the others.
    /// </summary>
    private static List<DataCollection.LevelPackDef> ListPacks(string folder)
    {
        var packs = new List<DataCollection.LevelPackDef>();
        var last = 0;
        foreach (var name in FindPacks(folder))
        {
            if (!int.TryParse(name.Split('-')[^1], out var end) || end <= last)
            {
                Log.Error($"levels/{name}: a pack is named by its first and its last level, such as 021-040.");
                continue;
            }
            packs.Add(new(end - last, new(Levels, name)));
            last = end;
        }
        return packs;
    }

    private static Task<object> ReadPack(string folder, string name) => Task.Run<object>(() => RulesContent.ReadLevelPack(folder, name));

    private static IEnumerable<string> FindPacks(string folder) =>
        Directory.GetDirectories(Path.Combine(folder, Levels)).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal);

    private PieceAsset GetPiece(byte id) => new()
    {
        m_Id = $"Piece{id}",
        m_Piece = m_Elements.Value[id],
        m_Template = PieceTemplates.Find(id),
    };
}
