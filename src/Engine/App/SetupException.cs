namespace Starveil.Engine;

/// <summary>
/// Something around the program keeps it from running: no display, a library or a file of its own that is missing or damaged.
/// The message says in one line what it is and what to do; the program shows it without a stack trace.
/// </summary>
public sealed class SetupException(string message, Exception? cause = null) : Exception(message, cause);
