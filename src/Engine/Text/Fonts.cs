using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The Inter typefaces, read from the embedded font package, with system fonts for glyphs that Inter lacks.</summary>
public static class Fonts
{
    private static readonly Dictionary<FontWeight, SKTypeface> Faces = Load();
    private static readonly Dictionary<(SKTypeface, float), SKFont> Sized = [];

    /// <summary>Splits text into runs that one typeface can draw.</summary>
    internal static IEnumerable<(string Text, SKFont Font)> Runs(string text, TextStyle style)
    {
        var main = Faces[style.Weight];
        var start = 0;
        var current = main;
        for (var i = 0; i < text.Length; i += char.IsSurrogatePair(text, i) ? 2 : 1)
        {
            var code = char.ConvertToUtf32(text, i);
            var face = Font(main, style.Size).ContainsGlyph(code) ? main : SKFontManager.Default.MatchCharacter(code) ?? main;
            if (face == current) continue;
            if (i > start) yield return (text[start..i], Font(current, style.Size));
            (start, current) = (i, face);
        }
        if (start < text.Length) yield return (text[start..], Font(current, style.Size));
    }

    private static SKFont Font(SKTypeface face, float size)
    {
        if (!Sized.TryGetValue((face, size), out var font))
        {
            font = new SKFont(face, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
            Sized[(face, size)] = font;
        }
        return font;
    }

    // The package is a library whose one resource holds files: index length, version, count, then (path, offset, size) entries, then the data.
    private static Dictionary<FontWeight, SKTypeface> Load()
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
        var files = Enumerable.Range(0, reader.ReadInt32()).Select(_ => (Path: reader.ReadString(), Offset: reader.ReadInt32(), Size: reader.ReadInt32()));
        var faces = new Dictionary<FontWeight, SKTypeface>();
        foreach (var (path, offset, size) in files.Where(file => file.Path.EndsWith(".ttf")).ToArray())
        {
            var name = Path.GetFileNameWithoutExtension(path).Replace("Inter-", "");
            var weight = Enum.Parse<FontWeight>(name == "SemiBold" ? nameof(FontWeight.SEMI_BOLD) : name, ignoreCase: true);
            faces[weight] = SKTypeface.FromData(SKData.CreateCopy(bytes.AsSpan(dataStart + offset, size)));
        }
        return faces;
    }
}
