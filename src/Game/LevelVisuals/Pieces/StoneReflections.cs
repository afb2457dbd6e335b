using SkiaSharp;
using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>Renders the gems in the atlas again when the room that they reflect has turned, because on the board they are only pictures.</summary>
internal sealed class StoneReflections(Stage stage) : IDisposable
{
    private readonly RenderTexture m_Photograph = new(stage, AtlasLayout.TILE, AtlasLayout.TILE);
    private readonly SKPaint m_WithShadow = PieceBaker.WithShadow();

    public void Refresh() => PieceAtlas.Current.Sheet.Retouch(stage, canvas =>
    {
        var pixels = (int)(RenderTexture.OVERSAMPLING * AtlasLayout.TILE * canvas.TotalMatrix.ScaleX);
        m_Photograph.Resize(pixels, pixels);
        foreach (var stone in PieceBaker.Stones)
        {
            PieceBaker.Photograph(stone, JewelRenderer.Of(stage), m_Photograph);
            canvas.Save();
            canvas.ClipRect(AtlasLayout.Slot(stone, 0));
            canvas.Clear();
            PieceBaker.Place(canvas, m_Photograph.Image, stone, 0, m_WithShadow);
            canvas.Restore();
        }
    });

    public void Dispose()
    {
        PieceAtlas.Current.Sheet.Refit();
        m_Photograph.Dispose();
        m_WithShadow.Dispose();
    }
}
