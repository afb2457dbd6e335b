/*
 * Drags one piece of a PreviewBoard onto its neighbour and reads the colours in a picture of the
 * screen to check that the two have changed places.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Preview;

namespace Starveil.Game.Tests;

public sealed class PreviewBoardTests
{
    [Fact]
    public void ADraggedPieceChangesPlacesWithTheOneInItsWay()
    {
        using var host = new HeadlessHost();
        host.Root.Add(new PreviewBoard(TestPieces.Atlas));
        host.RunFrames();
        var (ruby, sapphire) = (new Vector2(204, 496), new Vector2(316, 496));

        // The drag covers 112 units to the right, from x = 204 to x = 316, at the same height.
        host.Drag(ruby, sapphire - ruby);
        host.Advance(0.5);

        using var picture = host.TakePicture();
        using var pixels = picture.PeekPixels();
        Assert.Equal(TestPieces.ColorOf(Sprite.SAPPHIRE), pixels.GetPixelColor((int)ruby.X, (int)ruby.Y));
        Assert.Equal(TestPieces.ColorOf(Sprite.RUBY), pixels.GetPixelColor((int)sapphire.X + 30, (int)sapphire.Y));
    }
}
