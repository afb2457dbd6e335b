using System.Runtime.InteropServices;

namespace Starveil.Benchmarks;

/// <summary>The processor time in milliseconds. Unlike the elapsed time, it doesn't include the time that other programs use. Linux only.</summary>
internal static partial class ProcessorTime
{
    public static double OfProcess => Read(2);

    public static double OfThread => Read(3);

    private static double Read(int clock)
    {
        _ = GetTime(clock, out var time);
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    private readonly struct Time
    {
        public readonly long Seconds, Nanoseconds;
    }
}
