/*
 * Builds small pictures from shapes stacked back to front, as a rule a shadow, a gold body, a
 * coloured inside and then a glyph or text, so the order of the calls decides what is visible.
 * Square turns a centre and a size into an area. Methods that turn, move or clip the canvas do so
 * between Save and Restore, which gives the caller its canvas back unchanged. Framed does this
 * around a callback, and ThemeSwatch relies on it.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Painted pictures of things that are not pieces on the board: values, tickets, profile colours.</summary>
public static class Emblems
{
    /// <summary>A glyph in an enamelled medallion, for values that are not a currency.</summary>
    public static void Medallion(this SKCanvas canvas, SKPath glyph, Tone tone, float x, float y, float size)
    {
        var area = Square(x, y, size * 0.86f);
        var radius = area.Width / 2;
        canvas.Shadow(area, radius, size * 0.04f, size * 0.04f);
        canvas.Round(area, radius, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // Each step shrinks the area on all sides and leaves a ring of the layer below. At a size
        // of 100 the gold disc is 86 wide, the bronze 76 and the enamel 73, so the rings are 5 and
        // 1.5 wide.
        area.Inflate(-size * 0.05f, -size * 0.05f);
        canvas.Round(area, radius, Palette.Bronze);
        area.Inflate(-size * 0.015f, -size * 0.015f);
        canvas.Round(area, radius, tone.Light, tone.Base, tone.Deep);
        canvas.Icon(glyph, x, y + size * 0.02f, size * 0.50f, tone.Deep.Fade(0.7));
        canvas.Icon(glyph, x, y, size * 0.50f, SKColors.White, Palette.GoldLight);
    }

    /// <summary>A tag that says "x2".</summary>
    public static void DoubleMark(this SKCanvas canvas, float x, float y, float size)
    {
        canvas.Save();
        // Turns around the tag's own centre, so tag and text tilt together and stay in place.
        canvas.RotateDegrees(-10, x, y);
        var area = Square(x, y, size);
        canvas.Shadow(area, size * 0.30f, 5, 6);
        canvas.Round(area, size * 0.30f, Palette.GoldLight, Palette.Gold, Palette.GoldShade);
        canvas.Outline(area, size * 0.30f, 4, SKColors.White, Palette.GoldDeep);
        canvas.Text("x2", x, y, TypeScale.Heading with { Size = size * 0.50f }, Palette.Ink);
        canvas.Restore();
    }

    /// <summary>The painter's ticket: gold paper with two bites taken out, and a picture printed on it.</summary>
    public static void Ticket(this SKCanvas canvas, float x, float y, float size)
    {
        // The ticket is drawn in its own units around 0, 0, where 100 units become the given size:
        // at a size of 50 the 88 wide paper is 44 wide. The order of move, turn and scale below
        // keeps its centre at x, y.
        var paper = new SKRect(-44, -29, 44, 29);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(-14);
        canvas.Scale(size / 100);
        using var ticket = CutTicket(paper);
        using (var shadow = new SKPaint { Color = Palette.Night.Fade(0.5), IsAntialias = true, ImageFilter = SKImageFilter.CreateBlur(2.5f, 2.5f) })
        {
            // Moves the canvas instead of the path, and must be undone exactly, or the paper would
            // land on its own shadow.
            canvas.Translate(1.5f, 4);
            canvas.DrawPath(ticket, shadow);
            canvas.Translate(-1.5f, -4);
        }
        using (var fill = Surfaces.Vertical(paper, Palette.GoldLight, Palette.Gold, Palette.GoldShade)) canvas.DrawPath(ticket, fill);
        using (var edge = Surfaces.Vertical(paper, SKColors.White, Palette.GoldDeep))
        {
            (edge.Style, edge.StrokeWidth) = (SKPaintStyle.Stroke, 2);
            canvas.DrawPath(ticket, edge);
        }
        // Five dots from -17 to 17, the line along which the ticket tears. Their x of -17 matches
        // the bites in CutTicket, so change both together.
        for (var i = -2; i <= 2; i++) canvas.Round(Square(-17, i * 8.5f, 3), 1.5f, Palette.GoldDeep);
        canvas.Round(new SKRect(-6, -20, 36, 20), 5, Palette.Calm.Light, Palette.Calm.Base);
        canvas.Icon(Icons.Gallery, 15, 0, 33, SKColors.White, Palette.GoldLight);
        canvas.Icon(Icons.Star, -31, 0, 15, Palette.GoldDeep);
        canvas.Restore();
    }

    /// <summary>An empty niche: one more place in the gallery.</summary>
    public static void Niche(this SKCanvas canvas, float x, float y, float size)
    {
        var area = SKRect.Create(x - size * 0.31f, y - size * 0.42f, size * 0.62f, size * 0.84f);
        Arch(area, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // Covers all but a gold rim of 5 at a size of 100.
        Arch(SKRect.Inflate(area, -size * 0.05f, -size * 0.05f), Palette.Candle, Palette.Mauve, Palette.Velvet);
        canvas.Icon(Icons.Plus, x, y + size * 0.04f, size * 0.30f, Palette.GoldLight, Palette.Gold);

        void Arch(SKRect part, params SKColor[] colors)
        {
            // The corners go clockwise from the upper left. Radii of half the width turn the top
            // into a half circle, while the bottom stays almost square: at a size of 100 the outer
            // arch is 62 wide, with radii of 31 and 4.
            SKPoint round = new(part.Width / 2, part.Width / 2), plain = new(size * 0.04f, size * 0.04f);
            using var shape = new SKRoundRect();
            shape.SetRectRadii(part, [round, round, plain, plain]);
            using var paint = Surfaces.Vertical(part, colors);
            canvas.DrawRoundRect(shape, paint);
        }
    }

    /// <summary>A portrait in its frame, whose rim covers the edge of the portrait.</summary>
    public static void Portrait(this SKCanvas canvas, IPicture? portrait, IPicture? frame, SKRect area)
    {
        // Leaves 12% free on each side, 24 of 200. The frame is drawn last over the full area, so
        // its rim has to be wide enough to cover that strip. Either picture may be null and is
        // then left out.
        var inside = SKRect.Inflate(area, -area.Width * 0.12f, -area.Height * 0.12f);
        canvas.Save();
        using (var window = new SKRoundRect(inside, area.Width * 0.18f)) canvas.ClipRoundRect(window, antialias: true);
        portrait?.Draw(canvas, inside);
        canvas.Restore();
        frame?.Draw(canvas, area);
    }

    /// <summary>The two colours of a profile.</summary>
    public static void ThemeSwatch(this SKCanvas canvas, SKColor ground, SKColor accent, SKRect area)
    {
        area.Inflate(-area.Width * 0.1f, -area.Height * 0.1f);
        canvas.Framed(area, area.Width * 0.25f, window =>
        {
            // Fills all that the clip allows, so it depends on the window that Framed has set.
            canvas.DrawColor(ground);
            canvas.Translate(window.MidX, window.MidY);
            canvas.RotateDegrees(-45);
            // After the turn by -45 degrees, the half below the local zero line lies to the lower
            // right, so the accent fills that half. The rectangle is twice as wide as the window,
            // to reach the corners along the diagonal.
            canvas.Round(new SKRect(-window.Width, 0, window.Width, window.Height), 0, accent);
        });
    }

    /// <summary>A badge for what is unlimited for some time. Blue, like everything that has to do with time.</summary>
    public static void InfinityBadge(this SKCanvas canvas, float x, float y, float size)
    {
        var area = Square(x, y, size);
        canvas.Shadow(area, size / 2, 4, 4);
        canvas.Round(area, size / 2, SKColors.White);
        // What stays uncovered is a white rim, 7 wide at a size of 100.
        area.Inflate(-size * 0.07f, -size * 0.07f);
        canvas.Round(area, size / 2, Palette.Info.Light, Palette.Info.Base);
        canvas.Infinity(x, y, size * 0.56f, SKColors.White);
    }

    /// <summary>Paints into a small golden frame. The action gets the area inside it.</summary>
    public static void Framed(this SKCanvas canvas, SKRect area, float radius, Action<SKRect> paint)
    {
        // The rim is 4.5% of the width, but at least 2, which applies below a width of about 44.
        // The inner radius is smaller by the rim, so that both corners share a centre.
        var rim = MathF.Max(2, area.Width * 0.045f);
        canvas.Shadow(area, radius, rim, rim);
        canvas.Round(area, radius, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        area.Inflate(-rim, -rim);
        canvas.Save();
        using (var window = new SKRoundRect(area, radius - rim)) canvas.ClipRoundRect(window, antialias: true);
        paint(area);
        // Also undoes whatever the action did to the canvas's transform.
        canvas.Restore();
    }

    /// <summary>
    /// The width is measured along the middle of the line; half the stroke comes on top at each
    /// end, so 100 becomes 117.
    /// </summary>
    public static void Infinity(this SKCanvas canvas, float x, float y, float width, SKColor color)
    {
        using var loops = new SKPathBuilder();
        float w = width / 2, h = width * 0.3f;
        // Four curves: centre, right end, centre, left end, centre. The control points before and
        // after the centre mirror each other, at 22.5 and 37.5 from it for a width of 100, so the
        // line crosses itself without a kink.
        loops.MoveTo(x, y);
        loops.CubicTo(x + w * 0.45f, y - h * 1.25f, x + w, y - h, x + w, y);
        loops.CubicTo(x + w, y + h, x + w * 0.45f, y + h * 1.25f, x, y);
        loops.CubicTo(x - w * 0.45f, y - h * 1.25f, x - w, y - h, x - w, y);
        loops.CubicTo(x - w, y + h, x - w * 0.45f, y + h * 1.25f, x, y);
        using var path = loops.Detach();
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width * 0.17f,
            StrokeJoin = SKStrokeJoin.Round,
            Color = color,
        };
        canvas.DrawPath(path, paint);
    }

    private static SKPath CutTicket(SKRect paper)
    {
        using var outline = new SKPathBuilder();
        outline.AddRoundRect(paper, 8, 8);
        using var bites = new SKPathBuilder();
        // The circles are centred on the edges of the paper, so only half of each bites in, 6.5
        // deep.
        bites.AddCircle(-17, paper.Top, 6.5f);
        bites.AddCircle(-17, paper.Bottom, 6.5f);
        using SKPath whole = outline.Detach(), holes = bites.Detach();
        return whole.Op(holes, SKPathOp.Difference);
    }

    private static SKRect Square(float x, float y, float size) => SKRect.Create(x - size / 2, y - size / 2, size, size);
}
