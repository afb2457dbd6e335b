using SkiaSharp;

namespace Starveil.Engine;

public partial class TextBlock
{
    /// <summary>The left edge of every glyph, from the left edge of the block.</summary>
    private float[] Places => field ??= FindPlaces();

    private bool IsRightToLeft => m_Text.IsRightToLeft;

    /// <summary>The id of the link at a point of the block. Points above and below the text count for its outer lines.</summary>
    public string? LinkAt(Vector2 point)
    {
        point /= m_Shrink;
        point.Y = Math.Clamp(point.Y, m_Lines[0].Middle, m_Lines[^1].Middle);
        foreach (var line in m_Lines)
        {
            if (Math.Abs(point.Y - line.Middle) > line.Size * m_Flow.LineHeight / 2) continue;
            for (var i = line.First; i < line.End; i++)
                if (point.X >= Places[i] && point.X < Places[i] + m_Text.Glyphs[i].Advance) return m_Text.Runs[m_Text.Glyphs[i].Run].Mark.Link;
        }
        return null;
    }

    /// <summary>The upper end of the caret before a character, and its height.</summary>
    internal (Vector2 Top, float Height) CaretAt(int index)
    {
        var glyphs = m_Text.Glyphs;
        var row = m_Lines.Count - 1;
        while (row > 0 && (m_Lines[row].First == glyphs.Count ? m_Text.Text.Length : glyphs[m_Lines[row].First].Character) > index) row--;
        var line = m_Lines[row];
        var (at, end) = (line.First, EndOf(row));
        while (at < end && glyphs[at].Character < index) at++;
        var x = at < end ? EdgeOf(at, isEnd: false) : at > line.First ? EdgeOf(at - 1, isEnd: true) : LeftOf(line);
        return (new Vector2(x, line.Middle - line.Size * 0.6f) * m_Shrink, line.Size * 1.2f * m_Shrink);
    }

    /// <summary>Returns the index at which a press on a point puts the caret.</summary>
    internal int IndexAt(Vector2 point)
    {
        point /= m_Shrink;
        var row = 0;
        while (row + 1 < m_Lines.Count && point.Y > (m_Lines[row].Middle + m_Lines[row + 1].Middle) / 2) row++;
        var (index, nearest) = (row + 1 == m_Lines.Count ? m_Text.Text.Length : m_Text.Glyphs[EndOf(row) - 1].Character, float.PositiveInfinity);
        for (var i = m_Lines[row].First; i < EndOf(row); i++)
        {
            var distance = Math.Abs(point.X - EdgeOf(i, isEnd: false));
            if (distance < nearest) (index, nearest) = (m_Text.Glyphs[i].Character, distance);
        }
        var isBehind = row + 1 == m_Lines.Count && EndOf(row) > m_Lines[row].First
            && Math.Abs(point.X - EdgeOf(EndOf(row) - 1, isEnd: true)) < nearest;
        return isBehind ? m_Text.Text.Length : index;
    }

    /// <summary>Returns where the glyphs of a line end, including spaces beyond the edge and the line break.</summary>
    private int EndOf(int row) => row + 1 < m_Lines.Count ? m_Lines[row + 1].First : m_Text.Glyphs.Count;

    private float EdgeOf(int glyph, bool isEnd) => Places[glyph] + (isEnd == (LevelOf(glyph) % 2 == 0) ? m_Text.Glyphs[glyph].Advance : 0);

    private float[] FindPlaces()
    {
        var places = new float[m_Text.Glyphs.Count];
        for (var row = 0; row < m_Lines.Count; row++)
        {
            var line = m_Lines[row];
            var x = LeftOf(line);
            if (line.IsShortened && IsRightToLeft) x += Dots.Size.X;
            foreach (var i in VisualOrder(line))
            {
                places[i] = x;
                x += m_Text.Glyphs[i].Advance;
            }
            if (IsRightToLeft) x = LeftOf(line);
            for (var i = line.End; i < EndOf(row); i++)
            {
                places[i] = IsRightToLeft ? x -= m_Text.Glyphs[i].Advance : x;
                if (!IsRightToLeft) x += m_Text.Glyphs[i].Advance;
            }
        }
        return places;
    }

    private float LeftOf(TextLine line) => (Size.X / m_Shrink - line.Width) * m_Flow.Align switch
    {
        Align.START => IsRightToLeft ? 1 : 0,
        Align.END => IsRightToLeft ? 0 : 1,
        _ => 0.5f,
    };

    /// <summary>Returns the glyphs of a line from left to right: each part of a higher level is reversed within the lower levels.</summary>
    private int[] VisualOrder(TextLine line)
    {
        int[] order = [.. Enumerable.Range(line.First, line.End - line.First)];
        if (!m_Text.IsMixed) return order;
        for (var level = 2; level > 0; level--)
        {
            for (var i = 0; i < order.Length; i++)
            {
                var end = i;
                while (end < order.Length && LevelOf(order[end]) >= level) end++;
                Array.Reverse(order, i, end - i);
                i = end;
            }
        }
        return order;
    }

    private byte LevelOf(int glyph) => m_Text.Runs[m_Text.Glyphs[glyph].Run].Level;
}
