namespace Starveil.Rules;

/// <summary>
/// Text files that a crash can not destroy: a file is replaced as a whole and keeps its previous copy beside it. One that
/// can not be read is set aside, never overwritten, and the previous copy takes its place.
/// </summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> utf8Text)
    {
        var fresh = path + ".new";
        using (var stream = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
        {
            stream.Write(utf8Text);
            stream.Flush(flushToDisk: true);
        }

        if (File.Exists(path))
        {
            File.Replace(fresh, path, PreviousCopy(path));
        }
        else
        {
            File.Move(fresh, path);
        }
    }

    /// <summary>The text of a file, or of its previous copy when the file makes no sense to the reader. Null without either.</summary>
    public static string? Read(string path, Func<string, bool> isReadable)
    {
        if (!File.Exists(path))
        {
            return null;
        }

        var text = File.ReadAllText(path);
        if (isReadable(text))
        {
            return text;
        }

        var aside = $"{path}.unreadable-{GameClock.UtcNow:yyyyMMdd-HHmmss}";
        File.Move(path, aside, overwrite: true);
        RulesLog.Warning($"{path} can not be read. It was kept as {aside}, and the copy saved before it is used.");

        var previous = PreviousCopy(path);
        return File.Exists(previous) && File.ReadAllText(previous) is var older && isReadable(older) ? older : null;
    }

    /// <summary>Deletes a file and its previous copy.</summary>
    public static void Delete(string path)
    {
        File.Delete(path);
        File.Delete(PreviousCopy(path));
    }

    private static string PreviousCopy(string path) => path + ".previous";
}
