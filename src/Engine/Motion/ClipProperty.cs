namespace Starveil.Engine;

/// <summary>
/// Something about an object that clips can change, as up to four numbers. Whoever gives an object further properties can offer them here
/// in the same way.
/// </summary>
public sealed class ClipProperty(Func<SceneObject, Vector4> get, Action<SceneObject, Vector4> set, Func<Vector4, Vector4>? read = null)
{
    public static readonly ClipProperty Position = new(
        target => target is Body body ? body.Position.AsVector4() : ((Element)target).Position.AsVector4(),
        (target, value) =>
        {
            if (target is Body body) body.Position = value.AsVector3();
            else ((Element)target).Position = value.AsVector2();
        });

    public static readonly ClipProperty Scale = new(
        target => target is Body body ? body.Scale.AsVector4() : ((Element)target).Scale.AsVector4(),
        (target, value) =>
        {
            if (target is Body body) body.Scale = value.AsVector3();
            else ((Element)target).Scale = value.AsVector2();
        });

    public static readonly ClipProperty Alpha = new(
        target => new Vector4(target is Body body ? body.Alpha : ((Element)target).Alpha),
        (target, value) =>
        {
            if (target is Body body) body.Alpha = value.X;
            else ((Element)target).Alpha = value.X;
        });

    /// <summary>Degrees about the x, y and z axis of a body.</summary>
    public static readonly ClipProperty Turn = new(
        target => ((Body)target).Rotation.AsVector4(),
        (target, value) => ((Body)target).Rotation = Quaternion.Normalize(value.AsQuaternion()),
        degrees => Body.RotationBy(degrees.AsVector3()).AsVector4());

    /// <summary>Degrees in the plane of the picture.</summary>
    public static readonly ClipProperty Angle = new(
        target => new Vector4(target is Body body ? body.Angle : ((Element)target).Rotation),
        (target, value) =>
        {
            if (target is Body body) body.Angle = value.X;
            else ((Element)target).Rotation = value.X;
        });

    /// <summary>Takes a part of the way from what the object shows to what the curves say.</summary>
    internal void Apply(SceneObject target, Vector4 curves, float weight)
    {
        var value = read == null ? curves : read(curves);
        if (weight < 1)
        {
            var now = get(target);
            // Two quaternions stand for each rotation; the nearer one blends without a detour.
            if (this == Turn && Vector4.Dot(now, value) < 0) value = -value;
            value = Vector4.Lerp(now, value, weight);
        }
        set(target, value);
    }
}
