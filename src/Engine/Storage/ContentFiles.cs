namespace Starveil.Engine;

/// <summary>The files that belong to the program: shaders, levels, texts, everything in the content folder beside it.</summary>
public static class ContentFiles
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Where a file or folder lies, given its name inside the content folder.</summary>
    public static string Find(string name) => Path.Combine(Folder, name);

    public static string ReadText(string name)
    {
        try
        {
            return File.ReadAllText(Find(name));
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            throw new SetupException($"A file of the program cannot be read: {cause.Message} Build or install the program again.", cause);
        }
    }
}
