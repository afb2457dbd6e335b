using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>The pieces of the board are pictures and mirror nothing, so a soft light wanders over them when the room is turned.</summary>
internal sealed class WanderingLight : SpriteBody
{
    private const int Pixels = 128;
    private const float Cells = 7, Brightness = 0.1f;

    /// <summary>So far, of 1, must the room be turned for the light to reach the edge of the board and its full strength.</summary>
    private const float Farthest = 0.5f, Full = 0.25f;

    public WanderingLight()
    {
        (Name, Order, Alpha, Glow) = ("Light", VisualizationManager.FADE_ORDER - 1, 0, 1);
        PixelsPerUnit = Pixels / Cells;
        Picture = SpritePicture.Paint(Pixels, Pixels, canvas => canvas.Glow(Pixels / 2, Pixels / 2, Pixels / 2, Palette.Candle));
    }

    public void Show(Quaternion turn)
    {
        var towards = Vector3.Transform(Vector3.UnitZ, turn).AsVector2();
        Alpha = Brightness * Math.Clamp(towards.Length() / Full, 0, 1);
        var size = new Vector2(VisualizationManager.boardWidth, VisualizationManager.boardHeight);
        var middle = new Vector2(VisualizationManager.boardMinX, VisualizationManager.boardMinY) + (size - Vector2.One) / 2;
        Position = new Vector3(middle + Vector2.Clamp(towards / Farthest, new(-1), Vector2.One) * size / 2, 0);
    }

    protected override void OnDestroyed() => Picture?.Sheet.Dispose();
}
