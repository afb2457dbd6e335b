using System.Diagnostics;
using Npgsql;

namespace Starveil.Backend.Tests;

/// <summary>
/// The tests' own PostgreSQL server, which runs in a temporary folder and is reached through a socket there. The first test that needs it starts it.
/// </summary>
internal static class Postgres
{
    private static readonly string Folder = Path.Combine(Path.GetTempPath(), $"starveil-postgres-{Environment.ProcessId}");
    private static readonly Lazy<Task> Running = new(Start);
    private static int s_Databases;

    /// <summary>Where Debian puts the newest one; null when there is none.</summary>
    private static string? Binaries { get; } = Directory.Exists("/usr/lib/postgresql")
        ? Directory.GetDirectories("/usr/lib/postgresql").Select(folder => Path.Combine(folder, "bin"))
            .Where(folder => File.Exists(Path.Combine(folder, "initdb"))).Max()
        : null;

    public static bool IsInstalled => Binaries != null;

    /// <summary>Makes an empty database and returns how to reach it.</summary>
    public static async Task<string> CreateDatabase()
    {
        await Running.Value;
        var name = $"game{Interlocked.Increment(ref s_Databases)}";
        await using var source = NpgsqlDataSource.Create(AddressOf("postgres"));
        await using var command = source.CreateCommand($"CREATE DATABASE {name}");
        await command.ExecuteNonQueryAsync();
        return AddressOf(name);
    }

    private static string AddressOf(string database) => $"Host={Folder};Username=postgres;Database={database}";

    private static async Task Start()
    {
        Directory.CreateDirectory(Folder);
        // It refuses to run as root.
        if (Environment.IsPrivilegedProcess) await Run("chown", "postgres", Folder);
        await RunAsOwner("initdb", "--pgdata", $"{Folder}/data", "--username", "postgres", "--auth", "trust", "--encoding", "UTF8", "--no-sync");
        _ = CleanUpBehindTests();
        await RunAsOwner("pg_ctl", "start", "--wait", "--pgdata", $"{Folder}/data", "--log", $"{Folder}/log",
            "--options", $"-c listen_addresses='' -c unix_socket_directories={Folder} -c fsync=off -c max_connections=200");
    }

    /// <summary>
    /// Runs in the background until this process has ended, for whatever reason, then stops the database and deletes its folder. The process can't do
    /// this itself, because the test runner kills it soon after the last test.
    /// </summary>
    private static Task CleanUpBehindTests() => Run("/bin/sh", "-c", $"""
        trap "" INT HUP
        while kill -0 {Environment.ProcessId}; do sleep 1; done
        kill -QUIT $(head -n 1 {Folder}/data/postmaster.pid)
        while kill -0 $(head -n 1 {Folder}/data/postmaster.pid); do sleep 0.1; done
        rm -rf {Folder}
        """);

    private static Task RunAsOwner(string program, params string[] arguments) => Environment.IsPrivilegedProcess
        ? Run("runuser", ["-u", "postgres", "--", Path.Combine(Binaries!, program), .. arguments])
        : Run(Path.Combine(Binaries!, program), arguments);

    private static async Task Run(string program, params string[] arguments)
    {
        // Otherwise, a server that the program starts would keep the output pipe open.
        using var process = Process.Start(new ProcessStartInfo("/bin/sh", ["-c", "exec \"$0\" \"$@\" > /dev/null 2>&1", program, .. arguments])
        {
            WorkingDirectory = Path.GetTempPath(),
        })!;
        await process.WaitForExitAsync();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} {string.Join(' ', arguments)} ended with {process.ExitCode}.");
    }
}
