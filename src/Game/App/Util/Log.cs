using System.Diagnostics;

namespace Starveil.App;

/// <summary>
/// The log of the game. A message begins with the class that writes it, for example "[PopupManager] Trying to pop a null popup." Players only see
/// errors. Developers also see warnings on the console, and everything else in the debugger.
/// </summary>
public static class Log
{
    /// <summary>Whether warnings are printed.</summary>
    internal static bool ShowsWarnings { get; set; } = !GameUtils.IsProductionBuild;

    /// <summary>Something worth knowing. It can be added to the crash report.</summary>
    public static void Info(object message, bool toCrashReport = false)
    {
        if (toCrashReport) CrashReport.Add(message);
        Debug.WriteLine(message);
    }

    /// <summary>Something unexpected that the game can handle.</summary>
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
            // The console may be redirected to a file on a full disk. Logging must not throw because of that.
        }
    }
}
