using System.Runtime.InteropServices;

namespace Starveil.App;

/// <summary>How this device introduces itself to the game server.</summary>
public static class DeviceIdentity
{
    private const string IdKey = "deviceId";

    /// <summary>
    /// Made up once and kept for good, because guests are known by it. It says nothing about the device, so that nobody can follow the
    /// player from one program to another.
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

    /// <summary>Two letters, such as BR; empty when the device does not tell.</summary>
    public static string Country =>
        PersistentManagers.Instance.World.Device.Language.Split('-') is [_, .., { Length: 2 } country] ? country.ToUpperInvariant() : "";
}
