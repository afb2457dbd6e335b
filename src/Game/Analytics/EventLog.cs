using System.Globalization;

namespace Starveil.Analytics;

/// <summary>
/// Events for the services that measure games. As there are none for a desktop, the events go to a text file in the data folder, one on each line,
/// for people who want to know how the game is played. Nothing is written before the player has accepted the licence.
/// </summary>
internal sealed class EventLog(DataFolder folder, BackgroundWriter writer)
{
    private const string Name = "events.txt", PreviousName = "events.previous.txt";
    private const long LongestFile = 1024 * 1024;

    private bool m_HasFailed;

    /// <param name="service">The service for which the event is meant.</param>
    public void Add(string service, string name, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (!GameUtils.IsLicenceAccepted) return;
        var line = string.Create(CultureInfo.InvariantCulture, $"{GameClock.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {service,-11} {name}");
        foreach (var (key, value) in parameters) line += string.Create(CultureInfo.InvariantCulture, $" {key}={value}");
        writer.Do(() => Write(line.ReplaceLineEndings(" ")));
    }

    private void Write(string line)
    {
        try
        {
            var file = new FileInfo(folder.PathOf(Name));
            if (file is { Exists: true, Length: > LongestFile }) file.MoveTo(folder.PathOf(PreviousName), overwrite: true);
            File.AppendAllLines(folder.PathOf(Name), [line]);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            if (!m_HasFailed) Log.Warning($"[EventLog] {cause.Message}");
            m_HasFailed = true;
        }
    }
}
