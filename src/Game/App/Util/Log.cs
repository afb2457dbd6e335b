namespace Starveil.App;

/// <summary>
/// The log of the game. A message begins with the name of who reports it, for example "[PopupManager] Trying to pop a null popup."
/// </summary>
public static class Log
{
    /// <summary>What may help to understand a later failure; it is kept when asked for, and shown nowhere.</summary>
    public static void Info(object message, bool toCrashReport = false) => throw new NotImplementedException();

    /// <summary>Something odd that the game copes with. Only developers see it.</summary>
    public static void Warning(object message) => throw new NotImplementedException();

    /// <summary>Something that went wrong.</summary>
    public static void Error(object message, bool withStackTrace = false) => throw new NotImplementedException();
}
