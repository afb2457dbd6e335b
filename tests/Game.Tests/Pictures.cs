using SkiaSharp;

namespace Starveil.Game.Tests;

/// <summary>Keeps what a test has on the screen, to be looked at: in the folder "pictures" beside the tests.</summary>
internal static class Pictures
{
    public static void Save(HeadlessHost host, string name)
    {
        using var picture = host.TakePicture(scale: 0.5f);
        Save(picture, name);
    }

    public static void Save(SKImage picture, string name)
    {
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures"));
        using var file = File.Create(Path.Combine(folder.FullName, $"{name}.png"));
        picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
    }
}
