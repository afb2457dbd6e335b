/*
 * Takes one new player through levels 1 to 4, with each station starting from the screen, level
 * and balances that the one before has left. The hands work on the window, while most results are
 * checked in Document, which is read from disk at each access; a value to compare with later is
 * therefore held in a local first. EnterLevel, MakeStep and ExpectSame carry the steps that
 * several stations share.
 */
using System.Diagnostics;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>A new player on their first evening.</summary>
internal sealed class Player(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    public override string Name => "a new player";

    public override (string Name, Action Play)[] Stations =>
    [
        ("accepts the licence and plays the first level at once", WinFirstLevel),
        ("comes home with a diamond, and a hand leads to the bench and on to the next level", CraftFirstStep),
        ("wins the second level", WinSecondLevel),
        ("runs out of moves, buys some, loses, tries again and wins", LoseThirdLevel),
        ("follows the hand to the finished ring and gives it a new look", GiveNewLook),
        ("leaves a level by its menu, and begins the next jewel", LeaveLevel),
        ("closes the window in the middle of a level", CloseInLevel),
        ("comes back to the home screen, has lost nothing but a life, and wins the level", ComeBack),
        ("is told that their saved game is damaged, and goes on from the copy before it", SurviveDamage),
    ];

    private void WinFirstLevel()
    {
        Start();
        AcceptLicence();
        WaitForLevel(1);
        Photograph("first-level");
        Win("first-level");
    }

    private void CraftFirstStep()
    {
        Window.WaitFor("the lesson at home", IsTaughtAtHome);
        Expect(Document.GetCurrentHardCurrency() == 1, "The first level has not brought one diamond.");
        // Paper at this place is also how EnterLevel knows the level popup, so the station ends
        // with that popup open.
        FollowHand("first-diamond", isOver: () => Window.SeesPaper(90, 900));
        Expect(Document.GetCurrentHardCurrency() == 0, "The hand has not led to the bench.");
    }

    private void WinSecondLevel()
    {
        // The popup still stands open from the station before, so EnterLevel is not needed.
        Window.Press("Play", Palette.Go);
        WaitForLevel(2);
        Photograph("second-level");
        Win("second-level");
        // From now on the bench opens by itself when there are diamonds for it.
        FollowHand("second-step", isOver: () => Document.GetCurrentHardCurrency() == 0);
        WaitForHome();
    }

    private void LoseThirdLevel()
    {
        EnterLevel(3);
        Level.PlayToEnd(toWin: false);
        Window.WaitFor("an offer of moves", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "out-of-moves");
        // Both are read before the purchase. The lives are counted inside the running level, the
        // coins before the 300 are paid.
        var (coins, lives) = (Document.GetCurrentSoftCurrency(), Document.GetCurrentTries());
        Window.Press("Play on", Palette.Go);
        PhotographAfter(2, "five-more-moves");
        // The purchase is saved only with the next move, so hasBought makes ChooseMove add it to
        // the board that it rebuilds; otherwise that board would still be out of moves. Make
        // returns once the move is saved, and only then can the coins be checked, such as 1000
        // before and 700 now.
        Level.Make(Saved.ChooseMove(toWin: false, hasBought: true)!);
        Expect(Document.GetCurrentSoftCurrency() == coins - 300, "The moves have not cost 300 coins.");

        Level.PlayToEnd(toWin: false);
        Window.WaitFor("the next offer", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "out-of-moves-again");
        Window.PressRound("Close", Palette.Craft);
        Window.WaitFor("the lost level", () => Document is { m_Playing: false, m_Streak: -1 } && Window.Sees(Palette.Go));
        PhotographAfter(1, "lost");
        // The count was taken during the level, so it has to be unchanged after the loss.
        // LeaveLevel takes it at home before entering and so expects one less.
        Expect(Document.GetCurrentTries() == lives, "The lost level has not cost exactly one life.");
        Window.Press("Try again", Palette.Go);
        WaitForLevel(3);
        Win("third-level");
        MakeStep("last-step");
    }

    /// <summary>
    /// The first FollowHand taps on until a hand appears, and the second follows that hand until
    /// the saved game has the new looks unlocked. Paper at (55, 900) then tells both presses apart:
    /// it appears when the first has worked and is gone when the second has.
    /// </summary>
    private void GiveNewLook()
    {
        // The lesson doesn't mention the chest, but a tap opens it.
        FollowHand("finished-ring", isOver: () => Window.FindShownPlace() != null);
        FollowHand("new-look", isOver: () => Document.HasCustomizationsUnlocked());
        PhotographAfter(2, "worth-more");
        Window.Press("Close", 540, 1870, () => Window.SeesPaper(55, 900));
        Window.Press("Home", 640, 1798, () => !Window.SeesPaper(55, 900));
        WaitForHome();
        Photograph("home-with-finished-jewel");
    }

    private void LeaveLevel()
    {
        // Read before the level is entered, so that the life it costs shows in the comparison at
        // the end.
        var lives = Document.GetCurrentTries();
        EnterLevel(4, isExplained: true);
        // The settings open after the lesson.
        Level.Make(Saved.ChooseMove()!);
        // Chosen anew, because ChooseMove goes by the moves saved so far; in a lesson their number
        // picks the step whose move is allowed.
        Level.Make(Saved.ChooseMove()!);
        Window.PressRound("Settings", Palette.Calm, hasReacted: () => Window.Sees(Palette.Craft));
        PhotographAfter(1, "level-menu");
        Window.Press("Leave level", Palette.Craft);
        Window.WaitFor("the question", () => Window.Sees(Palette.Calm));
        PhotographAfter(1, "leave");
        Window.Press("Leave", Palette.Calm);
        PhotographAfter(2, "left");
        Window.Press("Home", Palette.Calm);
        Window.WaitFor("the lesson at home", IsTaughtAtHome);
        // IsTaughtAtHome holds only while the Go colour is absent, so its appearance here means
        // that the Begin button has come.
        FollowHand("next-jewel", isOver: () => Window.Sees(Palette.Go));
        PhotographAfter(1, "next-jewel");
        Window.Press("Begin", Palette.Go);
        WaitForHome(taps: (540, 1376));
        Photograph("home-after-loss");
        Expect(Document is { m_Playing: false, m_Level: 4, m_Streak: -1 } && Document.GetCurrentTries() == lives - 1,
            "The level that was left is not booked as one loss.");
    }

    private void CloseInLevel()
    {
        var before = Document;
        EnterLevel(4);
        Level.Make(Saved.ChooseMove()!);
        Photograph("closed-here");
        Close();
        // The streak was -1 after LeaveLevel, so a second loss in a row makes it -2, and the level
        // stays 4.
        Expect(Document is { m_Playing: false, m_Level: 4, m_Streak: -2 }, "The level that was left is not booked as one loss.");
        ExpectSame(before, lives: -1);
    }

    private void ComeBack()
    {
        var before = Document;
        Start();
        Console.WriteLine($"The home screen was there {WaitForHome().TotalSeconds:0.0} s after the start.");
        Photograph("home-again");
        // The lost life was already booked when the window closed, so starting again must not
        // change any balance.
        ExpectSame(before, lives: 0);
        EnterLevel(4);
        Win("fourth-level");
        MakeStep("next-jewel");
        WaitForHome();
        PhotographAfter(2, "home-after-four-levels");
    }

    private void SurviveDamage()
    {
        // The program must have ended before its file is overwritten, or it could save over the
        // damage. The copy is read into memory now, because later saves may replace it on disk.
        Close();
        var copy = Saved.PreviousCopy!;
        // Valid JSON, but no game.
        File.WriteAllText(Saved.File, "{}");
        // The game's own server would still have the complete game, so it must not start.
        Start("--offline");
        Window.WaitFor("a word about it", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "damaged");
        Window.Press("Accept", Palette.Go);
        WaitForHome();
        Photograph("home-from-the-copy");
        ExpectSame(copy, lives: 0);
        // ExpectSame compares only coins, diamonds and lives, so the level needs a check of its
        // own.
        Expect(Document.m_Level == copy.m_Level, "The player does not go on from the copy.");
    }

    private void ExpectSame(PlayerData before, int lives)
    {
        // Only the lives may differ, and by exactly the given number: from (500, 2, 5) with lives
        // -1, the balances now have to be (500, 2, 4).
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
        // The press counts as done when no diamond is left in the saved game, so this suits only a
        // step that takes all of them.
        Window.Press("Craft", Palette.Craft, hasReacted: () => Document.GetCurrentHardCurrency() == 0);
        PhotographAfter(2, name);
    }

    /// <param name="isExplained">Somebody speaks about its popup first.</param>
    private void EnterLevel(int level, bool isExplained = false)
    {
        // The popup has a button of the same colour.
        Window.Press($"Level {level}", Palette.Go, hasReacted: () => Window.SeesPaper(90, 900) || IsExplained());
        if (isExplained)
        {
            // The press above is content with the popup or the explanation, whichever shows first.
            // Without this wait the tap could come before there is anything to dismiss.
            Window.WaitFor("the explanation", IsExplained);
            PhotographAfter(1, $"level-{level}-explained");
            Window.Tap(540, 1376);
            Window.WaitFor("its end", () => Window.SeesPaper(90, 900));
        }
        PhotographAfter(1, $"level-{level}-popup");
        Window.Press("Play", Palette.Go);
        WaitForLevel(level);

        bool IsExplained() => Window.SeesPaper(1010, 1680);
    }
}
