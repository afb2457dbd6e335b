namespace Starveil.Rules;

/// <summary>A game server's definitions and the engine built from them, from which every player's engine is copied.</summary>
public static class GameDatabase
{
    public static ServerDatabase ServerDatabase { get; set; } = null!;
    public static GameLogicManager GameLogicManager { get; set; } = null!;

    public static void Initialize(ServerDatabase serverDatabase)
    {
        ServerDatabase = serverDatabase;
        GameLogicManager = new GameLogicManager(serverDatabase);
        serverDatabase.m_Jewels = GameLogicManager.m_LoadedJewels;
    }

    /// <summary>An engine for one player, which shares all content.</summary>
    public static GameLogicManager GetLogicManagerCopy(PlayerData playerData)
    {
        var engine = new GameLogicManager(GameLogicManager);
        engine.SetPlayerData(playerData, playerDataPath: null, OnSave: null, saveLocal: false);
        return engine;
    }
}
