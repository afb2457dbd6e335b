using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A text in its lines, ready to be measured, drawn and asked what lies where. It does not change; <see cref="Within"/> breaks the same text
/// anew for another room without shaping it again.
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
        if (!fits && flow.Overflow == TextOverflow.SHRINK) m_Shrink = Shrink(room);
        // What has too many lines at the smallest size, too, shows that there is more.
        if (!fits && (flow.Overflow == TextOverflow.ELLIPSIS || m_Shrink < 1 && m_Lines.Count > flow.MaxLines)) Shorten(room / m_Shrink);
        else if (m_Lines.Count > flow.MaxLines) m_Lines.RemoveRange(flow.MaxLines, m_Lines.Count - flow.MaxLines);
        else if (flow.Wraps && flow.IsEven) Even(room.X / m_Shrink);
        Size = Measure() * m_Shrink;
    }

    /// <summary>The room that it was broken for.</summary>
    public Vector2 Room { get; }

    /// <summary>What it takes of that room.</summary>
    public Vector2 Size { get; }

    public int LineCount => m_Lines.Count;

    /// <summary>The text without its tags.</summary>
    public string Text => m_Text.Text;

    /// <summary>This text laid out in another room.</summary>
    public TextBlock Within(Vector2 room)
    {
        if (m_Flow.Overflow is TextOverflow.VISIBLE or TextOverflow.CLIP)
            room = new Vector2(m_Flow.Wraps ? room.X : float.PositiveInfinity, float.PositiveInfinity);
        return room == Room ? this : new TextBlock(m_Text, m_Flow, room);
    }
}
