using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A trail behind a body in the 3D world. Put it below what moves.</summary>
public class TrailBody : Body
{
    private Matrix3x2 m_Place;

    public Trail Trail { get; init; } = new();

    internal override bool IsFlat => !Trail.IsOver;

    internal override void PaintFlat(SKCanvas canvas, float alpha) => Trail.Paint(canvas, alpha);

    protected override void OnEnabled()
    {
        m_Place = PlaceInWorld.InPlane();
        Trail.Clear();
    }

    protected override void OnLateUpdate()
    {
        var place = PlaceInWorld.InPlane();
        if (!Matrix3x2.Invert(place, out var toOwn)) return;
        Trail.Update(World!.Clock.DeltaTime, m_Place * toOwn);
        m_Place = place;
    }
}
