using System.Collections;
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>
/// Renders all gems and sculptures into the picture of a <see cref="PieceAtlas"/>, each with its soft shadow to the lower right. This takes seconds,
/// so it runs as a routine over many frames.
/// </summary>
internal sealed class PieceBaker(Stage stage, JewelRenderer jewels)
{
    private static readonly TimeSpan PartOfFrame = TimeSpan.FromMilliseconds(60);

    /// <summary>How much smaller than other pieces boosters are in their pictures, so that their rim fits.</summary>
    private const float RoomForRim = 1.07f;

    /// <summary>The resolution for rendering a piece, in pixels, by its height in cells.</summary>
    private static readonly Dictionary<float, int> Sizes = new() { [0.5f] = 160, [1] = 320, [2] = 640 };

    private static readonly Dictionary<Sprite, (string Cut, Vector3 Tint, float Body, float Size, float Lift)> Gems = new()
    {
        [Sprite.RUBY] = ("LOZENGE", new(1.00f, 0.02f, 0.07f), 0.34f, 0.83f, 0),
        [Sprite.SAPPHIRE] = ("TEAR", new(0.02f, 0.22f, 1.00f), 0.34f, 0.90f, 0),
        [Sprite.EMERALD] = ("EMERALD", new(0.03f, 0.80f, 0.28f), 0.34f, 0.92f, 0),
        [Sprite.TOPAZ] = ("TRILLION", new(1.00f, 0.64f, 0.02f), 0.34f, 0.95f, -0.19f),
        [Sprite.DIAMOND] = ("ROUND", new(1.06f, 1.08f, 1.12f), 0.14f, 0.84f, 0),
        [Sprite.AMETHYST] = ("HEXAGON", new(0.62f, 0.14f, 0.95f), 0.34f, 0.88f, 0),
    };

    /// <summary>The gems of the board, which are cut stones; everything else is a sculpture.</summary>
    public static IEnumerable<Sprite> Stones => Gems.Keys;

    private readonly int m_Pictures = AtlasLayout.Slots.Count();
    private int m_Taken;

    /// <summary>0 to 1.</summary>
    public float Progress => m_Taken / (float)m_Pictures;

    /// <summary>The finished picture, once the routine has ended.</summary>
    public SKImage? Picture { get; private set; }

    public IEnumerator Bake()
    {
        using var surface = stage.Offscreen(AtlasLayout.WIDTH, AtlasLayout.Height);
        var targets = Sizes.ToDictionary(size => size.Key, size => new RenderTexture(stage, size.Value, size.Value));
        using var rim = WithRim();
        var busy = Stopwatch.StartNew();
        foreach (var stone in Stones) Take(stone, 0, target => Photograph(stone, jewels, target));

        var sculptures = Enum.GetValues<Sprite>().Where(sprite => !Gems.ContainsKey(sprite))
            .GroupBy(sprite => (SpriteModel.Of(sprite).Sculpture, IsGolden: sprite.ToString().StartsWith("GOLDEN")));
        foreach (var group in sculptures)
        {
            var span = PieceAtlas.SPAN * (IsBooster(group.First()) ? RoomForRim : 1);
            using var sculpture = new Sculpture(group.Key.Sculpture, span, group.Key.IsGolden, SpriteModel.Of(group.First()).Joins);
            foreach (var sprite in group)
            {
                var model = SpriteModel.Of(sprite);
                for (var frame = 0; frame < model.Frames; frame++)
                {
                    Take(sprite, frame, target =>
                    {
                        target.Begin(default);
                        sculpture.Draw(model.Loops ? frame / (float)model.Frames : model.First + frame);
                        target.End();
                    });
                    if (busy.Elapsed < PartOfFrame) continue;
                    yield return null;
                    busy.Restart();
                }
            }
        }
        foreach (var target in targets.Values) target.Dispose();
        Picture = AddShadows(surface);

        void Take(Sprite sprite, int frame, Action<RenderTexture> photograph)
        {
            var target = targets[SpriteModel.Of(sprite).Height];
            photograph(target);
            stage.Paint(surface, canvas => Place(canvas, target.Image, sprite, frame, IsBooster(sprite) ? rim : null));
            m_Taken++;
        }
    }

