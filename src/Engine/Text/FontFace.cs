using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A typeface with all that shapes and draws its letters.</summary>
internal sealed class FontFace
{
    private readonly SKTypeface m_Typeface;
    private readonly SKFont m_Probe;
    private readonly ConcurrentDictionary<float, SKFont> m_Fonts = new();
    private readonly Font m_Shaper;
    private readonly float m_UnitsPerEm;

    public unsafe FontFace(SKTypeface typeface)
    {
        m_Typeface = typeface;
        m_Probe = At(1);
        using var file = typeface.OpenStream(out var index);
        var bytes = new byte[file.Length];
        file.Read(bytes, bytes.Length);
        // The shaper needs a copy of its own: a blob made from a stream points to memory that the collector moves and frees.
        fixed (byte* data = bytes)
        {
            using var blob = new Blob((nint)data, bytes.Length, MemoryMode.Duplicate);
            using var face = new Face(blob, index);
            m_UnitsPerEm = face.UnitsPerEm;
            m_Shaper = new Font(face);
        }
        m_Shaper.SetFunctionsOpenType();
    }

    public bool Has(int codePoint) => m_Probe.ContainsGlyph(codePoint);

    public SKFont At(float size) => m_Fonts.GetOrAdd(size, static (size, typeface) =>
        new SKFont(typeface, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None }, m_Typeface);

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

/// <summary>A glyph, the character that it began with, and its measures in em.</summary>
internal readonly record struct ShapedGlyph(ushort Id, int Character, float Advance, Vector2 Offset);
