/*
 * Checks the base classes of the controls through the smallest subclasses that can be created,
 * nested at the end. Each test adds a control to the canvas, drives it by simulated touches or by
 * its methods, and then reads its state or the callbacks written to m_Told. Frames are run before
 * a touch so that the control has its place on the screen, and time is advanced where something is
 * animated.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Canvas m_Canvas;
    private readonly List<string> m_Told = [];

    public WidgetTests() => m_Canvas = m_Host.Root.Add(new Canvas());

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// Looking disabled is not being disabled: such a button still takes clicks, for instance to
    /// explain why it is not available. DISABLED and BUSY refuse even the pressed look.
    /// </summary>
    [Theory]
    [InlineData(ButtonState.ENABLED, true)]
    [InlineData(ButtonState.LOOKS_DISABLED, true)]
    [InlineData(ButtonState.DISABLED, false)]
    [InlineData(ButtonState.BUSY, false)]
    public void TheStateOfAButtonDecidesWhetherItCanBeClicked(ButtonState state, bool isClickable)
    {
        var clicks = 0;
        var button = m_Canvas.Add(new PlainButton { Name = "button", Width = 300, Height = 100, State = state, OnClick = () => clicks++ });
        m_Host.RunFrames();

        m_Host.Press("button");
        Assert.Equal(isClickable, button.IsPressed);
        // Moving off the button takes back the press, so the release that follows is no click.
        // Only the later tap counts, hence 1 and not 2.
        m_Host.MovePointer(default);
        Assert.False(button.IsPressed);
        m_Host.Release();
        m_Host.Tap("button");

        Assert.Equal(isClickable ? 1 : 0, clicks);
    }

    [Fact]
    public void AToggleSwitchesOncePerTapOrDragUnlessTheChangeIsRefused()
    {
        var toggle = m_Canvas.Add(new PlainToggle { Name = "toggle", Width = 200, Height = 80, OnChange = isOn => m_Told.Add($"{isOn}") });
        m_Host.RunFrames();

        // The drag starts in the middle and ends 80 to the right, still on the toggle, which
        // reaches 100. It must switch once, not a second time for the release on it.
        m_Host.Drag("toggle", new Vector2(80, 0));
        m_Host.Advance(0.3);
        Assert.Equal((true, 1f), (toggle.IsOn, toggle.Knob));

        m_Host.Drag("toggle", new Vector2(80, 0));
        m_Host.Advance(0.3);
        Assert.False(toggle.IsOn, "A drag to the wrong side that ends on it counts as a tap.");

        // Refuses to switch on, so the tap changes nothing. Setting IsOn in code ignores this
        // rule, moves the knob at once and does not call OnChange, which is why m_Told keeps two
        // entries.
        toggle.Allows = isOn => !isOn;
        m_Host.Tap("toggle");
        toggle.IsOn = true;
        Assert.Equal(1, toggle.Knob);
        Assert.Equal(["True", "False"], m_Told);
    }

    [Fact]
    public void ASliderFollowsTheFingerInSteps()
    {
        // The padding leaves a track of 400 with stops at 0, 1000, 2000 and 3000. The press in the
        // middle means 1500 and snaps to 2000; the drag runs past the end and is held at 3000; the
        // tap on the padding at the left gives 0.
        var slider = m_Canvas.Add(new PlainSlider { Name = "slider", Width = 420, Height = 60, Padding = new(10, 0), Max = 3000, Step = 1000 });
        slider.OnChange = value => m_Told.Add($"{value}");
        m_Host.RunFrames();

        m_Host.Drag("slider", new Vector2(500, 0));
        m_Host.Tap(new Vector2(slider.CanvasArea.Left, slider.CanvasArea.MidY));

        Assert.Equal(["2000", "3000", "0"], m_Told);
    }

    [Fact]
    public void ADropdownOpensAboveAllAndClosesWhenThePlayerPressesElsewhere()
    {
        var languages = m_Canvas.Add(new PlainDropdown { Name = "languages", Width = 300, Height = 100, Options = ["English", "Deutsch"] });
        languages.OnChange = i => m_Told.Add($"{i}");
        // Covers the screen from 55% of its height, just below the dropdown, on a higher canvas.
        // The second option of the open list lies under it, so it can be tapped only if the list
        // is lifted above.
        m_Host.Root.Add(new Canvas { Order = 5, Children = [new Element { Anchors = new(0, 0.55f, 1, 1), Solid = true }] });
        m_Host.RunFrames();

        m_Host.Tap("languages");
        m_Host.Tap("Deutsch");
        Assert.Equal((1, false), (languages.Selected, languages.IsOpen));

        m_Host.Tap("languages");
        // A press in the corner closes the list without choosing, so OnChange is not called again.
        m_Host.Tap(Vector2.One);
        Assert.False(m_Host.Shows("English"));
        Assert.Equal(["1"], m_Told);
    }

    [Fact]
    public void AtMostOneChoiceIsSelected()
    {
        var group = new ChoiceGroup { OnChange = choice => m_Told.Add(choice.Name) };
        m_Canvas.Add(new Row
        {
            Children = [new PlainChoice { Name = "friends", Grow = 1, Group = group }, new PlainChoice { Name = "teams", Grow = 1, Group = group }],
        });
        m_Host.RunFrames();

        m_Host.Tap("friends");
        m_Host.Tap("teams");
        // Tapping the selected choice again neither deselects it nor reports a change.
        m_Host.Tap("teams");

        Assert.Equal(["friends", "teams"], m_Told);
        Assert.False(m_Host.Get<PlainChoice>("friends").IsSelected);
        Assert.True(m_Host.Get<PlainChoice>("teams").IsSelected);
    }

    /// <summary>
    /// The right edge may reach 1080 - 24 = 1056, so a tooltip of 200 starts at 856 at the latest,
    /// and the arrow is measured from there. At 540 there is room: it starts at 440 and the arrow
    /// is in its middle, at 100. Near the bottom it opens upwards.
    /// </summary>
    [Theory]
    [InlineData(1070, 1800, true, 1070 - 856)]
    [InlineData(540, 100, false, 100)]
    public void ATooltipStaysOnTheScreenAndPointsAtItsPlace(float x, float y, bool isAbove, float arrow)
    {
        var tooltip = m_Canvas.Add(new PlainTooltip { Width = 200, Height = 80 });

        tooltip.ShowAt(new Vector2(x, y));

        Assert.Equal((isAbove, arrow), (tooltip.IsAbove, tooltip.ArrowX));
        Assert.Equal(isAbove ? y - 80 : y, tooltip.CanvasArea.Top);
        Assert.InRange(tooltip.CanvasArea.Right, 0, Canvas.WIDTH - 24);
    }

    [Fact]
    public void ACounterRunsToItsNewNumber()
    {
        var counter = m_Canvas.Add(new Counter { Format = "x{0}", Value = 1000 });

        counter.RunTo(2500, 0.5f);
        m_Host.Advance(0.2);
        // The number must be on its way, at neither end. The "x" of the format and the thousands
        // separator have to go before parsing.
        Assert.InRange(int.Parse(counter.PlainText[1..].Replace(",", "")), 1001, 2499);

        m_Host.Advance(0.4);
        Assert.Equal("x2,500", counter.PlainText);
    }

    private sealed class PlainButton : ButtonBase;

    private sealed class PlainChoice : ChoiceBase;

    private sealed class PlainSlider : SliderBase;

    private sealed class PlainTooltip : TooltipBase;

    private sealed class PlainToggle : ToggleBase
    {
        /// <summary>
        /// Makes the animated place of the knob readable for the test, from 0 for off to 1 for on.
        /// </summary>
        public float Knob => KnobPlace;
    }

    private sealed class PlainDropdown : DropdownBase
    {
        protected override Element MakeList()
        {
            // Anchored to the dropdown's bottom edge with the pivot at its own top, so the list
            // hangs below the button.
            var list = new Column { Anchors = Anchors.Bottom, Pivot = new(0.5f, 0) };
            for (var i = 0; i < Options.Count; i++)
            {
                // A copy for the closure: the loop variable is shared by all rows and would be
                // Options.Count by the time one is tapped.
                var option = i;
                list.Add(new Label { Text = Options[i], Style = new TextStyle(40), Color = SKColors.Black, OnTap = _ => Choose(option) });
            }
            return list;
        }
    }
}
