using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Particles on the canvas, around the middle of the element.</summary>
public class ParticleElement(ParticleStyle style) : Element
{
    public Particles Particles { get; } = new(style);

    protected override void OnEnabled() => Particles.Appear(this.SpaceOnCanvas());

    protected override void OnLateUpdate() => Particles.Update(World!.Clock.DeltaTime, World.Random, this.SpaceOnCanvas());

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        Particles.Paint(canvas, 1);
        canvas.Restore();
    }
}
