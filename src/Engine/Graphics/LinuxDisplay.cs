using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>
/// Checks that Linux has everything that a window needs, because the window library crashes otherwise. Dispose this only after the window has
/// been opened: a virtual screen restarts when its last program disconnects.
/// </summary>
internal sealed partial class LinuxDisplay : IDisposable
{
    private const string Advice =
        "Start it on a desktop, or under a virtual screen: xvfb-run -a -s \"-screen 0 1280x2000x24\" followed by the command.";

    private readonly nint m_Display;

    public LinuxDisplay()
    {
        var name = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(name)) throw new SetupException($"There is no display to open a window on. {Advice}");

        m_Display = XOpenDisplay(null);
        if (m_Display == 0) throw new SetupException($"The display {name} cannot be opened. {Advice}");
        if (XQueryExtension(m_Display, "GLX", out _, out _, out _) != 0 && NativeLibrary.TryLoad("libGL.so.1", out _)) return;
        Dispose();
        throw new SetupException("There is no OpenGL to draw with. Install it, on Debian and Ubuntu with: apt-get install libgl1 libgl1-mesa-dri");
    }

    public void Dispose() => _ = XCloseDisplay(m_Display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
