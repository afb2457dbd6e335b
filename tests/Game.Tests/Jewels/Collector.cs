using System.Text.Json;
using Starveil.Engine;
using Starveil.Rules;

namespace Starveil.Game.Tests.Jewels;

/// <summary>Somebody who has finished every jewel, as a saved game for the real program.</summary>
internal static class Collector
{
    /// <summary>
    /// The folder for pictures that the game paints only once per computer. The tests use their own, so that they don't touch those of an installed
    /// game.
    /// </summary>
    public static string Pictures { get; } = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures")).FullName;

    /// <summary>Fills a data folder for a start that leads straight home.</summary>
    /// <param name="change">How the player differs from somebody who has come very far.</param>
    /// <param name="deviceId">By which the server tells one from the other.</param>
    public static DataFolder Settle(string folder, Action<PlayerData>? change = null, string deviceId = "collector")
    {
        var data = new DataFolder(folder);
        var preferences = new Preferences(data, new FaultLog());
        preferences.Set("deviceId", deviceId);
        preferences.Set(deviceId, JsonSerializer.Serialize(DateTimeOffset.UtcNow));
        preferences.Save();
        var player = Make();
        change?.Invoke(player);
        File.WriteAllText(data.PathOf("local.dat"), JsonSerializer.Serialize(player, GameLogicManager.GetCachedSerializer()));
        Directory.CreateSymbolicLink(data.PathOf("pictures"), Pictures);
        return data;
    }

    private static PlayerData Make()
    {
        var player = new PlayerData();
        player.ResetToDefault(0);
        player.m_Jewels =
        [
            .. RulesContent.ReadForPlayers(ContentFiles.Folder).m_JewelSets.SelectMany(set => set.m_JewelDefs).Select(jewel => new JewelData
            {
                defId = jewel.m_Id,
                steps = [.. jewel.m_StepDefs.Select(step => step.m_Id)],
                completionDate = DateTimeOffset.UtcNow,
            }),
        ];
        // Whoever has a gallery already is led to its door first.
        (player.id, player.m_Level, player.m_Username, player.m_RealCustomizationCurrency) =
            (PlayerData.LOCAL_ID, Global.GALLERY_UNLOCK_LEVEL - 1, "Pearlknot", 1250);
        player.m_RealCollectionValue = player.m_RealMaxCollectionValue = 128_450;
        // They have heard every lesson.
        player.m_MenusTutorialFlags = -1;
        return player;
    }
}
