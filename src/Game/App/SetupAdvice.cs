using System.Text.RegularExpressions;

namespace Starveil.App;

/// <summary>What the player can do when the program cannot run on this machine as it is.</summary>
internal static partial class SetupAdvice
{
    /// <summary>One line of advice for a problem that must be fixed outside the program; null for a bug in the program itself.</summary>
    public static string? For(Exception? problem)
    {
        for (var cause = problem; cause != null; cause = cause.InnerException)
        {
            if (cause is SetupException or ContentException) return cause.Message;
            // A table of the painter's, which is read when it is first needed.
            if (cause is TypeInitializationException { InnerException: InvalidDataException mistake }) return mistake.Message;
            if (cause is DllNotFoundException) return ForLibrary(cause.Message);
            if (cause is IOException && cause.Message.Contains(ContentFiles.Folder))
                return $"{cause.Message} It belongs to the program: build or install it again.";
        }
        return null;
    }

    private static string ForLibrary(string message)
    {
        var library = MissingLibrary().Match(message).Value;
        return library switch
        {
            "" => $"A library of the program cannot be loaded: {message.ReplaceLineEndings(" ")}",
            "libfontconfig.so.1" =>
                $"The library for fonts, {library}, is missing. Install the package fontconfig (on Debian and Ubuntu: apt-get install fontconfig).",
            _ => $"The system library {library} is missing. Install the package that brings it (on Debian and Ubuntu: apt-file search {library}).",
        };
    }

    // The system's loader writes "libx.so.1: cannot open shared object file: ...". The program's own libraries are skipped, because the real reason
    // comes after them.
    [GeneratedRegex(@"lib(?!\w*(SkiaSharp|raylib))[\w.+-]+(?=: cannot open shared object file)")]
    private static partial Regex MissingLibrary();
}
