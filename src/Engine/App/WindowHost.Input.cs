/*
 * Turns the state of the touch screen, mouse and keyboard into input events for the world, once
 * per frame before the world's own frame runs. The device state was polled at the end of the
 * previous frame. Pointers are reported by comparing this frame's positions with the remembered
 * ones, keys and characters by asking the window library what changed.
 */
using System.Text;
using Raylib_cs;

namespace Starveil.Engine;

public sealed partial class WindowHost
{
    private const int Fingers = 10;

    /// <summary>
    /// Several physical keys may map to one logical key. The last entry pairs F1 to F12 by offset,
    /// so both enums must keep these twelve consecutive.
    /// </summary>
    private static readonly (KeyboardKey Code, Key Key)[] Keys =
    [
        (KeyboardKey.Escape, Key.ESCAPE), (KeyboardKey.Back, Key.ESCAPE), (KeyboardKey.Enter, Key.ENTER), (KeyboardKey.KpEnter, Key.ENTER),
        (KeyboardKey.Tab, Key.TAB), (KeyboardKey.Backspace, Key.BACKSPACE), (KeyboardKey.Delete, Key.DELETE),
        (KeyboardKey.Left, Key.LEFT), (KeyboardKey.Right, Key.RIGHT), (KeyboardKey.Up, Key.UP), (KeyboardKey.Down, Key.DOWN),
        (KeyboardKey.Home, Key.HOME), (KeyboardKey.End, Key.END), (KeyboardKey.PageUp, Key.PAGE_UP), (KeyboardKey.PageDown, Key.PAGE_DOWN),
        (KeyboardKey.LeftShift, Key.SHIFT), (KeyboardKey.RightShift, Key.SHIFT),
        (KeyboardKey.LeftControl, Key.CONTROL), (KeyboardKey.RightControl, Key.CONTROL), (KeyboardKey.LeftSuper, Key.CONTROL),
        (KeyboardKey.A, Key.A), (KeyboardKey.C, Key.C), (KeyboardKey.V, Key.V),
        (KeyboardKey.X, Key.X), (KeyboardKey.Y, Key.Y), (KeyboardKey.Z, Key.Z),
        .. Enumerable.Range(0, 12).Select(i => (KeyboardKey.F1 + i, Key.F1 + i)),
    ];

    /// <summary>
    /// Where each finger was in the previous frame; null means that it was up.
    /// </summary>
    private readonly Vector2?[] m_Fingers = new Vector2?[Fingers];
    private Vector2 m_Mouse;

    private void ReadInput()
    {
        ReadPointers();
        ReadKeys();
    }

    /// <summary>Reads the fingers on a touch screen, or else the mouse, which counts as finger 0.</summary>
    private void ReadPointers()
    {
        var touches = Raylib.GetTouchPointCount();
        Span<Vector2?> now = stackalloc Vector2?[Fingers];
        for (var i = 0; i < touches; i++)
            if (Raylib.GetTouchPointId(i) is >= 0 and < Fingers and var finger) now[finger] = ToScreen(Raylib.GetTouchPosition(i));

        var mouse = ToScreen(Raylib.GetMousePosition());
        var wasTapped = OperatingSystem.IsWindows() && WindowsTaps.TakePress();
        // A press taken from the tap watcher counts as down for this frame even if the button is
        // already up, so its release follows in a later frame.
        if (touches == 0 && (wasTapped || Raylib.IsMouseButtonDown(MouseButton.Left))) now[0] = mouse;

        for (var finger = 0; finger < Fingers; finger++)
        {
            var before = m_Fingers[finger];
            if (now[finger] is { } position)
            {
                if (before == null) Send(InputKind.POINTER_DOWN, finger, position);
                else if (before != position) Send(InputKind.POINTER_MOVE, finger, position);
            }
            else if (before is { } last)
            {
                // A lifted finger no longer has a position, so its last one is used; the mouse
                // still has one.
                Send(InputKind.POINTER_UP, finger, touches == 0 && finger == 0 ? mouse : last);
            }
            m_Fingers[finger] = now[finger];
        }

        // Movement without a pressed button is reported too, but only when the position changed.
        if (touches == 0 && now[0] == null && m_Mouse != mouse) Send(InputKind.POINTER_MOVE, 0, mouse);
        m_Mouse = mouse;
        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero) World.Input.Send(new InputEvent(InputKind.SCROLL, Position: mouse, Scroll: -wheel));
    }

    private void ReadKeys()
    {
        foreach (var (code, key) in Keys)
        {
            if (Raylib.IsKeyPressed(code) || Raylib.IsKeyPressedRepeat(code)) World.Input.Send(new InputEvent(InputKind.KEY_DOWN, Key: key));
            if (Raylib.IsKeyReleased(code)) World.Input.Send(new InputEvent(InputKind.KEY_UP, Key: key));
        }
        // Empties the queue, which returns 0 at its end, so several characters typed within one
        // frame arrive in order. The Rune constructor would throw on an invalid code.
        while (Raylib.GetCharPressed() is > 0 and var code)
            if (Rune.IsValid(code)) World.Input.Send(new InputEvent(InputKind.TEXT, Text: new Rune(code)));
    }

    private void Send(InputKind kind, int finger, Vector2 position) => World.Input.Send(new InputEvent(kind, finger, position));

    /// <summary>Converts a position in the window to one on the logical screen.</summary>
    private Vector2 ToScreen(Vector2 window)
    {
        // Window units can be larger than pixels. With a render width of 1080 and a screen width
        // of 540, x = 100 becomes pixel 200; a corner at 20 and 2 pixels per unit then give 90.
        var pixels = window * Raylib.GetRenderWidth() / Math.Max(Raylib.GetScreenWidth(), 1);
        return (pixels - Corner) / m_Stage.PixelsPerUnit;
    }
}
