using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A range from which a number is picked at random.</summary>
public readonly record struct Between(float Min, float Max)
{
    public static implicit operator Between(float exact) => new(exact, exact);

    public float Pick(Random random) => Min + (Max - Min) * random.NextSingle();
}

/// <summary>
/// How particles of one kind look, appear and move. Lengths are in the units of whatever shows the particles: cells on a board, pixels of the
/// logical screen on a canvas. Angles are in degrees, counter-clockwise from the right.
/// </summary>
public sealed record ParticleStyle
{
    /// <summary>Each particle gets one of these at random; if there are none, it is a soft round light.</summary>
    public IReadOnlyList<SpritePicture> Pictures { get; init; } = [];

    /// <summary>How many particles appear at once at the start.</summary>
    public int Burst { get; init; }

    /// <summary>How many particles per second appear after that.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds after which no more particles appear; 0 for an endless stream.</summary>
    public float Duration { get; init; }

    /// <summary>The maximum number of live particles.</summary>
    public int Limit { get; init; } = 256;

    /// <summary>Seconds that a particle lives.</summary>
    public Between Life { get; init; } = 1;

    public Between Size { get; init; } = 1;
    public Between Speed { get; init; }

    /// <summary>The direction in which particles fly; any direction by default.</summary>
    public Between Direction { get; init; } = new(0, 360);

    public Between Angle { get; init; }

    /// <summary>Degrees per second.</summary>
    public Between Spin { get; init; }

    /// <summary>Half the width and height of the ellipse in which particles appear.</summary>
    public Vector2 Area { get; init; }

    /// <summary>The acceleration of particles, such as gravity; y points up.</summary>
    public Vector2 Pull { get; init; }

    /// <summary>The share of their speed that particles lose every second.</summary>
    public float Drag { get; init; }

    /// <summary>The size of particles over their life, relative to <see cref="Size"/>.</summary>
    public AnimationCurve? Growth { get; init; }

    /// <summary>The colours of particles over their life, from first to last. White shows pictures as they are.</summary>
    public IReadOnlyList<SKColor> Colors { get; init; } = [SKColors.White, SKColors.White.WithAlpha(0)];

    /// <summary>Whether particles add their light to what is behind them instead of covering it.</summary>
    public bool Glows { get; init; }

    /// <summary>Whether live particles move along with the source instead of staying where they are.</summary>
    public bool Carried { get; init; }
}
