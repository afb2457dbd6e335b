using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A spinner for waiting. It starts from the beginning each time that it is shown.</summary>
public sealed class RadialLoading : Element
{
    private double m_Since;

    public RadialLoading() => Width = Height = 96;

    public SKColor Color { get; set => Repaint(ref field, value); } = Palette.Calm.Base;

    protected override void OnEnabled() => m_Since = World!.Clock.Time;

    protected override void OnUpdate() => Repaint();

    protected override void Paint(SKCanvas canvas, SKRect area) =>
        canvas.Spinner(area.MidX, area.MidY, area.Height * 0.42f, (float)((World!.Clock.Time - m_Since) % 1), Color);
}
