namespace Starveil.Rules;

/// <summary>Where the rules report data that they had to skip. The game and the server write it to their own logs.</summary>
public static class RulesLog
{
    public static event Action<string>? OnWarning;

    internal static void Warning(string message) => OnWarning?.Invoke(message);
}
