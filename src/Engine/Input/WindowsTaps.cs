using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>
/// Notices when the mouse is pressed on Windows, even if it is released before the next frame. The window library misses such clicks, and Windows
/// turns every tap on a touch screen into one.
/// </summary>
internal static unsafe partial class WindowsTaps
{
    private const int HandlerOfMessages = -4;
    private const uint LeftButtonDown = 0x201;

    private static nint s_Library;
    private static bool s_WasPressed;

    /// <summary>Call this once the window is open.</summary>
    public static void Watch()
    {
        // 32-bit Windows has no function of this name.
        if (!Environment.Is64BitProcess) return;
        delegate* unmanaged<nint, uint, nint, nint, nint> handler = &Handle;
        s_Library = SetWindowLong((nint)Raylib.GetWindowHandle(), HandlerOfMessages, (nint)handler);
    }

    /// <summary>Returns whether the mouse was pressed since the last call.</summary>
    public static bool TakePress()
    {
        var wasPressed = s_WasPressed;
        s_WasPressed = false;
        return wasPressed;
    }

    [UnmanagedCallersOnly]
    private static nint Handle(nint window, uint message, nint first, nint second)
    {
        if (message == LeftButtonDown) s_WasPressed = true;
        return CallWindowProc(s_Library, window, message, first, second);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint handler, nint window, uint message, nint first, nint second);
}
