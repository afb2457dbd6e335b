/*
 * Drives an X11 screen through Xlib and the XTest extension. FindNew hands out a Window, and the
 * other methods take it to place it, type into it, photograph it or close it, while Move and Press
 * act on the screen as a whole. Xlib buffers requests, so the methods that send something without
 * waiting for a reply end with XFlush; otherwise the action could be delayed until a later call.
 * Whoever sees a window close has to call Forget, or a new window with the same id would not be
 * found.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Starveil.Play;

/// <summary>An X11 screen as a person uses it: finds a window, moves and presses the mouse, looks, and closes the window.</summary>
internal sealed unsafe partial class Desktop : IDisposable
{
    /// <summary>The name of a key, for <see cref="Strike"/>.</summary>
    public const int F1 = 0xFFBE;

    private const int ClientMessage = 33, ZPixmap = 2, ShiftKey = 0xFFE1, Minimised = 3;
    private readonly nint m_Display;
    private readonly nint m_Root;
    /// <summary>
    /// Ids of the windows that FindNew has returned and that have not been forgotten since.
    /// </summary>
    private readonly HashSet<nint> m_Known = [];

    public Desktop()
    {
        // Null lets Xlib take the screen from the DISPLAY variable.
        m_Display = XOpenDisplay(null);
        if (m_Display == 0) throw new InvalidOperationException("There is no X11 screen to play on: start this under xvfb-run.");
        m_Root = XDefaultRootWindow(m_Display);
    }

    /// <summary>A window whose title begins with a text, and which was not found before; null while there is none.</summary>
    public Window? FindNew(string title)
    {
        // Looks at the direct children of the root, which is where program windows stand when no
        // window manager wraps them in frames.
        if (XQueryTree(m_Display, m_Root, out _, out _, out var children, out var count) == 0) return null;
        try
        {
            for (var i = 0; i < count; i++)
            {
                // Zero means that the window has no name, and then there is nothing to free.
                if (XFetchName(m_Display, children[i], out var name) == 0) continue;
                var text = Marshal.PtrToStringUTF8(name) ?? "";
                XFree(name);
                // The title is tested first, so a window with another title isn't remembered and
                // can still be found once its title has changed. Add returns false for a window
                // that was handed out before.
                if (text.StartsWith(title, StringComparison.Ordinal) && m_Known.Add(children[i])) return new Window(m_Display, children[i]);
            }
            return null;
        }
        finally
        {
            // Xlib allocated the list, and this frees it on each way out of the loop.
            XFree((nint)children);
        }
    }

    /// <summary>Call this when a window has closed, because its id can be reused.</summary>
    public void Forget(Window window) => m_Known.Remove(window.Id);

    public void Move(int x, int y)
    {
        // The coordinates are those of the screen, not of a window; -1 stands for the screen that
        // the pointer is on.
        XTestFakeMotionEvent(m_Display, -1, x, y, 0);
        XFlush(m_Display);
    }

    public void Press(bool down)
    {
        // Button 1 is the left one. Down and up are separate calls, so a caller can move the
        // pointer in between and drag.
        XTestFakeButtonEvent(m_Display, 1, down ? 1 : 0, 0);
        XFlush(m_Display);
    }

    /// <summary>Puts a window to where there is room for it.</summary>
    public void Put(Window window, int x, int y)
    {
        XMoveWindow(m_Display, window.Id, x, y);
        XFlush(m_Display);
    }

    /// <summary>Types on the keyboard, which belongs to this window from now on.</summary>
    public void Type(Window window, string text)
    {
        // Simulated keys go to whichever window has the focus, and without a window manager nobody
        // else assigns it.
        XSetInputFocus(m_Display, window.Id, revertTo: 1, time: 0);
        foreach (var letter in text)
        {
            // Letters, digits and most signs are their own names.
            var (key, isLarge) = (XKeysymToKeycode(m_Display, char.ToLowerInvariant(letter)), char.IsUpper(letter) || letter == '@');
            // A key code means a key and not a character, so A is typed as the key of a with Shift
            // held around it. The at sign is treated the same way, which fits a keyboard that has
            // it on a shifted key, such as the US layout.
            if (isLarge) Strike(XKeysymToKeycode(m_Display, ShiftKey), true);
            Strike(key, true);
            Strike(key, false);
            if (isLarge) Strike(XKeysymToKeycode(m_Display, ShiftKey), false);
        }

        void Strike(byte key, bool down)
        {
            XTestFakeKeyEvent(m_Display, key, down ? 1 : 0, 0);
            XFlush(m_Display);
            // A short pause after each change, so that the strokes don't arrive all at once.
            Thread.Sleep(5);
        }
    }

    /// <summary>Strikes a key that writes nothing, as long as a finger does.</summary>
    public void Strike(Window window, int key)
    {
        XSetInputFocus(m_Display, window.Id, revertTo: 1, time: 0);
        // Down, then up, with 200 milliseconds after both, so a program that checks keys once a
        // frame has time to notice.
        foreach (var down in new[] { 1, 0 })
        {
            XTestFakeKeyEvent(m_Display, XKeysymToKeycode(m_Display, (nuint)key), down, 0);
            XFlush(m_Display);
            Thread.Sleep(200);
        }
    }

    /// <summary>What stands in the window now.</summary>
    public SKBitmap Look(Window window)
    {
        var (x, y, width, height) = window.Place;
        // Reads the root window at the place of the window, so the picture shows what is visible
        // on the screen, including anything that lies on top.
        var image = XGetImage(m_Display, m_Root, x, y, (uint)width, (uint)height, nuint.MaxValue, ZPixmap);
        if (image == null) throw new InvalidOperationException("The window lies outside the screen and cannot be read.");
        // Takes the screen's pixels as four bytes in the order blue, green, red and one unused,
        // which is why the picture is declared opaque.
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        for (var row = 0; row < height; row++)
        {
            // Copies row by row because the two images may pad their rows differently. At a width
            // of 1080, a row has 4320 bytes of pixels, whatever BytesPerLine says.
            Buffer.MemoryCopy((byte*)image->Data + row * image->BytesPerLine, (byte*)picture.GetPixels() + row * picture.RowBytes,
                picture.RowBytes, width * 4);
        }
        // The pixels are a separate allocation whose address stands in the header, so they have to
        // be freed before it.
        XFree(image->Data);
        XFree((nint)image);
        return picture;
    }

    /// <summary>Tells a window that it is minimised, as window managers do. The virtual screen has none.</summary>
    public void Minimise(Window window)
    {
        var state = XInternAtom(m_Display, "WM_STATE", 0);
        // The property holds the state and an icon window, here none. Xlib expects data of format
        // 32 as C longs, which are 64 bits wide on 64-bit Linux, hence nint and not int.
        var value = stackalloc nint[] { Minimised, 0 };
        XChangeProperty(m_Display, window.Id, state, state, format: 32, mode: 0, value, count: 2);
        XFlush(m_Display);
    }

    /// <summary>Asks the window to close, as its close button does.</summary>
    public void Close(Window window)
    {
        // This is a request that the program handles itself, so it can still save or ask; the
        // window may remain for a while after the call.
        var message = new ClientMessageEvent
        {
            Type = ClientMessage,
            Window = window.Id,
            MessageType = XInternAtom(m_Display, "WM_PROTOCOLS", 0),
            Format = 32,
            Data0 = XInternAtom(m_Display, "WM_DELETE_WINDOW", 0),
        };
        // With an empty event mask, X delivers the message to the client that created the window.
        XSendEvent(m_Display, window.Id, 0, 0, &message);
        XFlush(m_Display);
    }

    public void Dispose() => XCloseDisplay(m_Display);

    internal sealed class Window(nint display, nint id)
    {
        public nint Id => id;

        /// <summary>Where it stands on the screen now; programs move their windows while they start.</summary>
        public (int X, int Y, int Width, int Height) Place
        {
            get
            {
                // X gives the position relative to the parent. FindNew takes its windows from the
                // children of the root, so this is the position on the screen.
                XGetGeometry(display, id, out _, out var x, out var y, out var width, out var height, out _, out _);
                return (x, y, (int)width, (int)height);
            }
        }
    }

    /// <summary>
    /// Mirrors the beginning of Xlib's XImage up to the row length. The order and the types of the
    /// fields must stay as they are, because the struct is read through a pointer to Xlib's own
    /// memory, which goes on after the last field here.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct ImageHeader
    {
        public int Width, Height, Offset, Format;
        public nint Data;
        public int ByteOrder, BitmapUnit, BitmapBitOrder, BitmapPad, Depth, BytesPerLine;
    }

    // An X event is a union of 24 machine words.
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct ClientMessageEvent
    {
        /// <summary>
        /// Sequential layout pads after the int fields as C does on a 64-bit system, which puts the
        /// rest where Xlib expects it.
        /// </summary>
        public int Type;
        public nuint Serial;
        public int SendEvent;
        public nint Display, Window, MessageType;
        public int Format;
        /// <summary>
        /// The first of the message's data words. The others lie within the declared size and are
        /// zero, because the initialiser in Close clears the struct.
        /// </summary>
        public nint Data0;
    }

    /// <summary>
    /// Only functions that take text need the UTF-8 marshalling. Window ids and atoms are C longs
    /// in Xlib and are passed as nint.
    /// </summary>
    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);
    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);
    [LibraryImport("libX11.so.6")]
    private static partial int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* children, out uint count);
    /// <summary>
    /// The name comes back as a raw pointer, not as a string, because the caller has to free it
    /// with XFree.
    /// </summary>
    [LibraryImport("libX11.so.6")]
    private static partial int XFetchName(nint display, nint window, out nint name);
    [LibraryImport("libX11.so.6")]
    private static partial int XGetGeometry(nint display, nint window, out nint root, out int x, out int y, out uint width, out uint height,
        out uint border, out uint depth);
    [LibraryImport("libX11.so.6")]
    private static partial ImageHeader* XGetImage(nint display, nint window, int x, int y, uint width, uint height, nuint planes, int format);
    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);
    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, ClientMessageEvent* message);
    [LibraryImport("libX11.so.6")]
    private static partial int XChangeProperty(nint display, nint window, nint property, nint type, int format, int mode, nint* value, int count);
    [LibraryImport("libX11.so.6")]
    private static partial int XMoveWindow(nint display, nint window, int x, int y);
    [LibraryImport("libX11.so.6")]
    private static partial int XSetInputFocus(nint display, nint window, int revertTo, nuint time);
    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nuint keysym);
    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);
    [LibraryImport("libX11.so.6")]
    private static partial int XFree(nint data);
    /// <summary>
    /// The simulated input comes from a library of its own, so libXtst has to be installed besides
    /// libX11.
    /// </summary>
    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeMotionEvent(nint display, int screen, int x, int y, nuint delay);
    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeKeyEvent(nint display, uint key, int down, nuint delay);
    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeButtonEvent(nint display, uint button, int down, nuint delay);
}
