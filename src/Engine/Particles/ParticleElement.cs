using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Particles on the canvas, around the middle of the element.</summary>
public class ParticleElement(ParticleStyle style) : Element
{
    public Particles Particles { get; } = new(style);

    /// <summary>The transformation to the canvas from the coordinates of the particles: origin in the middle, y up.</summary>
    private Matrix3x2 SpaceOnCanvas
    {
        get
        {
            var middle = Size / 2;
            var origin = ToCanvas(middle);
            var (x, y) = (ToCanvas(middle + Vector2.UnitX) - origin, ToCanvas(middle - Vector2.UnitY) - origin);
            return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
        }
    }

    protected override void OnEnabled() => Particles.Appear(SpaceOnCanvas);

    protected override void OnLateUpdate() => Particles.Update(World!.Clock.DeltaTime, World.Random, SpaceOnCanvas);

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        Particles.Paint(canvas, 1);
        canvas.Restore();
    }
}
