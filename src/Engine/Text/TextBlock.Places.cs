using SkiaSharp;

namespace Starveil.Engine;

public partial class TextBlock
{
    /// <summary>The left edge of every glyph, from the left edge of the block.</summary>
    private float[] Places => field ??= FindPlaces();

    private bool IsRightToLeft => m_Text.IsMixed && m_Text.Runs[0].Level == 1;

    /// <summary>The id of the link at a point of the block.</summary>
    public string? LinkAt(Vector2 point)
    {
        point /= m_Shrink;
        foreach (var line in m_Lines)
        {
            if (Math.Abs(point.Y - line.Middle) > line.Size * m_Flow.LineHeight / 2) continue;
            for (var i = line.First; i < line.End; i++)
                if (point.X >= Places[i] && point.X < Places[i] + m_Text.Glyphs[i].Advance) return m_Text.Runs[m_Text.Glyphs[i].Run].Mark.Link;
        }
        return null;
    }

    private float[] FindPlaces()
    {
        var places = new float[m_Text.Glyphs.Count];
        foreach (var line in m_Lines)
        {
            var x = LeftOf(line);
            if (line.IsShortened && IsRightToLeft) x += Dots.Size.X;
            foreach (var i in VisualOrder(line))
            {
                places[i] = x;
                x += m_Text.Glyphs[i].Advance;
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

    /// <summary>The glyphs of a line from left to right: each stretch of a higher level is turned around within the lower ones.</summary>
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
