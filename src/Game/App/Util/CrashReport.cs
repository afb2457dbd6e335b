namespace Starveil.App;

/// <summary>
/// The log of a run, which shows what led to a failure. It is a file in the data folder that players can send us. Every line is written at once, so
/// that the last ones before a crash are not lost. The log of the previous run is kept beside it.
/// </summary>
public static class CrashReport
{
    private const string Name = "log.txt", PreviousName = "log.previous.txt";

    // Something that fails in every frame must not fill the disk.
    private const int MostLines = 5000;

    private static readonly Lock Gate = new();
    private static StreamWriter? m_File;
    private static int m_LinesLeft;

    static CrashReport() => AppDomain.CurrentDomain.UnhandledException += (_, crash) => Add(crash.ExceptionObject);

    /// <summary>Starts the log of this run. Lines that come earlier are dropped.</summary>
    public static void Open(DataFolder folder)
    {
        Close();
        var path = folder.PathOf(Name);
        try
        {
            if (File.Exists(path)) File.Move(path, folder.PathOf(PreviousName), overwrite: true);
            m_File = new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
            m_LinesLeft = MostLines;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[CrashReport] Crash reports are off: {cause.Message}");
        }
    }

    public static void Add(object message)
    {
        lock (Gate)
        {
            if (m_File == null || m_LinesLeft-- <= 0) return;
            try
            {
                m_File.WriteLine($"{DateTime.UtcNow:HH:mm:ss.fff} {message}");
            }
            catch (IOException)
            {
                // A full disk is reported elsewhere, and logging must not throw because of it. Closing the file would throw, too.
                m_File = null;
            }
        }
    }

    public static void Close()
    {
        lock (Gate)
        {
            m_File?.Dispose();
            m_File = null;
        }
    }
}
