// Plays the real program on an X11 screen, by mouse, as a new player would.
// Starveil.Play <program> <folder for pictures>
using SkiaSharp;
using Starveil.Play;

if (args is not [var program, var pictures])
{
    Console.Error.WriteLine("Say which program to play and where to put the pictures: Starveil.Play <program> <folder>");
    return 2;
}
Directory.CreateDirectory(pictures);
var data = Directory.CreateTempSubdirectory("starveil-play-").FullName;
int passed = 0, failed = 0;
using var desktop = new Desktop();

var saved = new SavedGame(data);

Check("A new player wins the first level by mouse, goes on to the second and closes the window in the middle", () =>
{
    using var game = new GameWindow(desktop, program, data, pictures);
    var level = new LevelWindow(game, saved);
    WaitForLevel(game, 1);
    game.Photograph("1-first-level");
    level.PlayToEnd();
    game.Photograph("2-won");

    game.WaitFor("the way on", () => IsGreen(game.ColourAt(300, 1700)));
    Thread.Sleep(TimeSpan.FromSeconds(2));
    game.Photograph("3-reward");
    game.Tap(470, 1680);
    WaitForLevel(game, 2);
    level.Make(saved.ChooseMove()!);
    game.Photograph("4-second-level");
    Expect(game.Close() == 0, "The program did not end cleanly.");
    Expect(saved.Player is { m_Playing: false, m_Level: 2, m_Streak: -1 }, "The level that was left is not booked as one loss.");
});

Check("The next start has one loss behind it and begins the level anew", () =>
{
    using var game = new GameWindow(desktop, program, data, pictures);
    WaitForLevel(game, 2);
    Expect(saved.Player is { m_Streak: -1 } && saved.MovesMade == 0, "The start has booked another loss, or goes on in the middle of a level.");
    game.Photograph("5-next-start");
    Expect(game.Close() == 0, "The program did not end cleanly.");
});

Directory.Delete(data, recursive: true);
Console.WriteLine($"Passed: {passed}, Failed: {failed}");
return failed == 0 ? 0 : 1;

void Check(string name, Action play)
{
    try
    {
        play();
        passed++;
        Console.WriteLine($"played: {name}");
    }
    catch (Exception fault)
    {
        failed++;
        Console.WriteLine($"FAILED: {name}: {fault.Message}");
    }
}

// The program saves the start of a level while it is still covered. Then the panel comes in, and a ribbon passes over the board.
void WaitForLevel(GameWindow game, int level)
{
    game.WaitFor($"level {level}", () => saved.Player is { m_Playing: true } player && player.m_Level == level);
    game.WaitFor("its panel", () => game.ColourAt(540, 90) is { Red: > 230, Green: > 220, Blue: > 200 });
    Thread.Sleep(TimeSpan.FromSeconds(1));
}

static bool IsGreen(SKColor colour) => colour.Green > colour.Red + 40 && colour.Green > colour.Blue + 20;

static void Expect(bool isSo, string otherwise)
{
    if (!isSo)
    {
        throw new InvalidOperationException(otherwise);
    }
}
