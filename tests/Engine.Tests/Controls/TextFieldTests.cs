/*
 * Checks what a text field accepts, how keys edit it and when writing ends. Each test opens the
 * field with a tap or TakeFocus and then types through the headless host, since text that arrives
 * without focus is ignored. The constructor records changes in m_Told, and one test adds submitted
 * texts to the same list to see their order.
 */
using System.Text;

namespace Starveil.Engine.Tests;

public sealed class TextFieldTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Field m_Field = new() { Name = "field", Width = 400, Height = 80, Padding = 10 };
    private readonly List<string> m_Told = [];

    public TextFieldTests()
    {
        // The button stands at the top so that it doesn't cover the field, and it gives a test
        // something else to press.
        var button = new Element { Name = "send", Solid = true, Width = 50, Height = 50, AlignY = Align.START };
        m_Host.Root.Add(new Canvas { Children = [m_Field, button] });
        m_Field.OnChange = text => m_Told.Add(text);
        m_Host.RunFrames();
    }

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// A single line drops the line break but keeps a joined emoji whole. An email drops the space
    /// and the second @, a number keeps a minus only at its start, and a PIN keeps just digits.
    /// </summary>
    [Theory]
    [InlineData(TextKind.TEXT, "Zoë 👩‍🎨\n!", "Zoë 👩‍🎨!")]
    [InlineData(TextKind.EMAIL, "me @münchen@x.org", "me@münchenx.org")]
    [InlineData(TextKind.NUMBER, "-1a2-3", "-123")]
    [InlineData(TextKind.PIN, "12 a34", "1234")]
    public void AFieldAcceptsOnlyTheCharactersOfItsKind(TextKind kind, string typed, string taken)
    {
        m_Field.Kind = kind;
        m_Host.Type("before the field is open");
        m_Host.Tap("field");
        m_Host.Type(typed);

        Assert.Equal(taken, m_Field.Text);
    }

    [Fact]
    public void LimitAndFilterApplyToEveryCharacter()
    {
        m_Field.Limit = 3;
        // Null refuses a character, and a refused one does not count towards the limit: "x" is
        // dropped, "b" and "c" still fit, and "d" is the fourth. OnChange runs once per accepted
        // character.
        m_Field.Filter = (_, _, letter) => letter == new Rune('x') ? null : Rune.ToUpperInvariant(letter);

        m_Host.Tap("field");
        m_Host.Type("axbcd");

        Assert.Equal("ABC", m_Field.Text);
        Assert.Equal(["A", "AB", "ABC"], m_Told);
    }

    [Fact]
    public void EditingKeysWorkAtTheCaretAndOnTheSelection()
    {
        m_Host.Tap("field");
        m_Host.Type("one 👩‍🎨");
        // One backspace removes the whole emoji, though it consists of several code points, and
        // the next removes the space. From "one", DELETE at the start leaves "ne", and "i" goes in
        // after the "n".
        foreach (var key in (Key[])[Key.BACKSPACE, Key.BACKSPACE, Key.HOME, Key.DELETE, Key.RIGHT]) m_Host.Press(key);
        m_Host.Type("i");
        Assert.Equal("nie", m_Field.Text);

        Hold(Key.CONTROL, Key.A, Key.X);
        Assert.Equal(("", "nie"), (m_Field.Text, m_Host.World.Device.Clipboard));

        // Pasting twice gives "nienie"; the two steps left select the last "ie", which the typed
        // "!" replaces.
        Hold(Key.CONTROL, Key.V, Key.V);
        Hold(Key.SHIFT, Key.LEFT, Key.LEFT);
        m_Host.Type("!");
        Assert.Equal("nien!", m_Field.Text);
    }

    [Fact]
    public void WritingEndsWithEnterOrAPressElsewhere()
    {
        m_Field.OnSubmit = text => m_Told.Add($"sent {text}");
        m_Host.Tap("field");
        m_Host.Type("a");
        m_Host.Press(Key.ENTER);
        // ENTER has ended the writing, so this letter must not reach the field.
        m_Host.Type("b");
        Assert.Equal(["a", "sent a"], m_Told);

        m_Host.Tap("field");
        m_Host.Tap("send");
        Assert.False(m_Field.HasFocus);

        m_Field.IsMultiline = true;
        m_Field.TakeFocus();
        m_Host.Press(Key.ENTER);
        m_Host.Type("b");
        // The text is "a" and "b" on two lines with the caret after "b". UP keeps the column, so
        // "c" lands after "a".
        m_Host.Press(Key.UP);
        m_Host.Type("c");
        Assert.Equal("ac\nb", m_Field.Text);
    }

    [Fact]
    public void APressMovesTheCaretToThePointer()
    {
        m_Field.Text = "one two";
        // The edge between "one " and "two": the field's left side, its padding of 10 and the
        // measured width of the text before it.
        var start = m_Field.CanvasArea.Left + 10 + m_Field.Style.Measure("one ");

        m_Host.Tap(new Vector2(start, m_Field.CanvasArea.MidY));
        m_Host.Type("and ");

        Assert.Equal("one and two", m_Field.Text);
    }

    /// <summary>
    /// Sends the held key's down event first and its up event last, so that the other keys arrive
    /// as a combination and later typing is not affected by it.
    /// </summary>
    private void Hold(Key held, params Key[] keys)
    {
        m_Host.World.Input.Send(new InputEvent(InputKind.KEY_DOWN, Key: held));
        foreach (var key in keys) m_Host.Press(key);
        m_Host.World.Input.Send(new InputEvent(InputKind.KEY_UP, Key: held));
        m_Host.RunFrames();
    }

    private sealed class Field : TextFieldBase;
}
