using SkiaSharp;

namespace Starveil.Content;

/// <summary>Colours in the files that designers write.</summary>
public static class ContentColours
{
    /// <summary>Reads a colour such as #FFAD45.</summary>
    public static SKColor Colour(this ContentLine line)
    {
        var word = line.Word("a colour");
        return SKColor.TryParse(word, out var colour) ? colour : throw line.Error(word, "is not a colour like #FFAD45");
    }
}
