using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Where a jewel is looked at from. Reach is the half height of what is visible at the target.</summary>
public readonly record struct Viewpoint(Vector3 Eye, Vector3 Target, float Reach)
{
    /// <summary>The same view from under a polished floor; its picture, upside down, is the reflection.</summary>
    public Viewpoint Mirrored(float floor) => new(Eye with { Y = 2 * floor - Eye.Y }, Target with { Y = 2 * floor - Target.Y }, Reach);

    /// <summary>Where a point of the scene lies in a square picture: 0 to 1 from the left and from the top.</summary>
    public Vector2 Project(Vector3 point)
    {
        var forward = Vector3.Normalize(Target - Eye);
        var right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        var up = Vector3.Cross(right, forward);
        var scale = Vector3.Distance(Eye, Target) / Reach / Vector3.Dot(point - Eye, forward) / 2;
        return new(0.5f + Vector3.Dot(point - Eye, right) * scale, 0.5f - Vector3.Dot(point - Eye, up) * scale);
    }
}
