namespace Starveil.Engine;

public partial class TextBlock
{
    // Half the height of capitals in em. Lines are placed by the middle of their capitals, so that labels centre by eye.
    private const float HalfCapital = 0.364f;

    // Rounding must not break a line that was measured to fit.
    private const float Tolerance = 0.05f;

    // Text that shrinks does so down to this factor rather than end a line inside a phrase. Smaller letters would harm more than the break.
    private const float SmallestForPhrases = 0.6f;

    // The number of words that were cut because they are longer than a line.
    private int m_CutWords;

    // The number of lines that end inside a phrase.
    private int m_TornPhrases;

    /// <summary>A line with the glyphs from First up to End. Any spaces after End extend beyond the edge.</summary>
    private readonly record struct TextLine(int First, int End, float Width, float Size, float Middle = 0, bool IsShortened = false);

    private TextBlock Dots => field ??= new TextBlock("…", m_Text.Style, isLiteral: true);

    private bool Fits(Vector2 room) =>
        m_CutWords == 0 && m_Lines.Count <= m_Flow.MaxLines && Measure() is var size && size.X <= room.X + Tolerance && size.Y <= room.Y + Tolerance;

    private void Break(float width)
    {
        m_Lines.Clear();
        m_CutWords = m_TornPhrases = 0;
        var glyphs = m_Text.Glyphs;
        if (!m_Flow.Wraps) width = float.PositiveInfinity;
        for (var first = 0; first < glyphs.Count;)
        {
            var (end, next) = FindEnd(first, width);
            m_Lines.Add(Line(first, end));
            first = next;
        }
        if (glyphs.Count == 0 || glyphs[^1].Role == GlyphRole.ENDS_PARAGRAPH) m_Lines.Add(Line(glyphs.Count, glyphs.Count));
        SetMiddles();
    }

    /// <summary>Returns where a line ends and where the next one begins.</summary>
    private (int End, int Next) FindEnd(int first, float width)
    {
        var glyphs = m_Text.Glyphs;
        var (length, lastBreak, lastBreakAtNeed) = (0f, 0, 0);
        for (var i = first; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            if (glyph.Role == GlyphRole.ENDS_PARAGRAPH) return (i, i + 1);
            if (glyph.Role == GlyphRole.MAY_BEGIN_LINE && i > first) lastBreak = i;
            if (glyph.Role == GlyphRole.MAY_BEGIN_LINE_AT_NEED && i > first) lastBreakAtNeed = i;
            length += glyph.Advance;
            if (length <= width + Tolerance || i == first || glyph.Role == GlyphRole.SPACE) continue;
            if (lastBreak > 0) return (lastBreak, lastBreak);
            if (lastBreakAtNeed > 0)
            {
                m_TornPhrases++;
                return (lastBreakAtNeed, lastBreakAtNeed);
            }
            // A word that is longer than the line breaks anywhere, but not inside a character.
            m_CutWords++;
            while (i > first + 1 && glyphs[i].Character == glyphs[i - 1].Character) i--;
            return (i, i);
        }
        return (glyphs.Count, glyphs.Count);
    }

    private TextLine Line(int first, int end)
    {
        var glyphs = m_Text.Glyphs;
        // Spaces at the end of a line do not count, except without wrapping: such text may be one of several pieces in a row.
        while (m_Flow.Wraps && end > first && glyphs[end - 1].Role == GlyphRole.SPACE) end--;
        var (width, size) = (0f, 0f);
        for (var i = first; i < end; i++)
        {
            width += glyphs[i].Advance;
            if (m_Text.Runs[glyphs[i].Run] is { Mark.Sprite: null } run) size = Math.Max(size, run.Size);
        }
        if (size == 0) size = m_Text.Style.Size;
        return new TextLine(first, end, width, size);
    }

    private void SetMiddles()
    {
        var top = 0f;
        for (var i = 0; i < m_Lines.Count; i++)
        {
            var line = m_Lines[i] = m_Lines[i] with { Middle = top + m_Lines[i].Size * m_Flow.LineHeight / 2 };
            top += line.Size * m_Flow.LineHeight;
            if (i + 1 == m_Lines.Count || line.First == line.End) continue;
            // The line-height tag sets the distance between the baselines of the two lines.
            if (m_Text.Runs[m_Text.Glyphs[line.First].Run].Mark.LineHeight is not { } factor) continue;
            var next = m_Lines[i + 1].Size;
            var distance = factor * m_Text.Style.Size * m_Flow.LineHeight;
            top = line.Middle + line.Size * HalfCapital + distance - next * (HalfCapital + m_Flow.LineHeight / 2);
        }
    }

    private Vector2 Measure()
    {
        var size = Vector2.Zero;
        foreach (var line in m_Lines) size = Vector2.Max(size, new Vector2(line.Width, line.Middle + line.Size * m_Flow.LineHeight / 2));
        return size;
    }

    /// <summary>Makes the lines about equally long: as short as possible without needing another line.</summary>
    private void Even(float width)
    {
        var (count, cutWords, tornPhrases) = (m_Lines.Count, m_CutWords, m_TornPhrases);
        if (count < 2) return;
        var (tooNarrow, enough) = (width / 2, width);
        while (enough - tooNarrow > width / 100)
        {
            var middle = (tooNarrow + enough) / 2;
            Break(middle);
            if (m_Lines.Count > count || m_CutWords > cutWords || m_TornPhrases > tornPhrases || Measure().X > middle + Tolerance) tooNarrow = middle;
            else enough = middle;
        }
        Break(enough);
    }

    /// <summary>Returns the factor that makes the text fit, if possible without a line that ends inside a phrase.</summary>
    private float Shrink(Vector2 room)
    {
        var smallest = Math.Min(1, m_Flow.SmallestSize / m_Text.Style.Size);
        var factor = Shrink(room, Math.Max(smallest, SmallestForPhrases), mayTear: false);
        return m_TornPhrases == 0 && Fits(room / factor) ? factor : Shrink(room, smallest, mayTear: true);
    }

    /// <summary>Returns the largest factor that fits. Each size tried gets new line breaks, so wrapping comes before shrinking.</summary>
    private float Shrink(Vector2 room, float fits, bool mayTear)
    {
        var tooLarge = 1f;
        for (var factor = 1f; tooLarge - fits > 0.01f; factor = (fits + tooLarge) / 2)
        {
            Break(room.X / factor);
            if (!Fits(room / factor) || !mayTear && m_TornPhrases > 0) tooLarge = factor;
            else fits = factor;
        }
        Break(room.X / fits);
        return fits;
    }

    /// <summary>Removes the lines that do not fit. The last one that does is filled with as much text as fits before three dots.</summary>
    private void Shorten(Vector2 room)
    {
        var count = Math.Min(m_Lines.Count, m_Flow.MaxLines);
        while (count > 1 && m_Lines[count - 1].Middle + m_Lines[count - 1].Size * HalfCapital > room.Y) count--;
        var last = m_Lines[count - 1];
        if (count == m_Lines.Count && last.Width <= room.X + Tolerance) return;
        m_Lines.RemoveRange(count, m_Lines.Count - count);
        var (end, left, glyphs) = (last.First, room.X - Dots.Size.X, m_Text.Glyphs);
        while (end < glyphs.Count && glyphs[end].Role != GlyphRole.ENDS_PARAGRAPH && glyphs[end].Advance <= left) left -= glyphs[end++].Advance;
        var rest = Line(last.First, end);
        m_Lines[^1] = rest with { Width = rest.Width + Dots.Size.X, Middle = last.Middle, IsShortened = true };
    }
}
