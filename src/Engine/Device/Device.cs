namespace Starveil.Engine;

/// <summary>The services of the device that the game runs on. A desktop simulates those that it does not have.</summary>
public sealed class Device(Clock clock, IDesktop desktop, FaultLog faults)
{
    public Vibration Vibration { get; } = new(clock);

    /// <summary>Null for a device without one, such as a desktop.</summary>
    public Gyroscope? Gyroscope { get; set; }

    public Notifications Notifications { get; } = new(clock, desktop);

    /// <summary>The text that the user can paste elsewhere.</summary>
    public string Clipboard
    {
        get => desktop.Clipboard;
        set => desktop.Clipboard = value;
    }

    /// <summary>The language of the device, such as "pt-BR"; empty if unknown.</summary>
    public string Language => desktop.Language;

    /// <summary>
    /// Opens an address in the browser; returns false if that failed. Addresses come from servers and players, so only web addresses are
    /// opened: anything else could start a program.
    /// </summary>
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            faults.Report($"\"{address}\" is not a web address and was not opened");
            return false;
        }
        try
        {
            desktop.Browse(uri);
            return true;
        }
        catch (Exception cause)
        {
            faults.Report($"No browser could open {uri}", cause);
            return false;
        }
    }

    /// <summary>Lets the user share a text and a picture: copies the text to the clipboard and saves the picture as a file.</summary>
    /// <returns>The path of the picture; null if there is none or it could not be saved.</returns>
    public string? Share(string text, byte[]? picture = null, string fileName = "picture.jpg")
    {
        Clipboard = text;
        if (picture == null) return null;

        var (name, extension) = (Path.GetFileNameWithoutExtension(fileName), Path.GetExtension(fileName));
        var path = Path.Combine(desktop.PictureFolder, name + extension);
        for (var number = 2; File.Exists(path); number++) path = Path.Combine(desktop.PictureFolder, $"{name} {number}{extension}");
        try
        {
            Directory.CreateDirectory(desktop.PictureFolder);
            File.WriteAllBytes(path, picture);
            return path;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            faults.Report($"The picture could not be saved as {path}", cause);
            return null;
        }
    }
}
