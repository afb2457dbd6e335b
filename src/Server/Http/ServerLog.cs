using System.Globalization;

namespace Starveil.Backend.Http;

/// <summary>The server's log: a file at home, where the console belongs to the game, and otherwise the console.</summary>
internal sealed class ServerLog : ILoggerProvider
{
    private const string Name = "log.txt", Previous = "log.previous.txt";

    private readonly StreamWriter m_File;

    private ServerLog(string folder)
    {
        var path = Path.Combine(folder, Name);
        if (File.Exists(path)) File.Move(path, Path.Combine(folder, Previous), overwrite: true);
        m_File = new StreamWriter(path) { AutoFlush = true };
    }

    public static void SetUp(ILoggingBuilder logging, ServerSettings settings)
    {
        // The framework logs every step of every request.
        logging.AddFilter("Microsoft", LogLevel.Warning);
        // The caller of GameServer.Start reports a failed start.
        logging.AddFilter("Microsoft.Extensions.Hosting", LogLevel.None);
        // Hides the warning that the keys of the tokens are not encrypted. The database that they are in also holds everything that they protect.
        logging.AddFilter("Microsoft.AspNetCore.DataProtection", LogLevel.Error);
        if (settings.IsAtHome) logging.AddProvider(new ServerLog(settings.Folder));
        else logging.AddSimpleConsole(options => (options.SingleLine, options.TimestampFormat) = (true, "HH:mm:ss "));
    }

    public ILogger CreateLogger(string categoryName) => new Writer(this);

    public void Dispose() => m_File.Dispose();

    private void Write(LogLevel level, string message, Exception? cause)
    {
        lock (m_File) m_File.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTimeOffset.UtcNow:HH:mm:ss} {level}: {message} {cause}"));
    }

    private sealed class Writer(ServerLog log) : ILogger
    {
        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

        public bool IsEnabled(LogLevel logLevel) => logLevel != LogLevel.None;

        public void Log<TState>(
            LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) =>
            log.Write(logLevel, formatter(state, exception), exception);
    }
}
