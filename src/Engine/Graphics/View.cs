namespace Starveil.Engine;

/// <summary>
/// Where the 3D world is looked at from. The target lies in the middle of the picture, and size is half the height of what is visible
/// there. A field of view in degrees gives perspective; 0 is the orthographic view, which shows everything at the same size.
/// </summary>
public readonly record struct View(Vector3 Target, Quaternion Rotation, float Size, float FieldOfView = 0)
{
    /// <summary>How far before and behind the target things are drawn.</summary>
    private const float Depth = 30;

    /// <summary>What looks like no perspective at all.</summary>
    private const float SmallestField = 0.5f;

    /// <summary>The matrices of .NET count depth from 0 to 1, the graphics card wants -1 to 1.</summary>
    private static readonly Matrix4x4 CardDepth = Matrix4x4.CreateScale(1, 1, 2)
        * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -1, 1);

    private float Distance => FieldOfView > SmallestField ? Size / MathF.Tan(FieldOfView * MathF.PI / 360) : Depth;

    public Vector3 Eye => Target + Vector3.Transform(Vector3.UnitZ, Rotation) * Distance;

    /// <summary>The view from a place, upright.</summary>
    public static View From(Vector3 eye, Vector3 target, float size)
    {
        var back = Vector3.Normalize(eye - target);
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, back));
        var up = Vector3.Cross(back, right);
        var axes = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, back.X, back.Y, back.Z, 0, 0, 0, 0, 1);
        return new(target, Quaternion.CreateFromRotationMatrix(axes), size,
            2 * MathF.Atan(size / Vector3.Distance(eye, target)) * 180 / MathF.PI);
    }

    /// <summary>A view on the way from one to another.</summary>
    public static View Blend(View from, View to, float progress) => new(
        Vector3.Lerp(from.Target, to.Target, progress), Quaternion.Slerp(from.Rotation, to.Rotation, progress),
        float.Lerp(from.Size, to.Size, progress), float.Lerp(from.FieldOfView, to.FieldOfView, progress));

    /// <summary>The view from under a polished floor; its picture, upside down, is the reflection.</summary>
    public View Mirrored(float floor)
    {
        var eye = Eye;
        return From(eye with { Y = 2 * floor - eye.Y }, Target with { Y = 2 * floor - Target.Y }, Size);
    }

    /// <summary>From the world to the eye, which looks along -z.</summary>
    public Matrix4x4 ToEye => Matrix4x4.CreateTranslation(-Eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Rotation));

    /// <summary>From the eye to the picture, -1 to 1 in both directions.</summary>
    public Matrix4x4 Lens(float aspect)
    {
        if (FieldOfView <= SmallestField) return Matrix4x4.CreateOrthographic(2 * Size * aspect, 2 * Size, 0, 2 * Depth) * CardDepth;
        var near = MathF.Max(Distance * 0.1f, Distance - Depth);
        return Matrix4x4.CreatePerspectiveFieldOfView(FieldOfView * MathF.PI / 180, aspect, near, Distance + Depth) * CardDepth;
    }

    /// <summary>Where a point lies in a picture of that shape: 0 to 1 from the left and from the top.</summary>
    public Vector2 Project(Vector3 point, float aspect = 1)
    {
        var at = Vector4.Transform(new Vector4(point, 1), ToEye * Lens(aspect));
        return new(0.5f + at.X / at.W / 2, 0.5f - at.Y / at.W / 2);
    }
}
