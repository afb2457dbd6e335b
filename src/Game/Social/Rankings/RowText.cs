using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The labels that rows of players and teams have in common.</summary>
internal static class RowText
{
    /// <summary>The name of the player or team.</summary>
    public static Label Name() => new()
    {
        Style = TypeScale.Label with { Size = 32, Tracking = 0.015f },
        Color = Palette.Ink,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    /// <summary>The smaller text below the name.</summary>
    public static Label Second() => new()
    {
        Style = TypeScale.Caption,
        Color = Palette.InkSoft,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    /// <summary>An amount, such as the wealth or the points.</summary>
    public static Label Amount() => new() { Style = TypeScale.Number with { Size = 36 }, Color = Palette.Ink, AlignX = Align.END };
}
