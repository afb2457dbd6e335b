using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Text on a canvas, with the tags of <see cref="Markup"/>. Its lines are aligned like the label itself: with <see cref="Align.START"/>, the
/// label is only as wide as its text, and the lines begin at the left.
/// </summary>
public class Label : Element
{
    private TextBlock? m_Block;
    private Align m_Align;
    private Dictionary<int, SKColor>? m_CharacterColors;

    public string Text { get; set => Reshape(ref field, value); } = "";

    /// <summary>Whether tags are shown as they are instead of being applied. For text that players have written.</summary>
    public bool IsLiteral { get; set => Reshape(ref field, value); }

    public TextStyle Style { get; set => Reshape(ref field, value); } = new(36, FontWeight.SEMI_BOLD);

    public SKColor Color { get; set => Repaint(ref field, value); } = SKColors.Black;

    public TextFinish? Finish { get; set => Repaint(ref field, value); }

    /// <summary>How the text fills its lines. The alignment in it is ignored in favour of the label's own.</summary>
    public TextFlow Flow { get; set => Reshape(ref field, value); } = TextFlow.Default;

    public TextOverflow Overflow
    {
        get => Flow.Overflow;
        set => Flow = Flow with { Overflow = value };
    }

    public int MaxLines
    {
        get => Flow.MaxLines;
        set => Flow = Flow with { MaxLines = value };
    }

    /// <summary>The text without its tags, in which a sprite counts as one character. Indices of characters refer to this text.</summary>
    public string PlainText => Block.Text;

    public override string? ShownText => PlainText;

    /// <summary>The text, broken into lines for the space that was asked for last.</summary>
    private TextBlock Block
    {
        get
        {
            if (m_Block == null || m_Align != AlignX) m_Block = new TextBlock(Text, Style, Flow with { Align = m_Align = AlignX }, IsLiteral);
            return m_Block;
        }
    }

    /// <summary>Returns the id of the link at a point of the canvas; null if there is none.</summary>
    public string? LinkAt(Vector2 canvasPosition)
    {
        var block = Within(Size - Padding.Sum);
        return block.LinkAt(FromCanvas(canvasPosition) - CornerOf(block, Area));
    }

    /// <summary>Gives one character its own colour, until <see cref="ResetCharacterColors"/> is called or the text changes.</summary>
    public void SetCharacterColor(int index, SKColor color)
    {
        (m_CharacterColors ??= [])[index] = color;
        Repaint();
    }

    public void ResetCharacterColors()
    {
        m_CharacterColors = null;
        Repaint();
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var size = Within(available).Size;
        return Overflow == TextOverflow.VISIBLE ? size : Vector2.Min(size, available);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var block = Within(new Vector2(area.Width, area.Height) - Padding.Sum);
        var corner = CornerOf(block, area);
        if (Overflow == TextOverflow.CLIP) canvas.ClipRect(area);
        if (m_CharacterColors == null) block.Draw(canvas, corner.X, corner.Y, Color, Finish);
        else block.Draw(canvas, corner.X, corner.Y, Color, Finish, m_CharacterColors);
    }

    private TextBlock Within(Vector2 room) => m_Block = Block.Within(room);

    private Vector2 CornerOf(TextBlock block, SKRect area)
    {
        var spare = new Vector2(area.Width, area.Height) - Padding.Sum - block.Size;
        var share = AlignX switch { Align.START => 0, Align.END => 1, _ => 0.5f };
        return new Vector2(Padding.Left + spare.X * share, Padding.Top + spare.Y / 2);
    }

    private void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        m_Block = null;
        m_CharacterColors = null;
        Relayout();
        Repaint();
    }
}
