using System.Diagnostics;
using SkiaSharp;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>A new player on his first evening. What he does depends on what he has done before, so the stations have one order.</summary>
internal sealed class Player(Desktop desktop, string program, string data, string pictures) : IDisposable
{
    private static readonly TimeSpan TimeToRest = TimeSpan.FromSeconds(1.5), TimeToAdmire = TimeSpan.FromSeconds(3);

    private readonly SavedGame m_Saved = new(data);
    private GameWindow? m_Window;
    private int m_Pictures;

    public (string Name, Action Play)[] Stations =>
    [
        ("accepts the licence and plays the first level at once", WinFirstLevel),
        ("comes home with a diamond and makes the first step of his jewel", CraftFirstStep),
        ("enters the second level from home and wins it", WinSecondLevel),
        ("runs out of moves, buys some, loses, tries again and wins", LoseThirdLevel),
        ("leaves a level by its menu", LeaveLevel),
        ("closes the window in the middle of a level", CloseInLevel),
        ("comes back to the home screen, has lost nothing but a life, and wins the level", ComeBack),
        ("is told that his saved game is damaged, and goes on from the copy before it", SurviveDamage),
    ];

    private GameWindow Window => m_Window!;
    private LevelWindow Level => new(Window, m_Saved);
    private PlayerData Document => m_Saved.Player!;

