namespace Starveil.Game.Tests;

/// <summary>Catches what the program writes to its log of errors, warnings included.</summary>
internal sealed class ErrorLog : IDisposable
{
    private readonly StringWriter m_Lines = new();
    private readonly TextWriter m_Console = Console.Error;

    private readonly bool m_ShowsWarnings = Log.ShowsWarnings;

    public ErrorLog()
    {
        Console.SetError(TextWriter.Synchronized(m_Lines));
        Log.ShowsWarnings = true;
    }

    /// <summary>How many lines begin that way.</summary>
    public int Count(string beginning) => ToString().Split('\n').Count(line => line.StartsWith(beginning, StringComparison.Ordinal));

    public override string ToString() => m_Lines.ToString();

    public void Dispose()
    {
        Console.SetError(m_Console);
        Log.ShowsWarnings = m_ShowsWarnings;
    }
}
