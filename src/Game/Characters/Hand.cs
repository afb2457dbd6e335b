using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>A hand with the wrist at 0,0, fingers up and the thumb to the left. Fingers are bands of (x, y, radius); those in Over lie across the palm.</summary>
public sealed record Hand(string Palm, float[][] Fingers, float[][]? Over = null, string Creases = "M0 0", bool Nails = false)
{
    private const string Wide = "M-12 10C-14-6-31-20-31-44C-31-62-25-72-14-74L18-74C30-71 33-56 30-38C26-18 14-6 12 10Z";

    public static readonly Hand
        // Fingers fanned and slightly bent: greeting, presenting, surprise.
        Open = new(Wide, [[-22, -24, 13, -46, -46, 11, -62, -72, 8], [-19, -64, 10.5f, -31, -98, 9.5f, -38, -130, 6.5f],
            [-4, -68, 10.5f, -7, -108, 9.5f, -6, -144, 6.5f], [11, -66, 10, 18, -102, 9, 26, -134, 6], [23, -56, 9.5f, 38, -84, 8, 52, -108, 5.5f]],
            Creases: "M-14-20C-4-34 8-38 22-36M-20-52C-8-60 8-60 24-52"),
        // The back of a relaxed hand, fingers together and curving: resting on a cheek, the hair or the heart.
        Rest = new(Wide, [[-20, -20, 13, -40, -46, 10.5f, -46, -74, 7.5f], [-20, -64, 10.5f, -27, -96, 9.5f, -24, -126, 6.5f],
            [-5, -68, 10.5f, -7, -104, 9.5f, 0, -136, 6.5f], [10, -66, 10, 13, -98, 9, 22, -126, 6], [23, -58, 9.5f, 30, -84, 8.5f, 42, -106, 5.5f]],
                Creases: "M-12-70C-12-62-12-58-10-52M4-72C4-64 4-60 5-54M18-68C18-62 18-58 17-52", Nails: true),
        // Thumb and first finger meet around something small.
        Pinch = new(Wide, [[-4, -68, 10.5f, -2, -106, 9.5f, 10, -138, 6.5f], [11, -66, 10, 22, -98, 9, 38, -124, 6], [23, -56, 9.5f, 42, -78, 8, 60, -94, 5.5f]],
            [[-18, -62, 11, -23, -98, 10, -42, -114, 8.5f, -56, -104, 6.5f], [-20, -26, 13.5f, -45, -50, 11, -58, -86, 7.5f]], "M-10-22C0-34 10-36 22-34"),
        // One finger up, the others folded under the thumb.
        Point = new(Wide, [[-19, -62, 11, -22, -102, 9.5f, -24, -140, 6.5f]],
            [[26, -56, 9.5f, 27, -72, 10, 19, -48, 8.5f], [12, -64, 10.5f, 13, -82, 10.5f, 7, -50, 9], [-3, -66, 11, -3, -86, 11, -8, -52, 9.5f],
                [-24, -24, 13, -28, -46, 11, -2, -50, 8.5f]]),
        // Folded around a handle, a waist or an elbow; seen from the back.
        Grip = new("M-12 10C-14-6-31-16-32-40C-33-60-26-70-14-72L18-72C31-70 33-54 30-38C26-18 14-6 12 10Z", [[-22, -16, 13, -42, -36, 10.5f, -50, -60, 7.5f]],
            [[24, -60, 10, 36, -78, 9.5f, 38, -100, 6.5f], [10, -66, 11, 18, -92, 10, 18, -118, 7], [-5, -68, 11, -3, -96, 10.5f, -6, -124, 7.5f], [-20, -64, 11,
                -23, -90, 10, -30, -114, 7.5f]], Nails: true),
        // Closed around a cord.
        Fist = new("M-12 10C-14-6-30-18-31-42C-32-60-25-70-14-72L18-72C30-70 33-54 30-38C26-18 14-6 12 10Z", [],
            [[26, -54, 10.5f, 26, -70, 10.5f, 18, -46, 9], [12, -62, 11, 12, -80, 11, 6, -50, 9.5f], [-3, -64, 11, -3, -84, 11.5f, -8, -52, 9.5f], [-18, -60, 11,
                -19, -78, 11, -21, -50, 9.5f], [-26, -22, 13, -30, -40, 11.5f, -4, -44, 9]]),
        // The back of a hand on the hip, fingers to the front.
        Hip = new("M-12 10C-14-6-29-18-31-42C-32-60-25-70-14-72L18-72C30-70 33-54 30-38C26-18 14-6 12 10Z", [],
            [[-19, -60, 11, -28, -84, 10.5f, -28, -110, 7.5f], [-6, -66, 11, -10, -94, 10.5f, -6, -122, 7.5f], [9, -66, 11, 10, -92, 10, 14, -116, 7], [23, -58, 10,
                28, -78, 9.5f, 32, -98, 6.5f]], Nails: true),
        // Straight fingers side by side: steepled hands.
        Blade = new(Wide, [[-20, -22, 13, -36, -50, 10.5f, -34, -82, 7.5f], [-17, -64, 11, -19, -102, 9.5f, -14, -134, 6.5f],
            [-2, -68, 11, -2, -108, 10, 2, -144, 6.5f], [13, -66, 10.5f, 15, -102, 9.5f, 17, -134, 6.5f], [25, -56, 9.5f, 29, -86, 8.5f, 30, -112, 6]],
                Creases: "M-10-66C-10-84-11-96-9-108M6-68C6-86 7-98 9-110M20-64C21-78 22-88 23-98", Nails: true);

    /// <summary>Paints the hand as one form with the forearm it grows from. Place is where the hand is on the figure.</summary>
    internal void Draw(SKCanvas canvas, SKMatrix place, SKPath forearm, Tone skin, SKColor? varnish, Action<SKPoint> held)
    {
        SKPath Put(SKPath path) { path.Transform(place); return path; }
        using (var body = Shapes.Join([forearm, Put(Shapes.Svg(Palm)), .. Fingers.Select(finger => Put(Shapes.Band(finger)))]))
        {
            canvas.Cast(body, 12, 0.4);
            canvas.Form(body, skin, 13, 0.5);
        }
        using (var creases = Put(Shapes.Svg(Creases))) canvas.Strokes(creases, 4.5f, skin.Deep.Fade(0.6));
        if (Nails) foreach (var finger in Fingers.Skip(1)) Nail(canvas, finger, place, varnish);
        held(place.MapPoint(-59, -98));
        foreach (var knots in Over ?? [])
        {
            using var finger = Put(Shapes.Band(knots));
            canvas.Cast(finger, 5, 0.3);
            canvas.Form(finger, skin, 10, 0.5);
            if (Nails) Nail(canvas, knots, place, varnish);
        }
    }

    private static void Nail(SKCanvas canvas, float[] finger, SKMatrix place, SKColor? varnish)
    {
        if (varnish is not { } colour) return;
        SKPoint tip = place.MapPoint(finger[^3], finger[^2]), joint = place.MapPoint(finger[^6], finger[^5]);
        canvas.Save();
        canvas.Translate(tip.X, tip.Y);
        canvas.RotateDegrees(MathF.Atan2(tip.X - joint.X, joint.Y - tip.Y) * 180 / MathF.PI);
        using (var nail = Shapes.Oval(0, -2, finger[^1] * 0.72f, finger[^1] * 1.2f)) canvas.Fill(nail, colour);
        using (var shine = Shapes.Oval(-1.6f, -4, 1.3f, 3)) canvas.Fill(shine, SKColors.White.Fade(0.6));
        canvas.Restore();
    }
}
