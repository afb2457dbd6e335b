namespace Starveil.Engine;

/// <summary>The folder in which the program keeps what belongs to its user.</summary>
public sealed class DataFolder
{
    public DataFolder(string path)
    {
        // A shell that completes the name of a folder puts a separator behind it.
        Path = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path));
        try
        {
            Directory.CreateDirectory(Path);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            throw new SetupException($"The data folder {Path} cannot be made. Choose another one with --data FOLDER. ({cause.Message})", cause);
        }
    }

    public string Path { get; }

    /// <summary>
    /// The folder that the argument <c>--data FOLDER</c> names, else the one in the setting <c>NAME_DATA</c> of the environment,
    /// else the platform's place for the data of a program.
    /// </summary>
    public static DataFolder Locate(string appName, IReadOnlyList<string> arguments)
    {
        if (Arguments.Find(arguments, "--data", "the name of a folder") is { } chosen) return new DataFolder(chosen);
        if (Environment.GetEnvironmentVariable($"{appName.ToUpperInvariant()}_DATA") is { Length: > 0 } setting) return new DataFolder(setting);

        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return new DataFolder(System.IO.Path.Combine(home.Length > 0 ? home : System.IO.Path.GetTempPath(), appName));
    }

    /// <summary>The full path of a file in the folder. Names often come from outside, so one that would lead out of it is refused.</summary>
    public string PathOf(string name)
    {
        var full = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, name));
        return full.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? full
            : throw new ArgumentException($"\"{name}\" is not the name of a file in the data folder.", nameof(name));
    }
}
