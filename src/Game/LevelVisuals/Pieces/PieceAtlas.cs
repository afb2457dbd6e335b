using SkiaSharp;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>All board sprites in one image. A sprite spans <see cref="SPAN"/> times its cells, so that its shadow fits.</summary>
public sealed class PieceAtlas
{
    public const float SPAN = 1.2f;
    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKImage m_Master;
    private SKImage m_Scaled;
    private float m_Scale = 1;

    public PieceAtlas(Stage stage, JewelRenderer jewels) : this(new PieceBaker(stage, jewels).Bake()) { }

    private PieceAtlas(SKImage picture) => m_Master = m_Scaled = picture;

    /// <summary>Loads the atlas this build has saved in a folder, or bakes and saves it.</summary>
    public static PieceAtlas Open(string folder, Stage stage, JewelRenderer jewels)
    {
        var file = Path.Combine(folder, $"atlas-{typeof(PieceAtlas).Module.ModuleVersionId:N}.png");
        if (File.Exists(file) && SKImage.FromEncodedData(file) is { } saved && saved.Height == AtlasLayout.Height)
        {
            return new PieceAtlas(saved.ToRasterImage(true));
        }
        Directory.CreateDirectory(folder);
        foreach (var outdated in Directory.GetFiles(folder, "atlas-*.png")) File.Delete(outdated);
        var atlas = new PieceAtlas(stage, jewels);
        atlas.Save(file);
        return atlas;
    }

    public void Save(string file)
    {
        using var pixels = m_Master.PeekPixels();
        using var png = pixels?.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))
            ?? throw new InvalidOperationException("The atlas cannot be written as a picture.");
        // Written under another name first, so that a broken-off save is never loaded.
        File.WriteAllBytes(file + ".new", png.ToArray());
        File.Move(file + ".new", file, overwrite: true);
    }

    /// <summary>Resamples the atlas for a board whose cells are this many device pixels wide: sharp and cheap to draw.</summary>
    public void FitTo(float cellPixels)
    {
        // An even tile keeps the edges of all slots on whole pixels.
        m_Scale = MathF.Min(MathF.Ceiling(cellPixels * SPAN / 2) * 2 / AtlasLayout.TILE, 1);
        var info = new SKImageInfo((int)(m_Master.Width * m_Scale), (int)(m_Master.Height * m_Scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.DrawImage(m_Master, SKRect.Create(info.Width, info.Height), Smooth);
        if (m_Scaled != m_Master) m_Scaled.Dispose();
        m_Scaled = surface.Snapshot();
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

    /// <summary>Draws many sprites in one call; the fast way to draw the board. Size is the width of a cell.</summary>
    public void DrawAll(SKCanvas canvas, IReadOnlyList<(Sprite Sprite, SKPoint Centre, float Size, float Degrees, int Frame)> pieces)
    {
        var sources = new SKRect[pieces.Count];
        var places = new SKRotationScaleMatrix[pieces.Count];
        for (var i = 0; i < pieces.Count; i++)
        {
            var (sprite, centre, size, degrees, frame) = pieces[i];
            var slot = AtlasLayout.Slot(sprite, frame);
            sources[i] = new SKRect(slot.Left * m_Scale, slot.Top * m_Scale, slot.Right * m_Scale, slot.Bottom * m_Scale);
            places[i] = SKRotationScaleMatrix.CreateDegrees(size * SPAN / (AtlasLayout.TILE * m_Scale), degrees, centre.X, centre.Y,
                sources[i].Width / 2, sources[i].Height / 2);
        }
        canvas.DrawAtlas(m_Scaled, sources, places, new SKSamplingOptions(SKFilterMode.Linear));
    }

    private void Draw(SKCanvas canvas, Sprite sprite, float x, float y, float size, float degrees, int frame, SKPaint? paint)
    {
        var slot = AtlasLayout.Slot(sprite, frame);
        var part = size * SPAN / 2 / MathF.Max(slot.Width, slot.Height);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.DrawImage(m_Master, slot, new SKRect(-part * slot.Width, -part * slot.Height, part * slot.Width, part * slot.Height), Smooth, paint);
        canvas.Restore();
    }
}
