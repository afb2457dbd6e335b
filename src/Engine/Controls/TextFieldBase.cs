using System.Text;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What a field is for. It decides which characters get in, before the field's own filter.</summary>
public enum TextKind
{
    TEXT,
    EMAIL,

    /// <summary>A whole number.</summary>
    NUMBER,

    /// <summary>Digits that nobody else should read.</summary>
    PIN,
}

/// <summary>
/// A field to write in, on one line or several. The theme derives from it, paints its ground and calls <see cref="PaintText"/> for what is
/// written; the padding keeps that off the edges.
/// </summary>
public abstract partial class TextFieldBase : Element
{
    private int m_Caret;
    private int m_SelectionStart;

    /// <summary>Setting it asks neither filter nor limit, and is no change by the player.</summary>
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

    /// <summary>The most characters that the player may write.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>Takes the text, the place and the character that is about to get in; returns what gets in, or null for nothing.</summary>
    public Func<string, int, Rune, Rune?>? Filter { get; set; }

    /// <summary>Enter begins a new line instead of ending the writing.</summary>
    public bool IsMultiline { get; set => Reshape(ref field, value); }

    /// <summary>The player has changed the text.</summary>
    public Action<string>? OnChange { get; set; }

    /// <summary>The player has finished with Enter.</summary>
    public Action<string>? OnSubmit { get; set; }

    public TextStyle Style { get; set => Reshape(ref field, value); } = new(36, FontWeight.SEMI_BOLD);

    public override string? ShownText => Text.Length > 0 ? Text : Placeholder;

    public bool HasFocus => World?.Input.Focus == this;

    /// <summary>Opens the field for writing, as a press on it does.</summary>
    public void TakeFocus() => World!.Input.Focus = this;

    private void Reshape<T>(ref T field, T value)
    {
        m_Block = null;
        Change(ref field, value);
    }
}
