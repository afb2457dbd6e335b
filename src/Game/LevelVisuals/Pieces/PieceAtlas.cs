using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>All board sprites in one image. A sprite spans <see cref="SPAN"/> times its cells, so that its shadow fits.</summary>
public sealed class PieceAtlas(SKImage picture) : IDisposable
{
    public const float SPAN = 1.2f;

    /// <summary>The atlas of the running program. Until it is loaded, and where there is no window to bake it in, it shows nothing.</summary>
    public static PieceAtlas Current
    {
        get => field ??= new PieceAtlas(SKImage.Create(new SKImageInfo(1, 1)));
        set;
    }

    /// <summary>The pictures as the engine's sprites take them; one of a single cell is <see cref="TILE"/> pixels wide.</summary>
    public SpriteSheet Sheet { get; } = new(picture);

    public const int TILE = AtlasLayout.TILE;

    public SpritePicture this[Sprite sprite, int frame = 0] => new(Sheet, AtlasLayout.Slot(sprite, frame));

    /// <summary>Every picture of a sprite.</summary>
    public IReadOnlyList<SpritePicture> All(Sprite sprite) => [.. Enumerable.Range(0, SpriteModel.Of(sprite).Frames).Select(frame => this[sprite, frame])];

    /// <summary>Resamples the atlas for a board whose cells are this many device pixels wide: sharp and cheap to draw.</summary>
    public void FitTo(float cellPixels, Stage? stage)
    {
        // An even tile keeps the edges of all slots on whole pixels.
        Sheet.FitTo(MathF.Min(MathF.Ceiling(cellPixels * SPAN / 2) * 2 / TILE, 1), stage);
    }

    /// <summary>Draws one sprite centred on a point, as an icon that fills a square of this size.</summary>
    public void Draw(SKCanvas canvas, Sprite sprite, float x, float y, float size, float degrees = 0, int frame = 0) =>
        Draw(canvas, sprite, x, y, size, degrees, frame, null);

    /// <summary>Brightens a sprite already drawn at this place: selected pieces and hints. Strength 0 to 1.</summary>
    public void DrawGlow(SKCanvas canvas, Sprite sprite, float x, float y, float size, float strength)
    {
        using var paint = new SKPaint { BlendMode = SKBlendMode.Plus, Color = SKColors.White.Fade(strength) };
        Draw(canvas, sprite, x, y, size, 0, 0, paint);
    }

    /// <summary>Draws many sprites in one call, for pictures of whole boards. Size is the width of a cell.</summary>
    public void DrawAll(SKCanvas canvas, IReadOnlyList<(Sprite Sprite, SKPoint Centre, float Size, float Degrees, int Frame)> pieces)
    {
        var sources = new SKRect[pieces.Count];
        var places = new SKRotationScaleMatrix[pieces.Count];
        for (var i = 0; i < pieces.Count; i++)
        {
            var (sprite, centre, size, degrees, frame) = pieces[i];
            var (slot, scale) = (AtlasLayout.Slot(sprite, frame), Sheet.Scale);
            sources[i] = new SKRect(slot.Left * scale, slot.Top * scale, slot.Right * scale, slot.Bottom * scale);
            places[i] = SKRotationScaleMatrix.CreateDegrees(size * SPAN / (TILE * scale), degrees, centre.X, centre.Y,
                sources[i].Width / 2, sources[i].Height / 2);
        }
        canvas.DrawAtlas(Sheet.Fitted, sources, places, new SKSamplingOptions(SKFilterMode.Linear));
    }

    public void Dispose() => Sheet.Dispose();

    private void Draw(SKCanvas canvas, Sprite sprite, float x, float y, float size, float degrees, int frame, SKPaint? paint)
    {
        var slot = AtlasLayout.Slot(sprite, frame);
        var part = size * SPAN / 2 / MathF.Max(slot.Width, slot.Height);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        Sheet.Draw(canvas, slot, new SKRect(-part * slot.Width, -part * slot.Height, part * slot.Width, part * slot.Height), paint);
        canvas.Restore();
    }
}
