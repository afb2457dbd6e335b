using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Particles on the canvas, around the middle of the element.</summary>
public class ParticleElement(ParticleStyle style) : Element, IParticleSource
{
    private Matrix3x2 m_Place;

    public Particles Particles { get; } = new(style);

    protected override void OnEnabled() => m_Place = this.SpaceOnCanvas();

    protected override void OnLateUpdate()
    {
        var place = this.SpaceOnCanvas();
        if (!style.Carried && place != m_Place && Matrix3x2.Invert(place, out var toOwn)) Particles.Rebase(m_Place * toOwn);
        m_Place = place;
        Particles.Update(World!.Clock.DeltaTime, World.Random);
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        Particles.Paint(canvas, 1);
        canvas.Restore();
    }
}
