using System.Runtime.InteropServices;

namespace Starveil.Engine;

/// <summary>Asks Linux for what a window needs before one is opened, because the window library crashes when it is not there.</summary>
internal static partial class LinuxDisplay
{
    private const string Advice = "Start it on a desktop, or under a virtual screen: xvfb-run -a -s \"-screen 0 1280x2000x24\" followed by the command.";

    public static void Require()
    {
        var name = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(name)) throw new SetupException($"There is no display to open a window on. {Advice}");

        var display = XOpenDisplay(null);
        if (display == 0) throw new SetupException($"The display {name} cannot be opened. {Advice}");
        var hasOpenGl = XQueryExtension(display, "GLX", out _, out _, out _) != 0 && NativeLibrary.TryLoad("libGL.so.1", out _);
        _ = XCloseDisplay(display);
        if (!hasOpenGl) throw new SetupException("There is no OpenGL to draw with. Install it, on Debian and Ubuntu with: apt-get install libgl1 libgl1-mesa-dri");
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(nint display, string name, out int opcode, out int firstEvent, out int firstError);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
