using System.Runtime.InteropServices;

namespace Starveil.App;

/// <summary>How this device introduces itself to the game server.</summary>
public static class DeviceIdentity
{
    private const string IdKey = "deviceId";

    /// <summary>
    /// Generated once and kept for good, because the server recognises guests by it. It is random, so it cannot be used to track the player across
    /// programs.
    /// </summary>
    public static string UniqueId
    {
        get
        {
            var preferences = PersistentManagers.Instance.Preferences;
            if (preferences.GetText(IdKey) is { Length: > 0 } known) return known;
            var id = $"{Guid.NewGuid():N}";
            preferences.Set(IdKey, id);
            preferences.Save();
            return id;
        }
    }

    public static string Model => $"Desktop {RuntimeInformation.OSArchitecture}";

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>Two letters, such as BR; empty if the device does not report a country.</summary>
    public static string Country =>
        PersistentManagers.Instance.World.Device.Language.Split('-') is [_, .., { Length: 2 } country] ? country.ToUpperInvariant() : "";
}
