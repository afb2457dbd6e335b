using System.Diagnostics;

namespace Starveil.Backend.Tests;

/// <summary>The server's own program, in a process that a test can kill.</summary>
internal sealed class ServerProcess : IDisposable
{
    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "Starveil.Server.dll");

    private readonly Process m_Process;

    private ServerProcess(Process process, Uri baseUrl) => (m_Process, BaseUrl) = (process, baseUrl);

    public Uri BaseUrl { get; }

    /// <summary>In bytes.</summary>
    public long Memory
    {
        get
        {
            m_Process.Refresh();
            return m_Process.WorkingSet64;
        }
    }

    public TimeSpan ProcessorTime => m_Process.TotalProcessorTime;

    /// <param name="database">How to reach PostgreSQL; null for a file in the folder.</param>
    /// <param name="more">What else is said at its start.</param>
    public static async Task<ServerProcess> Start(string folder, string? database, params IEnumerable<string> more)
    {
        string[] arguments =
        [
            Program, "--test", "--data", folder, "--urls", "http://127.0.0.1:0",
            .. database == null ? Array.Empty<string>() : ["--database", database], .. more,
        ];
        var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith("Starveil's server answers at ", StringComparison.Ordinal)) continue;
            // Keep reading the output. Otherwise, the process would block when the pipe is full.
            _ = process.StandardOutput.ReadToEndAsync();
            return new(process, new Uri(line.Split(' ')[^1]));
        }
        throw new InvalidOperationException("The server did not start.");
    }

    /// <summary>Runs the program until it ends by itself. Returns its status and all that it has written.</summary>
    /// <param name="folder">Another copy of the program; null for the usual one.</param>
    public static async Task<(int Status, string Output)> RunToItsEnd(IEnumerable<string> arguments, string? folder = null)
    {
        using var process = Process.Start(
            new ProcessStartInfo("dotnet", [folder == null ? Program : Path.Combine(folder, Path.GetFileName(Program)), .. arguments])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
        var output = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        await process.WaitForExitAsync();
        return (process.ExitCode, string.Concat(output));
    }

    /// <summary>Ends it at once, whatever it is doing.</summary>
    public void Kill()
    {
        m_Process.Kill();
        m_Process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        m_Process.Dispose();
    }
}
