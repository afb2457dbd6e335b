using SkiaSharp;

namespace Starveil.Engine;

/// <summary>One coat behind the letters, measured in em: how much it swells beyond them, how far it drops below, how soft it is.</summary>
public readonly record struct TextCoat(SKColor Color, float Swell = 0, float Drop = 0, float Blur = 0);

/// <summary>How letters are painted beyond their colour: rims and shadows behind them, a gradient on them.</summary>
public sealed record TextFinish
{
    /// <summary>From back to front.</summary>
    public IReadOnlyList<TextCoat> Coats { get; init; } = [];

    /// <summary>From the upper edge of the capitals to the lower one, in place of a single colour.</summary>
    public SKColor[]? Gradient { get; init; }

    /// <summary>Where the colours of the gradient lie, from 0 to 1.</summary>
    public float[]? Stops { get; init; }

    /// <summary>For text on a coloured or busy ground: a soft dark edge keeps it legible.</summary>
    public static TextFinish Edge(SKColor color) => new() { Coats = [new TextCoat(color, Swell: 0.11f, Drop: 0.05f)] };
}
