/*
 * Draws a place as a medal or a number, depending on the position that Setup stores. Repaint takes
 * the new value by reference, and Paint reads it back through ShownText, so the drawn text and the
 * reported text agree.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A place in a ranking: a medal on ribbons for the first three, a plain number after that.</summary>
public sealed class RankingPositionHandler : Element
{
    private const float MedalSize = 68;

    /// <summary>
    /// Ordered by place, and its length also decides how many places get a medal.
    /// </summary>
    private static readonly Tone[] m_ColorTop3 = [Palette.Prize, Palette.Silver, Palette.Copper];

    private int m_Position;

    public RankingPositionHandler() => Width = 92;

    public override string? ShownText => TextFormatter.FormatNumber(m_Position);

    /// <param name="position">Counted from 1.</param>
    public void Setup(int position) => Repaint(ref m_Position, position);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var text = ShownText!;
        if (m_Position > m_ColorTop3.Length)
        {
            var style = TypeScale.Number;
            // Long numbers shrink to the width and short ones keep their size: a text measuring
            // 115 in an area of 92 is drawn at 0.8 of the size.
            canvas.Text(text, area.MidX, area.MidY, style with { Size = style.Size * MathF.Min(1, area.Width / style.Measure(text)) }, Palette.Ink);
            return;
        }
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        foreach (var side in new[] { -1, 1 })
        {
            // The side, -1 or 1, flips each x coordinate, so one path gives two mirrored ribbons.
            using var ribbon = SKPath.ParseSvgPathData($"M{side * 4} 16L{side * 30} 10L{side * 36} 50L{side * 24} 42L{side * 16} 54Z");
            using var cloth = Surfaces.Vertical(new SKRect(0, 10, 0, 54), Palette.Craft.Base, Palette.Craft.Deep);
            canvas.DrawPath(ribbon, cloth);
        }
        var tone = m_ColorTop3[Math.Clamp(m_Position - 1, 0, m_ColorTop3.Length - 1)];
        // Reaches from -38 to 30, so its centre is at -4, where the text is drawn too.
        var disc = SKRect.Create(-MedalSize / 2, -38, MedalSize, MedalSize);
        canvas.Shadow(disc, MedalSize / 2, 4, 4);
        canvas.Round(disc, MedalSize / 2, tone.Light, tone.Base, tone.Deep);
        // Takes 6 off each side, leaving 56 of 68; a corner of 28 therefore still makes a circle.
        disc.Inflate(-6, -6);
        canvas.Round(disc, 28, tone.Deep, tone.Base);
        canvas.Outline(disc, 28, 3, tone.Deep, tone.Light);
        canvas.Text(text, 0, -4, TypeScale.Number, SKColors.White, finish: TextFinish.Edge(tone.Deep));
        canvas.Restore();
    }
}
