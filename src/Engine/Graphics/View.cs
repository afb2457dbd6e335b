namespace Starveil.Engine;

/// <summary>
/// A view of the 3D world. The target is in the middle of the picture, and the size is half the height of what is visible there. The field of
/// view is in degrees; 0 is an orthographic view, without perspective.
/// </summary>
public readonly record struct View(Vector3 Target, Quaternion Rotation, float Size, float FieldOfView = 0)
{
    /// <summary>How far in front of and behind the target things are drawn.</summary>
    private const float Depth = 30;

    /// <summary>Fields of view up to this, in degrees, are drawn without perspective.</summary>
    private const float SmallestField = 0.5f;

    /// <summary>The matrices of .NET count depth from 0 to 1, the graphics card wants -1 to 1.</summary>
    private static readonly Matrix4x4 CardDepth = Matrix4x4.CreateScale(1, 1, 2)
        * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -1, 1);

    private float Distance => FieldOfView > SmallestField ? Size / MathF.Tan(FieldOfView * MathF.PI / 360) : Depth;

    public Vector3 Eye => Target + Vector3.Transform(Vector3.UnitZ, Rotation) * Distance;

    /// <summary>Returns the upright view from a position to a target.</summary>
    public static View From(Vector3 eye, Vector3 target, float size)
    {
        var back = Vector3.Normalize(eye - target);
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, back));
        var up = Vector3.Cross(back, right);
        var axes = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, back.X, back.Y, back.Z, 0, 0, 0, 0, 1);
        return new(target, Quaternion.CreateFromRotationMatrix(axes), size,
            2 * MathF.Atan(size / Vector3.Distance(eye, target)) * 180 / MathF.PI);
    }

    /// <summary>Returns a view between two others.</summary>
    public static View Blend(View from, View to, float progress) => new(
        Vector3.Lerp(from.Target, to.Target, progress), Quaternion.Slerp(from.Rotation, to.Rotation, progress),
        float.Lerp(from.Size, to.Size, progress), float.Lerp(from.FieldOfView, to.FieldOfView, progress));

    /// <summary>Returns the view mirrored in a polished floor. Its picture, turned upside down, is the reflection.</summary>
    public View Mirrored(float floor)
    {
        var eye = Eye;
        return From(eye with { Y = 2 * floor - eye.Y }, Target with { Y = 2 * floor - Target.Y }, Size);
    }

    /// <summary>The transformation from the world to the eye, which looks along -z.</summary>
    public Matrix4x4 ToEye => Matrix4x4.CreateTranslation(-Eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Rotation));

    /// <summary>Returns the projection from the eye to the picture, which reaches from -1 to 1 on both axes.</summary>
    public Matrix4x4 Lens(float aspect)
    {
        if (FieldOfView <= SmallestField) return Matrix4x4.CreateOrthographic(2 * Size * aspect, 2 * Size, 0, 2 * Depth) * CardDepth;
        var near = MathF.Max(Distance * 0.1f, Distance - Depth);
        return Matrix4x4.CreatePerspectiveFieldOfView(FieldOfView * MathF.PI / 180, aspect, near, Distance + Depth) * CardDepth;
    }

    /// <summary>Returns where a point is in a picture with this aspect ratio: from 0 to 1, from the left and from the top.</summary>
    public Vector2 Project(Vector3 point, float aspect = 1)
    {
        var at = Vector4.Transform(new Vector4(point, 1), ToEye * Lens(aspect));
        return new(0.5f + at.X / at.W / 2, 0.5f - at.Y / at.W / 2);
    }
}
