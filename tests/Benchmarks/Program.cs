using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;

// Names choose what is measured, for example: dotnet run -c Release --project tests/Benchmarks -- --filter '*Motion*'
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, DefaultConfig.Instance.WithArtifactsPath("artifacts/benchmarks"));
