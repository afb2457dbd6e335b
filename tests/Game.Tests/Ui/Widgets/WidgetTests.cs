/*
 * Runs widgets inside a headless copy of the app and checks what a user would notice: vibrations,
 * texts, opened pages, sizes and fading. xUnit builds a new instance for each test case, so each
 * one has its own app and canvas, and Dispose ends that app. A test adds elements to the canvas,
 * lets the host run frames or advance its clock so that layout and animations catch up, and then
 * taps, points or measures. Time passes through Host.Advance, so the durations in a test are
 * amounts handed to the host, not real waiting.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Game.Tests.Ui.Widgets;

/// <summary>The widgets in the running program, which their sounds, vibrations, clocks and addresses come from.</summary>
public sealed class WidgetTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly Canvas m_Canvas;

    public WidgetTests()
    {
        m_App.Host.RunFrames();
        // The tests tap and press through the host, so input has to be on before one of them
        // starts.
        m_App.Managers.m_InputManager.EnableInput();
        m_Canvas = Host.Root.Add(new Canvas());
    }

    private HeadlessHost Host => m_App.Host;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void AcceptedTapsVibrateOnceAndRejectedOnesDoNot()
    {
        var felt = 0;
        // The handler counts into a variable that Feel resets before a tap, so the count belongs
        // to one element at a time.
        Host.World.Device.Vibration.Played += _ => felt++;
        m_Canvas.Add(new Column
        {
            Children =
            [
                new Button { Name = "button" }, new Button { Name = "looks disabled", State = ButtonState.LOOKS_DISABLED },
                new Button { Name = "busy", State = ButtonState.BUSY }, new Button { Name = "silent", HasClickFeedback = false },
                new Toggle { Name = "toggle" }, new Toggle { Name = "refused", Allows = _ => false },
            ],
        });
        Host.RunFrames();

        // The expected numbers follow the order of the names. A button that merely looks disabled
        // still accepts the tap and vibrates, while a busy one, one without click feedback and a
        // toggle whose Allows refuses stay still.
        Assert.Equal([1, 1, 0, 0, 1, 0], new[] { "button", "looks disabled", "busy", "silent", "toggle", "refused" }.Select(Feel));

        int Feel(string name)
        {
            felt = 0;
            Host.Tap(name);
            // Half a second leaves room for a second vibration, which would make the result 2
            // instead of 1.
            Host.Advance(0.5);
            return felt;
        }
    }

    [Fact]
    public void ATimerEndsOnceAndOnlyWhileItIsVisible()
    {
        var ends = 0;
        var timer = m_Canvas.Add(new TimerHandler { m_ShowClock = false });
        // 65 seconds are one minute and five seconds, hence 00:01:05 before the clock has moved.
        timer.Setup(Host.Clock.UtcNow.AddSeconds(65), () => ends++, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        Assert.Equal("00:01:05", timer.PlainText);

        timer.Active = false;
        // 70 seconds go past the end at 65, but the hidden timer must not call back.
        Host.Advance(70);
        Assert.Equal(0, ends);
        // Showing the timer again updates its text at once, before time moves on. The callback is
        // checked after a further 1.1 seconds.
        timer.Active = true;
        Assert.Equal(LocalizedTexts.Finished.ToUpperInvariant(), timer.PlainText);
        Host.Advance(1.1);
        Assert.Equal(1, ends);

        // The end is long past now, so a timer that forgot having reported it would count a second
        // one here.
        timer.Active = false;
        timer.Active = true;
        Host.Advance(2);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void ACompletedTimerStaysSoWhenItIsShownAgain()
    {
        var timer = m_Canvas.Add(new TimerHandler());
        timer.Setup(Host.Clock.UtcNow.AddHours(1), null, TimerHandler.TimerStyle.GREEN, CountdownTimer.CountdownEndState.COMPLETED);

        // An hour is still left on the clock. If showing the timer again resumed the countdown,
        // the two seconds below would replace the completed text with a time.
        timer.SetupAsCompleted();
        timer.Active = false;
        timer.Active = true;
        Host.Advance(2);

        // Text is compared here instead of PlainText, so the colour markup is part of the check.
        Assert.Equal($"<color=#11AF63>{LocalizedTexts.Completed.ToUpperInvariant()}", timer.Text);
    }

    [Fact]
    public void ALinkOpensItsPageAndTheTextBesideItDoesNot()
    {
        // DISCORD has no address in this table, which is what makes the last tap fall back to
        // DEFAULT.
        m_App.Managers.m_OrrinDataManager.SetURLs(new Dictionary<string, string>
        {
            ["DEFAULT"] = "https://starveil.example/",
            ["VELK_TOU"] = "https://starveil.example/terms",
            ["SUPPORT"] = "https://starveil.example/help",
        });
        var text = m_Canvas.Add(new Label { Text = "Please read our <link=VELK_TOU>terms and conditions</link>", Anchors = Anchors.Top });
        text.AddComponent(new UrlHandler());
        var help = m_Canvas.Add(new Label { Text = "Do you need <link=VELK_TOU>help?</link>", Anchors = Anchors.Middle });
        // The label links to VELK_TOU, but the listed ids take precedence over the link in its
        // text.
        help.AddComponent(new UrlHandler { m_UrlIds = [UrlId.SUPPORT, UrlId.DISCORD] });
        Host.RunFrames();

        // The first tap lands on the plain words at the left edge, the second on the link that
        // ends the text.
        Host.Tap(new Vector2(text.CanvasArea.Left + 20, text.CanvasArea.MidY));
        Host.Tap(new Vector2(text.CanvasArea.Right - 20, text.CanvasArea.MidY));
        Host.Tap(help);

        // Three taps give three pages, but not one each: the plain words open nothing, the link
        // opens /terms, and the help label opens both of its ids, /help for SUPPORT and the
        // default / for DISCORD.
        Assert.Equal(["/terms", "/help", "/"], Host.Desktop.Browsed.Select(page => page.AbsolutePath));
    }

    [Fact]
    public void ATooltipIsShownUntilThePointerOrTheElementIsGone()
    {
        // The two buttons stand in opposite corners, so that one tooltip has to open below its
        // element and the other above.
        var present = m_Canvas.Add(new Button { Name = "present", Text = "Present", Anchors = Anchors.TopRight, Pivot = new(1, 0), Margin = 60 });
        present.AddComponent(new InfoTooltipProvider(() => "A present from Maribel."));
        var club = m_Canvas.Add(new Button { Name = "club", Text = "Club", Anchors = Anchors.BottomLeft, Pivot = new(0, 1), Margin = 60 });
        club.AddComponent(new InfoTooltipProvider(() => "Crews meet here from level 21 on.") { m_BlackTooltip = true });
        Host.RunFrames();

        Point(present);
        // Y grows downwards: a Top that is at least the button's Bottom means that the tooltip is
        // below it and doesn't cover it.
        Assert.True(Host["Tooltip"].CanvasArea.Top >= present.CanvasArea.Bottom);
        Assert.True(Host.Shows("A present from Maribel."));
        Pictures.Save(Host, "tooltip");

        Point(club);
        Assert.False(Host.Shows("A present from Maribel."));
        Assert.True(Host["BlackTooltip"].CanvasArea.Bottom <= club.CanvasArea.Top);
        Pictures.Save(Host, "tooltip-black");

        // The pointer stays where it is, so the tooltip must go because its element is gone, not
        // because the pointer has left.
        club.Destroy();
        Host.RunFrames(2);
        Assert.False(Host.Shows("Crews meet here from level 21 on."));

        void Point(Element at)
        {
            Host.MovePointer(new Vector2(at.CanvasArea.MidX, at.CanvasArea.MidY));
            Host.Advance(0.5);
        }
    }

    [Fact]
    public void AnimatedElementsReturnToTheirOriginalSize()
    {
        var amount = m_Canvas.Add(new Button { Text = "500" });
        var shake = amount.AddComponent(new ShakeController());
        var claim = m_Canvas.Add(new Button { Text = "Claim" });
        claim.AddComponent(new ButtonAnimation());

        shake.Shake();
        Host.Advance(0.1);
        Assert.True(amount.Scale.X > 1.1f);
        // The second shake starts while the first still has the button enlarged above 1.1. If it
        // took that as the original size, the button would not be back at exactly one 0.4 seconds
        // later.
        shake.Shake();
        Host.Advance(0.4);
        Assert.Equal(Vector2.One, amount.Scale);

        // The animation that attracts attention repeats.
        Host.Advance(3);
        // Collects the scale over 60 frames and judges the largest, because the moment at which
        // the pulse peaks isn't known.
        var scales = new HashSet<float>();
        for (var i = 0; i < 60; i++)
        {
            Host.RunFrames();
            scales.Add(claim.Scale.X);
        }
        Assert.InRange(scales.Max(), 1.02f, 1.1f);
        // No frame runs between hiding and the check, so hiding itself must reset the scale,
        // wherever the pulse was.
        claim.Active = false;
        Assert.Equal(Vector2.One, claim.Scale);
    }

    /// <summary>
    /// The options have the values 0, 10, 20 and 30, and Allows refuses 30, so index 2 is the last
    /// one that can be reached. Four times More gives 1, 2, 2, 2. With wrapping, Less at index 0
    /// leads to the refused 30 and stays at 0, so a refused value is not skipped in search of the
    /// next allowed one.
    /// </summary>
    [Theory]
    [InlineData(false, "More More More More", 2)]
    [InlineData(false, "More Less Less", 0)]
    [InlineData(true, "Less", 0)]
    [InlineData(true, "More More More", 2)]
    public void ACounterStepsOnlyToAllowedValues(bool wrapAround, string buttons, int selected)
    {
        string[] labels = ["MISC/TID_FINISHED", "MENUS/TID_COMPLETED", "POPUPS/TID_QUIT", "ERROR/TID_ERROR"];
        var counter = m_Canvas.Add(new CounterSelector<int>
        {
            m_Options = [.. labels.Select((label, index) => new CounterSelector<int>.CounterSelectorItem(index * 10, label))],
            m_WrapAround = wrapAround,
            Allows = value => value <= 20,
            Width = 500,
        });
        Host.RunFrames();
        // The words in the test data are the names by which the host finds the counter's two
        // buttons.
        foreach (var button in buttons.Split(' ')) Host.Tap(button);
        Assert.Equal((selected, selected * 10), (counter.GetSelectedIndex(), counter.GetSelectedValue()));
        Assert.True(Host.Shows(TextFormatter.Translate(labels[selected])));
    }

    /// <summary>
    /// The grid is 1000 wide with gaps of 20. Three items of 200 need 640 and keep their size. Five
    /// would need 1080, so they shrink to 180 and stay in one row. Seven would need 1520, and in
    /// two rows they fit at 200 again. Twelve are both shrunk and split.
    /// </summary>
    [Theory]
    [InlineData(3, 200, 1)]
    [InlineData(5, 180, 1)]
    [InlineData(7, 200, 2)]
    [InlineData(12, 117.9, 2)]
    public void AGridShrinksManyItemsAndArrangesThemInTwoRows(int count, float size, int rows)
    {
        var grid = m_Canvas.Add(new GridAutoSizer(sampleSize: 200) { Gap = 20, Width = 1000, Anchors = Anchors.Middle });
        for (var i = 0; i < count; i++) grid.Add(new RoundButton(Icons.Gear, 200));
        Host.RunFrames(2);
        Pictures.Save(Host, $"grid-{count}");
        var areas = grid.Children.OfType<Element>().Select(child => child.CanvasArea).ToList();
        Assert.All(areas, area => Assert.Equal(size, area.Width, 0.1f));
        // Items of one row share a middle. Rounding keeps tiny differences in position from
        // counting as further rows.
        Assert.Equal(rows, areas.Select(area => MathF.Round(area.MidY)).Distinct().Count());
        Assert.All(areas, area => Assert.True(grid.CanvasArea.Left <= area.Left + 0.1f && area.Right <= grid.CanvasArea.Right + 0.1f));
        // The lowest row ends at the grid's own bottom edge, within a tenth of a unit.
        Assert.Equal(grid.CanvasArea.Bottom, areas.Max(area => area.Bottom), 0.1f);
    }

    [Fact]
    public void OnlyALongPressSkips()
    {
        var skipped = 0;
        var handler = new HoldToSkipHandler();
        m_Canvas.Add(new Plate { Anchors = Anchors.Middle, Padding = Space.L, Children = [handler] });
        handler.m_HoldToSkipText.Text = "Hold to skip";
        handler.Setup(() => skipped++, holdDuration: 1.5f, textFadeDuration: 0.5f);
        Host.Advance(1);
        Assert.False(Host.Shows("Hold to skip"));

        // Two short presses don't count as a long one.
        for (var i = 0; i < 2; i++)
        {
            // The press is near the corner and not on the plate, so holding counts outside the
            // handler's own area.
            Host.Press(new Vector2(100, 100));
            Host.Advance(1);
            Assert.True(Host.Shows("Hold to skip"));
            Pictures.Save(Host, "hold-to-skip");
            Host.Release();
            // A quarter of a second is half of the fade of 0.5, so the alpha should be about 0.5.
            // The two presses last 2 seconds together, more than the 1.5 that skip, so a handler
            // that added them up would fail below.
            Host.Advance(0.25);
            Assert.InRange(handler.m_HoldToSkipText.Alpha, 0.3f, 0.7f);
        }
        Assert.Equal(0, skipped);

        Host.Press(new Vector2(100, 100));
        // Four seconds are more than twice the hold duration, yet the callback runs once, and the
        // handler is inactive afterwards.
        Host.Advance(4);
        Assert.Equal((1, false), (skipped, handler.Active));
    }

    [Fact]
    public void AFestiveTitleFillsItsLinesAndHasADefaultText()
    {
        var title = m_Canvas.Add(new SameWidthMultipleLineText
        {
            m_Text = new("", "Jewel complete"),
            Style = TypeScale.Display,
            Finish = FestiveText.Gold,
            Color = SkiaSharp.SKColors.White,
            Anchors = Anchors.Middle,
        });
        Host.RunFrames();
        Assert.Equal("Jewel\ncomplete", title.PlainText);
        var width = title.CanvasArea.Width;
        // The longer word sets the width of the whole title, with 2 % of tolerance for measuring.
        Assert.Equal(title.Style.Measure("complete"), width, 0.02 * width);
        Pictures.Save(Host, "festive-title");

        title.SetText("Moonlit Tiara");
        Assert.Equal("Moonlit\nTiara", title.PlainText);
        // An empty text brings back the default from m_Text instead of clearing the title.
        title.SetText("");
        Assert.Equal("Jewel\ncomplete", title.PlainText);
    }

    [Fact]
    public void ATextFadesOutGraduallyAndIsRestored()
    {
        var label = m_Canvas.Add(new Label { Text = "Gone now ", Style = TypeScale.Display, Color = Palette.Plum, Anchors = Anchors.Middle });
        var fader = label.AddComponent(new RollingTextFader());
        Host.RunFrames();
        // The ink of the untouched label is the measure for the comparisons below, so it is taken
        // before a fade starts.
        var whole = CountInk();
        var fading = fader.StartRoutine(fader.FadeOff());
        Host.Advance(0.4);
        Pictures.Save(Host, "fading-text");
        Assert.InRange(CountInk(), 0.3 * whole, 0.9 * whole);
        Host.Advance(0.4);
        Assert.InRange(CountInk(), 0, 0.3 * whole);
        Host.Advance(0.3);
        Assert.True(fading.IsDone);
        // When the routine has ended the text is complete again, not invisible.
        Assert.Equal(whole, CountInk());

        // An interrupted fade leaves no gaps for the next one.
        fading = fader.StartRoutine(fader.FadeOff());
        Host.Advance(0.5);
        fading.Stop();
        fader.StartRoutine(fader.FadeOff());
        // The picture is taken as the second fade begins. Letters still faded from the stopped one
        // would push the ink below 95 %.
        Assert.InRange(CountInk(), 0.95 * whole, whole);

        long CountInk()
        {
            using var picture = Host.TakePicture();
            using var pixels = SkiaSharp.SKBitmap.FromImage(picture);
            // Adds up the alpha of the picture's pixels, so fainter or missing letters lower the
            // sum. It adds as long because about 8.4 million opaque pixels would exceed an int.
            return pixels.Pixels.Sum(pixel => (long)pixel.Alpha);
        }
    }

    [Fact]
    public void APulsingTextFadesInAndOutInADarkerColour()
    {
        var label = m_Canvas.Add(new Label { Text = "Tap", Color = new(128, 128, 128) });
        var beat = label.AddComponent(new BeatText { m_FadeSpeed = 2 });
        Assert.Equal(0, label.Alpha);
        beat.StartBeating();
        // Starting twice must darken once: 128 becomes 64, and a second halving would give 32.
        beat.StartBeating();
        Assert.Equal((new SkiaSharp.SKColor(64, 64, 64), 0), (label.Color, label.Alpha));
        var seen = new List<float>();
        for (var i = 0; i < 5; i++)
        {
            // A speed of 2 per second changes the alpha by 0.5 in each quarter of a second: up to
            // 1, down to 0, and up again.
            Host.Advance(0.25);
            seen.Add(MathF.Round(label.Alpha, 1));
        }
        Assert.Equal([0.5f, 1, 0.5f, 0, 0.5f], seen);
        beat.StopBeating();
        Host.Advance(0.25);
        Assert.Equal(0, label.Alpha);
    }
}
