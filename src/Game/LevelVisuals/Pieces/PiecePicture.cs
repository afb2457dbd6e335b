using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>A piece as a picture of the interface.</summary>
/// <param name="Turn">In degrees.</param>
public sealed record PiecePicture(Sprite Sprite, int Frame = 0, float Turn = 0) : IPicture
{
    public void Draw(SKCanvas canvas, SKRect area) =>
        PieceAtlas.Current.Draw(canvas, Sprite, area.MidX, area.MidY, MathF.Min(area.Width, area.Height), Turn, Frame);
}
