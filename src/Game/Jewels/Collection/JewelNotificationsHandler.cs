using System.Globalization;
using System.Text.Json;
using SourceType = Starveil.Rules.Global.JEWEL_SOURCE_TYPE;

namespace Starveil.Jewels;

/// <summary>
/// Remembers on this device which of their jewels the player has not looked at yet. Jewels that they no longer own are removed when the list is first
/// loaded.
/// </summary>
public sealed class JewelNotificationsHandler
{
    private const string StoredAs = "JewelNotifications";

    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    private List<string>? m_PendingKeys;

    private List<string> PendingKeys => m_PendingKeys ??= Load();

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    public void AddPendingNotification(int setId, int jewelId)
    {
        if (JewelHasPendingNotification(setId, jewelId)) return;
        PendingKeys.Add(KeyOf(setId, jewelId));
        Save(PendingKeys);
    }

    /// <summary>Removes the mark of a jewel because the player has looked at it.</summary>
    public void ClearNotification(int setId, int jewelId)
    {
        if (PendingKeys.Remove(KeyOf(setId, jewelId))) Save(PendingKeys);
    }

    public bool JewelHasPendingNotification(int setId, int jewelId) => PendingKeys.Contains(KeyOf(setId, jewelId));

    public bool HasAnyPendingNotification() => PendingKeys.Count > 0;

    /// <summary>Whether there are new jewels on the essential tab and on the exclusive one.</summary>
    public (bool Essential, bool Exclusive) HasAnyPendingTabNotification()
    {
        var sources = PendingKeys.ConvertAll(key => FindJewel(key)?.m_SourceType);
        return (sources.Contains(SourceType.PROGRESSION),
            sources.Exists(source => source is SourceType.SEASON_PASS or SourceType.LIMITED or SourceType.ELITE));
    }

    private static string KeyOf(int setId, int jewelId) => string.Create(CultureInfo.InvariantCulture, $"{setId}_{jewelId}");

    /// <summary>Null if this version has no such jewel.</summary>
    private static JewelDef? FindJewel(string key) =>
        key.Split('_') is [_, var jewel, ..] && int.TryParse(jewel, CultureInfo.InvariantCulture, out var id)
            ? GameUtils.DataManager.GetJewelDataDef(id)?.m_JewelDef
            : null;

    private static List<string> Load()
    {
        var keys = Read();
        if (GameUtils.PlayerData is not { } player) return keys;
        var finished = player.GetFinishedJewels(forceOneJewel: false, addCollectibles: true);
        if (keys.RemoveAll(key => FindJewel(key) is { } jewel && !finished.Exists(owned => owned.defId == jewel.m_Id)) > 0) Save(keys);
        return keys;
    }

    private static List<string> Read()
    {
        try
        {
            return Preferences.GetText(StoredAs) is { Length: > 0 } text ? JsonSerializer.Deserialize<List<string>>(text) ?? [] : [];
        }
        catch (JsonException)
        {
            // Nothing is lost but the marks of new jewels.
            return [];
        }
    }

    private static void Save(List<string> keys) => Preferences.Set(StoredAs, JsonSerializer.Serialize(keys, Format));
}
