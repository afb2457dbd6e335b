/*
 * Checks how presses, drags and hovering find their way through a tree of canvas elements. The
 * constructor puts one canvas into a headless host; the tests fill it, mostly with elements from
 * Listener, and then move a simulated pointer. Those elements write presses, releases and taps
 * into m_Events and enters and leaves into m_Hovers, so a hover never disturbs an expected list of
 * presses. Elements without a position of their own lie around the middle of the screen, which is
 * why several of them overlap there.
 */
namespace Starveil.Engine.Tests;

public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 Middle = new(Canvas.WIDTH / 2, Canvas.HEIGHT / 2);

    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Events = [];
    private readonly List<string> m_Hovers = [];
    private readonly Canvas m_Canvas;

    public PointerTests() => m_Canvas = m_Host.Root.Add(new Canvas());

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void ATapBubblesUpFromTheFrontElementToTheNearestListener()
    {
        // The label has no listener, so its tap climbs to the card. The second tap lands 200 right
        // of the middle: outside the card, which reaches 150 from there, but inside "back", which
        // reaches 250.
        m_Canvas.Children = [Listener("back", 500), Listener("card", 300, new Element { Solid = true, Children = [new Label { Text = "Play" }] })];

        m_Host.Tap("Play");
        m_Host.Tap(Middle + new Vector2(200, 0));

        Assert.Equal(["press card", "release card", "tap card", "press back", "release back", "tap back"], m_Events);
    }

    /// <summary>
    /// With Interactable off and BlocksTouches on, the group swallows the tap, so not even "back"
    /// hears it. With BlocksTouches off, the tap falls through to "back". Both settings reach
    /// "front" through the plain element between it and the group.
    /// </summary>
    [Theory]
    [InlineData(true, true, "front")]
    [InlineData(false, true, null)]
    [InlineData(true, false, "back")]
    public void AGroupCanBlockTapsOnItsContentOrLetThemThrough(bool interactable, bool blocksTouches, string? tapped)
    {
        m_Canvas.Children =
        [
            Listener("back", 500),
            new Element
            {
                Interactable = interactable,
                BlocksTouches = blocksTouches,
                Children = [new Element { Children = [Listener("front", 300)] }],
            },
        ];

        m_Host.Tap(Middle);

        // Find returns null if no tap was recorded, which is what the null case expects; otherwise
        // the range cuts off "tap " and leaves the name.
        Assert.Equal(tapped, m_Events.Find(what => what.StartsWith("tap"))?[4..]);
    }

    [Fact]
    public void ADragOnAButtonGoesToItsListButATinyOneIsATap()
    {
        // The list reports where the press began, not where the movement became a drag, so a drag
        // from the middle gives 540 however far it went.
        var list = m_Canvas.Add(new Element { OnDragBegin = pointer => m_Events.Add($"drag from {pointer.PressPosition.X}") });
        list.Add(Listener("button", 200));

        // A move of 60 is a drag: the button is released without a tap before the list begins
        // dragging. A move of 5 stays a tap, so the threshold lies between the two.
        m_Host.Drag("button", new Vector2(60, 0));
        m_Host.Drag("button", new Vector2(5, 0));

        Assert.Equal(["press button", "release button", "drag from 540", "press button", "release button", "tap button"], m_Events);
    }

    /// <summary>Beside the logical screen, the window can have black bars.</summary>
    [Fact]
    public void OutsideTheScreenADragContinuesButNoPressBegins()
    {
        var button = m_Canvas.Add(Listener("button", 400));
        // The button is now centred at 1040 and spans 840 to 1240, so it reaches past the right
        // edge at 1080. The tap at 1130 would hit it if the screen did not end before.
        button.Position = new Vector2(500, 0);
        button.OnDragEnd = pointer => m_Events.Add($"drop at {pointer.Position.X}");

        m_Host.Tap(new Vector2(Canvas.WIDTH + 50, Middle.Y));
        m_Host.Drag(new Vector2(Canvas.WIDTH - 50, Middle.Y), new Vector2(100, 0));

        Assert.Equal(["press button", "drop at 1130", "release button"], m_Events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LettingGoAfterADragIsATapUnlessTheDragWasResolved(bool isResolved)
    {
        var knob = m_Canvas.Add(Listener("knob", 400));
        knob.OnDrag = pointer =>
        {
            if (isResolved) pointer.Resolve();
        };

        // The knob handles the drag itself, and 100 from its middle is still on it, as it reaches
        // 200. Only because the pointer is let go there can a tap follow.
        m_Host.Drag("knob", new Vector2(100, 0));

        Assert.Equal(!isResolved, m_Events.Contains("tap knob"));
    }

    [Fact]
    public void ThePointerStaysInAGroupWhileMovingBetweenItsChildren()
    {
        m_Canvas.Children = [Listener("group", 400, Listener("left", 100, place: Align.START), Listener("right", 100, place: Align.END))];
        m_Host.RunFrames();

        // The group spans 340 to 740, with "left" and "right" as the outer 100 on either side. The
        // pointer goes from 360 to 720, so it changes children without the group reporting a leave
        // and a new enter.
        m_Host.MovePointer(Middle - new Vector2(180, 0));
        m_Host.MovePointer(Middle + new Vector2(180, 0));
        // The pointer still lies on the group when "right" vanishes under it, so only the child is
        // left; the group follows once the pointer moves to the corner.
        m_Host["right"].Active = false;
        m_Host.RunFrames();
        m_Host.MovePointer(default);

        Assert.Equal(["enter left", "enter group", "leave left", "enter right", "leave right", "leave group"], m_Hovers);
    }

    [Fact]
    public void InputIsBlockedUntilTheLastLeaseEnds()
    {
        m_Canvas.Children = [Listener("button", 200)];
        m_Host.Press("button");

        // The button is held when both blocks begin. It still gets its release, so it can't stay
        // stuck, but no tap.
        var (soft, hard) = (m_Host.World.Input.SoftBlock.Take("fade"), m_Host.World.Input.HardBlock.Take("reload"));
        m_Host.Release();
        m_Host.Press(Middle);
        Assert.False(m_Host.World.Input.WasPointerPressed);
        m_Host.Release();

        hard.Dispose();
        // With just the soft block left, the input state shows the press again, while elements
        // still hear nothing: m_Events has not grown.
        m_Host.Press(Middle);
        Assert.True(m_Host.World.Input is { WasPointerPressed: true, IsPointerHeld: true, IsBlocked: true });
        m_Host.Release();
        Assert.Equal(["press button", "release button"], m_Events);

        soft.Dispose();
        m_Host.Tap("button");
        Assert.Contains("tap button", m_Events);
    }

    [Fact]
    public void ALiftedElementIsAboveOtherCanvasesUntilItsLeasesEnd()
    {
        m_Canvas.Children = [new Element { Clip = true, Width = 10, Height = 10, Children = [Listener("target", 200)] }];
        m_Host.Root.Add(new Canvas { Order = 5, Children = [new Element { Name = "cover", Solid = true }] });
        m_Host.RunFrames();

        // The latest lift counts, not the highest: with 1 on top of 10, the target is below the
        // cover of order 5. Ending the second lease brings back the 10, and ending the first
        // brings back the canvas's own order.
        var first = m_Host["target"].Lift(10);
        var second = m_Host["target"].Lift(1);
        Assert.Equal(m_Host["cover"], m_Host.World.Input.At(Middle));

        second.Dispose();
        m_Host.Tap("target");
        Assert.Contains("tap target", m_Events);

        first.Dispose();
        Assert.Equal(m_Host["cover"], m_Host.World.Input.At(Middle));
    }

    private Element Listener(string name, float size, params ReadOnlySpan<Element> children) => Listener(name, size, Align.FILL, children);

    /// <summary>
    /// Makes a square element that records its events under its name. The place applies to the
    /// horizontal axis only, which lets two children sit at opposite ends of a group.
    /// </summary>
    private Element Listener(string name, float size, Align place, params ReadOnlySpan<Element> children)
    {
        var element = new Element
        {
            Name = name,
            Width = size,
            Height = size,
            AlignX = place,
            OnPress = _ => m_Events.Add($"press {name}"),
            OnRelease = _ => m_Events.Add($"release {name}"),
            OnTap = _ => m_Events.Add($"tap {name}"),
            OnEnter = _ => m_Hovers.Add($"enter {name}"),
            OnLeave = _ => m_Hovers.Add($"leave {name}"),
        };
        foreach (var child in children) element.Add(child);
        return element;
    }
}
