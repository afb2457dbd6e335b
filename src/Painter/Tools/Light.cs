/*
 * Bundles six colours and a lamp strength into one immutable value for a picture. Of picks a fixed
 * palette by hour and variant, and the constructor derives Haze from Middle and Low. Tinted then
 * returns a changed copy and leaves the original as it was. A with expression copies Haze instead
 * of deriving it again, so Tinted blends Haze itself, and any other copy that changes Middle or
 * Low has to do the same.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The light of a picture: its sky, where the sun or moon stands, and how it colours everything.</summary>
internal sealed record Light(SKColor Top, SKColor Middle, SKColor Low, SKColor Sun, SKColor Day, SKColor Shade, float Lamps)
{
    /// <summary>Where the sun or the moon stands.</summary>
    public SKPoint At { get; init; } = new(760, 560);

    /// <summary>
    /// Of sets neither this nor At, so its results carry the defaults until a with expression
    /// replaces them.
    /// </summary>
    public float Disc { get; init; } = 60;

    /// <summary>The colour that distant things fade into.</summary>
    public SKColor Haze { get; init; } = Middle.Blend(Low, 0.6f);

    /// <summary>Returns the light of an hour. Each hour has four variants, for different weather.</summary>
    public static Light Of(string hour, int kind)
    {
        // Passes the numbers on in the order of the record's parameters. The six colours share one
        // type, so the compiler doesn't notice two that are swapped.
        Light Sky(uint top, uint middle, uint low, uint sun, uint day, uint shade, float lamps) =>
            new(Hex(top), Hex(middle), Hex(low), Hex(sun), Hex(day), Hex(shade), lamps);
        // The first matching arm wins, so numbered variants stand before the catch-all of their
        // hour: ("dusk", 7) gets the fourth dusk. Storm, grey, cave and space ignore the variant,
        // and sea has two palettes. An unknown hour doesn't fail but falls to the last four arms
        // by variant alone. A new hour must stand above them, or they catch its variants 0 to 2.
        return (hour, kind) switch
        {
            ("dawn", 0) => Sky(0x5F78BE, 0xE3A2B6, 0xFFE3BA, 0xFFEFC8, 0xF6D9DC, 0x5A4A86, 0.45f),
            ("dawn", 1) => Sky(0x7E6CB8, 0xF0B0A0, 0xFFEBC4, 0xFFF2CC, 0xFADCD0, 0x5C4484, 0.45f),
            ("dawn", 2) => Sky(0x4E8EB4, 0xA8CFC4, 0xFFE9C6, 0xFFF4D2, 0xE8E4D8, 0x3E4E82, 0.4f),
            ("dawn", _) => Sky(0x8A7AC6, 0xCBA8DC, 0xFFD9D2, 0xFFECDC, 0xEEDCEC, 0x54468E, 0.45f),
            ("day", 0) => Sky(0x3F7CC8, 0x8CC4E8, 0xFBEFD4, 0xFFF6D8, 0xFFF6E8, 0x4A4A8C, 0.15f),
            ("day", 1) => Sky(0x4E6EC0, 0xA9BCEC, 0xFFE9DC, 0xFFF4DE, 0xFCF0EC, 0x4E428A, 0.15f),
            ("day", 2) => Sky(0x2E8CB8, 0x8ED6D8, 0xFFF4D0, 0xFFF8D6, 0xFFFAEA, 0x32507E, 0.15f),
            ("day", _) => Sky(0x5A88CC, 0xBAD4E8, 0xFFE6B8, 0xFFF0C0, 0xFFF0DA, 0x584A86, 0.15f),
            ("dusk", 0) => Sky(0x33245F, 0xB04C78, 0xFFB267, 0xFFD48C, 0xE8AFA6, 0x35194E, 0.85f),
            ("dusk", 1) => Sky(0x2A2C6C, 0x8A5AA8, 0xFF9E8A, 0xFFCBA0, 0xD8A8BE, 0x2A1C54, 0.9f),
            ("dusk", 2) => Sky(0x1F4466, 0x6C8C98, 0xFFC67C, 0xFFE0A0, 0xD6BEB0, 0x1E2A50, 0.85f),
            ("dusk", _) => Sky(0x5A1E52, 0xD8585E, 0xFFC060, 0xFFDC90, 0xF0B09A, 0x431640, 0.85f),
            ("storm", _) => Sky(0x1B2338, 0x44566E, 0xA4B0A8, 0xE9E6CF, 0x9DA6BC, 0x1C1C3A, 0.9f),
            ("grey", _) => Sky(0x6B7A9C, 0xA9B4C8, 0xE9E0DA, 0xFFF4E2, 0xD3D3E0, 0x45406E, 0.6f),
            ("sea", 0 or 1) => Sky(0x8CEBD8, 0x1F98A4, 0x0E4F74, 0xE4FFF0, 0x8CCBD0, 0x0A2A50, 0.8f),
            ("sea", _) => Sky(0x9AD8F4, 0x2C7CC0, 0x1E3A86, 0xEAF8FF, 0x8EB4E0, 0x101C54, 0.8f),
            ("cave", _) => Sky(0x170C26, 0x3B2456, 0x8A5A94, 0xFFD9A8, 0xB49AC4, 0x140A26, 1),
            ("space", _) => Sky(0x080A22, 0x2A1C5E, 0x8A4C9C, 0xF2E6FF, 0xC6BCEE, 0x1A1240, 1),
            (_, 0) => Sky(0x0C1236, 0x2B2F78, 0x7C66B0, 0xF0EAFF, 0x8C8CCB, 0x120C32, 1),
            (_, 1) => Sky(0x081C34, 0x1C5072, 0x6AA0A0, 0xFFF4DC, 0x86A8BC, 0x0A1636, 1),
            (_, 2) => Sky(0x1C0C34, 0x542A70, 0xB86C96, 0xFFEEDC, 0xA88CBE, 0x1E0A30, 1),
            _ => Sky(0x0A1030, 0x1E3E86, 0x7A98D0, 0xF4F4FF, 0x8A9CD2, 0x0C1036, 1),
        };
    }

    /// <summary>The same light with some of another colour in it.</summary>
    public Light Tinted(SKColor color, float share) => this with
    {
        Top = Top.Blend(color.In(Top.Lift(0.35f)), share),
        Middle = Middle.Blend(color.In(Middle.Lift(0.55f)), share),
        Low = Low.Blend(color.Lift(0.5f), share * 0.7f),
        Haze = Haze.Blend(color.In(Haze.Lift(0.5f)), share),
        Day = Day.Blend(color.Lift(0.5f).In(Day.Lift(0.3f)), share * 0.5f),
    };
}
