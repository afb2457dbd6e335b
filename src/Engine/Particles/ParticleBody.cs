using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Particles in the 3D world, in the plane of the body.</summary>
public class ParticleBody(ParticleStyle style) : Body, IParticleSource
{
    private Matrix3x2 m_Place;

    public Particles Particles { get; } = new(style);

    internal override bool IsFlat => Particles.Count > 0;

    internal override void PaintFlat(SKCanvas canvas, float alpha) => Particles.Paint(canvas, alpha);

    protected override void OnEnabled() => m_Place = PlaceInWorld.InPlane();

    protected override void OnLateUpdate()
    {
        var place = PlaceInWorld.InPlane();
        if (!style.Carried && place != m_Place && Matrix3x2.Invert(place, out var toOwn)) Particles.Rebase(m_Place * toOwn);
        m_Place = place;
        Particles.Update(World!.Clock.DeltaTime, World.Random);
    }
}
