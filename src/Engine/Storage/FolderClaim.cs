using System.Diagnostics;

namespace Starveil.Engine;

/// <summary>
/// Keeps a data folder for one program at a time, because two would overwrite each other's files. It ends with the program, however that ends.
/// Whoever comes too late can ask the program that has the folder to show itself.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly FileStream m_Lock;
    private readonly string m_Request;

    private FolderClaim(FileStream held, string request) => (m_Lock, m_Request) = (held, request);

    /// <summary>Null when another program has the folder.</summary>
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

    /// <summary>Asks the program that has the folder to show itself, and waits until it does; false when it does not react.</summary>
    public static bool AskHolder(DataFolder folder)
    {
        var request = RequestIn(folder);
        File.WriteAllText(request, "");
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience; Thread.Sleep(50))
            if (!File.Exists(request)) return true;
        File.Delete(request);
        return false;
    }

    /// <summary>Somebody else has wanted the folder since this was last asked.</summary>
    public bool WasWanted()
    {
        if (!File.Exists(m_Request)) return false;
        File.Delete(m_Request);
        return true;
    }

    public void Dispose() => m_Lock.Dispose();

    private static string RequestIn(DataFolder folder) => folder.PathOf("show-yourself");
}
