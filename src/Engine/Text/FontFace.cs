using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A typeface, with everything to shape and draw text in it.</summary>
internal sealed class FontFace
{
    private readonly SKTypeface m_Typeface;
    private readonly SKFont m_Probe;
    private readonly ConcurrentDictionary<float, SKFont> m_Fonts = new();
    private readonly Font m_Shaper;
    private readonly float m_UnitsPerEm;

    public FontFace(SKTypeface typeface)
    {
        m_Typeface = typeface;
        m_Probe = At(1);
        m_UnitsPerEm = typeface.UnitsPerEm;
        m_Shaper = new Font(new Face((_, tag) => ReadTable(tag)));
        m_Shaper.SetFunctionsOpenType();
    }

    public bool Has(int codePoint) => m_Probe.ContainsGlyph(codePoint);

    public SKFont At(float size) => m_Fonts.GetOrAdd(size, static (size, typeface) =>
        new SKFont(typeface, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None }, m_Typeface);

    /// <summary>
    /// Returns a table of the font to the shaper. It asks only for the tables that it needs, a small part of the many megabytes of a Chinese
    /// font. It gets a copy, because a blob made from a stream would point to memory that the garbage collector moves and frees.
    /// </summary>
    private unsafe Blob ReadTable(uint tag)
    {
        if (!m_Typeface.TryGetTableData(tag, out var table)) return Blob.Empty;
        fixed (byte* data = table) return new Blob((nint)data, table.Length, MemoryMode.Duplicate);
    }

    /// <summary>Turns characters into glyphs from left to right, measured in em.</summary>
    public ShapedGlyph[] Shape(string text, int start, int length, bool isRightToLeft)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = isRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        m_Shaper.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var glyphs = new ShapedGlyph[infos.Length];
        for (var i = 0; i < glyphs.Length; i++)
        {
            glyphs[i] = new ShapedGlyph((ushort)infos[i].Codepoint, (int)infos[i].Cluster, places[i].XAdvance / m_UnitsPerEm,
                new Vector2(places[i].XOffset, -places[i].YOffset) / m_UnitsPerEm);
        }
        return glyphs;
    }
}

/// <summary>A glyph, the index of its first character, and its measures in em.</summary>
internal readonly record struct ShapedGlyph(ushort Id, int Character, float Advance, Vector2 Offset);
