namespace Starveil.Engine;

/// <summary>The files that belong to the program: shaders, levels, texts, everything in the content folder beside it.</summary>
public static class ContentFiles
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Where a file or folder lies, given its name inside the content folder.</summary>
    public static string Find(string name) => Path.Combine(Folder, name);

    public static string ReadText(string name) => File.ReadAllText(Find(name));
}
