/*
 * Paints a text that is already broken into lines, in two stages. Cut turns the lines into pieces
 * of one run and one colour, placed in the block's own units before shrinking. Draw then moves and
 * scales the canvas and paints the pieces: first the coats, then letters, underlines and sprites
 * above them. The pieces are kept between draws unless single characters have their own colours,
 * which needs a new cut for each draw.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Starveil.Engine;

public partial class TextBlock
{
    // How far a gradient reaches above and below the middle of a line, in em.
    private const float GradientReach = 0.42f;

    // The line under a link: its distance from the letters, and its thickness, in em.
    private const float UnderlineDrop = 0.14f, UnderlineHeight = 0.07f;

    /// <summary>
    /// Filled by the first draw without character colours. The caller's colour and finish are not
    /// stored in it, so they can change without a new cut.
    /// </summary>
    private List<Piece>? m_Pieces;

    /// <summary>
    /// Shared by the blocks drawn on one thread. Whoever sets a shader or mask filter must clear it
    /// again, or it would show in the next text.
    /// </summary>
    [ThreadStatic] private static SKPaint? t_Paint;

    /// <summary>Glyphs of one style on one line, or a sprite.</summary>
    /// <param name="Underline">The line under a link; empty under other text.</param>
    private readonly record struct Piece(SKTextBlob? Glyphs, TextRun Run, float X, float Middle, SKColor? Color, SKRect Underline = default);

    /// <summary>Draws the lines with the upper left corner of the block at a point.</summary>
    public void Draw(SKCanvas canvas, float left, float top, SKColor color, TextFinish? finish = null) =>
        Draw(canvas, left, top, color, finish, m_Pieces ??= Cut(null));

    /// <summary>Draws the lines, with separate colours for some characters.</summary>
    internal void Draw(SKCanvas canvas, float left, float top, SKColor color, TextFinish? finish, IReadOnlyDictionary<int, SKColor> characters) =>
        Draw(canvas, left, top, color, finish, Cut(characters));

    private void Draw(SKCanvas canvas, float left, float top, SKColor color, TextFinish? finish, List<Piece> pieces)
    {
        var state = canvas.Save();
        canvas.Translate(left, top);
        canvas.Scale(m_Shrink);
        var paint = t_Paint ??= new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        // Each coat covers the whole text before any letter is painted, so the shadow or outline
        // of one piece can't lie on its neighbour's letters.
        for (var i = 0; i < finish?.Coats.Count; i++) DrawCoat(canvas, paint, finish.Coats[i], pieces);
        foreach (var piece in pieces)
        {
            if (piece.Glyphs == null)
            {
                DrawSprite(canvas, piece, piece.Color ?? color);
                continue;
            }
            paint.Color = piece.Color ?? color;
            // A piece with its own colour, from a tag or for a character, keeps it instead of the
            // gradient.
            paint.Shader = piece.Color == null && finish?.Gradient is { } colors ? Gradient(piece, colors, finish.Stops) : null;
            DrawGlyphs(canvas, paint, piece, 0, 0);
            if (!piece.Underline.IsEmpty) canvas.DrawRect(piece.Underline, paint);
            paint.Shader = null;
        }
        canvas.RestoreToCount(state);
    }

    private void DrawCoat(SKCanvas canvas, SKPaint paint, TextCoat coat, List<Piece> pieces)
    {
        paint.Color = coat.Color;
        // Blur is measured by the size of the block's style, so it is equal across the text, while
        // swell and drop grow with each run.
        if (coat.Blur > 0) paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, coat.Blur * m_Text.Style.Size);
        foreach (var piece in pieces)
            if (piece.Glyphs != null) DrawGlyphs(canvas, paint, piece, coat.Swell, coat.Drop);
        paint.MaskFilter = null;
    }

    private void DrawGlyphs(SKCanvas canvas, SKPaint paint, Piece piece, float swell, float drop)
    {
        swell += m_Text.Style.Swell;
        paint.Style = swell > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        // The stroke is centred on the outline, so letters grow by half of it on each side: a
        // swell of 0.1 at size 40 gives a stroke of 4 and adds 2.
        paint.StrokeWidth = swell * piece.Run.Size;
        canvas.DrawText(piece.Glyphs, piece.X, piece.Middle + drop * piece.Run.Size, paint);
    }

    private SKRect Underline(TextLine line, int first, int end)
    {
        // Takes the outermost edges because glyphs are in reading order, so in a right-to-left run
        // the first one is not the leftmost.
        var (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
        for (var i = first; i < end; i++)
            (left, right) = (MathF.Min(left, Places[i]), MathF.Max(right, Places[i] + m_Text.Glyphs[i].Advance));
        return SKRect.Create(left, line.Middle + line.Size * (HalfCapital + UnderlineDrop), right - left, line.Size * UnderlineHeight);
    }

    private static SKShader Gradient(Piece piece, SKColor[] colors, float[]? stops)
    {
        var reach = piece.Run.Size * GradientReach;
        var (top, bottom) = (new SKPoint(0, piece.Middle - reach), new SKPoint(0, piece.Middle + reach));
        return SKShader.CreateLinearGradient(top, bottom, colors, stops, SKShaderTileMode.Clamp);
    }

    private static void DrawSprite(SKCanvas canvas, Piece piece, SKColor color)
    {
        // An unknown sprite draws nothing, but its space in the line remains.
        if (TextSprites.Find(piece.Run.Mark.Sprite!) is not { } sprite) return;
        var size = piece.Run.Size * ShapedText.SPRITE_SIZE;
        var area = SKRect.Create(piece.X, piece.Middle - piece.Run.Mark.Rise - size / 2, size, size);
        if (color.Alpha == 255)
        {
            sprite(canvas, area, piece.Run.Mark.Tinted ? color : null);
            return;
        }
        // The layer fades the sprite as a whole, so its overlapping shapes don't show through each
        // other. The tint is passed opaque, or an opacity of one half would be applied twice and
        // leave a quarter.
        using var fade = new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha) };
        canvas.SaveLayer(SKRect.Inflate(area, size, size), fade);
        sprite(canvas, area, piece.Run.Mark.Tinted ? color.WithAlpha(255) : null);
        canvas.Restore();
    }

    private List<Piece> Cut(IReadOnlyDictionary<int, SKColor>? characters)
    {
        var pieces = new List<Piece>();
        using var builder = new SKTextBlobBuilder();
        var (ids, points) = (new List<ushort>(), new List<SKPoint>());
        foreach (var line in m_Lines)
        {
            for (var first = line.First; first < line.End;)
            {
                var run = m_Text.Runs[m_Text.Glyphs[first].Run];
                var color = ColorAt(first);
                ids.Clear();
                points.Clear();
                var at = first;
                // The first glyph always matches itself, so a piece has at least one glyph and the
                // outer loop moves on.
                for (; at < line.End && m_Text.Glyphs[at].Run == m_Text.Glyphs[first].Run && ColorAt(at) == color; at++)
                {
                    var glyph = m_Text.Glyphs[at];
                    ids.Add(glyph.Id);
                    // Heights are relative to the middle of the line, which is added when drawing.
                    // The sideways places are already final, so these pieces get an X of 0.
                    points.Add(new SKPoint(Places[at] + glyph.Offset.X, line.Size * HalfCapital + glyph.Offset.Y - run.Mark.Rise));
                }
                if (run.Mark.Sprite == null)
                {
                    builder.AddPositionedRun(CollectionsMarshal.AsSpan(ids), run.Font, CollectionsMarshal.AsSpan(points));
                    pieces.Add(new Piece(builder.Build(), run, 0, line.Middle, color, run.Mark.Link == null ? default : Underline(line, first, at)));
                }
                else
                {
                    pieces.Add(new Piece(null, run, Places[first], line.Middle, color));
                }
                first = at;
            }
            if (!line.IsShortened) continue;
            var dots = Dots.Cut(null)[0];
            // The dots end the line in reading direction: with a left edge of 0, a width of 200
            // and dots 20 wide, they start at 180, or at 0 if the text runs from right to left.
            pieces.Add(dots with { X = LeftOf(line) + (IsRightToLeft ? 0 : line.Width - Dots.Size.X), Middle = line.Middle });
        }
        return pieces;

        SKColor? ColorAt(int glyph)
        {
            // Looks up the glyph's first character, so a glyph that joins several takes the colour
            // of the first. Null leaves the choice to the colour given to Draw.
            if (characters != null && characters.TryGetValue(m_Text.Glyphs[glyph].Character, out var own)) return own;
            return m_Text.Runs[m_Text.Glyphs[glyph].Run].Mark.Color;
        }
    }
}
