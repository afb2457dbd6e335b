/*
 * Turns the few numbers of a Mouth into corner heights, an upper and a lower line and a lip
 * thickness, and builds each path from them. The lips are filled first as whole shapes, then
 * either the open mouth with tongue and teeth or a single closing line is laid over them. Shine
 * and dimples come last. Coordinates are those of the face grid, so a smaller y is higher.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>The mouth: corners, upper line and lower line come from the numbers in Mouth.</summary>
internal static partial class Face
{
    private static void Lips(SKCanvas canvas, Features who, Mouth mouth, Turn turn, Tone skin)
    {
        const float middle = 94;
        // Rounding narrows the mouth and opening widens it a little: 30 with Round 0.45 and Open 1
        // gives about 26.3. This is half the width, measured from the middle.
        var wide = mouth.Width * (1 - mouth.Round * 0.42f) * (1 + mouth.Open * 0.08f);
        // Skew lowers the left corner and lifts the right one more. Smile 0.95 with Skew 0.3 puts
        // them at 84.45 and 81.15.
        float left = middle - mouth.Smile * 11 + mouth.Skew * 3, right = middle - mouth.Smile * 11 - mouth.Skew * 8;
        // A smile sinks the middle while its corners rise, which bends the line.
        var top = middle + mouth.Smile * 3 - mouth.Round * mouth.Open * 10;
        // A closed mouth has low equal to top. With Smile 0.5, Open 1 and Round 0.45, top is 91
        // and low 121.6.
        var low = top + mouth.Open * (27 + mouth.Round * 8);
        // Lashes also sets how full the lips are, from 4 at 0 to 7.6 at 1, so changing a
        // character's lashes changes the mouth too.
        float full = 4 + who.Lashes * 3.6f, bow = full + 2, hug = 0.72f + mouth.Open * 0.08f;
        SKPath Place(PathText data)
        {
            using var flat = Shapes.Svg(data);
            return turn.Wrap(flat, 8);
        }

        var tone = Brush.Tone(who.Lips, 0.5f, 0.45f);
        float foot = low + full * 1.9f;         // of the lower lip
        using (var under = Place(
            $"M{-wide * 0.5f} {low + full * 2 + 7}"
            + $"C{-wide * 0.2f} {low + full * 2 + 12} {wide * 0.3f} {low + full * 2 + 12} {wide * 0.6f} {low + full * 2 + 6}"))
            canvas.Strokes(under, 10, skin.Deep.Fade(0.55), 3);
        // Starts and ends at the left corner and closes along the upper line, so it also fills the
        // gap of an open mouth. The inside must therefore be painted after it.
        using (var lower = Place(
            $"M{-wide} {left}C{-wide * hug} {low + full * 0.9f} {-wide * 0.42f} {foot} 0 {foot}"
            + $"C{wide * 0.42f} {foot} {wide * hug} {low + full * 0.9f} {wide} {right}"
            + $"C{wide * 0.4f} {top} {-wide * 0.4f} {top} {-wide} {left}Z"))
            canvas.Ramp(lower, tone.Base, Colors.Blend(tone.Base, tone.Light, 0.35f));
        using (var upper = Place(
            $"M{-wide} {left}C{-wide * 0.6f} {top - full * 0.8f} {-wide * 0.36f} {top - bow} {-wide * 0.2f} {top - bow}"
            + $"C{-wide * 0.1f} {top - bow} {-wide * 0.06f} {top - bow + 3} 0 {top - bow + 3}"
            + $"C{wide * 0.06f} {top - bow + 3} {wide * 0.1f} {top - bow} {wide * 0.2f} {top - bow}"
            + $"C{wide * 0.36f} {top - bow} {wide * 0.6f} {top - full * 0.8f} {wide} {right}"
            + $"C{wide * 0.45f} {top + 3} {-wide * 0.45f} {top + 3} {-wide} {left}Z"))
            canvas.Ramp(upper, tone.Base, Colors.Blend(tone.Base, tone.Deep, 0.6f));

        // Below this the gap would be thinner than about one unit, so the mouth counts as closed.
        if (mouth.Open > 0.02f)
        {
            using var inside = Place(
                $"M{-wide * 0.9f} {left + 1}C{-wide * 0.4f} {top + 1} {wide * 0.4f} {top + 1} {wide * 0.9f} {right + 1}"
                + $"C{wide * 0.72f} {low - 2} {wide * 0.42f} {low + 3} 0 {low + 3}"
                + $"C{-wide * 0.42f} {low + 3} {-wide * 0.72f} {low - 2} {-wide * 0.9f} {left + 1}Z");
            canvas.Ramp(inside, new(0x4A, 0x0C, 0x20), Inside);
            canvas.Save();
            // Tongue and teeth are drawn larger than the opening and cut here. The teeth reach 12
            // above the upper line, so only their lower edge shows, and they come second to cover
            // the tongue.
            canvas.ClipPath(inside, antialias: true);
            using (var tongue = turn.Wrap(Shapes.Oval(0, low + 4, wide * 0.6f, 13), 4))
                canvas.Ramp(tongue, new(0xE8, 0x6A, 0x7A), new(0xC2, 0x3C, 0x52));
            using (var teeth = Place(
                $"M{-wide * 0.94f} {left}L0 {top - 12}L{wide * 0.94f} {right}"
                + $"C{wide * 0.5f} {top + 13} {-wide * 0.5f} {top + 13} {-wide * 0.94f} {left}Z"))
                canvas.Fill(teeth, SKColors.White);
            canvas.Restore();
        }
        else
        {
            using var line = Place(
                $"M{-wide * 1.04f} {left - 1}C{-wide * 0.4f} {top + 3} {wide * 0.4f} {top + 3} {wide * 1.04f} {right - 1}");
            canvas.Strokes(line, 5, new SKColor(0x5E, 0x10, 0x28).Fade(0.85));
        }

        using (var shine = Place(
            $"M{-wide * 0.45f} {low + full}C{-wide * 0.2f} {low + full * 1.3f} {wide * 0.05f} {low + full * 1.3f} {wide * 0.25f} {low + full}"))
            canvas.Strokes(shine, 5, SKColors.White.Fade(0.25 + who.Lashes * 0.3), 0.8f);
        // Faint or sad smiles get no dimples. The marks hang on the left and right corner heights,
        // so a skewed smile skews them too.
        if (mouth.Smile <= 0.3f) return;
        using var dimples = Place(
            $"M{-wide - 5} {left - 8}C{-wide - 9} {left - 3} {-wide - 8} {left + 4} {-wide - 4} {left + 8}"
            + $"M{wide + 5} {right - 8}C{wide + 9} {right - 3} {wide + 8} {right + 4} {wide + 4} {right + 8}");
        canvas.Strokes(dimples, 4, skin.Deep.Fade(0.5), 0.6f);
    }
}
