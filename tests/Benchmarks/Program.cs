using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;
using Starveil.App;
using Starveil.Benchmarks;

// Names choose what is measured, for example: dotnet run -c Release --project tests/Benchmarks -- --filter '*Motion*'
// "window" starts the real program instead and reports its starts and frames, "firsts" what takes long when it is first
// shown, "memory MINUTES" what a long session of everything leaves in memory, "levels" which of all levels cost most, "jewels" what a turning
// jewel costs, "collection" how soon the collection is there and how it scrolls, "server" what a crowd of players costs the server; "sounds FOLDER"
// measures and draws all sounds.
GameUtils.AreTutorialsSkipped = true;
switch (args)
{
    case ["window"]:
        FrameReport.Run();
        break;
    case ["firsts"]:
        FrameReport.RunFirsts();
        break;
    case ["levels"]:
        FrameReport.RunLevels();
        break;
    case ["jewels"]:
        JewelReport.Run();
        break;
    case ["collection"]:
        CollectionReport.Run();
        break;
    case ["memory"]:
        FrameReport.RunMemory(minutes: 3);
        break;
    case ["memory", var minutes] when int.TryParse(minutes, out var many):
        FrameReport.RunMemory(many);
        break;
    case ["start" or "home" or "server-start" or "server-home" or "frames" or "firsts" or "levels", var data]:
        FrameReport.RunChild(data, args[0]);
        break;
    case ["server"]:
        ServerReport.Run();
        break;
    case ["sounds", var folder]:
        SoundReport.Run(folder);
        break;
    default:
        BenchmarkSwitcher.FromAssembly(typeof(FrameReport).Assembly).Run(args, DefaultConfig.Instance.WithArtifactsPath("artifacts/benchmarks"));
        break;
}
