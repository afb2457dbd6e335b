using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>The memory that the program holds.</summary>
public static unsafe class Memory
{
    /// <summary>Returns unused memory to the system. This takes as long as several frames, so call it while nothing moves on the screen.</summary>
    public static void ReleaseUnused()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // On Linux, the C library holds on to memory that pictures needed on the threads that painted them.
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (NativeLibrary.TryGetExport(library, "malloc_trim", out var trim)) ((delegate* unmanaged[Cdecl]<nuint, int>)trim)(0);
    }
}
