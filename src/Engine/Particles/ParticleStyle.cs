using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A number that chance picks between two ends.</summary>
public readonly record struct Between(float Min, float Max)
{
    public static implicit operator Between(float exact) => new(exact, exact);

    public float Pick(Random random) => Min + (Max - Min) * random.NextSingle();
}

/// <summary>
/// What particles of one kind are like and how they come into being. Lengths are in units of whatever shows them: cells on a board, pixels of
/// the logical screen on a canvas. Angles are in degrees, counter-clockwise from the right.
/// </summary>
public sealed record ParticleStyle
{
    /// <summary>One of these each; a soft round light when there is none.</summary>
    public IReadOnlyList<SpritePicture> Pictures { get; init; } = [];

    /// <summary>How many come at once when it starts.</summary>
    public int Burst { get; init; }

    /// <summary>How many a second come after that, for as long as it plays.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds after which it stops by itself; 0 for a stream without end.</summary>
    public float Duration { get; init; }

    /// <summary>No more than this many live at a time.</summary>
    public int Limit { get; init; } = 256;

    /// <summary>Seconds that a particle lives.</summary>
    public Between Life { get; init; } = 1;

    public Between Size { get; init; } = 1;
    public Between Speed { get; init; }

    /// <summary>Where they fly to; the full circle by default.</summary>
    public Between Direction { get; init; } = new(0, 360);

    public Between Angle { get; init; }

    /// <summary>Degrees a second.</summary>
    public Between Spin { get; init; }

    /// <summary>Half the width and height of the ellipse in which they appear.</summary>
    public Vector2 Area { get; init; }

    /// <summary>Added to their speed every second; y is up.</summary>
    public Vector2 Pull { get; init; }

    /// <summary>The share of their speed that the air takes every second.</summary>
    public float Drag { get; init; }

    /// <summary>Their size over their life, as a share.</summary>
    public AnimationCurve? Growth { get; init; }

    /// <summary>Their colour over their life, from birth to death. White shows pictures as they are.</summary>
    public IReadOnlyList<SKColor> Colors { get; init; } = [SKColors.White, SKColors.White.WithAlpha(0)];

    /// <summary>Adds its light to what lies behind instead of covering it.</summary>
    public bool Glows { get; init; }

    /// <summary>Particles that are out move on with the source instead of staying where they are.</summary>
    public bool Carried { get; init; }
}
