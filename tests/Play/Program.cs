// Plays the real program on an X11 screen, by mouse, as a new player would.
// Starveil.Play <program> <folder for pictures>
using System.Diagnostics;
using Starveil.Play;

if (args is not [var program, var pictures])
{
    Console.Error.WriteLine("Say which program to play and where to put the pictures: Starveil.Play <program> <folder>");
    return 2;
}
Directory.CreateDirectory(pictures);
var data = Directory.CreateTempSubdirectory("starveil-play-").FullName;
int passed = 0, failed = 0;
using (var desktop = new Desktop())
using (var player = new Player(desktop, program, data, pictures))
{
    foreach (var (name, play) in player.Stations)
    {
        var duration = Stopwatch.StartNew();
        try
        {
            // Each station begins where the one before it has ended.
            if (failed > 0) throw new InvalidOperationException("not reached");
            play();
            passed++;
            Console.WriteLine($"{duration.Elapsed.TotalSeconds,3:0} s: a new player {name}");
        }
        catch (Exception fault)
        {
            Console.WriteLine($"FAILED: a new player {name}: {fault.Message}");
            // Without a window there is nothing to see, and this is the end.
            if (failed++ == 0) player.Photograph("failed");
        }
    }
}
Directory.Delete(data, recursive: true);
Console.WriteLine($"Passed: {passed}, Failed: {failed}");
return failed == 0 ? 0 : 1;
