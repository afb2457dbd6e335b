/*
 * Measures real time per frame and writes it into one label with the resolution scale. OnUpdate
 * feeds the same frame time to two Average counters, which differ only in the number of frames
 * they collect. OnEnabled empties both, so that frames from before the overlay was hidden don't
 * count.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.DevTools;

/// <summary>Shows the frame rate, of the last frame and averaged over the last 10 and 30, and how finely the game is drawn.</summary>
internal sealed class FpsOverlay : Element
{
    private readonly Average m_Of10 = new(10), m_Of30 = new(30);
    private readonly Label m_Text =
        new() { Style = TypeScale.Caption with { Weight = FontWeight.BOLD }, Color = SKColors.White, AlignX = Align.START };

    public FpsOverlay()
    {
        (Anchors, Position, Padding, BlocksTouches) = (Anchors.TopLeft, new(0, 360), new Edges(14, 8), false);
        Pivot = default;
        Children = [m_Text];
    }

    protected override void OnEnabled()
    {
        m_Of10.Reset();
        m_Of30.Reset();
    }

    protected override void OnUpdate()
    {
        var seconds = World!.Clock.RealDeltaTime;
        m_Of10.Add(seconds);
        m_Of30.Add(seconds);
        m_Text.Text = $"""
            FPS (1): {1 / seconds:0.0}
            FPS (10): {m_Of10.Text}
            FPS (30): {m_Of30.Text}
            Quality (P/U): {PerformanceManager.Instance?.CurrentResolutionScale}
            GPU Timming: {PerformanceManager.Instance?.FrameTimmingsEnabled()}
            """;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night.Fade(0.8));

    private sealed class Average(int frames)
    {
        private int m_Count;
        private float m_Seconds;

        public string Text { get; private set; } = "N/A";

        public void Reset() => (m_Count, m_Seconds, Text) = (0, 0, "N/A");

        /// <summary>
        /// Collects blocks of frames, not a sliding window, so the text changes once per block and
        /// stays at N/A until the first is full.
        /// </summary>
        public void Add(float seconds)
        {
            m_Seconds += seconds;
            if (++m_Count < frames) return;
            // Frames divided by their total time: 10 frames of 0.02 seconds take 0.2 seconds,
            // which gives 50.0.
            Text = $"{frames / m_Seconds:0.0}";
            (m_Count, m_Seconds) = (0, 0);
        }
    }
}
