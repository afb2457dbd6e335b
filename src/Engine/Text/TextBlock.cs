using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A text in lines, which can be measured, drawn and asked what is at a point. It never changes: <see cref="Within"/> returns a new block with
/// the same text for another space, without shaping it again.
/// </summary>
public sealed partial class TextBlock
{
    private readonly ShapedText m_Text;
    private readonly TextFlow m_Flow;
    private readonly List<TextLine> m_Lines = [];
    private readonly float m_Shrink = 1;

    public TextBlock(string text, TextStyle style, TextFlow? flow = null, bool isLiteral = false)
        : this(new ShapedText(text, style, isLiteral), flow ?? TextFlow.Default, new Vector2(float.PositiveInfinity))
    {
    }

    private TextBlock(ShapedText text, TextFlow flow, Vector2 room)
    {
        (m_Text, m_Flow, Room) = (text, flow, room);
        Break(room.X);
        var fits = Fits(room);
        if (flow.Overflow == TextOverflow.SHRINK && (!fits || m_TornPhrases > 0)) m_Shrink = Shrink(room);
        // If there are too many lines even at the smallest size, the text ends with three dots.
        if (!fits && (flow.Overflow == TextOverflow.ELLIPSIS || flow.Overflow == TextOverflow.SHRINK && m_Lines.Count > flow.MaxLines))
            Shorten(room / m_Shrink);
        else if (m_Lines.Count > flow.MaxLines) m_Lines.RemoveRange(flow.MaxLines, m_Lines.Count - flow.MaxLines);
        else if (flow.Wraps && flow.IsEven) Even(room.X / m_Shrink);
        Size = Measure() * m_Shrink;
    }

    /// <summary>The space that the text was broken for.</summary>
    public Vector2 Room { get; }

    /// <summary>The size of the text within that space.</summary>
    public Vector2 Size { get; }

    public int LineCount => m_Lines.Count;

    /// <summary>The text without its tags.</summary>
    public string Text => m_Text.Text;

    /// <summary>Returns the same text, laid out for another space.</summary>
    public TextBlock Within(Vector2 room)
    {
        if (m_Flow.Overflow is TextOverflow.VISIBLE or TextOverflow.CLIP)
            room = new Vector2(m_Flow.Wraps ? room.X : float.PositiveInfinity, float.PositiveInfinity);
        return room == Room ? this : new TextBlock(m_Text, m_Flow, room);
    }
}
