using System.Text;

namespace Starveil;

/// <summary>
/// Files that survive a crash or a full disk: a new version replaces the old one in one step, the version before is kept beside it,
/// and one that cannot be read is set aside instead of being overwritten.
/// </summary>
public static class SafeFile
{
    private const string New = ".new", Previous = ".previous";

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> contents)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 0 };
        // Other users of the device have no business here: the player's account is among the files.
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(path + New, options))
        {
            stream.Write(contents);
            // The name must not change hands before the contents are on the disk.
            stream.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Replace(path + New, path, path + Previous);
        else File.Move(path + New, path);
    }

    /// <summary>
    /// What the file says, or what its previous version says when the present one is damaged or gone; null when there is neither.
    /// The parser throws when a text is damaged. Each damaged file is reported by name, with the place where it lies now.
    /// </summary>
    public static T? Read<T>(string path, Func<string, T> parse, Action<string, Exception> report) where T : class =>
        ReadOne(path, parse, report) ?? ReadOne(path + Previous, parse, report);

    /// <summary>Takes the file out of use without losing what it says, and its previous version with it. Returns where it lies now.</summary>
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

    private static T? ReadOne<T>(string path, Func<string, T> parse, Action<string, Exception> report) where T : class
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
