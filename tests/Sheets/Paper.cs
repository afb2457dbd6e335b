using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>Where sheets are painted and saved.</summary>
internal sealed class Paper(WindowHost window, string folder)
{
    public WindowHost Window => window;
    public Stage Stage => window.Stage;

    /// <summary>The pictures of the pieces, which are made only once for a computer.</summary>
    public PieceAtlas LoadPieces()
    {
        using var loader = new PieceLoader(window, DataFolder.Locate("Starveil", []).PathOf("pictures"));
        var loading = window.World.Root.StartRoutine(loader.Load(_ => { }));
        while (!loading.IsDone) window.RunFrame();
        return PieceAtlas.Current;
    }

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
}
