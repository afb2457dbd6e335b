namespace Starveil.Rules;

/// <summary>The player's document: installing, saving, loading and resetting it, and the team it names.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>
    /// Installs a player's document and what saving does from now on: write the file at the path if asked to, then hand
    /// the document to the callback. Without a document the player is uninstalled.
    /// </summary>
    public void SetPlayerData(PlayerData? playerData, string? playerDataPath, Action<PlayerData?>? OnSave, bool saveLocal) =>
        throw new NotImplementedException();

    /// <summary>Writes the document to a file and returns the text written.</summary>
    public string SaveLocal(string path) => throw new NotImplementedException();

    /// <summary>The text of a saved document; null when there is none.</summary>
    public static string? LoadLocal(string path) => throw new NotImplementedException();

    public static void DeleteLocal(string path) => throw new NotImplementedException();

    /// <summary>Turns the document into a new player's.</summary>
    public void ResetPlayer(bool skipIntro) => throw new NotImplementedException();

    /// <summary>The player has left his team: its ranking events are closed for him, and their ids are returned.</summary>
    public List<string> RemoveTeam() => throw new NotImplementedException();

    public void SetTeam(string teamId, string teamName) => throw new NotImplementedException();

    /// <summary>The short code of a difficulty, as the ids of the win rewards carry it.</summary>
    public static string GetLevelDifficultyString(Level.DIFFICULTY diff) => throw new NotImplementedException();

    /// <summary>What winning a level grants; null below the level from which there are rewards.</summary>
    public PurchaseDef? GetWinPurchaseDef(Level.DIFFICULTY diff) => throw new NotImplementedException();
}
