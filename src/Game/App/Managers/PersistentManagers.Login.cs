using System.Text.Json;

namespace Starveil.App;

/// <summary>Brings the player's document into the rules engine.</summary>
public sealed partial class PersistentManagers
{
    /// <summary>The program as the server knows it, such as GOOGLE_1.4.2, and behind it the player's test group if he is in one.</summary>
    public static string GetBuildVersion(bool withGroup) => $"GOOGLE_{GameUtils.GetVersionString(withGroup)}";

    /// <summary>Goes on with the document that lies on the device, or begins a new one.</summary>
    public IEnumerator OfflineStart()
    {
        yield return Wait.Until(m_OrrinDataManager.IsDataCollectionLoaded);
        var rules = m_OrrinDataManager.m_GameLogicManager;
        var path = JsonFileUtility.GetPlayerDataFilePath();
        var player = rules.LoadLocal(path) is { } text
            ? JsonSerializer.Deserialize<PlayerData>(text, GameLogicManager.GetCachedSerializer())
            : CreatePlayer(rules);
        rules.SetPlayerData(player, path, OnSave: null, saveLocal: true);
        rules.Save();
    }

    private PlayerData CreatePlayer(GameLogicManager rules)
    {
        var player = new PlayerData();
        player.ResetToDefault(rules.GetFirstJewelId());
        (player.abSelection, player.lastBuild) = m_OrrinDataManager.GetPlayerABValue(GetBuildVersion(withGroup: true));
        return player;
    }
}
