/*
 * Works out once, in the static constructor, where each frame of each sprite lies, and serves the
 * result through Slot, Slots and Height. AtlasStore rejects a saved picture whose height differs
 * from Height.
 */
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>The place of each picture in the atlas: rows of equal height, tallest first.</summary>
internal static class AtlasLayout
{
    /// <summary>Pixels for a piece of one cell, margin included.</summary>
    public const int TILE = 256;
    public const int WIDTH = 14 * TILE;

    private static readonly SKRect[][] Places = new SKRect[Enum.GetValues<Sprite>().Length][];

    static AtlasLayout()
    {
        float x = 0, y = 0, row = 0;
        foreach (var (sprite, model) in Enum.GetValues<Sprite>().Select(s => (s, SpriteModel.Of(s))).OrderByDescending(s => s.Item2.Height))
        {
            Places[(int)sprite] = new SKRect[model.Frames];
            for (var frame = 0; frame < model.Frames; frame++)
            {
                float width = model.Width * TILE, height = model.Height * TILE;
                // A row ends when it is full or when the next frame is lower, so all frames in a
                // row are equally high. Of one-cell frames, 14 fit, and the 15th starts a new row.
                if (x + width > WIDTH || height < row) (x, y) = (0, y + row);
                row = height;
                Places[(int)sprite][frame] = SKRect.Create(x, y, width, height);
                x += width;
            }
        }
        Height = (int)(y + row);
    }

    public static int Height { get; }
    public static IEnumerable<SKRect> Slots => Places.SelectMany(places => places);

    public static SKRect Slot(Sprite sprite, int frame)
    {
        var frames = Places[(int)sprite];
        // Frame numbers past the end start over: with 8 frames, 10 gives frame 2. A negative
        // number is out of range.
        return frames[frame % frames.Length];
    }
}
