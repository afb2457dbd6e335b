/*
 * Puts samples of the building blocks into the world of the paper's window and saves the page as
 * one picture. Paint adds the page built by Sheet, runs some frames and then draws the layers of
 * the world; Line, Text and Tones keep the samples short. A new building block gets its place as a
 * further child of the column in Sheet.
 */
namespace Starveil.Sheets;

/// <summary>All building blocks of screens on one page; look here before drawing anything new.</summary>
internal static class WidgetSheet
{
    public static void Paint(Paper paper)
    {
        var root = paper.Window.World.Root;
        // The background comes before the panel among the children, so that the panel lies on top
        // of it.
        root.Add(new Canvas { Children = [new Artwork(canvas => canvas.Quiet()), Sheet()] });
        // The elements have just been added, so frames are run to let them take up their places
        // before they are drawn.
        for (var i = 0; i < 5; i++) paper.Window.RunFrame();
        // Draws all layers of the world and not just this canvas, at the full size of a screen.
        paper.Save("widgets", (int)Canvas.WIDTH, (int)Canvas.HEIGHT, canvas => paper.Window.World.Layers.Draw(new Frame(canvas)));
    }

    private static Panel Sheet() => new()
    {
        Margin = new(60, 100),
        Children =
        [
            new Column
            {
                // The column sets the same gap between all samples, so none needs a margin of its
                // own.
                Gap = Space.M,
                Children =
                [
                    new Label { Text = "Starveil", Style = TypeScale.Title, Finish = FestiveText.Gold },
                    Line([.. Tones().Select(tone => new Button { Text = tone.Name, Tone = tone.Tone, Grow = 1, Style = TypeScale.Label })]),
                    new Button { Text = "Play", Style = TypeScale.Title },
                    Line(new Button { Text = "Gallery", Glyph = Icons.Gallery, Tone = Palette.Calm, Grow = 1 },
                        new Button { Text = "Claim", Tone = Palette.Prize, Grow = 1, Children = [new Badge { Count = 3 }] }),
                    Line(new Button { Text = "Disabled", State = ButtonState.DISABLED, Grow = 1 },
                        new Button { Text = "Busy", State = ButtonState.BUSY, Grow = 1 }),
                    Line(new Toggle { IsOn = true }, new Toggle(), new RoundButton(Icons.Cross) { Tone = Palette.Craft },
                        new RoundButton(Icons.Gear, 60) { Tone = Palette.Calm }),
                    new Slider { Value = 0.4f },
                    new ProgressBar { Value = 0.7f, Text = "7/10" },
                    new ProgressBar { Value = 0.5f, Segments = 4, Tone = Palette.Prize },
                    Line(new TextField { Text = "Ondine", Grow = 1 }, new TextField { Placeholder = "Your name", Grow = 1 }),
                    new Dropdown { Options = ["English", "Deutsch"] },
                    Line(new Card { Grow = 1, Children = [Text("A card")] }, new Hollow { Grow = 1, Children = [Text("A hollow")] }),
                    new Plate { AlignX = Align.CENTER, Children = [new Label { Text = "A plate on velvet", Color = Palette.Ivory }] },
                ],
            },
        ],
    };

    /// <summary>
    /// Every pair becomes one button in the line below the title, with its name as text. The
    /// buttons share the width of that line equally, so more tones make them narrower.
    /// </summary>
    private static (string Name, Tone Tone)[] Tones() =>
        [("Go", Palette.Go), ("Craft", Palette.Craft), ("Calm", Palette.Calm), ("Info", Palette.Info), ("Prize", Palette.Prize),
            ("Off", Palette.Off)];

    /// <summary>
    /// Children with Grow share the free width; BETWEEN matters for a line without any, such as the
    /// toggles and round buttons.
    /// </summary>
    private static Row Line(params Element[] children) => new() { Gap = Space.S, Justify = Justify.BETWEEN, Children = [.. children] };

    /// <summary>
    /// For text on the card and the hollow; the plate has a label of its own, in ivory instead of
    /// ink.
    /// </summary>
    private static Label Text(string text) => new() { Text = text, Style = TypeScale.Body, Color = Palette.Ink };
}
