using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>All board sprites in one image. A sprite spans <see cref="SPAN"/> times its cells, so that its shadow fits.</summary>
public sealed class PieceAtlas(SKImage picture) : IDisposable
{
    public const float SPAN = 1.2f;

    /// <summary>The width of a one-cell sprite in the sheet, in pixels.</summary>
    public const int TILE = AtlasLayout.TILE;

    /// <summary>
    /// The atlas of the running program. It is empty until it has been loaded, and stays empty if there is no window to bake it in.
    /// </summary>
    public static PieceAtlas Current
    {
        get => field ??= new PieceAtlas(SKImage.Create(new SKImageInfo(1, 1)));
        set;
    }

    public SpriteSheet Sheet { get; } = new(picture, TILE);

    /// <summary>Returns a sprite as a picture for bodies.</summary>
    public SpritePicture this[Sprite sprite, int frame = 0] => new(Sheet, AtlasLayout.Slot(sprite, frame));

    /// <summary>Every picture of a sprite.</summary>
    public IReadOnlyList<SpritePicture> All(Sprite sprite) =>
        [.. Enumerable.Range(0, SpriteModel.Of(sprite).Frames).Select(frame => this[sprite, frame])];

    /// <summary>Draws one sprite centred on a point, as an icon that fills a square of this size.</summary>
    public void Draw(SKCanvas canvas, Sprite sprite, float x, float y, float size, float degrees = 0, int frame = 0)
    {
        var slot = AtlasLayout.Slot(sprite, frame);
        var (filled, forward) = FitIcon(sprite);
        var part = size * filled * SPAN / 2 / MathF.Max(slot.Width, slot.Height);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.Translate(size * forward, 0);
        Sheet.Draw(canvas, slot, new SKRect(-part * slot.Width, -part * slot.Height, part * slot.Width, part * slot.Height));
        canvas.Restore();
    }

    /// <summary>Draws many sprites in one call, for pictures of whole boards. Size is the width of a cell.</summary>
    public void DrawAll(SKCanvas canvas, IReadOnlyList<(Sprite Sprite, SKPoint Centre, float Size, float Degrees, int Frame)> pieces)
    {
        var sources = new SKRect[pieces.Count];
        var places = new SKRotationScaleMatrix[pieces.Count];
        for (var i = 0; i < pieces.Count; i++)
        {
            var (sprite, centre, size, degrees, frame) = pieces[i];
            var slot = sources[i] = AtlasLayout.Slot(sprite, frame);
            places[i] = SKRotationScaleMatrix.CreateDegrees(size * SPAN / TILE, degrees, centre.X, centre.Y, slot.Width / 2, slot.Height / 2);
        }
        Sheet.Draw(canvas, sources, places);
    }

    public void Dispose() => Sheet.Dispose();

    /// <summary>
    /// Returns how much of an icon's room a sprite fills, and how far it moves along its own axis to look centred. Boosters reach over the edges of
    /// their cells, but icons have neighbours.
    /// </summary>
    private static (float Filled, float Forward) FitIcon(Sprite sprite) => sprite switch
    {
        Sprite.ROCKET or Sprite.GOLDEN_ROCKET => (0.82f, 0.06f),
        Sprite.DRONE or Sprite.GOLDEN_DRONE => (0.86f, 0),
        Sprite.BOMB or Sprite.GOLDEN_BOMB or Sprite.DISCO or Sprite.GOLDEN_DISCO => (0.9f, 0),
        _ => (1, 0),
    };
}
