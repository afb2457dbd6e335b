/*
 * Renders canvases in a headless host and checks pixels, the number of repaints and the memory use
 * of steady frames. ColorAt runs frames before it takes a picture, so changes made by a test are
 * applied before a pixel is read. Sheet fills its area with one colour and counts its Paint calls,
 * which tells a real repaint from a reused one.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class PaintingTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Canvas m_Canvas;

    public PaintingTests() => m_Canvas = m_Host.Root.Add(new Canvas());

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void ASteadyFrameAllocatesNothing()
    {
        var rows = Enumerable.Range(0, 30).Select(i => new Label { Text = $"{i}" });
        m_Canvas.Children =
        [
            new Sheet(SKColors.Red) { Alpha = 0.5f, OnTap = _ => { }, Children = [new Label { Text = "Claim <color=red>12</color>" }] },
            new ScrollView { Clip = true, ClipRadius = 30, Children = [new Column { Children = [.. rows] }] },
        ];
        using var bitmap = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(bitmap);
        var frame = new Frame(canvas);

        var before = 0L;
        for (var i = 0; i < 200; i++)
        {
            // The first 100 rounds fill caches; only the following 100 are measured.
            if (i == 100) before = GC.GetAllocatedBytesForCurrentThread();
            m_Host.RunFrames();
            m_Host.World.Layers.Draw(frame);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AnElementIsRepaintedOnlyWhenItsContentChanges()
    {
        var element = m_Canvas.Add(new Sheet(SKColors.Red) { Width = 100, Height = 100 });
        ColorAt(540, 960);
        element.Position = new Vector2(50, 0);
        element.Alpha = 0.9f;
        ColorAt(540, 960);
        // Moving and fading reuse what was painted, so only the first picture called Paint.
        Assert.Equal(1, element.Count);

        element.Color = SKColors.Blue;
        element.Alpha = 1;
        Assert.Equal(SKColors.Blue, ColorAt(540, 960));
        Assert.Equal(2, element.Count);
    }

    [Fact]
    public void GroupsFadeAsAWholeAndClipToRoundCorners()
    {
        // The negative margin makes the blue sheet 300 x 300, so it hides the red one entirely.
        // Faded as a group, blue over white gives 127, 127, 255 with no trace of red. The radius
        // of 100 turns the clip into a circle: the point 95 left and 95 up is about 134 from the
        // centre and stays white.
        var inside = new Sheet(SKColors.Blue) { Margin = -50 };
        m_Canvas.Children =
        [
            new Sheet(SKColors.White),
            new Sheet(SKColors.Red) { Width = 200, Height = 200, Alpha = 0.5f, Clip = true, ClipRadius = 100, Children = [inside] },
        ];

        Assert.Equal(new SKColor(127, 127, 255), ColorAt(540, 960));
        Assert.Equal(SKColors.White, ColorAt(540 - 95, 960 - 95));
        Assert.Equal(SKColors.White, ColorAt(540 - 110, 960));
    }

    [Fact]
    public void ALiftedElementIsDrawnAboveWhatCoveredIt()
    {
        m_Canvas.Children = [new Element { Alpha = 0.5f, Children = [new Sheet(SKColors.Red) { Name = "lifted" }] }];
        m_Host.Root.Add(new Canvas { Order = 1, Children = [new Sheet(SKColors.White)] });
        Assert.Equal(SKColors.White, ColorAt(540, 960));

        // Lifted above order 1, the red sheet still has its parent's alpha of 0.5, so green is
        // about half of 255. Disposing the lift puts it back beneath the white canvas.
        using (m_Host["lifted"].Lift(2)) Assert.InRange(ColorAt(540, 960).Green, 125, 129);

        Assert.Equal(SKColors.White, ColorAt(540, 960));
    }

    private SKColor ColorAt(int x, int y)
    {
        m_Host.RunFrames();
        using var picture = m_Host.TakePicture();
        using var pixels = picture.PeekPixels();
        return pixels.GetPixelColor(x, y);
    }

    private sealed class Sheet(SKColor color) : Element
    {
        /// <summary>
        /// Assigning goes through Repaint, so a new colour leads to another Paint call.
        /// </summary>
        public SKColor Color { get; set => Repaint(ref field, value); } = color;
        public int Count { get; private set; }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            Count++;
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(area, paint);
        }
    }
}
