using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A coat of colour behind the letters. In em: how far it extends beyond them, how far it is shifted down, how soft it is.</summary>
public readonly record struct TextCoat(SKColor Color, float Swell = 0, float Drop = 0, float Blur = 0);

/// <summary>How letters are decorated: with rims and shadows behind them, and a gradient on them.</summary>
public sealed record TextFinish
{
    /// <summary>From back to front.</summary>
    public IReadOnlyList<TextCoat> Coats { get; init; } = [];

    /// <summary>The colours from the top of the capitals to the bottom, in place of a single colour.</summary>
    public SKColor[]? Gradient { get; init; }

    /// <summary>The positions of the gradient's colours, from 0 to 1; null spaces them evenly.</summary>
    public float[]? Stops { get; init; }

    /// <summary>A rim that keeps text legible on a coloured or busy background.</summary>
    public static TextFinish Edge(SKColor color) => new() { Coats = [new TextCoat(color, Swell: 0.11f, Drop: 0.05f)] };
}
