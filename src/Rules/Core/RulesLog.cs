namespace Starveil.Rules;

/// <summary>
/// Where the rules report data that they had to skip. As with <see cref="GameClock"/>, whoever installs a reader hears of the work that it
/// starts and of nobody else's: a game and a server in one process each write their own log.
/// </summary>
public static class RulesLog
{
    private static readonly AsyncLocal<Action<string>?> Reader = new();

    public static Action<string>? OnWarning
    {
        get => Reader.Value;
        set => Reader.Value = value;
    }

    internal static void Warning(string message) => OnWarning?.Invoke(message);
}
