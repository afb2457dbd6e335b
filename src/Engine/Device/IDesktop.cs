using System.Diagnostics;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>What the engine asks of the system around it.</summary>
public interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>Where the user looks for pictures.</summary>
    string PictureFolder { get; }

    /// <summary>Opens an address in the user's browser.</summary>
    void Browse(Uri address);
}

/// <summary>The real desktop around the game's window.</summary>
public sealed class WindowDesktop : IDesktop
{
    public string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    public string PictureFolder
    {
        get
        {
            var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
            return pictures.Length > 0 ? pictures : Path.GetTempPath();
        }
    }

    public void Browse(Uri address) => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
}

/// <summary>A desktop that only takes notes, for programs without a window and for tests.</summary>
public sealed class SilentDesktop : IDesktop
{
    public string Clipboard { get; set; } = "";
    public string PictureFolder { get; set; } = Path.Combine(Path.GetTempPath(), "pictures");

    /// <summary>The addresses that would have been opened.</summary>
    public List<Uri> Browsed { get; } = [];

    public void Browse(Uri address) => Browsed.Add(address);
}
