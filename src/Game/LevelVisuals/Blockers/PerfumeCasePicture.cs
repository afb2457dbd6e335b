using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>The goal icon of the perfume case: a full case, because a single bottle would look like a goal of its own.</summary>
internal sealed class PerfumeCasePicture : IPicture
{
    private static readonly Piece.COLOR[] Perfumes = [Piece.COLOR.YELLOW, Piece.COLOR.BLUE, Piece.COLOR.RED, Piece.COLOR.GREEN];

    public void Draw(SKCanvas canvas, SKRect area)
    {
        var (atlas, size) = (PieceAtlas.Current, MathF.Min(area.Width, area.Height));
        atlas.Draw(canvas, Sprite.PERFUME_CASE, area.MidX, area.MidY, size);
        // The case is two cells wide.
        var cell = size / 2;
        foreach (var (i, perfume) in Perfumes.Index())
        {
            var place = Potion.PlaceOf(i) * cell;
            atlas.Draw(canvas, Sprite.FLACON, area.MidX + place.X, area.MidY - place.Y, Potion.SIZE * cell, frame: perfume.Frame());
        }
    }
}
