using Starveil.Game.Tests.Jewels;
using Starveil.Jewels;
using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>Where sheets are painted and saved.</summary>
internal sealed class Paper(WindowHost window, string folder)
{
    public WindowHost Window => window;
    public Stage Stage => window.Stage;
    public string Folder => folder;

    /// <summary>The pictures of the pieces, which are made only once for a computer.</summary>
    public PieceAtlas LoadPieces()
    {
        using var loader = new PieceLoader(Collector.Pictures);
        var loading = window.World.Root.StartRoutine(loader.Load(window, _ => { }));
        while (!loading.IsDone) window.RunFrame();
        return PieceAtlas.Current;
    }

    /// <summary>Lets a program without a window show jewels, which this one photographs for it.</summary>
    public void ServeJewelPictures(PersistentManagers managers) =>
        managers.m_OrrinDataManager.m_Assets.Add(JewelPictures.SOURCE,
            managers.Owner.AddComponent(new JewelPictures(Stage, Collector.Pictures)));

    public void Save(string name, int width, int height, Action<SKCanvas> draw)
    {
        using var surface = Stage.Offscreen(width, height);
        Stage.Paint(surface, draw);
        using var picture = Stage.Read(surface);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        var file = Path.Combine(folder, name + ".png");
        File.WriteAllBytes(file, png.ToArray());
        Console.WriteLine(file);
    }

    /// <summary>Saves pictures of the same size side by side, and lets go of them.</summary>
    public void Save(string name, List<SKImage> pictures, int columns)
    {
        if (pictures.Count == 0) return;
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        Save(name, Math.Min(columns, pictures.Count) * width, (pictures.Count + columns - 1) / columns * height, canvas =>
        {
            foreach (var (i, picture) in pictures.Index())
                canvas.DrawImage(picture, i % columns * width, i / columns * height, new SKSamplingOptions());
        });
        foreach (var picture in pictures) picture.Dispose();
        pictures.Clear();
    }
}
