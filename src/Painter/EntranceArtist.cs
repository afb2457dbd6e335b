using System.Globalization;
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Paints the entrance of a gallery from a few words in any of the game's languages. Several threads can paint at the same time.</summary>
public static class EntranceArtist
{
    public const int WIDTH = (int)Easel.WIDTH, HEIGHT = (int)Easel.HEIGHT;

    /// <summary>The entrances that every player can choose without describing one.</summary>
    public static IReadOnlyList<Premade> Premade { get; } = ReadPremade();

    /// <summary>Returns the file with the finished picture of a premade entrance. The picture stays the same even if the painter changes.</summary>
    public static string FileOf(int premade) => Path.Combine(Tables.Folder, "premade", $"{premade}.jpg");

    /// <summary>Whether the words ask for something that has no place in this game.</summary>
    public static bool Refuses(string words) => Refusals.Holds(words);

    /// <summary>Returns what the painter understands, in the terms of its table of words.</summary>
    public static string Explain(string words) => Reader.Read(words, 0).ToString().Trim();

    /// <summary>Paints a picture. The same words and seed always give the same one, and every new seed composes it differently.</summary>
    public static SKImage Paint(string words, int seed = 0) => Composer.Paint(Reader.Read(words, seed));

    public static byte[] PaintJpeg(string words, int seed = 0, int quality = 87)
    {
        using var image = Paint(words, seed);
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }

    private static List<Premade> ReadPremade()
    {
        List<Premade> all = [];
        Tables.Read("premade.txt", line =>
        {
            var cells = line.Split('|', StringSplitOptions.TrimEntries);
            all.Add(new(int.Parse(cells[0], CultureInfo.InvariantCulture), cells[1], cells[3], int.Parse(cells[2], CultureInfo.InvariantCulture)));
        });
        return all;
    }
}

/// <summary>An entrance with fixed words. The game refers to it by its number.</summary>
public sealed record Premade(int Number, string Name, string Words, int Seed);
