using System.Diagnostics;

namespace Starveil.App;

/// <summary>
/// The log of the game. A message begins with the name of who reports it, for example "[PopupManager] Trying to pop a null popup."
/// Players see errors only; who develops the game also sees warnings on the console, and the rest in the debugger.
/// </summary>
public static class Log
{
    /// <summary>Something worth knowing, kept for a crash report when asked for.</summary>
    public static void Info(object message, bool toCrashReport = false)
    {
        if (toCrashReport) CrashReport.Add(message);
        Debug.WriteLine(message);
    }

    /// <summary>Something odd that the game copes with.</summary>
    public static void Warning(object message)
    {
        if (!GameUtils.IsProductionBuild) Console.Error.WriteLine(message);
    }

    /// <summary>Something that went wrong.</summary>
    public static void Error(object message, bool withStackTrace = false)
    {
        CrashReport.Add(message);
        Console.Error.WriteLine(message);
        if (withStackTrace) Console.Error.WriteLine(Environment.StackTrace);
    }
}
