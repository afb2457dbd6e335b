/*
 * Draws one eye or one brow per call, with side -1 or 1 choosing the half of the face. Eye first
 * works out how far the lid is open from the expression and the blink, then builds opening, shade,
 * lashes and crease from the same lid heights, so they move together. The iris is painted inside a
 * clip of the opening, and the lashes follow once that clip is gone. Brow depends on the
 * expression only and ignores the blink.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Eyes and brows. Lids slide between an open and a closed curve, so every blink is a mixture of the two.</summary>
internal static partial class Face
{
    private static void Eye(SKCanvas canvas, Features who, Expression face, Turn turn, int side, float blink, Tone skin)
    {
        // Blink scales the expression's own opening, so a narrowed eye closes from where it is. At
        // blink 1 the result is 0 for any expression.
        var open = face.Eyes * (1 - blink);
        // Raised cheeks push the lower lid up, most where it hangs lowest: with Cheeks 0.24 a y of
        // 19 becomes 15.4, while 0 stays put.
        float Low(float y) => y - face.Cheeks * 15 * y / 19;
        // Slides from the lower lid at open 0 to full at open 1, and past it for wide eyes.
        // High(-25, 18) without cheeks gives 18 closed, -3.5 half open and about -34.5 at 1.22.
        float High(float full, float low) => Low(low) + (full - Low(low)) * open;
        SKPath Place(PathText data)
        {
            using SKPath flat = Shapes.Svg(data), set = Shapes.Bend(flat, p => new(side * (48 + p.X * Size), p.Y * Size));
            return turn.Wrap(set);
        }
        // Only a curve segment, so it must follow a start point in the path. Grow lifts it above
        // the lid, which gives the lash line its upper edge.
        string Lid(float grow) => Shapes.Text(
            $"C{-21 - grow * 0.2f} {High(-13, 13) - grow} -7 {High(-25, 18) - grow} 7 {High(-26, 18) - grow}C20 {High(-26, 17) - grow} {29 + grow * 0.3f} {High(-15, 11) - grow * 0.8f}");
        var low = Shapes.Text($"C27 {Low(11)} 16 {Low(19)} 3 {Low(19)}C-10 {Low(19)} -21 {Low(14)} -30 8Z");

        using (var socket = Place($"M-32 8C-24-16-10-38 8-38C24-38 36-22 39-4C28 0 0 8-32 8Z"))
            canvas.Fill(socket, Colors.Blend(skin.Deep, new(0x8A, 0x2A, 0x5A), 0.35f).Fade(who.Lid), 5);

        using var opening = Place($"M-30 8{Lid(0)} 34-3{low}");
        canvas.Ramp(opening, new(0xF4, 0xE8, 0xEC), SKColors.White);
        canvas.Save();
        canvas.ClipPath(opening, antialias: true);
        // The iris grows only slightly with the eye and stops at 1.08 times its size, so wide eyes
        // show more white. Eyes 1 with lashes gives 20.5 * 1.14, about 23.4.
        var grown = MathF.Min(1.08f, 0.94f + face.Eyes * 0.06f) * (who.Lashes > 0 ? 20.5f : 18.5f) * Size;
        // LookX is not multiplied by side, so both eyes move the same way: at 0.85 each shifts
        // 10.2 to the right.
        using (var iris = turn.Wrap(Shapes.Oval(side * 50 + face.LookX * 12, -4 + face.LookY * 10, grown, grown * 1.06f)))
        {
            // Pupil, glow and glints are placed from the bounds of the turned iris, so they follow
            // gaze and head turn without being turned again.
            var eye = iris.TightBounds;
            var tone = Brush.Tone(who.Iris, 0.3f, 0.6f);
            canvas.Fill(iris, Dark);
            var inner = SKRect.Inflate(eye, -2.6f, -2.6f);
            using var glass = Shapes.Oval(inner.MidX, inner.MidY, inner.Width / 2, inner.Height / 2);
            canvas.Ramp(glass, tone.Deep, tone.Light);
            using var lowGlow = Shapes.Oval(inner.MidX, inner.MidY + 9, 10, 6);
            canvas.Fill(lowGlow, Colors.Blend(tone.Light, SKColors.White, 0.4f).Fade(0.7), 3);
            using var pupil = Shapes.Oval(inner.MidX, inner.MidY, inner.Width * 0.24f, inner.Height * 0.25f);
            canvas.Fill(pupil, new(0x14, 0x08, 0x16));
            using (var shade = Place($"M-34 12{Lid(0)} 38-6C30 {High(-14, 12) + 8} 20 {High(-25, 18) + 9} 6 {High(-25, 18) + 9}C-8 {High(-24, 18) + 9} -22 {High(-11, 14) + 7} -34 12Z"))
                canvas.Fill(shade, Dark.Fade(0.36), 2);
            using var glint = Shapes.Oval(eye.MidX - 7, eye.MidY - 8, 6.2f, 6.8f);
            canvas.Fill(glint, SKColors.White);
            using var spark = Shapes.Oval(eye.MidX + 8, eye.MidY + 8, 3, 3);
            canvas.Fill(spark, SKColors.White.Fade(0.85));
        }
        canvas.Restore();

        // Feature colours carry no alpha, so the top byte is set to make them opaque.
        var lash = Colors.Blend(Dark, new SKColor(0xFF000000 | who.Brow), 0.15f);
        var weight = 3.5f + who.Lashes * 3.5f;
        // Runs out along the raised lid and back along the plain one. On a closed eye both meet
        // the lower lid, and this band is what remains visible.
        using (var line = Place($"M-31 9{Lid(weight)} {36 + who.Lashes * 8} {-4 - who.Lashes * 9}C34-1 32 {High(-11, 12)} 26 {High(-17, 14)}C19 {High(-24, 17)} 12 {High(-25, 18)} 6 {High(-25, 18)}C-6 {High(-24, 18)} -20 {High(-10, 13)} -31 9Z"))
            canvas.Fill(line, lash);
        if (who.Lashes > 0.5f)
        {
            // The flicks have fixed positions and cannot follow the lid, so they go once the eye
            // is half shut; with Eyes at 0.72 that is at a blink of about 0.31.
            using (var flick = Place($"M29-16C35-21 39-25 42-31M36-9C42-13 47-17 50-23"))
                if (open > 0.5f) canvas.Strokes(flick, 6, lash);
        }

        using (var crease = Place($"M-24 {High(-10, 8) - 7}C-12 {High(-31, 2) - 4} 16 {High(-37, 2) - 4} 34 {High(-15, 4) - 7}"))
            canvas.Strokes(crease, 5, Colors.Blend(skin.Deep, Dark, 0.25f).Fade(0.75));
        using (var under = Place($"M-12 {Low(19) + 1}C2 {Low(21) + 2} 18 {Low(20)} 31 {Low(6)}"))
            canvas.Strokes(under, 3.5f, Colors.Blend(skin.Deep, Dark, 0.35f).Fade(0.8));
    }

    private static void Brow(SKCanvas canvas, Features who, Expression face, Turn turn, int side)
    {
        // Cocked raises the brow on the right of the picture by up to 14 and lowers the other by
        // up to 3.
        var lift = face.Brows * 13 + (side > 0 ? face.Cocked * 14 : -face.Cocked * 3);
        // Smaller y is higher. Worry 1 lifts the inner end by 11 and drops the outer by 8, and a
        // negative Worry reverses this into a frown. Fewer lashes make a heavier brow.
        float inner = -52 - lift - face.Worry * 11, peak = -67 - lift * 1.1f, outer = -50 - lift * 0.8f + face.Worry * 8, heavy = 4.6f + (1 - who.Lashes) * 2.6f;
        using var flat = Shapes.Band(21, inner + 2, heavy * 0.4f, 33, inner - 3 - (peak - inner) * -0.3f, heavy * 1.15f, 58, peak, heavy * 0.95f, 84, outer, 1);
        using var set = Mirror(flat, side);
        using var brow = turn.Wrap(set, 4);
        canvas.Fill(brow, new SKColor(0xFF000000 | who.Brow));
    }
}
