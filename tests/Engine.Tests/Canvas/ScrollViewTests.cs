/*
 * Checks scrolling on a list of 20 rows, each 100 high, in a view of 500. The content is thus 2000
 * high and the offset runs from 0 at the top to 1500 at the bottom, numbers that the expected
 * values rest on. The tests move the view by its properties, by simulated drags or by tapping a
 * row, and advance the host's time where a movement needs it.
 */
namespace Starveil.Engine.Tests;

public sealed class ScrollViewTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly ScrollView m_View;

    public ScrollViewTests()
    {
        m_View = new ScrollView
        {
            Name = "list",
            Width = 400,
            Height = 500,
            Children = [new Column { Children = [.. Enumerable.Range(0, 20).Select(i => new Element { Name = $"row {i}", Height = 100 })] }],
        };
        m_Host.Root.Add(new Canvas()).Children = [m_View];
    }

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void TheScrollPositionCanBeReadAndSet()
    {
        // The normalized position runs against the offset: 1 is the top and 0 the bottom.
        Assert.Equal(new Vector2(0, 1), m_View.NormalizedPosition);
        Assert.Equal(1500, m_View.MaxOffset.Y);

        m_View.NormalizedPosition = Vector2.Zero;
        Assert.Equal(m_View.CanvasArea.Bottom, m_Host["row 19"].CanvasArea.Bottom);

        m_View.CenterOn(m_Host["row 10"], 0.5f).Play();
        // The time must exceed the 0.5 seconds of the animation, or the row would not have
        // arrived.
        m_Host.Advance(0.6);
        Assert.Equal(m_View.CanvasArea.MidY, m_Host["row 10"].CanvasArea.MidY, 0.1f);
        // The list is scrolled away from the top here, so the offset of a row does not depend on
        // the current one.
        Assert.Equal(Vector2.Zero, m_View.OffsetOf(m_Host["row 0"]));
    }

    [Fact]
    public void AFlungListKeepsScrollingAndAnOverscrolledListSpringsBack()
    {
        m_Host.Drag("list", new Vector2(0, -200));
        var dropped = m_View.Offset.Y;
        m_Host.Advance(3);
        // The list must move at least 50 further by itself after the release, but not beyond its
        // end.
        Assert.InRange(m_View.Offset.Y, dropped + 50, 1500);

        m_View.Offset = Vector2.Zero;
        m_Host.Press("list");
        m_Host.MovePointer(m_Host.World.Input.PointerPosition + new Vector2(0, 200));
        // Pulled down by 200 at the top, the offset turns negative and stays so while the pointer
        // is held; the release lets it return to exactly 0.
        Assert.InRange(m_View.Offset.Y, -200, -50);
        m_Host.Release();
        m_Host.Advance(2);
        Assert.Equal(0, m_View.Offset.Y);
    }

    [Fact]
    public void ADragThatAListRefusesGoesToItsParent()
    {
        m_View.AllowsDrag = _ => false;
        var dragged = 0;
        m_View.GetComponentInParents<Canvas>()!.OnDragBegin = _ => dragged++;

        m_Host.Drag("list", new Vector2(0, -200));
        Assert.Equal((0, 1), (m_View.Offset.Y, dragged));

        m_View.AllowsDrag = null;
        // Even without a filter, this vertical list leaves a sideways drag to the canvas.
        m_Host.Drag("list", new Vector2(-200, 0));
        Assert.Equal((0, 2), (m_View.Offset.Y, dragged));
    }

    /// <summary>
    /// Row 10 begins at 1000 in the content. At offset 0 it would lie below the view and is held at
    /// the bottom, 500 - 100 = 400. At 700 it has its natural place, 1000 - 700 = 300. At 1500 it
    /// would be at -500 and is held at 0.
    /// </summary>
    [Theory]
    [InlineData(0, 400)]
    [InlineData(700, 300)]
    [InlineData(1500, 0)]
    public void APinnedRowStaysInSight(float offset, float top)
    {
        var tapped = 0;
        m_View.Pinned = m_Host["row 10"];
        m_View.Pinned.OnTap = _ => tapped++;

        m_View.Offset = new Vector2(0, offset);

        Assert.Equal(m_View.CanvasArea.Top + top, m_View.Pinned.CanvasArea.Top, 0.1f);
        m_Host.Tap("row 10");
        Assert.Equal(1, tapped);
    }

    [Fact]
    public void TheHeadlessHostScrollsToAnElementBeforeTappingIt()
    {
        var tapped = 0;
        m_Host["row 15"].OnTap = _ => tapped++;

        m_Host.Tap("row 15");

        // Row 15 has its middle at 1550, and half the view is 250, so centring it gives 1300.
        Assert.Equal((1, 1300), (tapped, m_View.Offset.Y));
    }
}
