namespace Starveil.Engine;

/// <summary>Tweens for the position, size, rotation, opacity and glow of bodies.</summary>
public static class BodyTweens
{
    public static ValueTween MoveTo(this Body body, Vector3 position, float seconds) =>
        new(body, () => body.Position, value => body.Position = value, position, seconds);

    /// <summary>Moves the body to a position in the world, whatever its parent.</summary>
    public static ValueTween MoveInWorldTo(this Body body, Vector3 position, float seconds) =>
        new(body, () => body.WorldPosition, value => body.WorldPosition = value, position, seconds);

    public static ValueTween ScaleTo(this Body body, Vector3 scale, float seconds) =>
        new(body, () => body.Scale, value => body.Scale = value, scale, seconds);

    public static ValueTween ScaleTo(this Body body, float scale, float seconds) => body.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Rotates the body in the plane of the screen, from the present angle to the new one, even if that is the long way round.</summary>
    public static ValueTween TurnTo(this Body body, float angle, float seconds) =>
        new(body, () => body.Angle, value => body.Angle = value, angle, seconds);

    /// <summary>Rotates the body in space, the short way round.</summary>
    public static ValueTween TurnTo(this Body body, Quaternion rotation, float seconds)
    {
        return new(body, Nearest, value => body.Rotation = Quaternion.Normalize(value.AsQuaternion()), rotation.AsVector4(), seconds);

        // Two quaternions stand for each rotation. Starting from the one nearer to the target avoids a detour.
        Vector4 Nearest() => (Quaternion.Dot(body.Rotation, rotation) < 0 ? -body.Rotation : body.Rotation).AsVector4();
    }

    public static ValueTween FadeTo(this Body body, float alpha, float seconds) =>
        new(body, () => body.Alpha, value => body.Alpha = value, alpha, seconds);

    /// <summary>Makes a sprite shine, for hints and selections.</summary>
    public static ValueTween GlowTo(this SpriteBody sprite, float glow, float seconds) =>
        new(sprite, () => sprite.Glow, value => sprite.Glow = value, glow, seconds);
}
