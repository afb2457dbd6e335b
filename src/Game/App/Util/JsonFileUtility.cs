namespace Starveil.App;

/// <summary>The names of the game's files in the data folder. <see cref="SafeFile"/> reads and writes them.</summary>
public static class JsonFileUtility
{
    public static string GetDataPath(string name) => PersistentManagers.Instance.DataFolder.PathOf(name + ".dat");

    /// <summary>The file of the current player's document.</summary>
    public static string GetPlayerDataFilePath() => GetDataPath(GameUtils.GetUserId());

    /// <summary>The file with the tracking records of a player that have not been sent yet.</summary>
    public static string GetGameTrackingFilePath(string userId) => GetDataPath("GameT_" + userId);
}
