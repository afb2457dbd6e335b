using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What tags say about a stretch of text.</summary>
internal readonly record struct TextMark()
{
    /// <summary>A factor on the size of the whole text.</summary>
    public float Size { get; init; } = 1;

    public bool Bold { get; init; }

    public SKColor? Color { get; init; }

    /// <summary>Units that it stands above its line.</summary>
    public float Rise { get; init; }

    /// <summary>Stays on one line.</summary>
    public bool NoBreak { get; init; }

    public string? Link { get; init; }

    /// <summary>A factor on the distance to the next line.</summary>
    public float? LineHeight { get; init; }

    public string? Sprite { get; init; }

    /// <summary>The sprite takes the colour of the text.</summary>
    public bool Tinted { get; init; }
}
