using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Reads texts with tags: color, size, b, voffset, nobr, sprite, link, line-height and br. A tag applies until its closing tag or the end of
/// the text. Unknown tags are shown as plain text.
/// </summary>
public static class Markup
{
    /// <summary>The character that represents a sprite in the text.</summary>
    internal const char SPRITE = '\uFFFC';

    // An invisible character that keeps a bracket from opening a tag.
    private const string Guard = "\u2060";

    private static readonly string[] Names = ["b", "color", "size", "voffset", "nobr", "link", "line-height"];

    /// <summary>Escapes text by players, so that it is shown as typed, even between tags.</summary>
    public static string Escape(string text) => text.Replace("<", "<" + Guard);

    /// <summary>Removes the tags from a text. Each mark applies from its start index on.</summary>
    internal static (string Text, List<(int Start, TextMark Mark)> Marks) Read(string source)
    {
        var text = new StringBuilder(source.Length);
        var marks = new List<(int, TextMark)> { (0, new TextMark()) };
        var open = new List<(string Name, string Value)>();
        for (var i = 0; i < source.Length; i++)
        {
            var end = source[i] == '<' ? source.IndexOf('>', i) : -1;
            if (end < 0 || !Apply(source[(i + 1)..end]))
            {
                text.Append(source[i]);
                continue;
            }
            i = end;
        }
        return (text.ToString(), marks);

        bool Apply(string tag)
        {
            if (tag == "br")
            {
                text.Append('\n');
                return true;
            }
            var isEnd = tag.StartsWith('/');
            var name = isEnd ? tag[1..] : tag.Split(' ', '=')[0];
            var value = tag[Math.Min(tag.Length, name.Length + 1)..].Trim('"');
            if (name == "sprite") return ApplySprite(value);
            if (!isEnd && With(default, name, value) == null || isEnd && !Names.Contains(name)) return false;
            if (!isEnd) open.Add((name, value));
            else if (open.FindLastIndex(other => other.Name == name) is >= 0 and var last) open.RemoveAt(last);
            Mark(open.Aggregate(new TextMark(), (mark, next) => With(mark, next.Name, next.Value)!.Value));
            return true;
        }

        bool ApplySprite(string value)
        {
            var attributes = value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => part.Split('=', 2));
            var before = marks[^1].Item2;
            var mark = before;
            foreach (var attribute in attributes)
            {
                if (attribute is ["name", var sprite]) mark = mark with { Sprite = sprite.Trim('"') };
                if (attribute is ["tint", "1"]) mark = mark with { Tinted = true };
            }
            if (mark.Sprite == null) return false;
            Mark(mark);
            text.Append(SPRITE);
            Mark(before);
            return true;
        }

        void Mark(TextMark mark)
        {
            if (marks[^1].Item1 == text.Length) marks.RemoveAt(marks.Count - 1);
            marks.Add((text.Length, mark));
        }
    }

    private static TextMark? With(TextMark mark, string name, string value) => name switch
    {
        "b" => mark with { Bold = true },
        "nobr" => mark with { NoBreak = true },
        "link" => mark with { Link = value },
        "color" => Color(value) is { } color ? mark with { Color = color } : null,
        "size" => Percent(value) is { } size ? mark with { Size = size } : null,
        "line-height" => Percent(value) is { } height ? mark with { LineHeight = height } : null,
        "voffset" => Number(value) is { } rise ? mark with { Rise = rise } : null,
        _ => null,
    };

    private static float? Percent(string value) => value.EndsWith('%') && Number(value[..^1]) is > 0 and var percent ? percent / 100 : null;

    // Numbers that were formatted for the player's language may have a decimal comma.
    private static float? Number(string value) =>
        float.TryParse(value.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : null;

    private static SKColor? Color(string value)
    {
        if (!value.StartsWith('#'))
        {
            return value switch
            {
                "black" => SKColors.Black,
                "white" => SKColors.White,
                "red" => SKColors.Red,
                "green" => SKColors.Green,
                "blue" => SKColors.Blue,
                "yellow" => SKColors.Yellow,
                "orange" => SKColors.Orange,
                "purple" => SKColors.Purple,
                "grey" => SKColors.Gray,
                _ => null,
            };
        }
        // Texts put the opacity last, the parser wants it first.
        if (value.Length == 9) value = "#" + value[7..] + value[1..7];
        return SKColor.TryParse(value, out var color) ? color : null;
    }
}
