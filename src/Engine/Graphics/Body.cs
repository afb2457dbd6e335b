using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A thing in the 3D world, shown by the <see cref="Camera"/> above it. Right is x, up is y, and z comes towards the player. By itself it is
/// an invisible joint that carries others; sprites, meshes, lines and particles derive from it.
/// </summary>
public class Body : SceneObject
{
    /// <summary>Where it is in its parent.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public Vector3 Scale { get; set; } = Vector3.One;

    /// <summary>Its turn in the plane of the picture, in degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => 2 * MathF.Atan2(Rotation.Z, Rotation.W) * 180 / MathF.PI;
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * MathF.PI / 180);
    }

    /// <summary>The rotation by degrees about a body's own axes, first z, then x, then y.</summary>
    public static Quaternion RotationBy(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>
    /// Flat things are drawn by this, on top of what their parent has; higher is nearer to the player. Of equal ones the nearer covers the
    /// farther, and those as near as each other keep the order of the tree.
    /// </summary>
    public int Order { get; set; }

    /// <summary>Opacity of flat things, which the bodies below share.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Width and height around its place, in its own units, within which it takes the pointer if it listens; nowhere by default.</summary>
    public Vector2 TouchSize { get; set; }

    public Matrix4x4 PlaceInParent =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);

    public Matrix4x4 PlaceInWorld => PlaceInParent * PlaceOfParent;

    public Vector3 WorldPosition
    {
        get => PlaceInWorld.Translation;
        set => Position = Matrix4x4.Invert(PlaceOfParent, out var fromWorld) ? Vector3.Transform(value, fromWorld) : value;
    }

    /// <summary>Its place as of the camera's last picture.</summary>
    internal Matrix4x4 Shown { get; set; }

    internal float ShownAlpha { get; set; }

    internal int ShownOrder { get; set; }

    private Matrix4x4 PlaceOfParent
    {
        get
        {
            var place = Matrix4x4.Identity;
            for (var at = Parent; at != null; at = at.Parent)
                if (at is Body body) place *= body.PlaceInParent;
            return place;
        }
    }

    /// <summary>Moves it below another parent without a visible change.</summary>
    public void SetParentInPlace(SceneObject parent, int index = -1)
    {
        var place = PlaceInWorld;
        SetParent(parent, index);
        if (!Matrix4x4.Invert(PlaceOfParent, out var fromWorld)) return;
        if (Matrix4x4.Decompose(place * fromWorld, out var scale, out var rotation, out var position))
            (Scale, Rotation, Position) = (scale, rotation, position);
    }

    /// <summary>Something to draw in the plane of the picture, with <see cref="PaintFlat"/>.</summary>
    internal virtual bool IsFlat => false;

    /// <summary>Draws it in its own units, with y down as on every canvas.</summary>
    internal virtual void PaintFlat(SKCanvas canvas, float alpha) { }

    /// <summary>Something to draw in depth, with <see cref="DrawSolid"/>.</summary>
    internal virtual bool IsSolid => false;

    internal virtual void DrawSolid() { }
}

internal static class Planes
{
    /// <summary>What a place does to things in the plane of the picture.</summary>
    public static Matrix3x2 InPlane(this Matrix4x4 place) => new(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42);
}
