// Plays the real program on an X11 screen, by mouse, as people would.
// Starveil.Play <program> <folder for pictures> [<who>, such as "winner"; "1/4" is every fourth of them, from the first on]
using System.Diagnostics;
using Starveil.Play;

if (args is not [var program, var pictures, .. var who])
{
    Console.Error.WriteLine("Say which program to play and where to put the pictures: Starveil.Play <program> <folder> [<who>]");
    return 2;
}
Directory.CreateDirectory(pictures);
int passed = 0, failed = 0, met = 0;
var share = who is [var words] && words.Split('/') is [var first, var of] ? (First: int.Parse(first) - 1, Of: int.Parse(of)) : (First: 0, Of: 1);
using (var desktop = new Desktop())
{
    Play(data => new Neighbour(desktop, program, data, pictures));
    Play(data => new Jeweller(desktop, program, data, pictures));
    Play(data => new Player(desktop, program, data, pictures));
    Play(data => new Gallerist(desktop, program, data, pictures));
    Play(data => new Winner(desktop, program, data, pictures));
    Play(data => new Reveller(desktop, program, data, pictures));
    Play(data => new Customer(desktop, program, data, pictures));
    Play(data => new TwoFriends(desktop, program, data, pictures));
    Play(data => new Family(desktop, program, data, pictures));
    Play(data => new Visitor(desktop, program, data, pictures));
    // Only who is asked for comes with another build.
    if (who is ["developer"]) Play(data => new Developer(desktop, program, data, pictures));
}
Console.WriteLine($"Passed: {passed}, Failed: {failed}");
return failed == 0 ? 0 : 1;

void Play(Func<string, Person> create)
{
    if (met++ % share.Of != share.First) return;
    var data = Directory.CreateTempSubdirectory("starveil-play-").FullName;
    using (var person = create(data))
        if (share.Of > 1 || who is not [var name, ..] || person.Name.EndsWith(name, StringComparison.Ordinal)) PlayStations(person);
    Directory.Delete(data, recursive: true);
}

void PlayStations(Person person)
{
    var hasFailed = false;
    foreach (var (station, play) in person.Stations)
    {
        var duration = Stopwatch.StartNew();
        try
        {
            // Each station begins where the one before it has ended.
            if (hasFailed) throw new InvalidOperationException("not reached");
            play();
            passed++;
            Console.WriteLine($"{duration.Elapsed.TotalSeconds,3:0} s: {person.Name} {station}");
        }
        catch (Exception fault)
        {
            Console.WriteLine($"FAILED: {person.Name} {station}: {fault.Message}");
            failed++;
            // Without a window there is nothing to see, and this is the end.
            if (!hasFailed) person.Photograph("failed");
            hasFailed = true;
        }
    }
}
