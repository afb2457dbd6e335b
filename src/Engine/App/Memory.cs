using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>The memory that the program holds.</summary>
public static unsafe class Memory
{
    /// <summary>Gives back what nobody uses any more. It takes as long as some frames, so it is for moments that nobody sees.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // The C library of Linux keeps for itself what pictures have needed on the threads that painted them.
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)) return;
        if (NativeLibrary.TryGetExport(library, "malloc_trim", out var trim)) ((delegate* unmanaged[Cdecl]<nuint, int>)trim)(0);
    }
}
