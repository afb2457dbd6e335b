using System.Diagnostics;
using SkiaSharp;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>
/// Somebody with a saved game, who plays the program by mouse. What they do depends on what they have done before, so the stations have one order.
/// </summary>
internal abstract class Person(Desktop desktop, string program, string data, string pictures) : IDisposable
{
    private static readonly TimeSpan TimeToReact = TimeSpan.FromSeconds(0.8);
    private static readonly TimeSpan TimeToRest = TimeSpan.FromSeconds(1.5);
    private static readonly TimeSpan TimeToAdmire = TimeSpan.FromSeconds(3);

    private GameWindow? m_Window;
    private int m_Pictures;

    /// <summary>Who it is, such as "a new player".</summary>
    public abstract string Name { get; }

    public abstract (string Name, Action Play)[] Stations { get; }

    protected string Data => data;
    protected SavedGame Saved { get; } = new(data);
    protected GameWindow Window => m_Window!;
    protected LevelWindow Level => new(Window, Saved);
    protected PlayerData Document => Saved.Player!;

    /// <summary>Saves what stands in the window, to be looked at after the run.</summary>
    public virtual void Photograph(string name)
    {
        if (m_Window == null) return;
        using var picture = Window.Look();
        using var file = File.Create(Path.Combine(pictures, $"{Name.Replace(' ', '-')}-{++m_Pictures:00}-{name}.png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public virtual void Dispose() => m_Window?.Dispose();

    protected void Start(params string[] arguments) => m_Window = StartWith(data, arguments);

    /// <summary>Starts the program in another window, with a folder of its own.</summary>
    protected GameWindow StartWith(string folder, params string[] arguments) => new(desktop, program, folder, arguments);

    /// <summary>Closes the window; the program must have had nothing to complain of.</summary>
    protected void Close()
    {
        Expect(Window.Close() == 0, "The program did not end cleanly.");
        Expect(Window.Output.Length == 0, $"The program has complained: {Window.Output}");
        Window.Dispose();
        m_Window = null;
    }

    protected void AcceptLicence()
    {
        Window.WaitFor("the licence agreement", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "licence");
        Window.Press("Accept", Palette.Go);
    }

    /// <summary>Plays the level to its good end and sets out for home.</summary>
    protected void Win(string name)
    {
        var level = Document.m_Level;
        Level.PlayToEnd();
        Window.WaitFor("the way on", () => Window.Sees(Palette.Go));
        PhotographAfter(1, $"{name}-reward");
        Window.Press("Continue", Palette.Go);
        Window.WaitFor("the won level to be booked", () => Document is { m_Playing: false } player && player.m_Level == level + 1);
    }

    // The program saves the start of a level while it is still covered. Then the panel comes in, and a ribbon passes over the board.
    protected void WaitForLevel(int level)
    {
        Window.WaitFor($"level {level}", () => Saved.Player is { m_Playing: true } player && player.m_Level == level);
        // Beside the goals, and also where a lesson has darkened everything but its move.
        Window.WaitFor("its panel", () => Window.ColourAt(340, 90) is { Red: > 150, Green: > 140, Blue: > 120 });
        Thread.Sleep(TimeSpan.FromSeconds(1));
    }

    /// <summary>Does what the hand shows, without reading anything, until something is so. Where there is no hand, a tap goes on.</summary>
    protected void FollowHand(string name, Func<bool> isOver)
    {
        var sinceTap = Stopwatch.StartNew();
        Window.WaitFor($"the end of \"{name}\"", () =>
        {
            if (isOver()) return true;
            if (sinceTap.Elapsed < TimeToReact) return false;
            var shown = Window.FindShownPlace();
            if (shown == null && sinceTap.Elapsed < TimeToRest) return false;
            Photograph(name);
            var (x, y) = shown ?? (540, 1376);
            Window.Tap(x, y);
            sinceTap.Restart();
            return false;
        });
    }

    /// <summary>Somebody explains something at home.</summary>
    protected bool IsTaughtAtHome() => Window.SeesPaper(1010, 1170) && !Window.Sees(Palette.Go);

    /// <summary>Waits at the door of the own gallery until somebody can go in, and does it.</summary>
    protected void EnterByDoor(string name)
    {
        Window.WaitFor("the door", IsAtDoor);
        PhotographAfter(1, name);
        Window.Press("the door", 540, 900, () => !IsAtDoor());
        Thread.Sleep(TimeSpan.FromSeconds(1));
    }

    /// <summary>Known by the golden cords of the sign, which come down last.</summary>
    protected bool IsAtDoor() => Window.ColourAt(353, 60) is { Red: > 200, Green: > 140 } && Window.ColourAt(727, 60) is { Red: > 200, Green: > 140 };

    /// <summary>Waits until nothing else comes before the home screen, and gives the time after the start at which it could be seen.</summary>
    /// <param name="taps">Where to tap again and again, to get through all that wants to be admired or closed.</param>
    protected TimeSpan WaitForHome((float X, float Y)? taps = null)
    {
        TimeSpan? seen = null;
        var sinceTap = Stopwatch.StartNew();
        Window.WaitFor("home", () =>
        {
            if (IsHome())
            {
                seen ??= Window.SinceStart;
                return Window.SinceStart - seen > TimeToRest;
            }
            seen = null;
            if (taps is not { } place || sinceTap.Elapsed < TimeToAdmire) return false;
            Photograph("celebration");
            Window.Tap(place.X, place.Y);
            sinceTap.Restart();
            return false;
        });
        return seen!.Value;
    }

    /// <summary>Known by the house that shines in the middle of the bottom bar.</summary>
    protected bool IsHome() => Window.Sees(Palette.Go) && Window.ColourAt(540, 1740) is { Red: > 220, Green: > 170, Blue: < 190 };

    protected void PhotographAfter(int seconds, string name)
    {
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        Photograph(name);
    }

    protected static void Expect(bool isSo, string otherwise)
    {
        if (!isSo) throw new InvalidOperationException(otherwise);
    }
}
