/*
 * Builds headwear as functions of a canvas and a turn, the same call Figure makes on a character's
 * jewels. The outer call only captures colours; the paths are parsed, turned and disposed on each
 * painting. Cloth and straw go through Soft and metal frames through Wire. Functions joined with +
 * run from left to right, so a later one paints over an earlier one. Shapes use the face grid,
 * where the eyes are at y 0 and the crown is at negative y.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Hats, scarves and glasses for any head; join several with +.</summary>
internal static class Hats
{
    /// <summary>
    /// The path holds two outlines, the cloth and the opening for the face. Even-odd filling leaves
    /// the inner one empty whichever way it is drawn, and it must be set before Soft fills and
    /// clips with the path.
    /// </summary>
    public static Action<SKCanvas, Turn> Scarf(uint colour) => (canvas, turn) =>
    {
        using SKPath hood = turn.Slide(Shapes.Svg("M-126-10C-142-140-92-212 0-214C92-212 142-140 126-10C134 60 136 150 176 214L0 260L-176 214C-136 150-134 60-126-10ZM-90-20C-88 40-76 120 0 150C76 120 88 40 90-20C90-90 56-124 0-124C-56-124-90-90-90-20Z"), 16), folds = turn.Slide(Shapes.Svg("M-20-200C-90-190-122-110-112 0M-40-130C-96-110-104-40-100 30C-96 90-70 140-30 164M20-200C90-190 122-110 112 0M100 20C98 80 70 130 20 164M-108 60C-100 110-80 140-50 170"), 16);
        hood.FillType = SKPathFillType.EvenOdd;
        Soft(canvas, hood, folds, colour, 20);
    };

    public static Action<SKCanvas, Turn> Turban(uint colour, Tone stone) => (canvas, turn) =>
    {
        using SKPath wrap = turn.Slide(Shapes.Svg("M-118-40C-160-110-130-246 0-252C130-246 160-110 118-40C70-96 30-112 0-116C-30-112-70-96-118-40Z"), 12),
            folds = turn.Slide(Shapes.Svg("M-118-60C-90-150 0-200 110-210M-126-100C-90-190 0-236 70-240M118-60C90-140 40-180-60-220M128-110C100-170 60-196 10-210M-90-70C-50-120 10-150 70-150"), 12);
        Soft(canvas, wrap, folds, colour, 26);
        // Placed through the turn and painted after the cloth, so the stone stays at the front of
        // the wrap as the head moves.
        var pin = turn.Spin(0, -148, 60);
        Jewellery.Drop(canvas, pin.X, pin.Y, 18, stone);
    };

    public static Action<SKCanvas, Turn> Beret(uint colour) => (canvas, turn) =>
    {
        using SKPath felt = turn.Slide(Shapes.Svg("M-122-100C-190-130-170-230-40-250C70-266 170-220 150-140C140-100 120-96 112-100C60-140-60-140-122-100Z"), 12),
            folds = turn.Slide(Shapes.Svg("M-110-110C-150-150-110-210-30-224M110-110C130-150 110-200 60-226"), 12),
            stalk = turn.Slide(Shapes.Svg("M-6-246C-8-262 0-272 8-270L10-246Z"), 12);
        // The stalk goes first, so the felt covers its foot.
        canvas.Form(stalk, Brush.Tone(colour), 5);
        Soft(canvas, felt, folds, colour, 28);
    };

    public static Action<SKCanvas, Turn> Straw(uint ribbon) => (canvas, turn) =>
    {
        using SKPath crown = turn.Slide(Shapes.Svg("M-104-120C-110-230-60-262 0-262C60-262 110-230 104-120Z"), 10),
            brim = turn.Slide(Shapes.Svg("M-208-84C-170-150-90-168 0-168C90-168 170-150 208-84C150-116 80-124 0-124C-80-124-150-116-208-84Z"), 10),
            weave = turn.Slide(Shapes.Svg("M-180-100C-110-146 110-146 180-100M-190-92C-110-136 110-136 190-92M-92-200C-50-216 50-216 92-200M-84-230C-50-244 50-244 84-230"), 10), band = turn.Slide(Shapes.Svg("M-105-170C-60-190 60-190 105-170L108-140C60-162-60-162-108-140Z"), 10);
        // One weave serves all three parts, since Soft cuts it to the shape at hand. The brim is
        // last because it has to hide the lower edges of crown and band.
        Soft(canvas, crown, weave, 0xF0CC84, 26);
        Soft(canvas, band, weave, ribbon, 9);
        Soft(canvas, brim, weave, 0xF0CC84, 14);
    };

    public static Action<SKCanvas, Turn> TopHat(uint colour, uint ribbon) => (canvas, turn) =>
    {
        using SKPath crown = turn.Slide(Shapes.Svg("M-88-120L-100-300C-60-318 60-318 100-300L88-120Z"), 10),
            brim = turn.Slide(Shapes.Svg("M-156-130C-150-96-80-104 0-104C80-104 150-96 156-130C150-160 80-150 0-150C-80-150-150-160-156-130Z"), 10),
            band = turn.Slide(Shapes.Svg("M-92-178C-60-168 60-168 92-178L89-136C60-128-60-128-89-136Z"), 10), none = Shapes.Svg("M0 0");
        // The empty path has a start point and no lines, so Soft strokes no folds on the smooth
        // hat. As with the straw hat, the brim closes over the crown and the band, whose lower
        // part it covers.
        Soft(canvas, crown, none, colour, 26);
        Soft(canvas, band, none, ribbon, 9);
        Soft(canvas, brim, none, colour, 12);
    };

    /// <summary>Spectacles: round, or pointed like a cat's eyes.</summary>
    public static Action<SKCanvas, Turn> Glasses(uint colour, bool cat = false) => (canvas, turn) =>
    {
        // Both lenses are drawn around 0 for the right eye. The loop moves them out by 51 and
        // mirrors them, so the point of a cat's eye at 56 ends at 107 on either side.
        var lens = cat ? "M-42-8C-42-34 20-36 56-44C56-10 44 36 4 36C-28 36-42 18-42-8Z" : "M-42 0C-42-54 42-54 42 0C42 54-42 54-42 0Z";
        foreach (var side in new[] { -1, 1 })
        {
            // The temple runs from a hinge at the lens to a point further out and further back,
            // both found through the turn.
            SKPoint hinge = turn.Spin(side * 92, -4, 40), ear = turn.Spin(side * 114, -6, -10);
            using SKPath flat = Shapes.Svg(lens), placed = Shapes.Bend(flat, p => new(side * (51 + p.X), p.Y + 2)), frame = turn.Wrap(placed, 14),
                temple = Shapes.Band(hinge.X, hinge.Y, 3, ear.X, ear.Y, 3);
            canvas.Fill(frame, SKColors.White.Fade(0.16));
            canvas.Fill(temple, new SKColor(0xFF000000 | colour));
            // The wire comes after glass and temple, so the frame hides where they join.
            Wire(canvas, frame, colour, 7);
        }
        // Spans -10 to 10, just enough to meet the round lenses, whose inner edges are at 9.
        using var bridge = turn.Wrap(Shapes.Svg("M-10-4C-5-12 5-12 10-4"), 16);
        Wire(canvas, bridge, colour, 7);
    };

    /// <summary>A single lens on a chain.</summary>
    public static void Monocle(SKCanvas canvas, Turn turn)
    {
        using SKPath rim = turn.Wrap(Shapes.Oval(50, 0, 43, 43), 14), chain = turn.Wrap(Shapes.Svg("M90 18C108 40 112 70 108 96"), 6);
        canvas.Fill(rim, SKColors.White.Fade(0.2));
        // The chain begins at x 90, inside the rim that reaches 93, and the rim is painted over
        // that end.
        canvas.Piping(chain, 3.5f);
        canvas.Piping(rim, 8);
    }

    /// <summary>
    /// Two strokes make the path look like round metal: a full one in the base colour and a light
    /// one at 30 percent of its width, moved up and left. A width of 7 gets a highlight of 2.1.
    /// </summary>
    private static void Wire(SKCanvas canvas, SKPath path, uint colour, float width)
    {
        var tone = Brush.Tone(colour, 0.6f);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = tone.Base };
        canvas.DrawPath(path, paint);
        (paint.StrokeWidth, paint.Color) = (width * 0.3f, tone.Light.Fade(0.8));
        canvas.Translate(-1, -1.5f);
        canvas.DrawPath(path, paint);
        // Undoes the shift by hand, as no canvas state is saved here; the two moves must stay
        // exact opposites.
        canvas.Translate(1, 1.5f);
    }

    /// <summary>
    /// Shadow first, then the shaded form, then the folds on top. The fold lines may run past the
    /// shape, as the clip cuts them; saving and restoring around it keeps the clip from reaching
    /// whatever is painted next.
    /// </summary>
    private static void Soft(SKCanvas canvas, SKPath shape, SKPath folds, uint colour, float depth)
    {
        var tone = Brush.Tone(colour, 0.45f);
        canvas.Cast(shape, 10, 0.4);
        canvas.Form(shape, tone, depth);
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        canvas.Strokes(folds, 10, tone.Deep.Fade(0.6), 1.5f);
        canvas.Restore();
    }
}
