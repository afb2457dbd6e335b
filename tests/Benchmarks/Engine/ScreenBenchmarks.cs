/*
 * Measures frames of one window that shows a scrolling list of 40 cards below a counter. SetUp
 * builds the screen once, and the three benchmarks then run a frame each on it: with nothing
 * changed, with the list moved, and with a new text in the label. The difference from Steady, the
 * baseline, is what the change costs.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Benchmarks.Engine;

/// <summary>
/// A frame of a complex screen in a window: a popup with a long list of cards, each with texts, icons and a button. Needs a display or a virtual one.
/// The goal is 60 frames per second with software rendering, and no allocations while nothing changes.
/// </summary>
[MemoryDiagnoser]
public class ScreenBenchmarks
{
    private readonly WindowHost m_Host = new("Benchmark");
    private readonly Label m_Clock = new() { Text = "0", Style = TypeScale.Number, Color = Palette.Ivory, Height = 60 };
    private readonly ScrollView m_List = new() { Grow = 1 };
    /// <summary>
    /// Counts on from call to call, so that Scrolling and CountingTime have something new to show
    /// in each frame.
    /// </summary>
    private int m_Frame;

    [GlobalSetup]
    public void SetUp()
    {
        var rows = m_List.Add(new Column { Gap = Space.S });
        for (var i = 0; i < 40; i++) rows.Add(Offer(i));
        var content = new Column { Gap = Space.M, Children = [m_Clock, m_List] };
        m_Host.World.Root.Add(new Canvas { Children = [new Ground(), new Panel { Margin = new(36, 200), Padding = 48, Children = [content] }] });
        // These frames take the work of showing the screen for the first time, which would
        // otherwise be counted in the benchmarks.
        for (var i = 0; i < 3; i++) m_Host.RunFrame();
    }

    [GlobalCleanup]
    public void CleanUp() => m_Host.Dispose();

    [Benchmark(Baseline = true)]
    public void Steady() => m_Host.RunFrame();

    [Benchmark]
    public void Scrolling()
    {
        // Moves on by 7 in each frame and starts again near the top after the end: with a
        // MaxOffset.Y of 1000, count 142 gives 994 and count 143 gives 1. MaxOffset.Y must be
        // above zero, because the remainder would be NaN otherwise.
        m_List.Offset = new Vector2(0, ++m_Frame * 7 % m_List.MaxOffset.Y);
        m_Host.RunFrame();
    }

    [Benchmark]
    public void CountingTime()
    {
        m_Clock.Text = Texts.Fill("{0}", ++m_Frame);
        m_Host.RunFrame();
    }

    /// <summary>
    /// The second label has tags for bold and colour, so that marked-up text is part of the cost
    /// too.
    /// </summary>
    private static Card Offer(int i) => new()
    {
        Padding = Space.S,
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Children =
                [
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label { Text = $"Apprentice's case {i}", Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START },
                            new Label
                            {
                                Text = "A <b>second</b> reward on <color=#AE1D20>every</color> step",
                                Style = TypeScale.Caption,
                                Color = Palette.InkSoft,
                                AlignX = Align.START,
                            },
                        ],
                    },
                    new Button { Text = $"${i}.99", Tone = Palette.Craft, Width = 220, Height = 110 },
                ],
            },
        ],
    };

    private sealed class Ground : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Plum, Palette.Night);
    }
}
