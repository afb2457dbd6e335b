/*
 * Turns typed characters and keys into edits of a field's text, caret and selection. Insertions go
 * through Write, which first erases the selection and then passes the characters one by one to
 * Insert; deletions go through Erase. The selection lies between m_SelectionStart, which stays put
 * while it grows, and m_Caret, and is empty when they are equal. Finish ends an edit: it brings
 * the caret into sight and reports the text if it differs from before.
 */
using System.Globalization;
using System.Text;

namespace Starveil.Engine;

public partial class TextFieldBase
{
    /// <summary>
    /// Puts the ends in order, since selecting backwards leaves the caret before m_SelectionStart.
    /// </summary>
    private (int Start, int End) Selection => m_Caret < m_SelectionStart ? (m_Caret, m_SelectionStart) : (m_SelectionStart, m_Caret);

    /// <summary>Inserts text at the caret, as far as kind, filter and limit allow.</summary>
    public void Write(string text)
    {
        var before = Text;
        Erase();
        foreach (var letter in text.EnumerateRunes()) Insert(letter);
        Finish(before);
    }

    /// <summary>Selects the whole text, so that the player's next input replaces it.</summary>
    public void SelectAll()
    {
        (m_SelectionStart, m_Caret) = (0, Text.Length);
        Repaint();
    }

    internal void TakeText(Rune letter) => Write(letter.ToString());

    internal void TakeKey(Key key)
    {
        var before = Text;
        var isWithControl = World!.Input.IsHeld(Key.CONTROL);
        switch (key)
        {
            case Key.LEFT: MoveTo(Previous(m_Caret)); break;
            case Key.RIGHT: MoveTo(Next(m_Caret)); break;
            case Key.UP: MoveTo(IndexBeside(-1)); break;
            case Key.DOWN: MoveTo(IndexBeside(1)); break;
            case Key.HOME: MoveTo(0); break;
            case Key.END: MoveTo(Text.Length); break;
            case Key.BACKSPACE: Erase(Previous(m_Caret)); break;
            case Key.DELETE: Erase(Next(m_Caret)); break;
            // Write calls Finish itself; a second call below would report the same change twice.
            case Key.ENTER when IsMultiline: Write("\n"); return;
            case Key.ENTER: Submit(); return;
            case Key.ESCAPE: World.Input.Focus = null; return;
            case Key.A when isWithControl: SelectAll(); break;
            case Key.C when isWithControl: Copy(); break;
            case Key.X when isWithControl: Copy(); Erase(); break;
            // A one-line field gets spaces because IsAllowed would drop the line breaks and join
            // the words.
            case Key.V when isWithControl: Write(World.Device.Clipboard.ReplaceLineEndings(IsMultiline ? "\n" : " ")); return;
        }
        Finish(before);
    }

    private void Copy()
    {
        var (start, end) = Selection;
        if (start < end && Kind != TextKind.PIN) World!.Device.Clipboard = Text[start..end];
    }

    private void Submit()
    {
        // Gives up the focus first, so that OnSubmit can hand it to another field.
        World!.Input.Focus = null;
        OnSubmit?.Invoke(Text);
    }

    private void Insert(Rune letter)
    {
        if (!IsAllowed(letter)) return;
        if (Filter != null)
        {
            if (Filter(Text, m_Caret, letter) is not { } filtered) return;
            letter = filtered;
        }
        // Counts UTF-16 units: at 4 of 5, an emoji of two units is refused, but a simple letter
        // after it still fits.
        if (Text.Length + letter.Utf16SequenceLength > Limit) return;
        // Setting Text moves the caret to the end, so its index is computed before and assigned
        // after: an x inserted at 1 in "abc" leaves it at 2, not 4.
        var caret = m_Caret + letter.Utf16SequenceLength;
        Text = Text.Insert(m_Caret, letter.ToString());
        m_Caret = m_SelectionStart = caret;
    }

    private bool IsAllowed(Rune letter) => Kind switch
    {
        TextKind.EMAIL => !Rune.IsControl(letter) && !Rune.IsWhiteSpace(letter) && !(letter.Value == '@' && Text.Contains('@')),
        TextKind.NUMBER => letter.Value is >= '0' and <= '9' || letter.Value == '-' && m_Caret == 0 && !Text.StartsWith('-'),
        TextKind.PIN => letter.Value is >= '0' and <= '9',
        _ => !Rune.IsControl(letter) || letter.Value == '\n' && IsMultiline,
    };

    /// <summary>Deletes the selection or, if there is none, everything between the caret and another index.</summary>
    private void Erase(int to = -1)
    {
        var (start, end) = Selection;
        // The selection takes precedence over the index. Backspace at 0 deletes nothing, as
        // Previous(0) is 0.
        if (start == end && to >= 0) (start, end) = (Math.Min(to, m_Caret), Math.Max(to, m_Caret));
        if (start == end) return;
        Text = Text.Remove(start, end - start);
        m_Caret = m_SelectionStart = start;
    }

    private void MoveTo(int index)
    {
        m_Caret = index;
        if (!World!.Input.IsHeld(Key.SHIFT)) m_SelectionStart = index;
    }

    // What looks like one character may consist of several.
    private int Next(int index) => index >= Text.Length ? index : index + StringInfo.GetNextTextElementLength(Text, index);

    private int Previous(int index)
    {
        // Text elements are measured forwards only, so this walks from the start to the last one
        // that begins before the index.
        var at = 0;
        while (Next(at) < index) at = Next(at);
        return at;
    }

    private void Finish(string before)
    {
        CaretMoved();
        if (Text != before) OnChange?.Invoke(Text);
    }
}
