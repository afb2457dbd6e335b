namespace Starveil.Rules;

/// <summary>
/// Reads the definitions of the rules from the content folder: the board from board/, levels from levels/, and from text
/// files, one line for each thing, prices and rewards (economy/), jewels (jewels/) and live events (events/).
/// </summary>
public sealed partial class RulesContent
{
    private readonly string m_Folder;
    private readonly ServerDatabase m_Database = new();

    /// <summary>The line that each definition was read from, for complaints about it.</summary>
    private readonly Dictionary<object, ContentLine> m_Lines = new(ReferenceEqualityComparer.Instance);

    private readonly SortedDictionary<byte, PieceDef> m_Elements;

    private RulesContent(string folder)
    {
        m_Folder = folder;
        m_Elements = BoardContent.ReadElements(File.ReadAllText(PathOf("board", "elements.json")));
    }

    /// <summary>Reads all definitions, for a server. Throws if they contain a mistake that players would notice later.</summary>
    public static ServerDatabase Read(string contentFolder)
    {
        var content = new RulesContent(contentFolder);
        content.ReadBoard();
        content.ReadLevels(new(content.m_Elements));
        content.ReadEconomy();
        content.ReadJewels();
        content.ReadEvents();
        content.ReadOffers();
        ContentCheck.Run(content.m_Database, content.m_Lines);
        return content.m_Database;
    }

    /// <summary>
    /// Reads the definitions for a player's game. Levels are not included: the game loads them in packs, so that a mistake in one pack does not
    /// affect the others. The server tells the game which live events run.
    /// </summary>
    public static ServerDatabase ReadForPlayers(string contentFolder)
    {
        var content = new RulesContent(contentFolder);
        content.ReadBoard();
        content.m_Database.m_MappingContainer = new LevelReader(content.m_Elements).GetMapping();
        content.ReadEconomy();
        content.ReadJewels();
        content.ReadEventDefs();
        content.ReadOffers();
        ContentCheck.Run(content.m_Database, content.m_Lines);
        return content.m_Database;
    }

    /// <summary>Reads one pack of levels for a player's game. Throws if a level contains a mistake that players would notice later.</summary>
    public static LevelPack ReadLevelPack(string contentFolder, string name)
    {
        var content = new RulesContent(contentFolder);
        content.ReadBoard();
        var reader = new LevelReader(content.m_Elements);
        var pack = reader.ReadPack(content.PathOf("levels", name));
        content.m_Database.m_MappingContainer = reader.GetMapping();
        content.m_Database.m_Levels = pack.m_Levels;
        ContentCheck.RunOnLevels(content.m_Database);
        return pack;
    }

    private string PathOf(params string[] names) => Path.Combine([m_Folder, .. names]);

    private void ReadBoard()
    {
        m_Database.m_GameConstants = BoardContent.ReadConstants(File.ReadAllText(PathOf("board", "constants.json")));
        foreach (var (id, element) in m_Elements)
        {
            switch (element.GetPiece(id))
            {
                case Block block: m_Database.m_Blocks.Add(block); break;
                case Tile tile: m_Database.m_Tiles.Add(tile); break;
                case Booster booster: m_Database.m_Boosters.Add(booster); break;
            }
        }
    }

    private void ReadLevels(LevelReader reader)
    {
        m_Database.m_MappingContainer = reader.GetMapping();
        foreach (string folder in Directory.GetDirectories(PathOf("levels")).Order(StringComparer.Ordinal))
        {
            var pack = reader.ReadPack(folder);
            m_Database.m_Levels.AddRange(pack.m_Levels);
            m_Database.m_LevelsSeeds.AddRange(pack.m_LevelsSeeds);
        }
    }

    /// <summary>Takes a purchase into the catalogue.</summary>
    private void AddPurchase(ContentLine line, string id, ShopSource source, List<PurchaseDef.Item> items) =>
        m_Database.m_ShopItems.Add(At(line, new PurchaseDef { m_Id = id, m_Items = items, m_Source = source }));

    /// <summary>Records the line that a definition was read from.</summary>
    private T At<T>(ContentLine line, T definition) where T : class
    {
        m_Lines[definition] = line;
        return definition;
    }

    private static ShopSource Free(Global.SOURCE_TYPE source) => new() { m_SourceType = source, m_CurrencyType = Global.CURRENCY_TYPE.FREE };
}
