/*
 * Paints a squirrel that holds a gem, from back to front: tail, body, legs, gem, arms, collar and
 * head, each layer covering part of the one before. The large shapes are static paths shared by
 * all poses, while the arms and the collar are built and disposed on each call. The values of the
 * record and the blink affect only the head, which is drawn last under its own transform.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Tassel, who keeps topazes for the winter.</summary>
public sealed record SquirrelPose(float Tilt = 6, float LookX = 0.3f, float LookY = 0.2f) : Picture
{
    /// <summary>
    /// Body and belly are centred on x = 420: the body's edges at 250 and 590 are both 170 away.
    /// Thigh, foot and toes exist for the left side only.
    /// </summary>
    private static readonly SKPath
        Tail = Shapes.Svg("M470 1040C520 1096 680 1104 770 1040C876 964 900 850 880 760C866 690 836 640 840 560C842 500 872 452 884 400C894 340 862 282 800 262C726 240 650 284 616 356C588 416 594 480 612 540C634 620 640 680 620 760C600 850 540 930 470 1040Z"),
        TailLight = Shapes.Svg("M600 1040C700 1010 780 930 784 830C786 740 730 660 728 560C726 460 760 380 836 340C800 300 716 310 680 390C646 470 676 560 690 660C702 760 680 880 600 1040Z"),
        TailFur = Shapes.Svg("M650 1060C780 1030 850 930 846 800M640 960C720 900 760 820 750 730M632 560C610 480 630 390 710 330M800 700C770 620 770 520 820 440M664 760C676 690 660 620 644 560M560 1030C640 1000 700 940 720 880M760 620C740 540 760 440 830 390"),
        Body = Shapes.Svg("M420 640C300 640 262 760 250 870C236 990 280 1076 420 1076C560 1076 604 990 590 870C578 760 540 640 420 640Z"),
        Belly = Shapes.Svg("M420 690C346 690 322 790 318 880C314 980 350 1044 420 1044C490 1044 526 980 522 880C518 790 494 690 420 690Z"),
        Thigh = Shapes.Svg("M250 900C200 920 186 1010 226 1058C262 1086 340 1080 350 1040C356 980 310 896 250 900Z"),
        Foot = Shapes.Svg("M232 1050C250 1024 330 1022 356 1044C372 1062 360 1084 336 1086L250 1086C224 1084 220 1066 232 1050Z"),
        Toes = Shapes.Svg("M286 1052C282 1064 282 1072 284 1084M318 1050C316 1062 316 1072 318 1084");

    private static readonly Tone Topaz = new(new(0xFF, 0xEA, 0xA0), new(0xF6, 0xB0, 0x2C), new(0xB0, 0x62, 0x12));

    internal override void Paint(SKCanvas canvas, float blink)
    {
        Tone fur = Brush.Tone(Beast.Squirrel.Fur), pale = Brush.Tone(Beast.Squirrel.Pale);
        canvas.Form(Tail, fur, 60);
        canvas.Fill(TailLight, pale.Base.Fade(0.62), 20);
        canvas.Strokes(TailFur, 20, fur.Deep.Fade(0.45), 3);
        canvas.Form(Body, fur, 44);
        canvas.Form(Belly, pale, 36, 0.1);
        foreach (var side in new[] { 1, -1 })
        {
            canvas.Save();
            // Mirrors about x = 420 for side -1, so the thigh's edge at 250 lands on 590.
            canvas.Scale(side, 1, 420, 0);
            canvas.Cast(Thigh, 12, 0.35);
            canvas.Form(Thigh, fur, 28);
            canvas.Form(Foot, pale, 14);
            canvas.Strokes(Toes, 6, pale.Deep);
            canvas.Restore();
        }
        // Has to come after the belly and before the arms, so that the paws lie over the gem.
        Props.Gem(canvas, 420, 884, 92, Topaz);
        // Here the side is worked into the coordinates instead of the canvas: the arm runs through
        // x = 300, 276 and 326 for -1, and through 540, 564 and 514 for 1.
        foreach (var side in new[] { -1, 1 })
        {
            using SKPath arm = Shapes.Band(420 + side * 120, 730, 40, 420 + side * 144, 836, 34, 420 + side * 94, 898, 27),
                paw = Shapes.Join(Shapes.Band(420 + side * 86, 902, 24, 420 + side * 64, 884, 12), Shapes.Band(420 + side * 86, 902, 22, 420 + side * 54, 906, 12),
                Shapes.Band(420 + side * 86, 908, 20, 420 + side * 58, 928, 11));
            canvas.Cast(arm, 14, 0.4);
            canvas.Form(arm, fur, 22);
            canvas.Cast(paw, 8, 0.4);
            canvas.Form(paw, pale, 11);
        }
        canvas.Save();
        // Lifts the collar to the neck: the ribbon's ends move from y = 668 to 642, next to the
        // top of the body at 640.
        canvas.Translate(0, -26);
        Collar(canvas);
        canvas.Restore();
        canvas.Save();
        canvas.Translate(420, 470);
        // The pivot is set before the scale, so it is not enlarged: the head tilts about (420,
        // 620), just above the body.
        canvas.RotateDegrees(Tilt, 0, 150);
        canvas.Scale(1.72f);
        Beast.Squirrel.Draw(canvas, blink, LookX, LookY);
        canvas.Restore();
    }

    private static void Collar(SKCanvas canvas)
    {
        using SKPath ribbon = Shapes.Band(300, 668, 17, 420, 722, 19, 540, 668, 17), cord = Shapes.Svg("M420 735l0 24");
        canvas.Cast(ribbon, 8, 0.4);
        canvas.Form(ribbon, Brush.Tone(0x7B3CC4), 12);
        canvas.Piping(cord, 8);
        using SKPath tassel = Shapes.Svg("M408 768L432 768L442 818C430 824 410 824 398 818Z"),
            threads = Shapes.Svg("M412 776C408 790 406 804 406 818M420 776C420 790 420 804 420 820M428 776C432 790 434 804 434 818");
        canvas.Form(tassel, Brush.Tone(0xEFB95A, 0.7f), 8);
        canvas.Strokes(threads, 4, Palette.GoldDeep);
        // Comes last to hide the gap between the end of the cord at y = 759 and the top of the
        // tassel at 768.
        canvas.Ball(420, 764, 14, Jewellery.Gold);
    }
}
