using System.Collections.Concurrent;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Paints a small picture in a text. The tint is the colour of the letters around it; null keeps the picture's own colours.</summary>
public delegate void TextSprite(SKCanvas canvas, SKRect area, SKColor? tint);

/// <summary>The pictures that texts can hold, by the names in their sprite tags.</summary>
public static class TextSprites
{
    private static readonly ConcurrentDictionary<string, TextSprite> Known = new();

    public static void Add(string name, TextSprite sprite) => Known[name] = sprite;

    internal static TextSprite? Find(string name) => Known.GetValueOrDefault(name);
}
