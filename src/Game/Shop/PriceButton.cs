using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>A button that buys something and shows the price. Once an offer has been bought for good, a check mark replaces the button.</summary>
public sealed class PriceButton : Element
{
    private readonly Element m_Mark;
    private readonly Label m_TextBought = new() { Flow = new TextFlow { Wraps = false, Overflow = TextOverflow.SHRINK } };

    /// <param name="isOnPaper">Whether the check mark is in a hollow of the paper. Otherwise it is on a dark plate.</param>
    public PriceButton(TextStyle style, bool isOnPaper)
    {
        Button = new Button { Name = "Buy", Tone = Palette.Craft, Style = style };
        m_Mark = isOnPaper ? new Hollow() : new Plate { Corner = Radius.BUTTON };
        (m_TextBought.Style, m_TextBought.Color) = (style with { Size = style.Size * 0.8f }, isOnPaper ? Palette.InkSoft : Palette.Ivory);
        m_Mark.Padding = Space.S / 2;
        m_Mark.Children =
        [
            new Row
            {
                Gap = 8,
                Justify = Justify.CENTER,
                Children =
                [
                    new Glyph(Icons.Check, style.Size * 0.85f) { Color = isOnPaper ? Palette.Go.Base : Palette.Go.Light, AlignY = Align.CENTER },
                    m_TextBought,
                ],
            },
        ];
        Children = [Button, m_Mark];
    }

    public Button Button { get; }

    public void ShowPrice(string price) => (Button.Text, Button.Active, m_Mark.Active) = (price, true, false);

    public void ShowBought() => (m_TextBought.Text, Button.Active, m_Mark.Active) = (LocalizedTexts.AlreadyBought, false, true);
}
