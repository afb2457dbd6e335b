namespace Starveil.Entrances;

/// <summary>Text files that designers can change, with one entry on each line. Lines that begin with # are remarks.</summary>
internal static class Tables
{
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "entrances");

    public static IEnumerable<string> Lines(string file) =>
        File.ReadLines(Path.Combine(Folder, file)).Select(line => line.Trim()).Where(line => line.Length > 0 && line[0] != '#');
}
