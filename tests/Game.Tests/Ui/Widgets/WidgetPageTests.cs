/*
 * Builds one page of widgets in many states, saves a picture of it for each language and checks
 * that the widgets of a row neither overlap nor run past the right margin. The rows are made first
 * and laid out by running frames; only then is a tab selected, a field focused and a dropdown
 * opened. The same array of rows is walked again at the end, when the widgets have their final
 * places.
 */
using Starveil.App;
using Starveil.Ui;
using GameLanguage = Starveil.App.SettingsManager.GameLanguage;

namespace Starveil.Game.Tests.Ui.Widgets;

public sealed class WidgetPageTests : IDisposable
{
    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    /// <summary>One page with every widget in every state, to be looked at.</summary>
    [Theory]
    [InlineData(GameLanguage.English)]
    [InlineData(GameLanguage.German)]
    [InlineData(GameLanguage.Japanese)]
    public void WidgetsFitNextToEachOtherInEveryLanguage(GameLanguage language)
    {
        var host = m_App.Host;
        host.RunFrames();
        // Set before the widgets are made, because most of them take their text as a finished
        // string.
        Localization.CurrentLanguage = (int)language;
        var tabs = new ChoiceGroup();
        var timer = new TimerHandler { Style = TypeScale.Body, Color = Palette.Ink };
        // Ends are counted from the host's clock, which the test moves itself. 2.2 days leave 2
        // days, 4 hours and 48 minutes at the start.
        timer.Setup(host.Clock.UtcNow.AddDays(2.2), null, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        var completed = new TimerHandler { Style = TypeScale.Body, Color = Palette.Ink };
        // Its end is the present moment, so no time is left even before it is marked as completed.
        completed.Setup(host.Clock.UtcNow, null, TimerHandler.TimerStyle.GREEN, CountdownTimer.CountdownEndState.COMPLETED);
        completed.SetupAsCompleted();
        var states = Enum.GetValues<ButtonState>();
        // Five buttons of 174 with four gaps of 16 take 934 units, whatever the language, so a
        // long text has to fit its button.
        Tone[] tones = [Palette.Go, Palette.Craft, Palette.Calm, Palette.Info, Palette.Prize];
        string[] icons =
        [
            TextFormatter.FormatLikes(12), TextFormatter.FormatLikes(12, basic: true), TextFormatter.FormatWealth(128450, withIcon: true),
            TextFormatter.FormatAiTickets(3, withIcon: true), TextFormatter.FormatAiTickets(3, withIcon: true, plus: true),
            TextFormatter.FormatDiamonds(5, withIcon: true, disabled: true),
            "<sprite name=font_oneBlock><sprite name=font_row><sprite name=font_column><sprite name=font_dice><sprite name=font_golden>",
        ];
        // Kept in a variable, like the second dropdown below, because it is changed after the page
        // is laid out.
        var writing = new TextField { Text = LocalizedTexts.Completed, Grow = 1 };
        string[] options = [LocalizedTexts.Finished, LocalizedTexts.Completed, LocalizedTexts.Continue];
        var open = new Dropdown { Options = options, Selected = 1, Grow = 1 };
        Element[] rows =
        [
            Row([.. states.Select(state => new Button { Text = LocalizedTexts.Continue, State = state, Width = 220 })]),
            Row([.. tones.Select(tone => new Button { Text = LocalizedTexts.Accept, Tone = tone, Style = TypeScale.Label, Width = 174 })]),
            Row([.. states.Select(WithNews), new Toggle(), new Toggle { IsOn = true }, new RadialLoading()]),
            Row([.. new[] { LocalizedTexts.Accept, LocalizedTexts.Cancel, LocalizedTexts.Continue }
                .Select(text => new Tab { Text = text, Group = tabs })]),
            Row(new TextField { Placeholder = LocalizedTexts.TypeName, Grow = 1 }, writing),
            Row([.. new[] { 0, 0.4f, 1 }.Select(value => new Slider { Value = value, Grow = 1 })]),
            Row([.. new[] { 0, 0.6f, 1 }.Select(value => new ProgressBar { Value = value, Text = $"{value * 10} / 10", Grow = 1 })]),
            Row(timer, completed, new CounterSelector<int> { m_Options = [new(1, "MENUS/TID_COMPLETED")], Grow = 1 }),
            new Label { Style = TypeScale.Heading, Color = Palette.Ink, Text = string.Join(' ', icons) },
            new SameWidthMultipleLineText
            {
                Style = TypeScale.Title,
                Color = Palette.Craft.Base,
                m_Text = new("POPUPS/TID_ARE_YOU_SURE", "Are you sure?"),
            },
            Row(new Dropdown { Options = options, Grow = 1 }, open),
        ];
        host.Root.Add(new Canvas { Children = [new Panel { Margin = 20, Children = [new Column { Gap = Space.M, Children = [.. rows] }] }] });
        host.RunFrames();
        // Finds the tab by its text, so the language must still be the one the tabs were made in.
        tabs.Select(host.Get<Tab>(LocalizedTexts.Cancel));
        writing.TakeFocus();
        open.Open();
        host.Advance(0.4);
        // Saved before the checks, so the picture is there to look at even when one of them fails.
        Pictures.Save(host, $"widgets-{language}");

        foreach (var row in rows)
        {
            // Starting at 0 also keeps the first widget from beginning left of the canvas.
            // Touching is allowed: after a widget that ends at 220, the next may begin at 220 but
            // not at 219.
            var right = 0f;
            foreach (var widget in row.Children.OfType<Element>())
            {
                Assert.True(widget.CanvasArea.Left >= right, $"{widget} lies on its neighbour.");
                right = widget.CanvasArea.Right;
            }
            // The 20 repeats the panel's margin above, so the two must change together. A row
            // without element children leaves 0 here and passes.
            Assert.InRange(right, 0, Canvas.WIDTH - 20);
        }
    }

    /// <summary>
    /// The badge is a child of the button and not of the row, so the check for neighbours sees only
    /// the button's own area.
    /// </summary>
    private static RoundButton WithNews(ButtonState state) => new(Icons.Gear) { State = state, Children = [new Badge { Count = 3 }] };

    /// <summary>
    /// The gap counts towards the width of each row, so a larger one can push the last widget over
    /// the margin.
    /// </summary>
    private static Row Row(params Element[] widgets) => new() { Gap = 16, Children = [.. widgets] };
}
