/*
 * Paints the frames of each sprite into their slots once, when the class is first used, so tests
 * can recognise a sprite in a picture by ColorOf.
 */
using SkiaSharp;
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests;

/// <summary>An atlas for tests without a window: every sprite is a plain square in a colour of its own.</summary>
internal static class TestPieces
{
    public static PieceAtlas Atlas { get; } = new(Paint());

    /// <summary>
    /// 137 and 360 have no common divisor, so hues repeat only after 360 sprites. Sprite 3 gets 411
    /// % 360 = 51.
    /// </summary>
    public static SKColor ColorOf(Sprite sprite) => SKColor.FromHsv((int)sprite * 137 % 360, 80, 90);

    private static SKImage Paint()
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, AtlasLayout.WIDTH, AtlasLayout.Height));
        foreach (var sprite in Enum.GetValues<Sprite>())
        {
            using var paint = new SKPaint { Color = ColorOf(sprite) };
            // The negative inflation leaves a transparent margin of 24 pixels on each side of the
            // slot.
            for (var frame = 0; frame < SpriteModel.Of(sprite).Frames; frame++)
                canvas.DrawRect(SKRect.Inflate(AtlasLayout.Slot(sprite, frame), -24, -24), paint);
        }
        using var picture = recorder.EndRecording();
        return SKImage.FromPicture(picture, new SKSizeI(AtlasLayout.WIDTH, AtlasLayout.Height));
    }
}
