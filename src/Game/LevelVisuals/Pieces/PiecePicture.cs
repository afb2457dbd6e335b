using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>A piece as a picture of the interface.</summary>
/// <param name="Turn">In degrees.</param>
public sealed record PiecePicture(Sprite Sprite, int Frame = 0, float Turn = 0) : IPicture
{
    /// <summary>The pieces as they were baked at the start. Until then they show nothing.</summary>
    public static PieceAtlas? Atlas { get; set; }

    public void Draw(SKCanvas canvas, SKRect area) =>
        Atlas?.Draw(canvas, Sprite, area.MidX, area.MidY, MathF.Min(area.Width, area.Height), Turn, Frame);
}
