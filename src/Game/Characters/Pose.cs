using SkiaSharp;

namespace Starveil.Characters;

/// <summary>Anything of the cast that can be painted on 900 x 1100.</summary>
public abstract record Picture
{
    internal abstract void Paint(SKCanvas canvas, float blink);
}

/// <summary>An arm by its joints on the 900 x 1100 figure. Turn is where the fingers point
/// in degrees (0 is up); the thumb is on their left unless mirrored.</summary>
public sealed record Arm(float ElbowX, float ElbowY, float WristX, float WristY, Hand Hand, float Turn, bool Mirror = false, Prop Holds = Prop.NOTHING);

public enum Prop { NOTHING, DIAMOND, GIFT, SACK }

/// <summary>Everything that changes between two pictures of one character. Angles in degrees; Side and Up turn the head.</summary>
public sealed record Pose(Character Who, Expression Face, Arm? Left = null, Arm? Right = null, float Side = 0, float Up = 0, float Tilt = 0, float Lean = 0,
    Carried? Carries = null) : Picture
{
    internal override void Paint(SKCanvas canvas, float blink) => Figure.Paint(canvas, this, blink);
}

/// <summary>Something larger in front of the body, under the hands.</summary>
public sealed record Carried(Prop Prop, float X, float Y, float Size, float Turn = 0, bool Behind = false);

/// <summary>What stays the same in every pose.</summary>
public sealed record Character(string Name, Features Features, HairStyle Hair, uint HairColour, Outfit Outfit, uint? Varnish = null, Action<SKCanvas,
    Turn>? Jewels = null);
