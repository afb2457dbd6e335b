/*
 * Layers a pose from back to front: load behind, cape, back hair, body, face with front hair and
 * jewels, load in front, then the arms. Draw is the entry for any Picture and wraps it in a layer
 * of its own, while Paint does the work for a Pose. The order of the calls decides what covers
 * what, and each change of the canvas is undone before the next part.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Puts a half figure together on a transparent 900 x 1100 picture.</summary>
public static class Figure
{
    public const int WIDTH = 900, HEIGHT = 1100;
    private const float HeadScale = 1.16f;

    /// <summary>Blink goes from 0 (open) to 1 (closed).</summary>
    public static void Draw(SKCanvas canvas, Picture picture, float blink = 0)
    {
        canvas.SaveLayer();     // shadows stay on the figure
        picture.Paint(canvas, blink);
        canvas.Restore();
    }

    internal static void Paint(SKCanvas canvas, Pose pose, float blink)
    {
        var who = pose.Who;
        Tone skin = Brush.Tone(who.Features.Skin), hair = Brush.Tone(who.HairColour, 0.42f, 0.7f);
        // Null is kept as null, which Hand reads as no painted nails.
        SKColor? varnish = who.Varnish is { } colour ? new SKColor(0xFF000000 | colour) : null;
        var turn = new Turn(pose.Side * MathF.PI / 180, pose.Up * MathF.PI / 180);

        canvas.Save();
        // The pivot is the middle of the bottom edge, so the figure leans without sliding off its
        // base.
        canvas.RotateDegrees(pose.Lean, 450, 1100);
        if (pose.Carries is { Behind: true } load) Props.Carried(canvas, load);
        if (who.Outfit.Cape is { } cape) Outfit.DrawCape(canvas, cape);
        // Back hair goes under the body and the face over it, which is why the head is set up
        // twice.
        Head(() => HairStyle.Draw(canvas, who.Hair.Back, hair, turn));
        canvas.Save();
        canvas.Translate(450, 598);
        who.Outfit.DrawBody(canvas, skin);
        canvas.Restore();
        Head(() =>
        {
            // Falls on the body just painted, before the face covers its upper part, and shifts
            // with the turn of the head.
            using (var chin = Shapes.Oval(turn.Side * 60, 70, 84, 92)) canvas.Cast(chin, 30, 0.5);
            Face.Ears(canvas, who.Features, turn);
            Face.Draw(canvas, who.Features, pose.Face, turn, blink);
            HairStyle.Draw(canvas, who.Hair.Front, hair, turn);
            who.Jewels?.Invoke(canvas, turn);
        });
        if (pose.Carries is { Behind: false } thing) Props.Carried(canvas, thing);
        // Arms come last so that hands can touch the face or hold the load.
        if (pose.Left is { } left) who.Outfit.DrawArm(canvas, left, -1, skin, varnish);
        if (pose.Right is { } right) who.Outfit.DrawArm(canvas, right, 1, skin, varnish);
        canvas.Restore();

        // Puts the origin between the eyes at (450, 362). Tilt turns about a point 170 below, at
        // (450, 532), near the chin and neck; it is set before the scale, so that 170 is in
        // picture units.
        void Head(Action draw)
        {
            canvas.Save();
            canvas.Translate(450, 362);
            canvas.RotateDegrees(pose.Tilt, 0, 170);
            canvas.Scale(HeadScale);
            draw();
            canvas.Restore();
        }
    }
}
