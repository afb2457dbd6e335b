using System.Runtime.InteropServices;

namespace Starveil.Benchmarks;

/// <summary>Milliseconds that processors have really worked. Unlike a watch it does not count the time that others take. On Linux only.</summary>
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
