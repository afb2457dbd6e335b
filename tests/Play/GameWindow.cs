using System.Diagnostics;
using SkiaSharp;

namespace Starveil.Play;

/// <summary>The real program in its own process, played by mouse. Points are given on the logical screen of 1080 x 1920.</summary>
internal sealed class GameWindow : IDisposable
{
    private const float LogicalWidth = 1080, LogicalHeight = 1920;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly Desktop m_Desktop;
    private readonly Process m_Process;
    private readonly Desktop.Window m_Window;
    private readonly string m_Pictures;

    public GameWindow(Desktop desktop, string program, string data, string pictures)
    {
        m_Desktop = desktop;
        m_Pictures = pictures;
        m_Process = Process.Start(new ProcessStartInfo(program, ["--data", data]) { RedirectStandardError = true, RedirectStandardOutput = true })
            ?? throw new InvalidOperationException($"{program} did not start.");
        m_Process.ErrorDataReceived += (_, line) => Write(line.Data);
        m_Process.OutputDataReceived += (_, line) => Write(line.Data);
        m_Process.BeginErrorReadLine();
        m_Process.BeginOutputReadLine();
        Desktop.Window? window = null;
        WaitFor("its window", () => (window = desktop.Find("Starveil")) != null);
        m_Window = window!;
    }

    /// <summary>What the program has written so far.</summary>
    public List<string> Output { get; } = [];

    /// <summary>Presses at one point and lets go at another, as slowly as a hand does.</summary>
    public void Drag(float fromX, float fromY, float toX, float toY)
    {
        const int steps = 8;
        MoveTo(fromX, fromY);
        Thread.Sleep(50);
        m_Desktop.Press(true);
        for (var i = 1; i <= steps; i++)
        {
            Thread.Sleep(20);
            MoveTo(fromX + (toX - fromX) * i / steps, fromY + (toY - fromY) * i / steps);
        }
        Thread.Sleep(50);
        m_Desktop.Press(false);
    }

    public void Tap(float x, float y) => Drag(x, y, x, y);

    public SKBitmap Look() => m_Desktop.Look(m_Window);

    /// <summary>The colour at a point of the logical screen.</summary>
    public SKColor ColourAt(float x, float y)
    {
        using var picture = Look();
        var (left, top, scale) = LogicalScreen(picture.Width, picture.Height);
        return picture.GetPixel((int)(left + x * scale), (int)(top + y * scale));
    }

    /// <summary>Saves what stands in the window, to be looked at after the run.</summary>
    public void Photograph(string name)
    {
        using var picture = Look();
        using var file = File.Create(Path.Combine(m_Pictures, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>Closes the window as a person does and gives the program's exit status.</summary>
    public int Close()
    {
        m_Desktop.Close(m_Window);
        if (!m_Process.WaitForExit(Patience))
        {
            throw new TimeoutException("The program did not end after its window was closed.");
        }
        return m_Process.ExitCode;
    }

    /// <summary>Waits until something is so; fails with its name when it does not come or when the program has ended.</summary>
    public void WaitFor(string what, Func<bool> isSo)
    {
        for (var waited = Stopwatch.StartNew(); !isSo(); Thread.Sleep(100))
        {
            if (m_Process.HasExited)
            {
                throw new InvalidOperationException($"The program ended with status {m_Process.ExitCode} instead of showing {what}: {string.Join(" | ", Output)}");
            }
            if (waited.Elapsed > Patience)
            {
                throw new TimeoutException($"Waited {Patience.TotalSeconds} s in vain for {what}.");
            }
        }
    }

    public void Dispose()
    {
        if (!m_Process.HasExited)
        {
            m_Process.Kill();
        }
        m_Process.Dispose();
    }

    private void Write(string? line)
    {
        if (line != null)
        {
            lock (Output)
            {
                Output.Add(line);
            }
        }
    }

    private void MoveTo(float x, float y)
    {
        var place = m_Window.Place;
        var (left, top, scale) = LogicalScreen(place.Width, place.Height);
        m_Desktop.Move((int)(place.X + left + x * scale), (int)(place.Y + top + y * scale));
    }

    private static (float Left, float Top, float Scale) LogicalScreen(int width, int height)
    {
        var scale = Math.Min(width / LogicalWidth, height / LogicalHeight);
        return ((width - LogicalWidth * scale) / 2, (height - LogicalHeight * scale) / 2, scale);
    }
}
