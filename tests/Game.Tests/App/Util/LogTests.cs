/*
 * Checks what the log writes to the error output and to the crash report on disk, and that a
 * failing output does not break the caller. Each test gets its own temporary folder, and ErrorLog
 * collects the error output.
 */
namespace Starveil.Game.Tests.App.Util;

public sealed class LogTests : IDisposable
{
    private readonly DataFolder m_Folder = new(Directory.CreateTempSubdirectory("starveil-log-").FullName);
    private readonly ErrorLog m_Errors = new();

    public void Dispose()
    {
        m_Errors.Dispose();
        // The report is closed before its folder is deleted, as an open file can block that.
        CrashReport.Close();
        Directory.Delete(m_Folder.Path, recursive: true);
    }

    [Fact]
    public void ErrorsAndMarkedLinesAreWrittenToTheCrashReport()
    {
        CrashReport.Open(m_Folder);
        Log.Info("[Shop] open");
        Log.Info("[Shop] bought", toCrashReport: true);
        Log.Error("[Shop] closed");
        Assert.Equal("[Shop] closed", m_Errors.ToString().Trim());
        Log.Error(404, withStackTrace: true);
        Assert.Contains(nameof(ErrorsAndMarkedLinesAreWrittenToTheCrashReport), m_Errors.ToString());

        // On the disk already, as after a crash.
        Assert.Equal(["[Shop] bought", "[Shop] closed", "404"], ReadReport("log.txt"));
        // Opening again moves the old lines to the previous report and starts an empty one.
        CrashReport.Open(m_Folder);
        Assert.Empty(ReadReport("log.txt"));
        Assert.Equal(3, ReadReport("log.previous.txt").Length);
    }

    [Fact]
    public void LoggingNeverThrowsEvenIfTheDiskIsFull()
    {
        // There is no assertion: the test passes if no exception gets out of Log.Error.
        Console.SetError(new FullDisk());
        Log.Error("[Shop] closed", withStackTrace: true);
    }

    [Fact]
    public void ADamagedSavedGameIsLogged()
    {
        using var app = new TestApp();
        // The text breaks off in the middle, so loading has to report the damage and return null.
        SafeFile.Write(JsonFileUtility.GetPlayerDataFilePath(), "half a docum");
        Assert.Null(GameUtils.GameLogic.LoadLocal(JsonFileUtility.GetPlayerDataFilePath()));
        Assert.Contains("local.dat is damaged", m_Errors.ToString());
    }

    /// <summary>The lines without their times.</summary>
    private string[] ReadReport(string name)
    {
        // The report is still open for writing, so the reader must allow others to write.
        using var file = new StreamReader(new FileStream(m_Folder.PathOf(name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        // Cuts each line after its first space, where the time ends. A line without a space stays
        // whole, since -1 + 1 is 0.
        return [.. file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line[(line.IndexOf(' ') + 1)..].TrimEnd())];
    }

    private sealed class FullDisk : StringWriter
    {
        /// <summary>
        /// Only this overload fails. Others still write to the memory of the StringWriter.
        /// </summary>
        public override void WriteLine(object? value) => throw new IOException("No space left on device");
    }
}
