namespace Starveil.Engine;

/// <summary>A property that clips can animate, as up to four numbers. Classes with further properties can define theirs in the same way.</summary>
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

    /// <summary>The rotation of a body around its x, y and z axes, in degrees.</summary>
    public static readonly ClipProperty Turn = new(
        target => ((Body)target).Rotation.AsVector4(),
        (target, value) => ((Body)target).Rotation = Quaternion.Normalize(value.AsQuaternion()),
        degrees => Body.RotationBy(degrees.AsVector3()).AsVector4());

    /// <summary>The rotation in the plane of the screen, in degrees.</summary>
    public static readonly ClipProperty Angle = new(
        target => new Vector4(target is Body body ? body.Angle : ((Element)target).Rotation),
        (target, value) =>
        {
            if (target is Body body) body.Angle = value.X;
            else ((Element)target).Rotation = value.X;
        });

    /// <summary>Moves the property from its present value towards that of the curves: a weight of 1 goes all the way.</summary>
    internal void Apply(SceneObject target, Vector4 curves, float weight)
    {
        var value = read == null ? curves : read(curves);
        if (weight < 1)
        {
            var now = get(target);
            // Two quaternions stand for each rotation. Blending towards the nearer one avoids a detour.
            if (this == Turn && Vector4.Dot(now, value) < 0) value = -value;
            value = Vector4.Lerp(now, value, weight);
        }
        set(target, value);
    }
}