    /// <summary>Renders a gem with its current reflections of the room.</summary>
    public static void Photograph(Sprite stone, JewelRenderer jewels, RenderTexture target)
    {
        var (cut, tint, body, size, lift) = Gems[stone];
        target.Begin(View.From(new(0, 0.7f, 8), Vector3.Zero, PieceAtlas.SPAN));
        jewels.Stones(GemCut.Named(cut), new StoneLook(tint, Body: body, EdgeWidth: 0.045f),
            [Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(0, lift, 0)]);
        target.End();
    }

    /// <summary>Lays a picture into its slot of the atlas.</summary>
    public static void Place(SKCanvas canvas, SKImage image, Sprite sprite, int frame, SKPaint? paint = null)
    {
        var slot = AtlasLayout.Slot(sprite, frame);
        // Models that join across cells keep a little overlap.
        var inset = SpriteModel.Of(sprite).Joins ? AtlasLayout.TILE * (PieceAtlas.SPAN - 1) / PieceAtlas.SPAN / 2 - 5 : 6;
        var half = MathF.Max(slot.Width, slot.Height) / 2;
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(slot, -inset, -inset));
        canvas.DrawImage(image, new SKRect(slot.MidX - half, slot.MidY - half, slot.MidX + half, slot.MidY + half),
            new SKSamplingOptions(SKFilterMode.Linear), paint);
        canvas.Restore();
    }

    private static bool IsBooster(Sprite sprite) => sprite is >= Sprite.ROCKET and <= Sprite.GOLDEN_DISCO;

    /// <summary>Creates a paint that adds a bright rim with a soft light around it. This is how boosters stand out on a full board.</summary>
    private static SKPaint WithRim()
    {
        const float tile = AtlasLayout.TILE;
        var color = Palette.GoldLight;
        // Most of the blurred outline becomes opaque, in this colour.
        using var solid = SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, color.Red / 255f,
            0, 0, 0, 0, color.Green / 255f,
            0, 0, 0, 0, color.Blue / 255f,
            0, 0, 0, 7, 0,
        ]);
        using var outline = SKImageFilter.CreateBlur(tile * 0.018f, tile * 0.018f);
        using var rim = SKImageFilter.CreateColorFilter(solid, outline);
        using var light = SKImageFilter.CreateBlur(tile * 0.026f, tile * 0.026f, rim);
        // Null is the piece itself.
        using var all = SKImageFilter.CreateMerge([light, rim, null!]);
        return new SKPaint { ImageFilter = all };
    }

    /// <summary>Creates a paint that adds a soft shadow.</summary>
    public static SKPaint WithShadow()
    {
        const float tile = AtlasLayout.TILE;
        using var shadow = SKImageFilter.CreateDropShadow(tile * 0.012f, tile * 0.028f, tile * 0.016f, tile * 0.016f, Palette.Night.Fade(0.7));
        return new SKPaint { ImageFilter = shadow };
    }

    /// <summary>Adds all shadows at once, which is much faster than one by one, then clears the gaps between the slots.</summary>
    private SKImage AddShadows(SKSurface pieces)
    {
        using var surface = stage.Offscreen(AtlasLayout.WIDTH, AtlasLayout.Height);
        using var picture = pieces.Snapshot();
        using var paint = WithShadow();
        stage.Paint(surface, canvas =>
        {
            foreach (var flat in new[] { AtlasLayout.Slot(Sprite.FROST, 0), AtlasLayout.Slot(Sprite.FROST, 1),
                AtlasLayout.Slot(Sprite.CURTAIN, 0) })
            {
                canvas.DrawImage(picture, flat, flat, new SKSamplingOptions());
                canvas.ClipRect(flat, SKClipOperation.Difference);
            }
            canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(), paint);
            using var gap = new SKPaint { BlendMode = SKBlendMode.Clear, Style = SKPaintStyle.Stroke, StrokeWidth = 8 };
            foreach (var slot in AtlasLayout.Slots) canvas.DrawRect(slot, gap);
        });
        return stage.Read(surface);
    }
}
