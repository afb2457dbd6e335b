namespace Starveil.Engine;

/// <summary>Where the engine tells of failures that it survives. The program routes them to its own log.</summary>
public sealed class FaultLog
{
    public event Action<string, Exception?>? Reported;

    public void Report(string message, Exception? cause = null)
    {
        if (Reported is { } listeners)
            listeners(message, cause);
        else
            Console.Error.WriteLine(cause == null ? message : $"{message}: {cause}");
    }
}
