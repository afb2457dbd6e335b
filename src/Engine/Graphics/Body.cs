using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// An object in the 3D world, shown by the <see cref="Camera"/> above it in the tree. X points right, y up, and z towards the player. A plain
/// body is an invisible joint for the bodies below it; sprites, lines and particles derive from this class.
/// </summary>
public class Body : SceneObject
{
    /// <summary>The position relative to the parent.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public Vector3 Scale { get; set; } = Vector3.One;

    /// <summary>The rotation in the plane of the screen, in degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => 2 * MathF.Atan2(Rotation.Z, Rotation.W) * 180 / MathF.PI;
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * MathF.PI / 180);
    }

    /// <summary>Returns the rotation by degrees around the z axis, then the x axis, then the y axis.</summary>
    public static Quaternion RotationBy(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>
    /// The order in which bodies are drawn, added to that of the parent: higher ones are on top. Bodies with equal orders are drawn from
    /// far to near, and at equal distances in the order of the tree.
    /// </summary>
    public int Order { get; set; }

    /// <summary>The opacity of a body together with the bodies below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The size of the area that takes the pointer, in the body's own units and centred on its position. None by default.</summary>
    public Vector2 TouchSize { get; set; }

    public Matrix4x4 PlaceInParent =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);

    public Matrix4x4 PlaceInWorld => PlaceInParent * PlaceOfParent;

    public Vector3 WorldPosition
    {
        get => PlaceInWorld.Translation;
        set => Position = Matrix4x4.Invert(PlaceOfParent, out var fromWorld) ? Vector3.Transform(value, fromWorld) : value;
    }

    /// <summary>The place in the world as of the last layout.</summary>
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

    /// <summary>Moves the body to another parent without a visible change.</summary>
    public void SetParentInPlace(SceneObject parent, int index = -1)
    {
        var place = PlaceInWorld;
        SetParent(parent, index);
        if (!Matrix4x4.Invert(PlaceOfParent, out var fromWorld)) return;
        if (Matrix4x4.Decompose(place * fromWorld, out var scale, out var rotation, out var position))
            (Scale, Rotation, Position) = (scale, rotation, position);
    }

    /// <summary>Whether there is something to draw, with <see cref="Paint"/>.</summary>
    internal virtual bool IsVisible => false;

    /// <summary>Draws the body in its own units, with y pointing down as on every canvas.</summary>
    internal virtual void Paint(SKCanvas canvas, float alpha) { }
}

internal static class Planes
{
    /// <summary>Returns the part of a transformation that acts in the plane of the screen.</summary>
    public static Matrix3x2 InPlane(this Matrix4x4 place) => new(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42);
}
