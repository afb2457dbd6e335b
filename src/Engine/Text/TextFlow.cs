namespace Starveil.Engine;

/// <summary>What happens to text that is larger than its room.</summary>
public enum TextOverflow
{
    /// <summary>It goes on over the edges.</summary>
    VISIBLE,

    /// <summary>Its end gives way to three dots.</summary>
    ELLIPSIS,

    /// <summary>It is cut off at the edges.</summary>
    CLIP,

    /// <summary>It becomes smaller, down to the smallest size that is still legible.</summary>
    SHRINK,
}

/// <summary>How a text fills its lines.</summary>
public sealed record TextFlow
{
    public static readonly TextFlow Default = new();

    /// <summary>Where lines lie that are shorter than the longest.</summary>
    public Align Align { get; init; } = Align.CENTER;

    /// <summary>The distance of two lines in em.</summary>
    public float LineHeight { get; init; } = 1.36f;

    /// <summary>Breaks the text into lines where it is wider than its room.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>Makes the lines about equally long, so that no word is left alone on the last one.</summary>
    public bool IsEven { get; init; } = true;

    public int MaxLines { get; init; } = int.MaxValue;

    public TextOverflow Overflow { get; init; }

    /// <summary>The smallest size that shrinking text may come to.</summary>
    public float SmallestSize { get; init; } = 25;
}
