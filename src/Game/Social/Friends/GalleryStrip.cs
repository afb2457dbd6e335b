/*
 * Holds gallery cards in one horizontal row, together with a fixed stock of free places, and can
 * show a message instead of that row. The owner fills Cards and then calls ShowFreePlaces with the
 * number still wanted; ShowProblem switches between the row and the message. FreeFriendRow is the
 * counterpart of a free place for a vertical list, and both open the same popup when tapped.
 */
using SkiaSharp;
using Starveil.Gallery;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Galleries side by side, in a list that extends beyond both edges of the screen. Free places at its end lead to new friends.</summary>
internal sealed class GalleryStrip : ScrollView
{
    private readonly Row m_Row = new() { Gap = Space.S, Padding = new Edges(Space.MARGIN, 0, Space.MARGIN, Space.S) };
    private readonly FreePlace[] m_FreePlaces;
    private readonly Problem m_Problem = new();

    public GalleryStrip(int freePlaces = 0)
    {
        (ScrollsX, ScrollsY, Clip, Height) = (true, false, false, GallerySlotHandler.HEIGHT + Space.S);
        // The places are created once and later only switched on or off, so this number is also
        // the most that can be shown.
        m_FreePlaces = [.. Enumerable.Range(0, freePlaces).Select(_ => new FreePlace())];
        m_Row.Children = [.. m_FreePlaces];
        Children = [m_Row, m_Problem];
        Cards = new Repeater<GallerySlotHandler>(m_Row, () => new GallerySlotHandler());
    }

    public Repeater<GallerySlotHandler> Cards { get; }

    /// <summary>
    /// Switches on the first places and hides the rest: of 8 places, a count of 5 shows those with
    /// index 0 to 4. A count of zero hides them all, and one above the stock shows them all.
    /// </summary>
    public void ShowFreePlaces(int count)
    {
        for (var i = 0; i < m_FreePlaces.Length; i++) m_FreePlaces[i].Active = i < count;
    }

    /// <summary>Shows why there are no galleries; null to show the galleries.</summary>
    public void ShowProblem(string? text)
    {
        (m_Row.Active, m_Problem.Active) = (text == null, text != null);
        // Only null brings the row back. An empty text still counts as a problem and hides the
        // galleries.
        m_Problem.m_Words.Text = text ?? "";
    }

    private sealed class Problem : Element
    {
        /// <summary>
        /// Starts inactive, so the row is visible until ShowProblem is called with a text.
        /// </summary>
        public Problem()
        {
            (Floating, Active, Margin) = (true, false, new Edges(Space.MARGIN, 0, Space.MARGIN, Space.S));
            Children =
            [
                new Column
                {
                    Gap = Space.M,
                    Justify = Justify.CENTER,
                    Margin = new Edges(120, 0),
                    Children = [new Glyph(Icons.Gallery, 108) { Color = Palette.Mist.Fade(0.5), AlignX = Align.CENTER }, m_Words],
                },
            ];
        }

        /// <summary>
        /// The initialiser runs before the body of the constructor, so the label already exists
        /// when it is put among the children there.
        /// </summary>
        public Label m_Words { get; } = new() { Style = TypeScale.Body, Color = Palette.Mist };

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, 44);
    }

    private sealed class FreePlace : PressableButton
    {
        /// <summary>
        /// Takes its size from the gallery cards, so that a free place fills exactly the space of
        /// one card in the strip.
        /// </summary>
        public FreePlace()
        {
            (Name, Width, Height, OnClick) = ("FreePlace", GallerySlotHandler.WIDTH, GallerySlotHandler.HEIGHT, PopupAddFriendHandler.Open);
        }

        public override string ShownText => LocalizedTexts.AddFriend;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, 44, Palette.Night.Fade(0.35), Palette.Night.Fade(0.55));
            canvas.Dashes(area, 44, Palette.Gold.Fade(0.6));
            canvas.RoundButton(area.MidX, area.MidY - 40, 124, Icons.AddPerson, Palette.Go, Sink);
            canvas.Text(ShownText, area.MidX, area.MidY + 66, TypeScale.Body, Palette.Mist);
        }
    }
}

/// <summary>A free place among the friends.</summary>
internal sealed class FreeFriendRow : PressableButton
{
    /// <summary>
    /// Only the height is set, unlike in FreePlace, because the width comes from the column that
    /// holds the row.
    /// </summary>
    public FreeFriendRow() => (Name, Height, OnClick) = ("FreePlace", 112, PopupAddFriendHandler.Open);

    public override string ShownText => LocalizedTexts.AddFriend;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Dashes(area, Radius.TILE, Palette.GoldDeep.Fade(0.75));
        canvas.RoundButton(area.Left + 178, area.MidY, 72, Icons.Plus, Palette.Go, Sink);
        canvas.Text(ShownText, area.Left + 264, area.MidY, TypeScale.Body, Palette.InkSoft, SKTextAlign.Left);
    }
}
