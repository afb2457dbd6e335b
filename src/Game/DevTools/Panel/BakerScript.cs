using SkiaSharp;

namespace Starveil.DevTools;

/// <summary>
/// Waits until everything has settled, saves the picture in the window as "_Scenes/Bakery/Outputs/NAME.png" in the data folder, and removes itself.
/// </summary>
internal sealed class BakerScript : Component
{
    private const int FramesToWait = 60;

    private int m_FrameCount;

    public required string FileName { get; init; }

    protected override void OnLateUpdate()
    {
        if (m_FrameCount++ < FramesToWait) return;
        Owner.Destroy();
        if (World.Stage is not { } stage) return;
        Log.Info("Baking...");
        using var picture = stage.Read(stage.Screen);
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        // Only use the name of the file, so that it stays in this folder.
        var path = PersistentManagers.Instance.DataFolder.PathOf(Path.Combine("_Scenes", "Bakery", "Outputs", $"{Path.GetFileName(FileName)}.png"));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, file.ToArray());
        Log.Info("Baked!");
        GameUtils.ShowToast(path);
    }
}
