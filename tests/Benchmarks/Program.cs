using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;
using Starveil.Benchmarks;

// Names choose what is measured, for example: dotnet run -c Release --project tests/Benchmarks -- --filter '*Motion*'
// "window" starts the real program instead and reports its starts and frames; "sounds FOLDER" measures and draws all sounds.
switch (args)
{
    case ["window"]:
        FrameReport.Run();
        break;
    case ["start" or "frames", var data]:
        FrameReport.RunChild(data, withFrames: args[0] == "frames");
        break;
    case ["sounds", var folder]:
        SoundReport.Run(folder);
        break;
    default:
        BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, DefaultConfig.Instance.WithArtifactsPath("artifacts/benchmarks"));
        break;
}
