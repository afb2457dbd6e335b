using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>What the graphics driver and the window system complain about. Kept, so that an error can tell the reason.</summary>
internal static unsafe class GraphicsLog
{
    private const int Kept = 20;

    // No OpenGL, not in that version, not with such a picture.
    private static readonly string[] ReasonsForNoWindow = ["GLFW: Error: 65542", "GLFW: Error: 65543", "GLFW: Error: 65545"];

    private static readonly Queue<string> Lines = [];

    /// <summary>The newest complaints, oldest first.</summary>
    public static IReadOnlyCollection<string> Recent => Lines;

    /// <summary>All of them on one line.</summary>
    public static string Summary => string.Join(" ", Lines.Select(line => line.ReplaceLineEndings(" ").Trim()));

    /// <summary>A window is being opened. When there can be none, the program ends with the reason.</summary>
    public static bool IsOpeningWindow { get; set; }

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
        var line = Logging.GetLogMessage((nint)format, (nint)arguments);
        Lines.Enqueue(line);
        if (!IsOpeningWindow || !ReasonsForNoWindow.Any(line.StartsWith)) return;
        // The window library goes on without a window and crashes, and no exception can get through it.
        Console.Error.WriteLine($"No window with OpenGL 3.3 can be opened. Update the driver of the graphics card. ({Summary})");
        Environment.Exit(1);
    }
}
