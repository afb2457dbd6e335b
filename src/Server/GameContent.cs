namespace Starveil.Backend;

/// <summary>The content of the game. It includes all levels, so it is only loaded when it is first needed.</summary>
internal static class GameContent
{
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content");

    private static readonly Lazy<ServerDatabase> Reading = new(() =>
    {
        GameDatabase.Initialize(RulesContent.Read(Folder));
        return GameDatabase.ServerDatabase;
    });

    /// <summary>The test groups into which new players are drawn.</summary>
    public static OrderedDictionary<Global.ABTestingIDs, int> Groups { get; } = TestGroups.Read(Folder);

    public static ServerDatabase Definitions => Reading.Value;

    public static GameLogicManager GetRules(PlayerData document)
    {
        // The level in a manipulated document can be so high that calculations with it would take forever.
        document.m_Level = Math.Min(document.m_Level, Reading.Value.m_Levels.Max(level => level.d.LvlIdx) + 1);
        return GameDatabase.GetLogicManagerCopy(document);
    }
}
