using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Every colour of the interface. Screens never write colour values of their own.</summary>
public static class Palette
{
    // The velvet of the jewel box: backgrounds, from deepest to lightest.
    public static readonly SKColor Night = new(0x1E, 0x0A, 0x20), Plum = new(0x35, 0x12, 0x38),
        Velvet = new(0x55, 0x1E, 0x50), Mauve = new(0x86, 0x40, 0x6E);

    // Board cells, alternating; dark and quiet so that every stone stands out.
    public static readonly SKColor CellLight = new(0x49, 0x20, 0x50), CellDark = new(0x3B, 0x17, 0x42);

    // Paper: panels, insets and their lines.
    public static readonly SKColor Ivory = new(0xFF, 0xF8, 0xEC), Cream = new(0xF6, 0xE6, 0xCF), Sand = new(0xDF, 0xC4, 0xA0);

    // Text on paper.
    public static readonly SKColor Ink = new(0x38, 0x15, 0x42), InkSoft = new(0x7B, 0x58, 0x76);

    // Gold: rims, titles, anything precious. Never a large flat surface.
    public static readonly SKColor GoldLight = new(0xFF, 0xEE, 0xC2), Gold = new(0xF1, 0xC0, 0x66), GoldShade = new(0xD9, 0x96, 0x3E),
        GoldDeep = new(0xA9, 0x6C, 0x28), Bronze = new(0x74, 0x3E, 0x24), Umber = new(0x5A, 0x24, 0x22);

    // Light in the air: candle glow and rose haze; Mist is quiet text and icons on velvet.
    public static readonly SKColor Candle = new(0xFF, 0xB2, 0x7A), Rose = new(0xE2, 0x74, 0x68), Mist = new(0xDD, 0xC3, 0xD3);

    // Jewel tones, each with one meaning.
    public static readonly Tone Go = new(new(0x3F, 0xCE, 0x8F), new(0x17, 0x97, 0x62), new(0x0B, 0x5F, 0x40));     // play, confirm, claim
    public static readonly Tone Craft = new(new(0xF4, 0x6C, 0x86), new(0xCF, 0x30, 0x56), new(0x86, 0x17, 0x37));  // craft, buy, attention
    public static readonly Tone Calm = new(new(0xA5, 0x72, 0xE0), new(0x72, 0x41, 0xB4), new(0x46, 0x22, 0x78));   // secondary actions
    public static readonly Tone Info = new(new(0x6D, 0xA6, 0xFA), new(0x34, 0x68, 0xD2), new(0x1C, 0x3D, 0x8C));   // time, information, progress
    public static readonly Tone Prize = new(new(0xFF, 0xE3, 0x9A), new(0xEB, 0xB0, 0x4C), new(0xA0, 0x66, 0x22));  // rewards, premium
    public static readonly Tone Off = new(new(0xCF, 0xC1, 0xC9), new(0xAC, 0x9B, 0xA8), new(0x80, 0x6F, 0x7E));    // disabled
    public static readonly Tone Silver = new(new(0xE9, 0xE6, 0xF2), new(0xA4, 0xA2, 0xBC), new(0x62, 0x5E, 0x80)); // second place
    public static readonly Tone Copper = new(new(0xF3, 0xB0, 0x86), new(0xC6, 0x72, 0x45), new(0x7E, 0x3F, 0x22)); // third place

    public static SKColor Fade(this SKColor color, double alpha) => color.WithAlpha((byte)(alpha * 255));
}

/// <summary>A jewel tone as light catches it: top of a surface, its middle, and its shaded edge.</summary>
public readonly record struct Tone(SKColor Light, SKColor Base, SKColor Deep);
