using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What tags say about a part of a text.</summary>
internal readonly record struct TextMark()
{
    /// <summary>A factor on the size of the whole text.</summary>
    public float Size { get; init; } = 1;

    public bool Bold { get; init; }

    public SKColor? Color { get; init; }

    /// <summary>How far the text is raised above its line, in units of the logical screen.</summary>
    public float Rise { get; init; }

    /// <summary>Whether the text must stay on one line.</summary>
    public bool NoBreak { get; init; }

    public string? Link { get; init; }

    /// <summary>A factor on the distance to the next line.</summary>
    public float? LineHeight { get; init; }

    public string? Sprite { get; init; }

    /// <summary>Whether the sprite takes the colour of the text.</summary>
    public bool Tinted { get; init; }
}
