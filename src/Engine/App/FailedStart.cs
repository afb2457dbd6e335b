using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>Tells the user why the program can't start.</summary>
public static partial class FailedStart
{
    private const uint ErrorIcon = 0x10;

    /// <summary>
    /// Writes the reason to the console. On Windows, a program that was opened by a double click has none, so a window shows the reason.
    /// </summary>
    public static void Report(string reason)
    {
        Console.Error.WriteLine(reason);
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0) MessageBox(0, reason, AppDomain.CurrentDomain.FriendlyName, ErrorIcon);
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string caption, uint type);
}
