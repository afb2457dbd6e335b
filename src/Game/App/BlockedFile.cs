using Starveil.Ui;

namespace Starveil.App;

/// <summary>A file of the player's that exists but cannot be opened: a virus scanner locks it, or another user once started the game.</summary>
internal sealed record BlockedFile(string Path, Exception Cause)
{
    /// <summary>Returns the first file that cannot be opened, or null. Missing files do not count.</summary>
    public static BlockedFile? Find(IEnumerable<string> paths)
    {
        foreach (var path in paths)
        {
            try
            {
                if (File.Exists(path)) File.OpenRead(path).Dispose();
            }
            catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
            {
                return new BlockedFile(path, cause);
            }
        }
        return null;
    }

    /// <summary>The message for the player: which file is blocked, why, and what to do about it.</summary>
    public string Describe()
    {
        // Zero-width spaces let the path wrap after its separators.
        var name = Path.Replace($"{System.IO.Path.DirectorySeparatorChar}", $"{System.IO.Path.DirectorySeparatorChar}\u200B");
        return Texts.Fill(StartTexts.FileBlocked, name, Cause is UnauthorizedAccessException ? StartTexts.FileForbidden : StartTexts.FileInUse);
    }
}
