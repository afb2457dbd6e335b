using System.Text.Json;

namespace Starveil.Engine;

/// <summary>Small settings and flags of the device, by name. If their file cannot be read, it is set aside and the defaults apply.</summary>
public sealed class Preferences
{
    /// <summary>The name of the file in the data folder.</summary>
    public const string FILE = "preferences.json";

    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    private readonly string m_Path;
    private readonly FaultLog m_Faults;
    private readonly SortedDictionary<string, object> m_Values;
    private bool m_HasChanged;

    public Preferences(DataFolder folder, FaultLog faults)
    {
        (m_Path, m_Faults) = (folder.PathOf(FILE), faults);
        m_Values = SafeFile.Read(m_Path, Parse, faults.Report) ?? new SortedDictionary<string, object>(StringComparer.Ordinal);
    }

    public bool Has(string key) => m_Values.ContainsKey(key);

    public int GetInt(string key, int otherwise = 0) => m_Values.GetValueOrDefault(key) is int number ? number : otherwise;
    public string GetText(string key, string otherwise = "") => m_Values.GetValueOrDefault(key) as string ?? otherwise;

    public void Set(string key, int value) => Put(key, value);
    public void Set(string key, string value) => Put(key, value);

    public void Remove(string key) => m_HasChanged |= m_Values.Remove(key);

    /// <summary>Removes all settings, as on a new device.</summary>
    public void Clear()
    {
        m_HasChanged |= m_Values.Count > 0;
        m_Values.Clear();
    }

    /// <summary>Writes the changes to the disk. If that fails, they still apply until the program ends, and the next call tries again.</summary>
    public void Save()
    {
        if (!m_HasChanged) return;
        try
        {
            if (m_Values.Count > 0) SafeFile.Write(m_Path, JsonSerializer.Serialize(m_Values, Format));
            else SafeFile.Delete(m_Path);
            m_HasChanged = false;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            m_Faults.Report("The settings cannot be saved", cause);
        }
    }

    private void Put(string key, object value)
    {
        m_HasChanged |= !value.Equals(m_Values.GetValueOrDefault(key));
        m_Values[key] = value;
    }

    private static SortedDictionary<string, object>? Parse(string text)
    {
        if (text.Length == 0) return null;
        using var document = JsonDocument.Parse(text);
        var values = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var entry in document.RootElement.EnumerateObject())
            values[entry.Name] = entry.Value.ValueKind == JsonValueKind.Number ? entry.Value.GetInt32() : entry.Value.GetString()!;
        return values.Count > 0 ? values : null;
    }
}
