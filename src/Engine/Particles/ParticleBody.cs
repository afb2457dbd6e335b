using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Particles in the 3D world, in the plane of the body.</summary>
public class ParticleBody(ParticleStyle style) : Body
{
    public Particles Particles { get; } = new(style);

    internal override bool IsVisible => Particles.Count > 0;

    internal override void Paint(SKCanvas canvas, float alpha) => Particles.Paint(canvas, alpha);

    protected override void OnEnabled() => Particles.Appear(PlaceInWorld.InPlane());

    protected override void OnLateUpdate() => Particles.Update(World!.Clock.DeltaTime, World.Random, PlaceInWorld.InPlane());
}
