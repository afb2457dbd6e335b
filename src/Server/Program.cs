using System.Data.Common;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;
using Starveil.Backend.Testing;

namespace Starveil.Backend;

/// <summary>The server as its own program, for many players.</summary>
internal static class Program
{
    private const string Help = """
        Starveil's server, for many players.

          --database "Host=..."   a PostgreSQL database, which several servers can share; default: a file in the data folder
          --mail smtp://USER:PASSWORD@HOST:PORT?from=ADDRESS
                                  sends e-mails; default: they are written to files
          --urls URL              where to listen; default: http://127.0.0.1:8080
          --public URL            the address that players use, if it differs: https://game.example/
          --data FOLDER           the folder for the server's files; default: server
          --store practice        sells what costs money for practice dollars, 10 a month for each player; default: not for sale
          --closed                accepts no games that were played without this server
          --test                  lets tests set the clock and make requests fail
        """;

    private static async Task<int> Main(string[] arguments)
    {
        if (ReadSettings(arguments) is not { } settings) return 1;
        GameServer server;
        try
        {
            server = await GameServer.Start(settings, settings.HasTestControls ? new MovableClock() : null);
        }
        catch (Exception cause) when (Explain(cause, settings) is { } reason)
        {
            Console.Error.WriteLine($"The server can't start. {reason}");
            return 1;
        }
        Console.WriteLine($"Starveil's server answers at {server.BaseUrl}");
        await WaitForEnd();
        await server.DisposeAsync();
        return 0;
    }

    /// <summary>Returns what an operator has to know if the server could not start; null for faults of the program.</summary>
    private static string? Explain(Exception cause, ServerSettings settings) => cause switch
    {
        ContentException mistake => mistake.Message,
        TypeInitializationException { InnerException: { } inner } => Explain(inner, settings),
        ArgumentOutOfRangeException { ParamName: "port" } => $"The address {settings.Urls} can't be used (--urls): there is no such port",
        DbException or TimeoutException or ArgumentException when settings.Database != null =>
            $"The database can't be used (--database): {cause.Message}",
        DbException => $"The database in {settings.Folder} can't be used (--data): {cause.Message}",
        InvalidOperationException when settings.Urls.Contains("https:", StringComparison.OrdinalIgnoreCase) =>
            $"The address {settings.Urls} can't be used (--urls): put a proxy in front of the server that speaks HTTPS",
        FormatException or SocketException or IOException { InnerException: AddressInUseException } =>
            $"The address {settings.Urls} can't be used (--urls): {cause.Message}",
        UnauthorizedAccessException or IOException => $"The folder {settings.Folder} can't be used (--data): {cause.Message}",
        _ => null,
    };

    /// <summary>Parses the command line. If it makes no sense, prints the help and returns null.</summary>
    private static ServerSettings? ReadSettings(string[] arguments)
    {
        var settings = new ServerSettings { Folder = Path.GetFullPath("server"), Urls = "http://127.0.0.1:8080", HasLimits = true };
        for (var i = 0; i < arguments.Length; i++)
        {
            var value = arguments.ElementAtOrDefault(i + 1);
            switch (arguments[i])
            {
                case "--test":
                    settings = settings with { HasTestControls = true, HasLimits = false };
                    continue;
                case "--closed":
                    settings = settings with { IsClosed = true };
                    continue;
                case "--database" when value != null:
                    settings = settings with { Database = value };
                    break;
                case "--mail" when Uri.TryCreate(value, UriKind.Absolute, out var mail) && mail.Scheme == "smtp":
                    settings = settings with { Mail = value };
                    break;
                case "--store" when value == "practice":
                    settings = settings with { HasPracticeStore = true };
                    break;
                case "--public" when value != null:
                    settings = settings with { PublicUrl = value.TrimEnd('/') + "/" };
                    break;
                case "--urls" when value != null:
                    settings = settings with { Urls = value };
                    break;
                case "--data" when value != null:
                    settings = settings with { Folder = Path.GetFullPath(value) };
                    break;
                default:
                    Console.Error.WriteLine(Help);
                    return null;
            }
            i++;
        }
        return settings;
    }

    /// <summary>Waits for Ctrl+C, or for the system to ask the program to end.</summary>
    private static async Task WaitForEnd()
    {
        var end = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        await end.Task;

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            end.TrySetResult();
        }
    }
}
