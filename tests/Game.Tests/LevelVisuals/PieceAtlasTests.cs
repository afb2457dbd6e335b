/*
 * Checks the atlas of piece pictures in three ways: the layout of its slots, the shipped file, and
 * saving and loading. The layout test needs no picture, as it only compares rectangles. The
 * storage test works in a temporary folder, which is made with the test object and deleted in
 * Dispose.
 */
using SkiaSharp;
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests;

public sealed class PieceAtlasTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-atlas-").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void EverySpriteHasItsModelAndAPlaceOfItsOwn()
    {
        var whole = new SKRect(0, 0, AtlasLayout.WIDTH, AtlasLayout.Height);
        var taken = new List<SKRect>();
        foreach (var sprite in Enum.GetValues<Sprite>())
        {
            var model = SpriteModel.Of(sprite);
            // Sprites up to and including AMETHYST are not checked for a shader of their own, but
            // their slots are checked like the others.
            if (sprite > Sprite.AMETHYST)
                Assert.True(File.Exists(ContentFiles.Find($"shaders/sculptures/{model.Sculpture}.glsl")), $"{sprite} has no model");
            for (var frame = 0; frame < model.Frames; frame++)
            {
                var slot = AtlasLayout.Slot(sprite, frame);
                Assert.True(whole.Contains(slot), $"{sprite} lies outside");
                // Each slot is compared with the slots of all earlier sprites and frames. Slots
                // that only share an edge don't intersect.
                Assert.DoesNotContain(taken, other => other.IntersectsWith(slot));
                taken.Add(slot);
            }
        }
    }

    /// <summary>Otherwise the game works, but every new player waits for seconds until all pieces are baked.</summary>
    [Fact]
    public void TheShippedAtlasOfPiecesIsUpToDate()
    {
        using var atlas = AtlasStore.Shipped.Load();
        Assert.True(atlas != null, "The sculptures or their shaders have changed. Bake them: dotnet run --project tests/Sheets -- content/pictures atlas");
    }

    [Fact]
    public void ASavedAtlasIsLoadedAgainUnlessItsFileIsDamaged()
    {
        var store = new AtlasStore(m_Folder);
        Assert.Null(store.Load());

        // Save has to remove this file too, because Assert.Single below accepts just one file in
        // the folder.
        File.WriteAllText(Path.Combine(m_Folder, "atlas-of-an-older-version.png"), "");
        using var surface = SKSurface.Create(new SKImageInfo(AtlasLayout.WIDTH, AtlasLayout.Height));
        surface.Canvas.Clear(SKColors.Teal);
        store.Save(surface.Snapshot());
        var saved = Assert.Single(Directory.GetFiles(m_Folder));
        using (var loaded = store.Load())
        using (var pixels = loaded!.PeekPixels())
        {
            Assert.Equal(SKColors.Teal, pixels.GetPixelColor(1000, 1000));
        }

        // The first 1000 bytes are kept, so the file exists and begins correctly but its picture
        // is cut off. Load has to answer with null instead of throwing.
        File.WriteAllBytes(saved, File.ReadAllBytes(saved)[..1000]);
        Assert.Null(store.Load());
    }
}
