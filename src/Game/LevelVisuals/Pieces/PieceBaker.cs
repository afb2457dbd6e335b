using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Photographs all stones and sculptures into the picture of a <see cref="PieceAtlas"/>, each with its soft shadow to the lower right.</summary>
internal sealed class PieceBaker(Stage stage, JewelRenderer jewels)
{
    /// <summary>Pixels a picture is taken with, by the height of the piece in cells.</summary>
    private static readonly Dictionary<float, int> Sizes = new() { [0.5f] = 256, [1] = 448, [2] = 640 };

    private static readonly Dictionary<Sprite, (GemCut Cut, Vector3 Tint, float Body, float Size, float Lift)> Gems = new()
    {
        [Sprite.RUBY] = (GemCut.Named("LOZENGE"), new(1.00f, 0.02f, 0.07f), 0.34f, 0.83f, 0),
        [Sprite.SAPPHIRE] = (GemCut.Named("TEAR"), new(0.02f, 0.22f, 1.00f), 0.34f, 0.90f, 0),
        [Sprite.EMERALD] = (GemCut.Named("EMERALD"), new(0.03f, 0.80f, 0.28f), 0.34f, 0.92f, 0),
        [Sprite.TOPAZ] = (GemCut.Named("TRILLION"), new(1.00f, 0.64f, 0.02f), 0.34f, 0.95f, -0.19f),
        [Sprite.DIAMOND] = (GemCut.Named("ROUND"), new(1.06f, 1.08f, 1.12f), 0.14f, 0.84f, 0),
        [Sprite.AMETHYST] = (GemCut.Named("HEXAGON"), new(0.62f, 0.14f, 0.95f), 0.34f, 0.88f, 0),
    };

    public SKImage Bake()
    {
        using var surface = stage.Offscreen(AtlasLayout.WIDTH, AtlasLayout.Height);
        var targets = Sizes.ToDictionary(s => s.Key, s => Raylib.LoadRenderTexture(s.Value, s.Value));
        foreach (var (sprite, gem) in Gems)
        {
            Take(sprite, 0, () => DrawGem(gem.Cut, new StoneLook(gem.Tint, Body: gem.Body, EdgeWidth: 0.045f),
                Matrix4x4.CreateScale(gem.Size) * Matrix4x4.CreateTranslation(0, gem.Lift, 0)));
        }

        var sculptures = Enum.GetValues<Sprite>().Where(s => !Gems.ContainsKey(s))
            .GroupBy(s => (SpriteModel.Of(s).Sculpture, Golden: s.ToString().StartsWith("GOLDEN")));
        foreach (var group in sculptures)
        {
            using var sculpture = new Sculpture(group.Key.Sculpture, PieceAtlas.SPAN, group.Key.Golden, SpriteModel.Of(group.First()).Joins);
            foreach (var sprite in group)
            {
                for (var frame = 0; frame < SpriteModel.Of(sprite).Frames; frame++)
                {
                    var model = SpriteModel.Of(sprite);
                    Take(sprite, frame, () => sculpture.Draw(model.Loops ? frame / (float)model.Frames : model.First + frame));
                }
            }
        }
        foreach (var target in targets.Values) Raylib.UnloadRenderTexture(target);
        return AddShadows(surface);

        void Take(Sprite sprite, int frame, Action draw)
        {
            var target = targets[SpriteModel.Of(sprite).Height];
            Raylib.BeginTextureMode(target);
            Raylib.ClearBackground(new Color(0, 0, 0, 0));
            draw();
            Raylib.EndTextureMode();
            using var image = stage.Wrap(target);
            stage.Paint(surface, canvas => Place(canvas, image, sprite, frame));
        }
    }

    private void DrawGem(GemCut cut, StoneLook look, Matrix4x4 place)
    {
        var eye = new Vector3(0, 0.7f, 8);
        jewels.SetEye(eye);
        Raylib.BeginMode3D(new Camera3D(eye, Vector3.Zero, Vector3.UnitY, 2 * MathF.Atan(PieceAtlas.SPAN / 8) * 180 / MathF.PI, CameraProjection.Perspective));
        jewels.Stones(cut, look, [place]);
        Raylib.EndMode3D();
    }

    private static void Place(SKCanvas canvas, SKImage image, Sprite sprite, int frame)
    {
        var slot = AtlasLayout.Slot(sprite, frame);
        // Models that join across cells keep a little overlap.
        var inset = SpriteModel.Of(sprite).Joins ? AtlasLayout.TILE * (PieceAtlas.SPAN - 1) / PieceAtlas.SPAN / 2 - 5 : 6;
        var half = MathF.Max(slot.Width, slot.Height) / 2;
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(slot, -inset, -inset));
        canvas.DrawImage(image, new SKRect(slot.MidX - half, slot.MidY - half, slot.MidX + half, slot.MidY + half), new SKSamplingOptions(SKFilterMode.Linear));
        canvas.Restore();
    }

    /// <summary>All shadows at once, which is much faster; then keeps the slots apart.</summary>
    private SKImage AddShadows(SKSurface pieces)
    {
        const float tile = AtlasLayout.TILE;
        using var surface = stage.Offscreen(AtlasLayout.WIDTH, AtlasLayout.Height);
        using var picture = pieces.Snapshot();
        using var shadow = SKImageFilter.CreateDropShadow(tile * 0.012f, tile * 0.028f, tile * 0.016f, tile * 0.016f, Palette.Night.Fade(0.7));
        using var paint = new SKPaint { ImageFilter = shadow };
        stage.Paint(surface, canvas =>
        {
            foreach (var flat in new[] { AtlasLayout.Slot(Sprite.FROST, 0), AtlasLayout.Slot(Sprite.FROST, 1), AtlasLayout.Slot(Sprite.CURTAIN, 0) })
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