    /// <summary>Saves what stands in the window, to be looked at after the run.</summary>
    public void Photograph(string name)
    {
        if (m_Window == null) return;
        using var picture = Window.Look();
        using var file = File.Create(Path.Combine(pictures, $"{++m_Pictures:00}-{name}.png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose() => m_Window?.Dispose();

    private void WinFirstLevel()
    {
        m_Window = new GameWindow(desktop, program, data);
        Window.WaitFor("the licence agreement", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "licence");
        Window.Press("Accept", Palette.Go);
        WaitForLevel(1);
        Photograph("first-level");
        Win("first-level");
    }

    private void CraftFirstStep()
    {
        WaitForHome();
        Photograph("home");
        Expect(Document.GetCurrentHardCurrency() == 1, "The first level has not brought one diamond.");
        Window.Press("Craft", Palette.Craft);
        MakeStep("first-step");
        WaitForHome();
        Photograph("home-with-first-step");
    }

    private void WinSecondLevel()
    {
        EnterLevel(2);
        Photograph("second-level");
        Win("second-level");
        // From now on the bench opens by itself when there are diamonds for it.
        MakeStep("second-step");
        WaitForHome();
    }

    private void LoseThirdLevel()
    {
        EnterLevel(3);
        Level.PlayToEnd(toWin: false);
        Window.WaitFor("an offer of moves", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "out-of-moves");
        var (coins, lives) = (Document.GetCurrentSoftCurrency(), Document.GetCurrentTries());
        Window.Press("Play on", Palette.Go);
        PhotographAfter(2, "five-more-moves");
        Level.Make(m_Saved.ChooseMove(toWin: false, hasBought: true)!);
        Expect(Document.GetCurrentSoftCurrency() == coins - 300, "The moves have not cost 300 coins.");

        Level.PlayToEnd(toWin: false);
        Window.WaitFor("the next offer", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "out-of-moves-again");
        Window.PressRound("Close", Palette.Craft);
        Window.WaitFor("the lost level", () => Document is { m_Playing: false, m_Streak: -1 } && Window.Sees(Palette.Go));
        PhotographAfter(1, "lost");
        Expect(Document.GetCurrentTries() == lives, "The lost level has not cost exactly one life.");
        Window.Press("Try again", Palette.Go);
        WaitForLevel(3);
        Win("third-level");
        MakeStep("last-step");
        WaitForHome(tapsOn: true);
        Photograph("home-with-finished-jewel");
    }

    private void LeaveLevel()
    {
        var lives = Document.GetCurrentTries();
        EnterLevel(4);
        Level.Make(m_Saved.ChooseMove()!);
        Window.PressRound("Settings", Palette.Calm, hasReacted: () => Window.Sees(Palette.Craft));
        PhotographAfter(1, "level-menu");
        Window.Press("Leave level", Palette.Craft);
        Window.WaitFor("the question", () => Window.Sees(Palette.Calm));
        PhotographAfter(1, "leave");
        Window.Press("Leave", Palette.Calm);
        PhotographAfter(2, "left");
        Window.Press("Home", Palette.Calm);
        WaitForHome();
        Photograph("home-after-loss");
        Expect(Document is { m_Playing: false, m_Level: 4, m_Streak: -1 } && Document.GetCurrentTries() == lives - 1, "The level that was left is not booked as one loss.");
    }

    private void CloseInLevel()
    {
        var before = Document;
        EnterLevel(4);
        Level.Make(m_Saved.ChooseMove()!);
        Photograph("closed-here");
        Close();
        Expect(Document is { m_Playing: false, m_Level: 4, m_Streak: -2 }, "The level that was left is not booked as one loss.");
        ExpectSame(before, lives: -1);
    }

    private void ComeBack()
    {
        var before = Document;
        m_Window = new GameWindow(desktop, program, data);
        Console.WriteLine($"The home screen was there {WaitForHome().TotalSeconds:0.0} s after the start.");
        Photograph("home-again");
        ExpectSame(before, lives: 0);
        EnterLevel(4);
        Win("fourth-level");
        WaitForHome();
        PhotographAfter(2, "home-after-four-levels");
    }

    private void SurviveDamage()
    {
        Close();
        var copy = m_Saved.PreviousCopy!;
        File.WriteAllText(m_Saved.File, File.ReadAllText(m_Saved.File)[..1000]);
        m_Window = new GameWindow(desktop, program, data);
        Window.WaitFor("a word about it", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "damaged");
        Window.Press("Accept", Palette.Go);
        WaitForHome();
        Photograph("home-from-the-copy");
        ExpectSame(copy, lives: 0);
        Expect(Document.m_Level == copy.m_Level, "The player does not go on from the copy.");
    }

    /// <summary>Closes the window; the program must have had nothing to complain of.</summary>
    private void Close()
    {
        Expect(Window.Close() == 0, "The program did not end cleanly.");
        Expect(Window.Output.Length == 0, $"The program has complained: {Window.Output}");
        Window.Dispose();
    }

    private void ExpectSame(PlayerData before, int lives)
    {
        var (was, now) = (BalancesOf(before), BalancesOf(Document));
        Expect(now == was with { Lives = was.Lives + lives }, $"The balances were {was} and are {now} now.");

        static (int Coins, int Diamonds, int Lives) BalancesOf(PlayerData player) =>
            (player.GetCurrentSoftCurrency(), player.GetCurrentHardCurrency(), player.GetCurrentTries());
    }

    /// <summary>Pays for what is next at the bench.</summary>
    private void MakeStep(string name)
    {
        Window.WaitFor("the bench", () => Window.SeesPaper(80, 1700) && Window.Sees(Palette.Craft));
        PhotographAfter(1, $"bench-{name}");
        Window.Press("Craft", Palette.Craft, hasReacted: () => Document.GetCurrentHardCurrency() == 0);
        PhotographAfter(2, name);
    }

    /// <summary>Plays the level to its good end and sets out for home.</summary>
    private void Win(string name)
    {
        var level = Document.m_Level;
        Level.PlayToEnd();
        Window.WaitFor("the way on", () => Window.Sees(Palette.Go));
        PhotographAfter(1, $"{name}-reward");
        Window.Press("Continue", Palette.Go);
        Window.WaitFor("the won level to be booked", () => Document is { m_Playing: false } player && player.m_Level == level + 1);
    }

    /// <summary>Waits until nothing else comes before the home screen, and gives the time after the start at which it could be seen.</summary>
    /// <param name="tapsOn">Taps again and again, to get through all that wants to be admired.</param>
    private TimeSpan WaitForHome(bool tapsOn = false)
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
            if (!tapsOn || sinceTap.Elapsed < TimeToAdmire) return false;
            Photograph("celebration");
            Window.Tap(540, 1376);
            sinceTap.Restart();
            return false;
        });
        return seen!.Value;
    }

    /// <summary>Known by the house that shines in the middle of the bottom bar.</summary>
    private bool IsHome() => Window.Sees(Palette.Go) && Window.ColourAt(540, 1740) is { Red: > 220, Green: > 170, Blue: < 190 };

    private void EnterLevel(int level)
    {
        // The popup has a button of the same colour.
        Window.Press($"Level {level}", Palette.Go, hasReacted: () => Window.SeesPaper(90, 900));
        PhotographAfter(1, $"level-{level}-popup");
        Window.Press("Play", Palette.Go);
        WaitForLevel(level);
    }

    // The program saves the start of a level while it is still covered. Then the panel comes in, and a ribbon passes over the board.
    private void WaitForLevel(int level)
    {
        Window.WaitFor($"level {level}", () => m_Saved.Player is { m_Playing: true } player && player.m_Level == level);
        Window.WaitFor("its panel", () => Window.SeesPaper(540, 90));
        Thread.Sleep(TimeSpan.FromSeconds(1));
    }

    private void PhotographAfter(int seconds, string name)
    {
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        Photograph(name);
    }

    private static void Expect(bool isSo, string otherwise)
    {
        if (!isSo) throw new InvalidOperationException(otherwise);
    }
}
