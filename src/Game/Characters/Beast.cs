/*
 * Draws an animal's head from a few shared outlines and from the colours, ears and optional mask
 * that each Beast supplies. Draw works from back to front: ears, skull, mask or muzzle, eyes, then
 * either a beak or a mouth, nose and whiskers. The order matters because each cast shadow falls on
 * the parts painted before it, so the canvas should be a layer that holds only the figure. Paired
 * parts are drawn for one side and mirrored by a scale of -1, while Eye computes its own positions
 * from the side.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>An animal's head on a grid centred between the eyes, about 240 wide; ears are drawn once and mirrored.</summary>
public sealed record Beast(uint Fur, uint Pale, string Ear, string Inner, uint Iris, uint Nose = 0x7A2E3E, string? Mask = null, uint? EarTip = null,
    bool Beak = false)
{
    /// <summary>
    /// Shared by the animals and kept for the life of the program, so they must not be disposed.
    /// Grin and Whisker are open curves for Strokes; Whisker covers the right side only.
    /// </summary>
    private static readonly SKPath
        Skull = Shapes.Svg("M-116 4C-122-70-68-112 0-112C68-112 122-70 116 4C130 16 140 34 134 52L114 52L122 72C106 74 98 86 80 92C54 110 26 114 0 114C-26 114-54 110-80 92C-98 86-106 74-122 72L-114 52L-134 52C-140 34-130 16-116 4Z"),
        Muzzle = Shapes.Svg("M0 22C14 12 30 28 38 40C62 44 84 54 82 72C78 98 34 108 0 108C-34 108-78 98-82 72C-84 54-62 44-38 40C-30 28-14 12 0 22Z"),
        Snout = Shapes.Svg("M-17 34C-16 26 16 26 17 34C17 44 6 52 0 52C-6 52-17 44-17 34Z"),
        Bill = Shapes.Svg("M-19 26C-10 16 10 16 19 26C16 48 6 62 0 68C-6 62-16 48-19 26Z"),
        Grin = Shapes.Svg("M0 52C0 66-18 72-30 62M0 52C0 66 18 72 30 62"),
        Teeth = Shapes.Svg("M-9 62L9 62L8 78C7 81 1.500 81 0 78C-1.500 81-7 81-8 78Z"),
        Whisker = Shapes.Svg("M64 58C90 50 116 48 140 52M62 68C88 66 112 72 132 82");

    /// <summary>
    /// Ears are given for the left side, at negative x. The owl's inner ear is a single move
    /// without an outline, so nothing is painted for it. An animal without a mask gets the shared
    /// muzzle.
    /// </summary>
    public static readonly Beast
        Squirrel = new(0xD8703A, 0xFFE8C8, "M-100-56C-116-116-108-164-96-186C-100-212-112-232-132-248C-98-246-72-222-68-190C-48-164-34-128-34-92Z",
            "M-88-74C-96-114-92-142-86-160C-70-146-56-122-52-96Z", 0x6A3418),
        Cat = new(0x8A86A8, 0xF6EEF6, "M-112-40C-124-100-120-146-106-168C-76-156-42-126-26-100Z", "M-98-62C-106-102-104-124-98-142C-78-132-58-114-46-98Z", 0x5FC48E,
            0xD86A84),
        Fox = new(0xE8843A, 0xFFF4E4, "M-114-40C-132-106-126-160-112-188C-78-170-40-134-24-100Z", "M-98-64C-110-110-106-136-102-156C-80-140-58-118-46-98Z", 0xC8862A,
            0x3A1A28, "M-118 10C-96 10-70 30-40 46C-20 40-8 20 0-30C8 20 20 40 40 46C70 30 96 10 118 10C140 40 120 70 80 94C30 118-30 118-80 94C-120 70-140 40-118 10Z"),
        Owl = new(0x9A6440, 0xFBE6C4, "M-112-44C-124-92-122-126-130-150C-92-142-48-124-22-100Z", "M0 0", 0xF2A93A, 0xE89A34,
            "M0-60C20-100 108-96 110-10C110 60 50 78 0 40C-50 78-110 60-110-10C-108-96-20-100 0-60Z", Beak: true);

    /// <summary>
    /// A blink of 0 is open and 1 is shut. The look values shift the pupils by 4 units for each 1,
    /// positive to the right and down.
    /// </summary>
    internal void Draw(SKCanvas canvas, float blink, float lookX = 0, float lookY = 0)
    {
        Tone fur = Brush.Tone(Fur), pale = Brush.Tone(Pale), rose = Brush.Tone(0xE89A94);
        foreach (var side in new[] { -1, 1 })
        {
            canvas.Save();
            // Side -1 gives a scale of 1, the ear as written; side 1 flips it to the right.
            canvas.Scale(-side, 1);
            using (SKPath ear = Shapes.Svg(Ear), inner = Shapes.Svg(Inner)) { canvas.Form(ear, fur, 20); canvas.Form(inner, rose, 9, 0.15); }
            canvas.Restore();
        }
        // Comes after the ears so that the skull covers their roots and throws its shadow on them.
        canvas.Cast(Skull, 12, 0.4);
        canvas.Form(Skull, fur, 34);
        if (Mask != null)
        {
            using (var mask = Shapes.Svg(Mask))
            {
                // The clip to the skull stops a mask from spilling over the outline of the head.
                canvas.Save(); canvas.ClipPath(Skull, antialias: true); canvas.Form(mask, pale, 20,
                0.12); canvas.Restore();
            }
        }
        else canvas.Form(Muzzle, pale, 20, 0.12);
        // Painted over the mask, which covers the eye region on the fox and the owl.
        foreach (var side in new[] { -1, 1 }) Eye(canvas, side, blink, lookX, lookY, fur);

        // A beak replaces all that follows, so blush, teeth, grin, snout and whiskers are skipped.
        // Its colour is taken from Nose.
        if (Beak) { canvas.Cast(Bill, 6, 0.4); canvas.Form(Bill, Brush.Tone(Nose), 9); return; }
        using (var blush = Shapes.Oval(-82, 48, 20, 13)) canvas.Fill(blush, new SKColor(0xE8, 0x50, 0x5A).Fade(0.35), 8);
        using (var blush = Shapes.Oval(82, 48, 20, 13)) canvas.Fill(blush, new SKColor(0xE8, 0x50, 0x5A).Fade(0.35), 8);
        // Records compare by value, so a Beast with the same values as Squirrel gets the teeth as
        // well. They go in before the grin, whose line then crosses their upper edge; the short
        // stroke parts them.
        if (this == Squirrel) { canvas.Fill(Teeth, SKColors.White); canvas.Strokes(Shapes.Svg("M0 64C0 68 0 72 0 78"), 3, fur.Deep); }
        canvas.Strokes(Grin, 7, Colors.Blend(fur.Deep, Palette.Night, 0.4f));
        // Covers the point at y = 52 where the two halves of the grin meet.
        canvas.Form(Snout, Brush.Tone(Nose, 0.6f), 7);
        foreach (var side in new[] { -1, 1 }) { canvas.Save(); canvas.Scale(side, 1); canvas.Strokes(Whisker, 3.5f, pale.Light.Fade(0.8)); canvas.Restore(); }
    }

    private void Eye(SKCanvas canvas, int side, float blink, float lookX, float lookY, Tone fur)
    {
        const float x = 50, y = -2;
        var line = Colors.Blend(fur.Deep, Palette.Night, 0.65f);
        // Beyond 0.7 the opening would be a sliver, less than 30 * 0.3 = 9, so a single curved lid
        // line stands for the closed eye.
        if (blink > 0.7f)
        {
            // The values put into the text are whole numbers, so no decimal separator, which
            // depends on the culture, can get into the path.
            using var shut = Shapes.Svg($"M{side * x - 26} {y + 4}C{side * x - 14} {y + 22} {side * x + 14} {y + 22} {side * x + 26} {y + 4}");
            canvas.Strokes(shut, 9, line);
            return;
        }
        using SKPath rim = Shapes.Oval(side * x, y, 29, 34 * (1 - blink)), eye = Shapes.Oval(side * x, y, 25, 30 * (1 - blink)),
            pupil = Shapes.Oval(side * x + lookX * 4, y + lookY * 4, 15, 19), glow = Shapes.Oval(side * x, y + 17, 16, 9),
            glint = Shapes.Oval(side * x - 8, y - 11, 8, 9), spark = Shapes.Oval(side * x + 9, y + 12, 4, 4);
        var iris = Brush.Tone(Iris, 0.4f, 0.6f);
        canvas.Fill(rim, line);
        canvas.Ramp(eye, Colors.Blend(iris.Deep, Palette.Night, 0.35f), iris.Base);
        canvas.Save();
        // The pupil does not shrink with a blink: at 0.5 the eye's 30 falls to 15 while the pupil
        // keeps its 19. The clip makes the lids cut it off, and also holds a far glance inside the
        // eye.
        canvas.ClipPath(eye, antialias: true);
        canvas.Fill(pupil, new(0x12, 0x08, 0x14));
        canvas.Fill(glow, iris.Light.Fade(0.75), 4);
        // Not multiplied by side: both eyes carry the glint at the upper left, since both face the
        // same light.
        canvas.Fill(glint, SKColors.White);
        canvas.Fill(spark, SKColors.White.Fade(0.85));
        canvas.Restore();
        using var brow = Shapes.Svg($"M{side * 28} -48C{side * 38} -58 {side * 54} -60 {side * 66} -50");
        canvas.Strokes(brow, 10, fur.Light.Fade(0.8), 1);
    }
}
