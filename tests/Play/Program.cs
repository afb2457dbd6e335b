// Plays the real program on an X11 screen, by mouse, as a new player would.
// Starveil.Play <program> <folder for pictures>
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

Check("A new player sees a board and drags a gem", () =>
{
    using var game = new GameWindow(desktop, program, data, pictures);
    game.WaitFor("the level's panel", () => game.ColourAt(540, 90) is { Red: > 230, Green: > 220, Blue: > 200 });
    game.Photograph("board");
    game.Drag(540, 1000, 650, 1000);
    game.Photograph("dragged");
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

static void Expect(bool isSo, string otherwise)
{
    if (!isSo)
    {
        throw new InvalidOperationException(otherwise);
    }
}
