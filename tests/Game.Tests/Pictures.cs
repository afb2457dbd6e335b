namespace Starveil.Game.Tests;

/// <summary>Keeps what a test has on the screen, to be looked at: in the folder "pictures" beside the tests.</summary>
internal static class Pictures
{
    public static void Save(HeadlessHost host, string name)
    {
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures"));
        host.SavePicture(Path.Combine(folder.FullName, $"{name}.png"), scale: 0.5f);
    }
}
