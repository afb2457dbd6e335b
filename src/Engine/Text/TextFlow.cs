namespace Starveil.Engine;

/// <summary>What happens to text that is larger than its space.</summary>
public enum TextOverflow
{
    /// <summary>The text continues beyond the edges.</summary>
    VISIBLE,

    /// <summary>The end of the text is replaced by three dots.</summary>
    ELLIPSIS,

    /// <summary>The text is cut off at the edges.</summary>
    CLIP,

    /// <summary>The text becomes smaller, down to <see cref="TextFlow.SmallestSize"/>.</summary>
    SHRINK,
}

/// <summary>How a text fills its lines.</summary>
public sealed record TextFlow
{
    public static readonly TextFlow Default = new();

    /// <summary>The alignment of lines that are shorter than the longest one.</summary>
    public Align Align { get; init; } = Align.CENTER;

    /// <summary>The distance between two lines in em.</summary>
    public float LineHeight { get; init; } = 1.36f;

    /// <summary>Whether text that is too wide is broken into lines.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>Whether the lines are made about equally long, so that no word is left alone on the last one.</summary>
    public bool IsEven { get; init; } = true;

    public int MaxLines { get; init; } = int.MaxValue;

    public TextOverflow Overflow { get; init; }

    /// <summary>The smallest font size for text that shrinks to fit.</summary>
    public float SmallestSize { get; init; } = 25;
}
