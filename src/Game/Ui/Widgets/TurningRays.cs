/*
 * Draws beams around the centre and turns the element with an endless tween, which is played on
 * enabling and paused on disabling.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Beams of light that turn slowly behind something precious.</summary>
public sealed class TurningRays : Element
{
    private const float SecondsOfTurn = 60;
    private const int Beams = 14;

    private readonly float m_Radius;
    private readonly SKColor m_Color;
    private readonly ValueTween m_Turn;

    public TurningRays(float radius, SKColor color)
    {
        (m_Radius, m_Color, Width, Height) = (radius, color, 2 * radius, 2 * radius);
        // A turn ends at 360 degrees, which looks like 0, and the linear ease holds 6 degrees a
        // second, so the loop shows no seam.
        m_Turn = this.TurnTo(360, SecondsOfTurn).From(0f).With(Ease.LINEAR).Loop(-1);
    }

    protected override void OnEnabled() => m_Turn.Play();

    protected override void OnDisabled() => m_Turn.Pause();

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Rays(area.MidX, area.MidY, m_Radius, m_Color, Beams);
}
