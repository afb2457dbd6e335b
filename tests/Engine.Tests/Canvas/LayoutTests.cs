/*
 * Builds small element trees on a canvas in a headless host and compares the resulting CanvasArea
 * of elements with rectangles worked out by hand. Most tests read the areas straight after
 * building or changing the tree, without running a frame, so layout has to be brought up to date
 * on demand. The constructor adds the canvas that all tests build on, and Box makes elements of a
 * fixed size that are looked up by name through the host.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Canvas m_Canvas;

    public LayoutTests() => m_Canvas = m_Host.Root.Add(new Canvas());

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// Expected areas are left, top, right and bottom within a parent of 1000 x 500. Anchors that
    /// form a point place the pivot there: 100 x 50 centred on the top right corner spans 950 to
    /// 1050 and -25 to 25. Content of 80 x 30 with a padding of 10 gives 100 x 50. In the last case
    /// the empty element has no width of its own, and its minimum height of 600 exceeds the parent.
    /// </summary>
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
        {
            "is as large as its content",
            new Element { Padding = 10, AlignX = Align.START, AlignY = Align.START, Children = [new Element { Width = 80, Height = 30 }] },
            new(0, 0, 100, 50)
        },
        { "stops at its limits", new Element { MaxWidth = 400, AlignX = Align.END, MinHeight = 600, AlignY = Align.START }, new(1000, 0, 1000, 600) },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public void LayoutPropertiesPlaceAnElementInItsParent(string rule, Element element, SKRect expected)
    {
        // The parent sits at the top left of the canvas, so areas on the canvas equal positions in
        // the parent.
        m_Canvas.Add(new Element { Width = 1000, Height = 500, AlignX = Align.START, AlignY = Align.START, Children = [element] });

        Assert.True(expected == element.CanvasArea, $"It {rule}: {element.CanvasArea}");
    }

    [Fact]
    public void RowsAndColumnsDistributeSpaceAmongTheirChildren()
    {
        // Padding leaves 960 across, from 20 to 980. The name gets what the others leave: 960 - 50
        // - 150 - 2 × 10 = 740, as the hidden box takes neither width nor gap. The floating badge
        // takes no space either and is centred on the row's corner at (980, 20). In the second row
        // 660 remain for two gaps of 330, so the middle box starts at 20 + 100 + 330 = 450.
        m_Canvas.Add(new Column
        {
            Width = 1000,
            Gap = 10,
            Padding = 20,
            AlignX = Align.START,
            AlignY = Align.START,
            Children =
            [
                new Row
                {
                    Gap = 10,
                    Children =
                    [
                        Box("icon", 50, 50), Box("hidden", 500, 500, active: false), new Element { Name = "name", Grow = 1 }, Box("value", 150, 30),
                        new Element { Name = "badge", Width = 20, Height = 20, Floating = true, Anchors = Anchors.TopRight },
                    ],
                },
                new Row { Justify = Justify.BETWEEN, Children = [Box("first", 100, 10), Box("middle", 100, 10), Box("last", 100, 10)] },
            ],
        });

        Assert.Equal(new SKRect(20, 20, 70, 70), m_Host["icon"].CanvasArea);
        Assert.Equal(new SKRect(80, 20, 820, 70), m_Host["name"].CanvasArea);
        Assert.Equal(new SKRect(830, 30, 980, 60), m_Host["value"].CanvasArea);
        Assert.Equal(new SKRect(970, 10, 990, 30), m_Host["badge"].CanvasArea);
        Assert.Equal(new SKRect(450, 80, 550, 90), m_Host["middle"].CanvasArea);
        Assert.Equal(980, m_Host["last"].CanvasArea.Right);
    }

    [Fact]
    public void AGridMakesRowsOfEqualCells()
    {
        // Cells are (320 - 2 × 10) / 3 = 100 wide and, by their aspect ratio, 50 high. The lone
        // fourth cell is centred at (320 - 100) / 2 = 110, and two rows with a gap make 110.
        var grid = m_Canvas.Add(new Grid
        {
            Width = 320,
            Columns = 3,
            Gap = 10,
            CentersLastRow = true,
            AlignX = Align.START,
            AlignY = Align.START,
            Children = [.. Enumerable.Range(0, 4).Select(i => new Element { AspectRatio = 2, Name = $"cell {i}" })],
        });

        Assert.Equal(new SKRect(220, 0, 320, 50), m_Host["cell 2"].CanvasArea);
        Assert.Equal(new SKRect(110, 60, 210, 110), m_Host["cell 3"].CanvasArea);
        Assert.Equal(110, grid.Size.Y);
    }

    [Fact]
    public void ElementAreasAreUpToDateRightAfterAChange()
    {
        var label = new Label { Text = "a" };
        var below = Box("below", 10, 10);
        m_Canvas.Add(new Column { Children = [label, below] });
        var before = below.CanvasArea.Top;

        label.Text = "a\nb";
        // Two lines are twice as high as one, which pushes the box below down by the same amount.
        Assert.Equal(before * 2, below.CanvasArea.Top, 0.1f);

        label.Active = false;
        Assert.Equal(0, below.CanvasArea.Top);

        // Once the box is first in the column, the returning label goes beneath it and no longer
        // moves it.
        below.SiblingIndex = 0;
        label.Active = true;
        Assert.Equal(0, below.CanvasArea.Top);
    }

    [Fact]
    public void AnElementMovesToAnotherParentWithoutMovingOnTheScreen()
    {
        Element[] boxes = [Box("above", 100, 100), Box("moved", 200, 100)];
        // The parents differ in scale and rotation, so the moved element has to make up for both
        // to keep its place.
        var column = new Column { Name = "column", Width = 400, Scale = new(0.5f), Rotation = 90, Children = [.. boxes] };
        var layer = new Element { Name = "layer", Margin = 30, Scale = new(2) };
        m_Canvas.Children = [column, layer];
        var moved = m_Host["moved"];
        var place = moved.CanvasArea;

        moved.SetParentInPlace(layer);
        AssertSame(place, moved.CanvasArea);

        moved.SetParentInPlace(column, 1);
        AssertSame(place, moved.CanvasArea);
        // Back in its old slot at index 1, the column places it where it was, so no offset may be
        // left over.
        Assert.Equal(0, moved.Position.Length(), 0.01f);
    }

    [Fact]
    public void ASafeAreaStaysClearOfTheNotch()
    {
        m_Canvas.Children = [new Element { Name = "ground" }, new SafeArea { Children = [new Element { Name = "content" }] }];

        // The edges are left, top, right and bottom, so the content ends at 1920 - 40 = 1880.
        m_Canvas.SafeArea = new Edges(0, 80, 0, 40);

        Assert.Equal(new SKRect(0, 0, 1080, 1920), m_Host["ground"].CanvasArea);
        Assert.Equal(new SKRect(0, 80, 1080, 1880), m_Host["content"].CanvasArea);
    }

    private static Element Box(string name, float width, float height, bool active = true) =>
        new() { Name = name, Width = width, Height = height, Active = active };

    /// <summary>
    /// Allows for rounding, as scaling and rotating rarely give exact floats.
    /// </summary>
    private static void AssertSame(SKRect expected, SKRect actual)
    {
        Assert.Equal(expected.Left, actual.Left, 0.01f);
        Assert.Equal(expected.Top, actual.Top, 0.01f);
        Assert.Equal(expected.Right, actual.Right, 0.01f);
        Assert.Equal(expected.Bottom, actual.Bottom, 0.01f);
    }
}
