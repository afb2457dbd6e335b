using System.Text;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What a text field is for. This determines which characters are accepted, before the field's own filter.</summary>
public enum TextKind
{
    TEXT,
    EMAIL,

    /// <summary>A whole number.</summary>
    NUMBER,

    /// <summary>Digits that are shown as dots.</summary>
    PIN,
}

/// <summary>
/// A text field with one or several lines. The theme's class paints the background and calls <see cref="PaintText"/> for the text, which the
/// padding keeps away from the edges.
/// </summary>
public abstract partial class TextFieldBase : Element
{
    private int m_Caret;
    private int m_SelectionStart;

    /// <summary>The text in the field. Setting it ignores filter and limit, and does not call <see cref="OnChange"/>.</summary>
    public string Text
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            m_Caret = m_SelectionStart = value.Length;
            TextChanged();
        }
    } = "";

    public string Placeholder { get; set => Repaint(ref field, value); } = "";

    public TextKind Kind { get; set => Reshape(ref field, value); }

    /// <summary>The maximum length of the text that the player can type.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>Gets the text, the index and the character to insert. Returns the character to insert instead, or null for none.</summary>
    public Func<string, int, Rune, Rune?>? Filter { get; set; }

    /// <summary>Whether Enter begins a new line instead of submitting the text.</summary>
    public bool IsMultiline { get; set => Reshape(ref field, value); }

    /// <summary>Called when the player has changed the text.</summary>
    public Action<string>? OnChange { get; set; }

    /// <summary>Called when the player has submitted the text with Enter.</summary>
    public Action<string>? OnSubmit { get; set; }

    public TextStyle Style { get; set => Reshape(ref field, value); } = new(36, FontWeight.SEMI_BOLD);

    public override string? ShownText => Text.Length > 0 ? Text : Placeholder;

    public bool HasFocus => World?.Input.Focus == this;

    /// <summary>Gives the field the focus, as a press on it does.</summary>
    public void TakeFocus() => World!.Input.Focus = this;

    private void Reshape<T>(ref T field, T value)
    {
        m_Block = null;
        Change(ref field, value);
    }
}
