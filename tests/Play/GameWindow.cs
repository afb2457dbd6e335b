using System.Diagnostics;
using SkiaSharp;
using Starveil.Engine;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>The real program in its own process, played by mouse. Points are given on its logical screen.</summary>
internal sealed class GameWindow : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    // How long a person waits before pressing a button again that has not reacted.
    private static readonly TimeSpan ShortPatience = TimeSpan.FromSeconds(4);

    private static readonly SKSizeI LargeButton = new(75, 30), RoundButton = new(30, 30);

    private readonly Stopwatch m_SinceStart = Stopwatch.StartNew();
    private readonly Desktop m_Desktop;
    private readonly Process m_Process;
    private readonly Desktop.Window m_Window;
    private readonly List<string> m_Output = [];

    public GameWindow(Desktop desktop, string program, string data, params string[] arguments)
    {
        m_Desktop = desktop;
        var start = new ProcessStartInfo(program, ["--data", data, .. arguments]) { RedirectStandardError = true, RedirectStandardOutput = true };
        m_Process = Process.Start(start) ?? throw new InvalidOperationException($"{program} did not start.");
        m_Process.ErrorDataReceived += (_, line) => Write(line.Data);
        m_Process.OutputDataReceived += (_, line) => Write(line.Data);
        m_Process.BeginErrorReadLine();
        m_Process.BeginOutputReadLine();
        Desktop.Window? window = null;
        WaitFor("its window", () => (window = desktop.FindNew("Starveil")) != null);
        m_Window = window!;
    }

    /// <summary>Makes room for others. Programs move their windows themselves while they start, so this has to wait for that.</summary>
    public void MoveTo(int x)
    {
        m_Desktop.Put(m_Window, x, 0);
        WaitFor("its place", () => m_Window.Place.X == x);
    }

    public TimeSpan SinceStart => m_SinceStart.Elapsed;

    /// <summary>What the program has written so far.</summary>
    public string Output
    {
        get
        {
            lock (m_Output) return string.Join('\n', m_Output);
        }
    }

    /// <summary>Presses at one point and lets go at another, as slowly as a hand does.</summary>
    /// <param name="beforeRelease">What to do while the button is still held.</param>
    public void Drag(float fromX, float fromY, float toX, float toY, Action? beforeRelease = null)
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
        beforeRelease?.Invoke();
        m_Desktop.Press(false);
    }

    public void Tap(float x, float y) => Drag(x, y, x, y);

    /// <summary>Writes into the field that was tapped last.</summary>
    public void Type(string text) => m_Desktop.Type(m_Window, text);

    public void Strike(int key) => m_Desktop.Strike(m_Window, key);

    /// <summary>Whether there is a large button of a colour that can be pressed.</summary>
    public bool Sees(Tone tone) => FindLargest(tone, LargeButton) != null;

    /// <summary>Presses the largest button of a colour as soon as it rests, and again if nothing happens.</summary>
    /// <param name="hasReacted">Without it, the button has reacted when it is gone.</param>
    public void Press(string button, Tone tone, Func<bool>? hasReacted = null) => Press(button, () => FindLargest(tone, LargeButton), hasReacted);

    /// <summary>Presses the small round button of a colour that is nearest to the top as soon as it rests, and again if nothing happens.</summary>
    public void PressRound(string button, Tone tone, Func<bool>? hasReacted = null) =>
        Press(button, () => Find(tone, RoundButton).Cast<SKRect?>().FirstOrDefault(), hasReacted);

    /// <summary>Presses something at a place that the player knows.</summary>
    public void Press(string button, float x, float y, Func<bool> hasReacted) => Press(button, () => new SKRect(x, y, x, y), hasReacted);

    /// <summary>Whether there is a small round button of a colour.</summary>
    public bool SeesRound(Tone tone) => Find(tone, RoundButton).Any();

    /// <summary>Whether there is paper at a point, as panels are made of.</summary>
    public bool SeesPaper(float x, float y) => ColourAt(x, y) is { Red: > 230, Green: > 220, Blue: > 200 };

    /// <summary>Returns the place that the hand of a lesson is pointing at; null if there is no hand.</summary>
    public (float X, float Y)? FindShownPlace()
    {
        using var picture = Look();
        var (left, top, scale) = LogicalScreen(picture.Width, picture.Height);
        foreach (var glove in Eyes.FindGloves(picture))
        {
            var area = new SKRect((glove.Left - left) / scale, (glove.Top - top) / scale, (glove.Right - left) / scale, (glove.Bottom - top) / scale);
            // An upright hand points down from the right. A flat one points up at the top of the screen, and otherwise comes from the left.
            if (area.Width > 130 || area.Height > 130) continue;
            if (area.Width < 1.25f * area.Height) return (area.Left - 110, area.Bottom + 20);
            return area.Top < 320 ? (area.Left - 110, area.Top - 45) : (area.Right + 130, area.Top - 15);
        }
        return null;
    }

    /// <summary>The colour at a point of the logical screen.</summary>
    public SKColor ColourAt(float x, float y)
    {
        using var picture = Look();
        var (left, top, scale) = LogicalScreen(picture.Width, picture.Height);
        return picture.GetPixel((int)(left + x * scale), (int)(top + y * scale));
    }

    public SKBitmap Look() => m_Desktop.Look(m_Window);

    public void Minimise() => m_Desktop.Minimise(m_Window);

    /// <summary>Closes the window as a person does and gives the program's exit status.</summary>
    public int Close()
    {
        m_Desktop.Close(m_Window);
        if (!m_Process.WaitForExit(Patience)) throw new TimeoutException("The program did not end after its window was closed.");
        return m_Process.ExitCode;
    }

    /// <summary>Waits until something is so; fails with its name when it does not come or when the program has ended.</summary>
    public void WaitFor(string what, Func<bool> isSo)
    {
        for (var waited = Stopwatch.StartNew(); !isSo(); Thread.Sleep(100))
        {
            if (m_Process.HasExited)
                throw new InvalidOperationException($"The program ended with status {m_Process.ExitCode} instead of showing {what}: {Output}");
            if (waited.Elapsed > Patience) throw new TimeoutException($"Waited {Patience.TotalSeconds} s in vain for {what}.");
        }
    }

    public void Dispose()
    {
        if (!m_Process.HasExited)
        {
            m_Process.Kill();
            m_Process.WaitForExit();
        }
        m_Process.Dispose();
        m_Desktop.Forget(m_Window);
    }

    private void Press(string name, Func<SKRect?> find, Func<bool>? hasReacted)
    {
        SKRect? last = null, pressed = null;
        var sincePress = new Stopwatch();
        WaitFor($"the button \"{name}\" to react", () =>
        {
            var now = find();
            if (pressed != null && (hasReacted?.Invoke() ?? !IsSame(now, pressed))) return true;
            var rests = now != null && IsSame(now, last);
            last = now;
            if (!rests || (sincePress.IsRunning && sincePress.Elapsed < ShortPatience)) return false;
            pressed = now;
            Tap(now!.Value.MidX, now.Value.MidY);
            sincePress.Restart();
            return false;
        });

        // A button sinks when it is pressed, and a hand may point at it.
        static bool IsSame(SKRect? one, SKRect? other)
        {
            const float most = 24;
            return one is { } a && other is { } b && Math.Abs(a.MidX - b.MidX) < most && Math.Abs(a.MidY - b.MidY) < most;
        }
    }

    private SKRect? FindLargest(Tone tone, SKSizeI size) =>
        Find(tone, size).OrderByDescending(button => button.Width * button.Height).Cast<SKRect?>().FirstOrDefault();

    private IEnumerable<SKRect> Find(Tone tone, SKSizeI size)
    {
        using var picture = Look();
        var (left, top, scale) = LogicalScreen(picture.Width, picture.Height);
        return from button in Eyes.FindButtons(picture, tone, size)
               select SKRect.Create((button.Left - left) / scale, (button.Top - top) / scale, button.Width / scale, button.Height / scale);
    }

    private void Write(string? line)
    {
        if (line == null) return;
        lock (m_Output) m_Output.Add(line);
    }

    private void MoveTo(float x, float y)
    {
        var place = m_Window.Place;
        var (left, top, scale) = LogicalScreen(place.Width, place.Height);
        m_Desktop.Move((int)(place.X + left + x * scale), (int)(place.Y + top + y * scale));
    }

    private static (float Left, float Top, float Scale) LogicalScreen(int width, int height)
    {
        var scale = Math.Min(width / Canvas.WIDTH, height / Canvas.HEIGHT);
        return ((width - Canvas.WIDTH * scale) / 2, (height - Canvas.HEIGHT * scale) / 2, scale);
    }
}
