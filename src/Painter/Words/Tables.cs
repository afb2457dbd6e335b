namespace Starveil.Entrances;

/// <summary>What designers can change: text files with one thing on each line, in which # begins a remark.</summary>
internal static class Tables
{
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "entrances");

    public static IEnumerable<string> Lines(string file) =>
        File.ReadLines(Path.Combine(Folder, file)).Select(line => line.Trim()).Where(line => line.Length > 0 && line[0] != '#');
}
