using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>The memory that the program holds.</summary>
public static unsafe partial class Memory
{
    /// <summary>The size of the large pages of most Linux systems.</summary>
    private const nint LargePage = 2 << 20;

    /// <summary>
    /// Call this for a large block before it is filled for the first time. Linux then provides it in large pages instead of thousands of small ones,
    /// which takes far less time.
    /// </summary>
    public static void ExpectFilling(nint start, nint length)
    {
        const int UseLargePages = 14;

        if (!OperatingSystem.IsLinux()) return;
        var first = (start + LargePage - 1) & -LargePage;
        if (start + length > first) Advise(first, start + length - first, UseLargePages);
    }

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint length, int advice);

    /// <summary>Returns unused memory to the system. This takes longer than a frame, so call it while nothing moves on the screen.</summary>
    public static void ReleaseUnused()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // On Linux, the C library holds on to memory that pictures needed on the threads that painted them.
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (NativeLibrary.TryGetExport(library, "malloc_trim", out var trim)) Task.Run(() => ((delegate* unmanaged[Cdecl]<nuint, int>)trim)(0));
    }
}
