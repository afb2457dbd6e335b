/*
 * Dresses and paints the torso and arms from plain data: the records hold colours, measures and
 * SVG outlines, and Outfit turns them into shapes on the canvas. DrawBody expects a canvas that
 * already has 0,0 at the hollow of the neck, while DrawCape and DrawArm start from the 900 x 1100
 * figure and find the neck or shoulder themselves. DrawBody does not paint the cape, so the caller
 * chooses when it goes on. DrawArm first works out where the sleeve ends, and its local functions
 * share those values to keep sleeve, hand and cuff in line.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>A piece of clothing on the torso grid: 0,0 is the hollow of the neck, the waist at 390. Trim is gold piping and buttons.</summary>
public sealed record Cloth(string Outline, uint Colour, string Folds = "M0 0", float Depth = 22, string Trim = "M0 0", float TrimWidth = 8, bool Gilded = false,
    uint? Stripe = null);

/// <summary>How an arm is dressed. Length is how much the sleeve covers (0 to 2, the elbow at 1).</summary>
public sealed record Sleeve(uint Colour, float Length, uint Cuff, float Puff = 1, float CuffWidth = 8, uint? Glove = null, uint? Stripe = null);

/// <summary>Clothes from the skin outwards, the build of the shoulders, and a jewel at the neck.</summary>
public sealed record Outfit(Cloth[] Layers, Sleeve Sleeve, float Shoulder = 132, float Arm = 1, Action<SKCanvas>? Jewel = null, Cloth? Cape = null)
{
    /// <summary>
    /// The skin stops in a straight edge at y = 150, so anything visible of the torso below that
    /// has to come from Layers.
    /// </summary>
    private const string Body = "M-35-170C-33-110-34-66-39-44C-48-18-92-2-128 14L-110 150L110 150L128 14C92-2 48-18 39-44C34-66 33-110 35-170Z";

    internal void DrawBody(SKCanvas canvas, Tone skin)
    {
        using (var body = Shapes.Svg(Body)) canvas.Form(body, skin, 24, 0.2);
        using (var bones = Shapes.Svg("M-12 6C-40-8-70 2-100 14M12 6C40-8 70 2 100 14")) canvas.Strokes(bones, 7, skin.Deep.Fade(0.5), 1.2f);
        using (var neck = Shapes.Svg("M-30-70C-24-40-16-14-8 2M32-70C26-40 18-14 9 2")) canvas.Strokes(neck, 8, skin.Deep.Fade(0.35), 2);
        // Array order is painting order, so the outermost garment must be last; the jewel then
        // lies on top of them all.
        foreach (var cloth in Layers) Draw(canvas, cloth);
        Jewel?.Invoke(canvas);
    }

    internal static void DrawCape(SKCanvas canvas, Cloth cape)
    {
        canvas.Save();
        // Puts 0,0 at the neck, in the middle of the 900 wide figure and 60 above the shoulder
        // joints that DrawArm uses.
        canvas.Translate(450, 598);
        Draw(canvas, cape);
        canvas.Restore();
    }

    private static void Draw(SKCanvas canvas, Cloth cloth)
    {
        var tone = Brush.Tone(cloth.Colour, cloth.Gilded ? 0.7f : 0.38f, 0.6f);
        using SKPath shape = Shapes.Svg(cloth.Outline), folds = Shapes.Svg(cloth.Folds), trim = Shapes.Svg(cloth.Trim);
        canvas.Cast(shape, 9, 0.35);
        canvas.Form(shape, tone, cloth.Depth, 0.35);
        canvas.Save();
        // Keeps stripes and folds inside the garment. The trim is painted after the restore, so
        // piping along an edge keeps its full width.
        canvas.ClipPath(shape, antialias: true);
        // Without a stripe colour the loop never starts. Otherwise y runs 20, 66, 112 up to 526,
        // which gives twelve bands 20 high with gaps of 26, each sagging by 19.5 in the middle as
        // if round a body.
        for (var y = 20; cloth.Stripe is { } stripe && y < 560; y += 46)
        {
            using (var band = Shapes.Svg($"M-190 {y}C-80 {y + 26} 80 {y + 26} 190 {y}L190 {y + 20}C80 {y + 46}-80 {y + 46}-190 {y + 20}Z"))
                canvas.Multiply(band, stripe);
        }

        canvas.Strokes(folds, 16, tone.Deep.Fade(0.6), 3);
        // A light copy of the folds, up and to the left of the dark one, makes them look raised.
        // The clip was set before this move and stays where the garment is.
        canvas.Translate(-10, -3);
        canvas.Strokes(folds, 10, tone.Light.Fade(0.42), 3);
        canvas.Restore();
        canvas.Piping(trim, cloth.TrimWidth);
    }

    /// <summary>Sleeve, forearm and hand; side is -1 for the arm on the left of the picture.</summary>
    internal void DrawArm(SKCanvas canvas, Arm arm, int side, Tone skin, SKColor? varnish)
    {
        SKPoint shoulder = new(450 + side * Shoulder, 658), elbow = new(arm.ElbowX, arm.ElbowY), wrist = new(arm.WristX, arm.WristY);
        SKPoint Between(SKPoint a, SKPoint b, float t) => new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t);
        SKPath Limb(SKPoint a, float ra, SKPoint b, float rb, SKPoint c, float rc) => Shapes.Band(a.X, a.Y, ra * Arm, b.X, b.Y, rb * Arm, c.X, c.Y, rc * Arm);

        var cloth = Brush.Tone(Sleeve.Colour, 0.38f, 0.6f);
        // Above 0 only when the sleeve passes the elbow, and then the share of the forearm it
        // covers. Length 1.7 gives 0.7 and ends 70% of the way from elbow to wrist; Length 0.6
        // gives 0 and ends 60% down the upper arm.
        var reach = Math.Max(0, Sleeve.Length - 1);
        SKPoint from = reach > 0 ? elbow : shoulder, to = reach > 0 ? wrist : elbow, end = Between(from, to, reach > 0 ? reach : Sleeve.Length);
        var along = MathF.Atan2(to.Y - from.Y, to.X - from.X);
        // Half the sleeve's width at its end, still without the Arm factor. Limb multiplies by Arm
        // itself, so the clip and the cuff have to do it too.
        var width = reach > 0 ? 30 - reach * 6 : 37 * Sleeve.Puff;
        using var upper = Limb(shoulder, 43, Between(shoulder, reach > 0 ? elbow : end, 0.5f), reach > 0 ? 39 : 41 * Sleeve.Puff, reach > 0 ? elbow : end,
            reach > 0 ? 32 : width);
        using var lowerSleeve = Limb(elbow, 32, Between(elbow, end, 0.72f), 32 * Sleeve.Puff, end, width);
        // The copy matters for a short sleeve: upper and sleeve are both disposed, so they must be
        // separate paths.
        using var sleeve = reach > 0 ? Shapes.Join(upper, lowerSleeve) : new SKPath(upper);

        // A long sleeve goes under the hand, which is then clipped at the cuff. A short one is
        // painted after the arm, so that it lies over the skin.
        if (reach > 0) DrawSleeve();
        canvas.Save();
        if (reach > 0) ClipBeyondCuff();
        using (SKPath lower = Limb(elbow, 25, Between(elbow, wrist, 0.3f), 27, wrist, 17), above = Limb(shoulder, 34, Between(shoulder, elbow, 0.5f), 31, elbow, 25))
        {
            using var bare = reach > 0 ? new SKPath(lower) : Shapes.Join(above, lower);
            // The square root makes hands grow more slowly than limbs: Arm 1.44 thickens the arm
            // by 1.44 but the hand by only 1.2.
            var size = 1.16f * MathF.Sqrt(Arm);
            // Scaling and mirroring come first, then turning, then the move to the wrist; in
            // another order the hand would swing away from the joint.
            var place = SKMatrix.CreateScale(arm.Mirror ? -size : size, size)
                .PostConcat(SKMatrix.CreateRotationDegrees(arm.Turn)).PostConcat(SKMatrix.CreateTranslation(wrist.X, wrist.Y));
            // A glove replaces the skin tone and drops the varnish. The hand calls back with the
            // point where the held thing belongs.
            arm.Hand.Draw(canvas, place, bare, Sleeve.Glove is { } glove ? Brush.Tone(glove, 0.5f) : skin, Sleeve.Glove == null ? varnish : null,
                at => Props.Held(canvas, arm.Holds, at));
        }
        canvas.Restore();
        if (reach <= 0) DrawSleeve();
        Cuff();

        void DrawSleeve()
        {
            canvas.Cast(sleeve, 14, 0.4);
            canvas.Form(sleeve, cloth, 22, 0.45);
            using (var seam = Shapes.Oval(shoulder.X - side * 24, shoulder.Y - 16, 20, 20))
                canvas.Melt(seam, Colors.Blend(cloth.Base, cloth.Light, 0.14f).Fade(0.7), 11);
            if (Sleeve.Stripe is { } colour)
            {
                // The lower sleeve is cut out here because Multiply would darken the stripes twice
                // where the two parts overlap at the elbow.
                Stripes(upper, reach > 0 ? lowerSleeve : null, shoulder, elbow, colour);
                if (reach > 0) Stripes(lowerSleeve, null, elbow, wrist, colour);
            }
            canvas.Save();
            canvas.ClipPath(sleeve, antialias: true);
            Gathers();
            canvas.Restore();
        }

        void ClipBeyondCuff()
        {
            // Builds a large rectangle that starts beyond the sleeve's end and clips to it;
            // DrawArm restores the canvas. With Length 1.5 and Arm 1 the width is 27, so the cut
            // is 18.9 past the end, under the cuff centred at 19.44.
            SKPoint across = Shapes.Polar(along + MathF.PI / 2, 900), far = Shapes.Polar(along, 900), start = end + Shapes.Polar(along, width * Arm * 0.7f);
            using var half = new SKPathBuilder();
            half.AddPoly([start - across, start + across, start + across + far, start - across + far], true);
            using var beyond = half.Detach();
            canvas.ClipPath(beyond, antialias: true);
        }

        void Stripes(SKPath on, SKPath? except, SKPoint start, SKPoint stop, uint colour)
        {
            canvas.Save();
            canvas.ClipPath(on, antialias: true);
            if (except != null) canvas.ClipPath(except, SKClipOperation.Difference, true);
            var direction = MathF.Atan2(stop.Y - start.Y, stop.X - start.X);
            SKPoint across = Shapes.Polar(direction + MathF.PI / 2, 60), bow = Shapes.Polar(direction, 14);
            // Rings are 46 apart, as a share of the limb: length 230 gives steps of 0.2. The range
            // runs past both joints to cover the round ends, and the minimum of 60 keeps the step
            // finite when the joints coincide.
            for (var t = -0.05f; t < 1.2f; t += 46 / MathF.Max(60, (stop - start).Length))
            {
                var at = Between(start, stop, t);
                using var ring = Shapes.Band(at.X - across.X, at.Y - across.Y, 10, at.X + bow.X, at.Y + bow.Y, 10, at.X + across.X, at.Y + across.Y, 10);
                canvas.Multiply(ring, colour);
            }
            canvas.Restore();
        }

        // Folds run from the cuff into the fullness of the sleeve.
        void Gathers()
        {
            using var lines = new SKPathBuilder();
            for (var i = -1.5f; i <= 1.5f; i++)
            {
                // Doubling across at the far end spreads the four folds away from the cuff; the
                // sleeve's clip cuts off what runs outside.
                SKPoint across = Shapes.Polar(along + MathF.PI / 2, i * width * 0.5f), start = end + Shapes.Polar(along, width * 0.7f) + across,
                    far = Between(end, from, 0.62f) + across + across;
                lines.MoveTo(start);
                lines.CubicTo(Between(start, far, 0.3f) + across, Between(start, far, 0.7f) + across, far);
            }
            using var folds = lines.Detach();
            canvas.Strokes(folds, 8, cloth.Deep.Fade(Sleeve.Puff > 1.1f ? 0.6 : 0.3), 2);
        }

        void Cuff()
        {
            // Centred a little beyond the cut of ClipBeyondCuff and painted last, so it hides the
            // edge between sleeve and arm.
            SKPoint across = Shapes.Polar(along + MathF.PI / 2, width * Arm), at = end + Shapes.Polar(along, width * Arm * 0.72f), bow = Shapes.Polar(along, 7);
            using var cuff = Shapes.Band(at.X - across.X, at.Y - across.Y, Sleeve.CuffWidth, at.X + bow.X, at.Y + bow.Y, Sleeve.CuffWidth * 1.1f, at.X + across.X,
                at.Y + across.Y, Sleeve.CuffWidth);
            canvas.Form(cuff, Brush.Tone(Sleeve.Cuff, 0.7f, 0.6f), Sleeve.CuffWidth, 0.4);
        }
    }
}
