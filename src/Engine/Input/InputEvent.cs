using System.Text;

namespace Starveil.Engine;

public enum InputKind { POINTER_DOWN, POINTER_MOVE, POINTER_UP, SCROLL, KEY_DOWN, KEY_UP, TEXT }

/// <summary>Keys with a meaning of their own. What they write comes as text.</summary>
public enum Key
{
    NONE, ESCAPE, ENTER, TAB, BACKSPACE, DELETE, LEFT, RIGHT, UP, DOWN, HOME, END, PAGE_UP, PAGE_DOWN, SHIFT, CONTROL,
    A, C, V, X, Y, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>One thing that the player did, as the device tells it.</summary>
/// <param name="Pointer">0 for the mouse or the first finger.</param>
/// <param name="Position">Of the pointer, on the logical screen.</param>
/// <param name="Scroll">Notches of the wheel to the right and down.</param>
public readonly record struct InputEvent(
    InputKind Kind, int Pointer = 0, Vector2 Position = default, Vector2 Scroll = default, Key Key = Key.NONE, Rune Text = default);
