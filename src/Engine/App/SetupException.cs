namespace Starveil.Engine;

/// <summary>
/// The program cannot run here: there is no display, or one of its own libraries or files is missing or damaged. The message says in one line
/// what is wrong and what to do; it is shown without a stack trace.
/// </summary>
public sealed class SetupException(string message, Exception? cause = null) : Exception(message, cause);
