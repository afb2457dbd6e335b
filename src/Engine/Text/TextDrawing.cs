using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Draws plain text without tags. It is placed by the middle of its capitals, so that it looks centred in buttons and pills. Texts that were
/// drawn or measured recently are cached.
/// </summary>
public static class TextDrawing
{
    private static readonly TextFlow Centred = new() { Wraps = false, IsEven = false };

    [ThreadStatic] private static RecentTexts? t_Recent;

    public static float Measure(this TextStyle style, string text) => Find(text, style).Size.X;

    public static void Text(this SKCanvas canvas, string text, float x, float middle, TextStyle style, SKColor color,
        SKTextAlign align = SKTextAlign.Center, TextFinish? finish = null)
    {
        var block = Find(text, style);
        x -= block.Size.X * align switch { SKTextAlign.Center => 0.5f, SKTextAlign.Right => 1, _ => 0 };
        block.Draw(canvas, x, middle - block.Size.Y / 2, color, finish);
    }

    private static TextBlock Find(string text, TextStyle style) => (t_Recent ??= new RecentTexts()).Find(text, style, Centred);

    /// <summary>A cache in two generations: texts that were not used while the younger one filled up are dropped.</summary>
    private sealed class RecentTexts
    {
        private const int Most = 1000;

        private Dictionary<(string, TextStyle), TextBlock> m_Young = [], m_Old = [];

        public TextBlock Find(string text, TextStyle style, TextFlow flow)
        {
            if (m_Young.TryGetValue((text, style), out var known)) return known;
            if (!m_Old.TryGetValue((text, style), out known)) known = new TextBlock(text, style, flow, isLiteral: true);
            if (m_Young.Count == Most) (m_Young, m_Old) = ([], m_Young);
            return m_Young[(text, style)] = known;
        }
    }
}
