namespace Starveil.Engine;

/// <summary>Tweens for what a body can change: where it is, how large, how it lies and how visible it is.</summary>
public static class BodyTweens
{
    public static ValueTween MoveTo(this Body body, Vector3 position, float seconds) =>
        new(body, () => body.Position.AsVector4(), value => body.Position = value.AsVector3(), position.AsVector4(), seconds);

    public static ValueTween ScaleTo(this Body body, Vector3 scale, float seconds) =>
        new(body, () => body.Scale.AsVector4(), value => body.Scale = value.AsVector3(), scale.AsVector4(), seconds);

    public static ValueTween ScaleTo(this Body body, float scale, float seconds) => body.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Turns it in the plane of the picture, the way that the numbers go.</summary>
    public static ValueTween TurnTo(this Body body, float angle, float seconds) => new(body, () => body.Angle, value => body.Angle = value, angle, seconds);

    public static ValueTween FadeTo(this Body body, float alpha, float seconds) => new(body, () => body.Alpha, value => body.Alpha = value, alpha, seconds);

    /// <summary>Makes a sprite shine, for hints and selections.</summary>
    public static ValueTween GlowTo(this SpriteBody sprite, float glow, float seconds) => new(sprite, () => sprite.Glow, value => sprite.Glow = value, glow, seconds);
}
