/*
 * Measures one frame of a headless host that is busy with many routines and endless tweens. SetUp
 * starts them all and runs ten frames, so that starting them isn't counted, and Frame then
 * advances the same host again and again.
 */
using System.Collections;
using BenchmarkDotNet.Attributes;

namespace Starveil.Benchmarks.Engine;

/// <summary>The time that routines and tweens add to a frame. The goal is less than 1 ms for both together, without any allocations.</summary>
[MemoryDiagnoser]
public class MotionBenchmarks
{
    private readonly HeadlessHost m_Host = new();

    [Params(10_000)]
    public int Routines { get; set; }

    [Params(1_000)]
    public int Tweens { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        for (var i = 0; i < Routines; i++) m_Host.Root.StartRoutine(i % 10 == 0 ? EveryFrame() : Waiting(i));
        for (var i = 0; i < Tweens; i++) ValueTween.Number(m_Host.Root, 0, 1, 1, _ => { }).Loop(-1, LoopMode.YOYO).Play();
        m_Host.RunFrames(10);
    }

    [GlobalCleanup]
    public void CleanUp() => m_Host.Dispose();

    [Benchmark]
    public void Frame() => m_Host.RunFrames();

    private static IEnumerator EveryFrame()
    {
        while (true) yield return null;
    }

    private static IEnumerator Waiting(int number)
    {
        // The wait is made once and yielded again each time. Seconds range from 0.5 to 6.5, and
        // the condition stays false because number starts at 0.
        var wait = (number % 3) switch
        {
            0 => Wait.Seconds(0.5 + number % 7),
            1 => Wait.Until(() => number < 0),
            _ => Wait.FixedStep,
        };
        while (true) yield return wait;
    }
}
