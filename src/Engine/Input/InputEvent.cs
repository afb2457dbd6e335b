using System.Text;

namespace Starveil.Engine;

public enum InputKind { POINTER_DOWN, POINTER_MOVE, POINTER_UP, SCROLL, KEY_DOWN, KEY_UP, TEXT }

/// <summary>Keys with a function. The characters that the player types come as <see cref="InputKind.TEXT"/>.</summary>
public enum Key
{
    NONE, ESCAPE, ENTER, TAB, BACKSPACE, DELETE, LEFT, RIGHT, UP, DOWN, HOME, END, PAGE_UP, PAGE_DOWN, SHIFT, CONTROL,
    A, C, V, X, Y, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>A single input of the player, as reported by the device.</summary>
/// <param name="Pointer">0 for the mouse or the first finger.</param>
/// <param name="Position">The position of the pointer on the logical screen.</param>
/// <param name="Scroll">Notches of the wheel to the right and down.</param>
public readonly record struct InputEvent(
    InputKind Kind, int Pointer = 0, Vector2 Position = default, Vector2 Scroll = default, Key Key = Key.NONE, Rune Text = default);
