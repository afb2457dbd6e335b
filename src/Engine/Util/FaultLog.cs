namespace Starveil.Engine;

/// <summary>Gets the errors that the engine recovers from. The program forwards them to its own log.</summary>
public sealed class FaultLog
{
    public event Action<string, Exception?>? Reported;

    /// <summary>Gets the errors as long as <see cref="Reported"/> has no listener.</summary>
    internal Action<string, Exception?> Fallback { get; set; } =
        (message, cause) => Console.Error.WriteLine(cause == null ? message : $"{message}: {cause}");

    public void Report(string message, Exception? cause = null) => (Reported ?? Fallback)(message, cause);

    /// <summary>Calls every handler of an event, even after one that fails. The event's name appears in the error report.</summary>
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
                Report($"{handler.Method.DeclaringType?.Name}.{handler.Method.Name} failed while handling {eventName}", cause);
            }
        }
    }
}
