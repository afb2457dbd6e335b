using System.Globalization;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A part of a text with one style, drawn in one font. Odd levels are read from right to left.</summary>
internal sealed record TextRun(SKFont Font, float Size, TextMark Mark, byte Level);

/// <summary>A glyph with the index of its first character, measured in units of the logical screen.</summary>
internal readonly record struct TextGlyph(ushort Id, int Character, int Run, float Advance, Vector2 Offset, GlyphRole Role = GlyphRole.PLAIN);

internal enum GlyphRole : byte
{
    PLAIN,
    MAY_BEGIN_LINE,

    /// <summary>May begin a line, too, but only if there is no better place for a break.</summary>
    MAY_BEGIN_LINE_AT_NEED,

    SPACE,
    ENDS_PARAGRAPH,
}

/// <summary>
/// A text as glyphs. It is shaped once and can then be broken into lines of any width. The glyphs are in reading order, even where a
/// script runs from right to left.
/// </summary>
internal sealed class ShapedText
{
    /// <summary>The size of a sprite in em: a little higher than the letters around it.</summary>
    public const float SPRITE_SIZE = 1.34f;

    private readonly List<TextRun> m_Runs = [];
    private readonly List<TextGlyph> m_Glyphs = [];
    private readonly bool m_IsJapanese, m_IsLiteral;

    public ShapedText(string source, TextStyle style, bool isLiteral)
    {
        (Style, m_IsLiteral) = (style, isLiteral);
        (Text, var marks) = isLiteral ? (source, [(0, new TextMark())]) : Markup.Read(source);
        m_IsJapanese = LineBreaks.IsJapanese(Text);
        var mark = 0;
        for (var start = 0; start <= Text.Length; start++)
        {
            var end = Text.IndexOf('\n', start);
            if (end < 0) end = Text.Length;
            AddParagraph(start, end, marks, ref mark);
            if (end < Text.Length) m_Glyphs.Add(new TextGlyph(0, end, Math.Max(0, m_Runs.Count - 1), 0, default, GlyphRole.ENDS_PARAGRAPH));
            start = end;
        }
        // Empty lines need a run for their height.
        if (m_Runs.Count == 0) m_Runs.Add(new TextRun(Fonts.Face(style.Weight).At(style.Size), style.Size, marks[^1].Mark, 0));
    }

    /// <summary>The text without its tags.</summary>
    public string Text { get; }

    public TextStyle Style { get; }
    public bool IsMixed { get; private set; }

    /// <summary>Whether lines begin at the right. The first paragraph decides this for the whole text.</summary>
    public bool IsRightToLeft { get; private set; }

    public IReadOnlyList<TextRun> Runs => m_Runs;
    public IReadOnlyList<TextGlyph> Glyphs => m_Glyphs;

    private void AddParagraph(int start, int end, List<(int Start, TextMark Mark)> marks, ref int mark)
    {
        var levels = ReadingOrder.Levels(Text.AsSpan(start, end - start), isOwnText: !m_IsLiteral);
        IsMixed |= levels != null;
        if (start == 0) IsRightToLeft = levels?.Contains((byte)0) == false;
        while (start < end)
        {
            while (mark + 1 < marks.Count && marks[mark + 1].Start <= start) mark++;
            var stop = mark + 1 < marks.Count ? Math.Min(end, marks[mark + 1].Start) : end;
            start = AddRun(start, stop, marks[mark].Mark, levels == null ? [] : levels.AsSpan(levels.Length - (end - start)));
        }
    }

    /// <summary>Adds as much as one font can draw in one direction, and returns the index where the rest begins.</summary>
    private int AddRun(int start, int end, TextMark mark, ReadOnlySpan<byte> levels)
    {
        var size = Style.Size * mark.Size;
        var weight = mark.Bold ? FontWeight.BOLD : Style.Weight;
        var level = levels.IsEmpty ? (byte)0 : levels[0];
        if (mark.Sprite != null)
        {
            m_Runs.Add(new TextRun(Fonts.Face(weight).At(size), size, mark, level));
            Add(new ShapedGlyph(0, start, SPRITE_SIZE, default), size);
            return start + 1;
        }

        var face = Fonts.Face(weight, CodePointAt(start));
        var stop = start + 1;
        while (stop < end && (levels.IsEmpty || levels[stop - start] == level) && Continues(face, weight, stop)) stop++;

        m_Runs.Add(new TextRun(face.At(size), size, mark, level));
        var shaped = face.Shape(Text, start, stop - start, isRightToLeft: level % 2 == 1);
        if (level % 2 == 1) Array.Reverse(shaped);
        foreach (var glyph in shaped) Add(glyph, size);
        return stop;
    }

    private bool Continues(FontFace face, FontWeight weight, int index)
    {
        // Marks and joiners belong to the character before them, spaces go with any font.
        if (char.IsLowSurrogate(Text[index]) || LineBreaks.IsSpace(Text[index])) return true;
        var category = char.GetUnicodeCategory(Text[index]);
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format) return true;
        return Fonts.Face(weight, CodePointAt(index)) == face;
    }

    private int CodePointAt(int index) => char.IsSurrogatePair(Text, index) ? char.ConvertToUtf32(Text, index) : Text[index];

    private void Add(ShapedGlyph glyph, float size)
    {
        var run = m_Runs.Count - 1;
        var advance = glyph.Advance * size + (glyph.Advance > 0 ? Style.Tracking * size : 0);
        var isTied = m_Runs[run].Mark.NoBreak && m_Glyphs.Count > 0 && m_Runs[m_Glyphs[^1].Run].Mark.NoBreak;
        var role = LineBreaks.IsSpace(Text[glyph.Character]) ? GlyphRole.SPACE
            : isTied || !LineBreaks.IsAllowedBefore(Text, glyph.Character) ? GlyphRole.PLAIN
            : LineBreaks.IsInsidePhrase(Text, glyph.Character, m_IsJapanese) ? GlyphRole.MAY_BEGIN_LINE_AT_NEED
            : GlyphRole.MAY_BEGIN_LINE;
        m_Glyphs.Add(new TextGlyph(glyph.Id, glyph.Character, run, advance, glyph.Offset * size, role));
    }
}
