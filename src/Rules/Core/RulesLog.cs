namespace Starveil.Rules;

/// <summary>
/// Where the rules report data that they had to skip. As with <see cref="GameClock"/>, a listener only receives warnings from the work that it
/// starts, so a game and a server in one process write separate logs.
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
