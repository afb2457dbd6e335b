using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A round sign on the corner of an element that can be touched itself.</summary>
public sealed class Sign : Element
{
    private readonly SKPath m_Glyph;
    private readonly Tone m_Tone;

    public Sign(SKPath glyph, Tone tone, float diameter = 60)
    {
        (m_Glyph, m_Tone) = (glyph, tone);
        Width = Height = diameter;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.RoundButton(area.MidX, area.MidY, area.Width, m_Glyph, m_Tone);
}
