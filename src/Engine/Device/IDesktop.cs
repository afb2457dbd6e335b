using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>What the engine needs from the operating system.</summary>
public interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>The user's folder for pictures.</summary>
    string PictureFolder { get; }

    /// <summary>The language that the user has chosen for the system, such as "pt-BR"; empty if unknown.</summary>
    string Language { get; }

    /// <summary>Opens an address in the user's browser.</summary>
    void Browse(Uri address);

    /// <summary>Shows a short message as a notification of the desktop.</summary>
    void Notify(string title, string text);
}

/// <summary>The real desktop around the game's window.</summary>
public sealed partial class WindowDesktop : IDesktop
{
    private const int LongestLocaleName = 85;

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

    // .NET does not report the language to programs without culture data.
    public string Language => OperatingSystem.IsWindows() ? LanguageOfWindows() : LanguageOfEnvironment();

    public void Browse(Uri address) => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    public void Notify(string title, string text)
    {
        if (OperatingSystem.IsWindows())
        {
            WindowsNotification.Show(title, text);
            return;
        }
        string[] script = ["-e", "on run {title, text}", "-e", "display notification text with title title", "-e", "end run"];
        var command = OperatingSystem.IsMacOS()
            ? new ProcessStartInfo("osascript", [.. script, title, text])
            : new ProcessStartInfo("notify-send", ["--", title, text]);
        try
        {
            Process.Start(command)?.Dispose();
        }
        catch (System.ComponentModel.Win32Exception)
        {
            // This desktop shows no notifications.
        }
    }

    private static unsafe string LanguageOfWindows()
    {
        var name = stackalloc char[LongestLocaleName];
        return GetUserDefaultLocaleName(name, LongestLocaleName) > 0 ? new string(name) : "";
    }

    private static string LanguageOfEnvironment()
    {
        foreach (var variable in new[] { "LC_ALL", "LC_MESSAGES", "LANG" })
            if (Environment.GetEnvironmentVariable(variable) is { Length: > 0 } locale) return locale.Split('.', '@')[0].Replace('_', '-');
        return "";
    }

    [LibraryImport("kernel32.dll")]
    private static unsafe partial int GetUserDefaultLocaleName(char* name, int length);
}

/// <summary>A desktop that only records what it is asked to do, for programs without a window and for tests.</summary>
public sealed class SilentDesktop : IDesktop
{
    public string Clipboard { get; set; } = "";
    public string PictureFolder { get; set; } = Path.Combine(Path.GetTempPath(), "pictures");
    public string Language { get; set; } = "en-US";

    /// <summary>The addresses that would have been opened.</summary>
    public List<Uri> Browsed { get; } = [];

    /// <summary>The messages that would have been shown.</summary>
    public List<string> Notified { get; } = [];

    public void Browse(Uri address) => Browsed.Add(address);

    public void Notify(string title, string text) => Notified.Add($"{title}: {text}");
}
