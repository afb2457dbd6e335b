namespace Starveil.Engine;

/// <summary>The files that come with the program: shaders, levels, texts and everything else in the content folder next to it.</summary>
public static class ContentFiles
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Returns the path of a file or folder inside the content folder.</summary>
    public static string Find(string name) => Path.Combine(Folder, name);

    public static string ReadText(string name) => File.ReadAllText(Find(name));
}
