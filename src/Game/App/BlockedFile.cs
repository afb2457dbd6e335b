using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// A file of the player's that is there and cannot be opened: a virus scanner holds it, or the game was once started by another user.
/// </summary>
internal sealed record BlockedFile(string Path, Exception Cause)
{
    /// <summary>The first of them that cannot be read. Missing ones are none.</summary>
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

    /// <summary>What it is, why, and what can be done.</summary>
    public string Describe()
    {
        // A path has no spaces where its lines could end.
        var name = Path.Replace($"{System.IO.Path.DirectorySeparatorChar}", $"{System.IO.Path.DirectorySeparatorChar}\u200B");
        return Texts.Fill(StartTexts.FileBlocked, name, Cause is UnauthorizedAccessException ? StartTexts.FileForbidden : StartTexts.FileInUse);
    }
}
