using SkiaSharp;

namespace Starveil.App;

public static partial class GameUtils
{
    /// <summary>Hands a text and an address to the player for passing on, with a picture of the screen if wanted.</summary>
    public static void OpenShareSheet(string text, string url, bool withScreenshot)
    {
        var world = PersistentManagers.Instance.World;
        world.Device.Share($"{text} {url}", withScreenshot ? Photograph(world) : null, "Starveil.jpg");
    }

    private static byte[] Photograph(World world)
    {
        const int quality = 90;
        using var surface = SKSurface.Create(new SKImageInfo((int)Canvas.WIDTH, (int)Canvas.HEIGHT));
        world.Layers.Draw(new Frame(surface.Canvas));
        using var picture = surface.Snapshot();
        return picture.Encode(SKEncodedImageFormat.Jpeg, quality).ToArray();
    }
}
