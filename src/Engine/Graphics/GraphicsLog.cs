using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>What the graphics driver and the window system complain about. Kept, so that an error can tell the reason.</summary>
internal static unsafe class GraphicsLog
{
    private const int Kept = 20;
    private static readonly Queue<string> Lines = [];

    /// <summary>The newest complaints, oldest first.</summary>
    public static IReadOnlyCollection<string> Recent => Lines;

    /// <summary>All of them on one line.</summary>
    public static string Summary => string.Join(" ", Lines.Select(line => line.ReplaceLineEndings(" ").Trim()));

    public static void Open()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Write);
    }

    public static void Clear() => Lines.Clear();

    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static void Write(int level, sbyte* format, sbyte* arguments)
    {
        if (Lines.Count == Kept) Lines.Dequeue();
        Lines.Enqueue(Logging.GetLogMessage((nint)format, (nint)arguments));
    }
}
