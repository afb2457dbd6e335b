using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>Keeps the latest warnings of the graphics driver and the window system, so that an error message can give the reason.</summary>
internal static unsafe class GraphicsLog
{
    private const int Kept = 20;

    // OpenGL is missing, too old, does not offer the pixel format, or fails on Windows.
    private static readonly string[] ReasonsForNoWindow =
        ["GLFW: Error: 65542", "GLFW: Error: 65543", "GLFW: Error: 65545", "GLFW: Error: 65544 Description: WGL"];

    private static readonly Queue<string> Lines = [];

    /// <summary>The latest messages, oldest first.</summary>
    public static IReadOnlyCollection<string> Recent => Lines;

    /// <summary>The latest messages, all on one line.</summary>
    public static string Summary => string.Join(" ", Lines.Select(line => line.ReplaceLineEndings(" ").Trim()));

    /// <summary>Whether a window is being opened. If there cannot be one, the program ends with the reason.</summary>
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
        // Without a window, the window library would carry on and crash, and an exception cannot pass through native code.
        FailedStart.Report($"No window with OpenGL 3.3 can be opened. Update the driver of the graphics card. ({Summary})");
        Environment.Exit(1);
    }
}
