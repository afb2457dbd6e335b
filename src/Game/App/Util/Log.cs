using System.Diagnostics;

namespace Starveil.App;

/// <summary>
/// The log of the game. A message begins with the name of who reports it, for example "[PopupManager] Trying to pop a null popup."
/// Players see errors only; who develops the game also sees warnings on the console, and the rest in the debugger.
/// </summary>
public static class Log
{
    /// <summary>Whether warnings are printed.</summary>
    internal static bool ShowsWarnings { get; set; } = !GameUtils.IsProductionBuild;

    /// <summary>Something worth knowing, kept for a crash report when asked for.</summary>
    public static void Info(object message, bool toCrashReport = false)
    {
        if (toCrashReport) CrashReport.Add(message);
        Debug.WriteLine(message);
    }

    /// <summary>Something odd that the game copes with.</summary>
    public static void Warning(object message)
    {
        if (ShowsWarnings) Print(message);
    }

    /// <summary>Something that went wrong.</summary>
    public static void Error(object message, bool withStackTrace = false)
    {
        CrashReport.Add(message);
        Print(message);
        if (withStackTrace) Print(Environment.StackTrace);
    }

    private static void Print(object message)
    {
        try
        {
            Console.Error.WriteLine(message);
        }
        catch (IOException)
        {
            // What the console shows may go to a file on a full disk, and whoever reports must not fail for it.
        }
    }
}
