using System.Text;

namespace Starveil;

/// <summary>
/// Reads and writes files that survive a crash or a full disk: a new version replaces the old one in one step, the previous version is kept as a
/// backup, and a damaged file is set aside instead of being overwritten.
/// </summary>
public static class SafeFile
{
    private const string New = ".new", Previous = ".previous";
    private const int MostTries = 10, MillisecondsBetweenTries = 20;

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> contents)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 0 };
        // Only this user may read it: the player's account is among the files.
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(path + New, options))
        {
            stream.Write(contents);
            // The contents must be on the disk before the new file takes over the name.
            stream.Flush(flushToDisk: true);
        }
        TakeOver(path);
    }

    /// <summary>
    /// Reads a file, or its previous version if the file is damaged, empty or missing; null if there is neither. The parser must throw if the text
    /// is damaged, and may return null if it is empty. A damaged file is renamed, and reported with its new name.
    /// </summary>
    public static T? Read<T>(string path, Func<string, T?> parse, Action<string, Exception> report) where T : class =>
        ReadOne(path, parse, report) ?? ReadOne(path + Previous, parse, report);

    /// <summary>Renames the file, so that it is no longer used but not lost, and deletes its previous version. Returns the new path.</summary>
    public static string? SetAside(string path)
    {
        if (!File.Exists(path)) return null;
        var aside = FindFreeName(path, "discarded");
        File.Move(path, aside);
        File.Delete(path + Previous);
        return aside;
    }

    /// <summary>Deletes the file with its previous version.</summary>
    public static void Delete(string path)
    {
        File.Delete(path);
        File.Delete(path + Previous);
    }

    /// <summary>
    /// Gives the new file the name of the old one. Windows refuses that while a virus scanner or a backup program is reading one of them, which takes
    /// only a moment.
    /// </summary>
    private static void TakeOver(string path)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                if (File.Exists(path)) File.Replace(path + New, path, path + Previous);
                else File.Move(path + New, path);
                return;
            }
            catch (Exception cause) when (cause is IOException or UnauthorizedAccessException && OperatingSystem.IsWindows() && tries < MostTries)
            {
                Thread.Sleep(MillisecondsBetweenTries);
            }
        }
    }

    private static T? ReadOne<T>(string path, Func<string, T?> parse, Action<string, Exception> report) where T : class
    {
        if (!File.Exists(path)) return null;
        var text = File.ReadAllText(path);
        try
        {
            return parse(text);
        }
        catch (Exception cause)
        {
            var aside = FindFreeName(path, "damaged");
            File.Move(path, aside);
            report($"{path} is damaged and was set aside as {aside}", cause);
            return null;
        }
    }

    private static string FindFreeName(string path, string reason)
    {
        for (var number = 1; ; number++)
        {
            if ($"{path}.{reason}-{number}" is var name && !File.Exists(name)) return name;
        }
    }
}
