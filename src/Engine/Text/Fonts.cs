using System.Collections.Concurrent;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The Inter typefaces, read from the embedded font package, and system fonts for the characters that Inter lacks.</summary>
public static class Fonts
{
    private static readonly Lazy<Dictionary<FontWeight, FontFace>> Own = new(Load);
    private static readonly ConcurrentDictionary<(int CodePoint, FontWeight Weight, string Language), FontFace> Borrowed = new();
    private static readonly ConcurrentDictionary<string, FontFace> System = new();

    /// <summary>The player's language, such as "ja" or "zh-Hans". Some characters look different in Chinese and Japanese.</summary>
    public static string Language { get; set; } = "en";

    internal static FontFace Face(FontWeight weight) => Own.Value[weight];

    /// <summary>Returns the face for a character: our own if it can draw it, else one of the system. If no font can, our own shows a box.</summary>
    internal static FontFace Face(FontWeight weight, int codePoint)
    {
        var own = Face(weight);
        return own.Has(codePoint) ? own : Borrowed.GetOrAdd((codePoint, weight, Language), Borrow);
    }

    private static FontFace Borrow((int CodePoint, FontWeight Weight, string Language) wanted)
    {
        var weight = wanted.Weight >= FontWeight.SEMI_BOLD ? SKFontStyle.Bold : SKFontStyle.Normal;
        // Font libraries know simplified Chinese by its country.
        var language = wanted.Language == "zh-Hans" ? "zh-CN" : wanted.Language;
        var found = SKFontManager.Default.MatchCharacter(null, weight, [language], wanted.CodePoint);
        return found == null ? Face(wanted.Weight) : System.GetOrAdd($"{found.FamilyName} {found.FontWeight}", _ => new FontFace(found));
    }

    private static Dictionary<FontWeight, FontFace> Load()
    {
        try
        {
            return ReadPackage();
        }
        catch (Exception missing) when (missing is DllNotFoundException or TypeInitializationException)
        {
            throw new SetupException("The system's font library is missing. Install the package \"fontconfig\" and start again.", missing);
        }
        catch (Exception damaged) when (damaged is BadImageFormatException or IOException or InvalidOperationException or KeyNotFoundException)
        {
            throw new SetupException("The program's fonts are missing or damaged. Build or install the program again.", damaged);
        }
    }

    // The package is a library whose one resource holds files: index length, version, count, then (path, offset, size) entries, then the data.
    private static Dictionary<FontWeight, FontFace> ReadPackage()
    {
        using var library = new PEReader(typeof(Fonts).Assembly.GetManifestResourceStream("inter-fonts")!);
        var metadata = library.GetMetadataReader();
        var resource = metadata.ManifestResources.Select(metadata.GetManifestResource)
            .Single(candidate => metadata.StringComparer.Equals(candidate.Name, "!AvaloniaResources"));
        var start = library.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress + (int)resource.Offset + sizeof(int);
        var bytes = library.GetSectionData(start).GetContent().ToArray();
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var dataStart = reader.ReadInt32() + 4;
        reader.ReadInt32();
        var files = Enumerable.Range(0, reader.ReadInt32())
            .ToDictionary(_ => Path.GetFileName(reader.ReadString()), _ => (Offset: reader.ReadInt32(), Size: reader.ReadInt32()));
        return Enum.GetValues<FontWeight>().ToDictionary(weight => weight, weight =>
        {
            var (offset, size) = files[$"Inter-{NameOf(weight)}.ttf"];
            return new FontFace(SKTypeface.FromData(SKData.CreateCopy(bytes.AsSpan(dataStart + offset, size))));
        });
    }

    private static string NameOf(FontWeight weight) => weight switch
    {
        FontWeight.THIN => "Thin",
        FontWeight.LIGHT => "Light",
        FontWeight.REGULAR => "Regular",
        FontWeight.MEDIUM => "Medium",
        FontWeight.SEMI_BOLD => "SemiBold",
        _ => "Bold",
    };
}
