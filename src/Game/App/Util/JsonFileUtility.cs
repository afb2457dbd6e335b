namespace Starveil.App;

/// <summary>The names of the game's files in the data folder. <see cref="SafeFile"/> reads and writes them.</summary>
public static class JsonFileUtility
{
    public static string GetDataPath(string name) => PersistentManagers.Instance.DataFolder.PathOf(name + ".dat");

    /// <summary>The document of whoever plays now.</summary>
    public static string GetPlayerDataFilePath() => GetDataPath(GameUtils.GetUserId());

    /// <summary>What the game still has to tell its makers about a player.</summary>
    public static string GetGameTrackingFilePath(string userId) => GetDataPath("GameT_" + userId);
}
