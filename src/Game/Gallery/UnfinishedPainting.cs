using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>A canvas that is being painted: one broad stroke after another, from the sky down to the ground, and then over it again.</summary>
internal sealed class UnfinishedPainting : Element
{
    private const float SecondsOfStroke = 1, Slope = 70;
    private const int Rows = 9, Bristles = 22;

    // An evening sky above lit windows, as the first layer of many a picture.
    private static readonly SKColor[] Underpainting =
    [
        Palette.Calm.Deep, Palette.Calm.Base, Palette.Calm.Light, Palette.Rose, Palette.Candle,
        Palette.Gold, Palette.Mauve, Palette.Velvet, Palette.Plum,
    ];

    private readonly PaintBrush m_Brush = new();
    private readonly SKPaint m_Bristle = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
    private double m_Since;
    private int m_Finished;

    public UnfinishedPainting() => Children = [m_Brush];

    private float Way => (float)Math.Clamp((World!.Clock.RealTime - m_Since) / SecondsOfStroke - m_Finished, 0, 1);

    protected override void OnEnabled() => (m_Since, m_Finished) = (World!.Clock.RealTime, 0);

    protected override void OnUpdate()
    {
        var finished = (int)((World!.Clock.RealTime - m_Since) / SecondsOfStroke);
        if (finished != m_Finished) Repaint();
        m_Finished = finished;
        var tip = PlaceOf(Area, m_Finished, Way);
        m_Brush.Position = new(tip.X, tip.Y);
    }

    protected override void OnDestroyed() => m_Bristle.Dispose();

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, 0, Palette.Ivory, Palette.Cream, Palette.Sand);
        canvas.Save();
        canvas.ClipRect(area);
        for (var i = Math.Max(0, m_Finished - 2 * Rows); i < m_Finished; i++) Stroke(canvas, area, i, 1);
        canvas.Restore();
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.ClipRect(area);
        Stroke(canvas, area, m_Finished, Way);
        canvas.Restore();
    }

    /// <summary>One pull of the brush across the canvas. Every bristle leaves a line of its own shade.</summary>
    private void Stroke(SKCanvas canvas, SKRect area, int number, float way)
    {
        var (from, to, height) = (PlaceOf(area, number, 0), PlaceOf(area, number, way), area.Height / Rows);
        var color = Underpainting[number % Rows];
        m_Bristle.StrokeWidth = height * 2.3f / Bristles;
        for (var i = 0; i < Bristles; i++)
        {
            // Numbers that look random, but stay the same from frame to frame.
            var (across, chance) = ((i + 0.5f) / Bristles - 0.5f, (number * 31 + i * 17) % 23 / 23f);
            m_Bristle.Color = color.Blend(i % 3 == 0 ? Palette.GoldLight : Palette.Plum, 0.26f * chance).Fade(0.9);
            var y = across * height * 1.5f;
            canvas.DrawLine(from.X, from.Y + y, from.X + (to.X - from.X) * (0.9f + 0.1f * chance), to.Y + y, m_Bristle);
        }
    }

    /// <summary>The position of the brush on a stroke. Strokes alternate between right and left.</summary>
    private static SKPoint PlaceOf(SKRect area, int number, float way)
    {
        var isBack = number % 2 == 1;
        var across = isBack ? 1 - way : way;
        return new(area.Left + area.Width * (1.16f * across - 0.08f),
            area.Top + area.Height * (number % Rows + 0.5f) / Rows + Slope * (0.5f - across));
    }

    /// <summary>The brush, whose tip is in the middle of the element.</summary>
    private sealed class PaintBrush : Element
    {
        public PaintBrush() => (Width, Height, Anchors, Rotation, BlocksTouches) = (0, 0, Anchors.TopLeft, 38, false);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            using SKPath handle = Shapes.Svg("M-15-150C-24-260-14-380-5-470Q0-486 5-470C14-380 24-260 15-150Z"),
                ring = Shapes.Svg("M-20-168H20L24-86H-24Z"),
                hair = Shapes.Svg("M-24-88H24C30-50 20-24 0 0C-20-24-30-50-24-88Z");
            canvas.Form(handle, Palette.Craft, 9);
            canvas.Form(hair, Palette.Calm, 9);
            canvas.Form(ring, Palette.Prize, 8);
        }
    }
}
