using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Canvas m_Canvas;

    public LayoutTests() => m_Canvas = m_Host.Root.Add(new Canvas());

    public void Dispose() => m_Host.Dispose();

    public static readonly TheoryData<string, Element, SKRect> Frames = new()
    {
        { "fills its parent", new Element(), new(0, 0, 1000, 500) },
        { "keeps its margin", new Element { Margin = new(10, 20, 30, 40) }, new(10, 20, 970, 460) },
        { "takes a part of the parent", new Element { Anchors = new(0.5f, 0, 1, 0.5f) }, new(500, 0, 1000, 250) },
        { "lies in the middle when its size is fixed", new Element { Width = 100, Height = 50 }, new(450, 225, 550, 275) },
        { "lies inside a corner", new Element { Width = 100, Height = 50, AlignX = Align.END, AlignY = Align.START }, new(900, 0, 1000, 50) },
        { "sits on a corner", new Element { Width = 100, Height = 50, Anchors = Anchors.TopRight }, new(950, -25, 1050, 25) },
        { "hangs below a point", new Element { Width = 100, Height = 50, Anchors = Anchors.Top, Pivot = new(0.5f, 0) }, new(450, 0, 550, 50) },
        { "keeps its shape", new Element { AspectRatio = 1, AlignX = Align.START }, new(0, 0, 500, 500) },
        { "follows its width", new Element { AspectRatio = 2, Width = 300, AlignY = Align.END }, new(350, 350, 650, 500) },
        { "is as large as its content", new Element { Padding = 10, AlignX = Align.START, AlignY = Align.START, Children = [new Element { Width = 80, Height = 30 }] }, new(0, 0, 100, 50) },
        { "stops at its limits", new Element { MaxWidth = 400, AlignX = Align.END, MinHeight = 600, AlignY = Align.START }, new(1000, 0, 1000, 600) },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public void AnElementFindsItsPlaceInItsParent(string rule, Element element, SKRect expected)
    {
        m_Canvas.Add(new Element { Width = 1000, Height = 500, AlignX = Align.START, AlignY = Align.START, Children = [element] });

        Assert.True(expected == element.CanvasArea, $"It {rule}: {element.CanvasArea}");
    }
}
