namespace Starveil.Engine;

/// <summary>The folder for the data of the program's user.</summary>
public sealed class DataFolder
{
    public DataFolder(string path)
    {
        // Shells add a separator when they complete the name of a folder.
        Path = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path));
        try
        {
            Directory.CreateDirectory(Path);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            throw new SetupException($"The data folder {Path} cannot be created. Choose another one with --data FOLDER. ({cause.Message})", cause);
        }
    }

    public string Path { get; }

    /// <summary>
    /// Returns the folder from the argument <c>--data FOLDER</c>, else from the environment variable <c>NAME_DATA</c>, else the platform's
    /// folder for the data of a program.
    /// </summary>
    public static DataFolder Locate(string appName, IReadOnlyList<string> arguments)
    {
        if (Arguments.Find(arguments, "--data", "the name of a folder") is { } chosen) return new DataFolder(chosen);
        if (Environment.GetEnvironmentVariable($"{appName.ToUpperInvariant()}_DATA") is { Length: > 0 } setting) return new DataFolder(setting);

        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return new DataFolder(System.IO.Path.Combine(home.Length > 0 ? home : System.IO.Path.GetTempPath(), appName));
    }

    /// <summary>Returns the full path of a file in the folder. Names may come from outside, so any that lead out of the folder are refused.</summary>
    public string PathOf(string name)
    {
        var full = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, name));
        return full.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? full
            : throw new ArgumentException($"\"{name}\" is not the name of a file in the data folder.", nameof(name));
    }
}
