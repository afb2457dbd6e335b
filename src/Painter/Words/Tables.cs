namespace Starveil.Entrances;

/// <summary>Text files that designers can change, with one entry on each line. Lines that begin with # are remarks.</summary>
internal static class Tables
{
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "entrances");

    /// <summary>Calls back with each entry of a file.</summary>
    /// <exception cref="InvalidDataException">The callback could not read an entry. The message says where it is.</exception>
    public static void Read(string file, Action<string> read)
    {
        foreach (var (index, text) in File.ReadLines(Path.Combine(Folder, file)).Index())
        {
            var line = text.Trim();
            if (line.Length == 0 || line[0] == '#') continue;
            try
            {
                read(line);
            }
            catch (Exception mistake) when (mistake is not TypeInitializationException)
            {
                throw new InvalidDataException($"{file}, line {index + 1}: \"{line}\" cannot be read. {mistake.Message}", mistake);
            }
        }
    }
}
