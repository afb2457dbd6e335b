using System.Diagnostics;

namespace Starveil.Engine;

/// <summary>
/// Locks a data folder for one program at a time, because two would overwrite each other's files. The lock ends with the program, even after a
/// crash. A second program can ask the first one to show its window.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly FileStream m_Lock;
    private readonly string m_Request;

    private FolderClaim(FileStream held, string request) => (m_Lock, m_Request) = (held, request);

    /// <summary>Locks a folder; returns null if another program has locked it.</summary>
    public static FolderClaim? Take(DataFolder folder)
    {
        try
        {
            var held = new FileStream(folder.PathOf("in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            File.Delete(RequestIn(folder));
            return new FolderClaim(held, RequestIn(folder));
        }
        catch (IOException) when (File.Exists(folder.PathOf("in-use")))
        {
            return null;
        }
    }

    /// <summary>Asks the program that has locked the folder to show its window, and waits for that. Returns false if it does not react.</summary>
    public static bool AskHolder(DataFolder folder)
    {
        var request = RequestIn(folder);
        File.WriteAllText(request, "");
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience; Thread.Sleep(50))
            if (!File.Exists(request)) return true;
        File.Delete(request);
        return false;
    }

    /// <summary>Whether another program has asked for the folder since the last call.</summary>
    public bool WasWanted()
    {
        if (!File.Exists(m_Request)) return false;
        File.Delete(m_Request);
        return true;
    }

    public void Dispose() => m_Lock.Dispose();

    private static string RequestIn(DataFolder folder) => folder.PathOf("show-yourself");
}
