using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A trail behind a body in the 3D world. Add it below the body that moves.</summary>
public class TrailBody : Body
{
    public Trail Trail { get; init; } = new();

    internal override bool IsVisible => !Trail.IsOver;

    internal override void Paint(SKCanvas canvas, float alpha) => Trail.Paint(canvas, alpha);

    protected override void OnEnabled() => Trail.Appear(PlaceInWorld.InPlane());

    protected override void OnLateUpdate() => Trail.Update(World!.Clock.DeltaTime, PlaceInWorld.InPlane());
}
