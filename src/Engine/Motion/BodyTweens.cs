namespace Starveil.Engine;

/// <summary>The everyday motions of bodies.</summary>
public static class BodyTweens
{
    public static ValueTween FadeTo(this Body body, float alpha, float seconds) =>
        new(body, () => body.Alpha, value => body.Alpha = value, alpha, seconds);

    /// <summary>To a place in its parent.</summary>
    public static ValueTween MoveTo(this Body body, Vector3 position, float seconds) =>
        new(body, () => body.Position, value => body.Position = value, position, seconds);

    public static ValueTween MoveBy(this Body body, Vector3 offset, float seconds) => body.MoveTo(offset, seconds).Relative();

    public static ValueTween MoveInWorldTo(this Body body, Vector3 position, float seconds) =>
        new(body, () => body.WorldPosition, value => body.WorldPosition = value, position, seconds);

    public static ValueTween MoveInWorldBy(this Body body, Vector3 offset, float seconds) => body.MoveInWorldTo(offset, seconds).Relative();

    public static ValueTween ScaleTo(this Body body, Vector3 scale, float seconds) =>
        new(body, () => body.Scale, value => body.Scale = value, scale, seconds);

    public static ValueTween ScaleTo(this Body body, float scale, float seconds) => body.ScaleTo(new Vector3(scale), seconds);

    /// <summary>By an amount on top of its scale, for <see cref="ValueTween.Punch"/> above all.</summary>
    public static ValueTween ScaleBy(this Body body, Vector3 amount, float seconds) => body.ScaleTo(amount, seconds).Relative();

    /// <summary>To a rotation, the short way round.</summary>
    public static ValueTween TurnTo(this Body body, Quaternion rotation, float seconds)
    {
        return new(body, Nearest, value => body.Rotation = Quaternion.Normalize(new(value.X, value.Y, value.Z, value.W)), Pack(rotation), seconds);

        // Two quaternions stand for each rotation; the one on the side of the target leads there directly.
        Vector4 Nearest() => Pack(Quaternion.Dot(body.Rotation, rotation) < 0 ? -body.Rotation : body.Rotation);
        static Vector4 Pack(Quaternion value) => new(value.X, value.Y, value.Z, value.W);
    }

    /// <summary>By degrees about its own axes, first z, then x, then y; full turns count.</summary>
    public static ValueTween TurnBy(this Body body, Vector3 degrees, float seconds)
    {
        var start = Quaternion.Identity;
        return new ValueTween(body, Begin, Turn, degrees, seconds).Relative();

        Vector3 Begin()
        {
            start = body.Rotation;
            return Vector3.Zero;
        }

        void Turn(Vector3 turned)
        {
            var radians = turned * (MathF.PI / 180);
            body.Rotation = start * Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
        }
    }
}
