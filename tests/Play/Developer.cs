/*
 * Plays a developer's session against the real program: opens the cheats panel, jumps to a level,
 * makes a few moves, and then checks that a saved replay leads to the same board. The two stations
 * depend on their order, because PlayAgain needs the level that JumpToLevel leaves open. Boards
 * are compared by colour, one sampled pixel for each cell, so the check rests on what the screen
 * shows. ShowCheats and SeesCheats keep the panel in a known state between the steps.
 */
using System.Diagnostics;
using SkiaSharp;
using Starveil.Engine;
using Starveil.Game.Tests.Jewels;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who makes the game, with a build of their own.</summary>
internal sealed class Developer(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private const int Drawn = 24, Moves = 4;

    public override string Name => "a developer";

    public override (string Name, Action Play)[] Stations =>
    [
        ("opens the cheats and jumps to a level", JumpToLevel),
        ("sees the own moves played again, to the same board", PlayAgain),
    ];

    /// <summary>
    /// Both lower corners must have the night colour. Each ColourAt takes its own picture, so the
    /// two points can come from different frames.
    /// </summary>
    private bool SeesCheats => Window.ColourAt(8, 1908) == Palette.Night && Window.ColourAt(1072, 1908) == Palette.Night;

    private void JumpToLevel()
    {
        Collector.Settle(Data);
        Start();
        WaitForHome((40, 300));
        ShowCheats(true);
        PhotographAfter(1, "cheats-at-home");
        Window.Press("Set level", 800, 446, () => Document.m_Level == Drawn);
        ShowCheats(false);
        Window.Press("Level 24", Palette.Go, () => Window.SeesPaper(90, 900));
        Window.Press("Play", Palette.Go);
        WaitForLevel(Drawn);
    }

    private void PlayAgain()
    {
        // The move is chosen anew in each round, because the one before has changed the board.
        for (var i = 0; i < Moves; i++) Level.Make(Saved.ChooseMove()!);
        Thread.Sleep(TimeSpan.FromSeconds(1));
        Photograph("played");
        var played = LookAtBoard();
        ShowCheats(true);
        // Saving gives no sign to wait for, so the reaction is simply true. Press still taps once,
        // since it asks for a reaction only after a tap.
        Window.Press("Save replay", 193, 1442, () => true);
        PhotographAfter(2, "cheats-in-level");
        Window.Press("Start replay", 450, 1442, () => !SeesCheats);
        // The board has to differ first. Without this step, the next wait could be met at once by
        // the board that the replay has not yet touched.
        Window.WaitFor("the level from its start", () => !IsSame(LookAtBoard(), played));
        PhotographAfter(4, "replay");
        Window.WaitFor("the same board", () => IsSame(LookAtBoard(), played));
        PhotographAfter(2, "played-again");
        Expect(Document is { m_Level: Drawn, m_Playing: false }, "The replay has got into the developer's own game.");
        ShowCheats(true);
        Window.Tap(887, 1442);
        PhotographAfter(2, "pieces");
    }

    /// <summary>Strikes their key until it is seen: a frame that takes long can miss it.</summary>
    private void ShowCheats(bool wanted)
    {
        // Not running until the first strike, so that one comes at once. The same key shows and
        // hides the panel, so a strike repeated too early would undo the one before; hence the
        // three seconds.
        var sinceStrike = new Stopwatch();
        Window.WaitFor("the cheats to come or go", () =>
        {
            if (SeesCheats == wanted) return true;
            if (sinceStrike.IsRunning && sinceStrike.Elapsed.TotalSeconds < 3) return false;
            Window.Strike(Desktop.F1);
            sinceStrike.Restart();
            return false;
        });
    }

    /// <summary>A colour for every cell.</summary>
    private SKColor[] LookAtBoard()
    {
        using var picture = Window.Look();
        return
        [
            .. from y in Enumerable.Range(0, 9)
               from x in Enumerable.Range(0, 9)
               select picture.GetPixel((int)((60 + 120 * x) * picture.Width / Canvas.WIDTH), (int)((560 + 115 * y) * picture.Height / Canvas.HEIGHT)),
        ];
    }

    /// <summary>But for a hint that moves, or a gem that glints.</summary>
    private static bool IsSame(SKColor[] one, SKColor[] other) => one.Zip(other).Count(pair => Difference(pair.First, pair.Second) > 60) < 6;

    /// <summary>
    /// Sums the three channels, from 0 to 765. IsSame takes a cell as changed above 60 and accepts
    /// up to five changed cells: (200, 100, 50) against (180, 80, 25) gives 65 and counts as
    /// changed.
    /// </summary>
    private static int Difference(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);
}
