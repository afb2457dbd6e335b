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

    /// <summary>Calls every handler of an event, also behind one that fails. The event's name goes into the report.</summary>
    public void Raise(Action? handlers, string eventName)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception cause)
            {
                Report($"{handler.Method.DeclaringType?.Name}.{handler.Method.Name} failed when it was told of {eventName}", cause);
            }
        }
    }
}
