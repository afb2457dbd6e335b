/*
 * Draws one choice of a group in one of three looks. Paint picks the background from Look and
 * IsSelected, then draws the words over it in a colour chosen from the same pair. The laid-out
 * words are cached in m_Words, which measuring, painting and ShownText share through Words, and
 * setting Text drops them.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

public enum TabLook
{
    /// <summary>Pressed into paper; the chosen one is dark.</summary>
    PAPER,

    /// <summary>Dark on velvet; the chosen one is gold.</summary>
    VELVET,

    /// <summary>Words with a line below them, for a choice within a page.</summary>
    LINE,
}

/// <summary>One of several pages or values side by side. The others are those in the same group.</summary>
public sealed class Tab : ChoiceBase
{
    private static readonly TextStyle Letters = TypeScale.Body with { Weight = FontWeight.BOLD };
    private static readonly TextFlow OneLine = new() { Wraps = false, Overflow = TextOverflow.SHRINK };

    private TextBlock? m_Words;

    public Tab() => (Height, Grow) = (98, 1);

    public TabLook Look { get; init; }

    public string Text
    {
        get;
        set
        {
            // Words builds a new block on its next use; without this the tab would go on measuring
            // and drawing the old text.
            m_Words = null;
            Change(ref field, value);
        }
    } = "";

    public override string? ShownText => Words.Text;

    private TextBlock Words => m_Words ??= new TextBlock(Text, Letters, OneLine);

    protected override void Clicked()
    {
        ClickFeedback.Give();
        base.Clicked();
    }

    protected override Vector2 MeasureContent(Vector2 available) => Words.Size + new Vector2(2 * Space.S, 0);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // LINE comes before the test of IsSelected because PaintLine draws both states itself.
        if (Look == TabLook.LINE) PaintLine(canvas, area);
        else if (IsSelected) PaintChosen(canvas, area);
        else if (Look == TabLook.PAPER) canvas.Inset(area, Radius.BUTTON);
        else canvas.Plate(area, area.Height / 2, 3);

        // Keeps Space.S free on either side, the same margin that MeasureContent adds.
        var words = Words.Within(new Vector2(area.Width - 2 * Space.S, area.Height));
        // The first match wins, so (_, true) is left with a chosen VELVET or LINE, and the last
        // arm with an unchosen PAPER or LINE.
        words.Draw(canvas, area.MidX - words.Size.X / 2, area.MidY - words.Size.Y / 2, (Look, IsSelected) switch
        {
            (TabLook.PAPER, true) => Palette.GoldLight,
            (TabLook.VELVET, false) => Palette.Mist,
            (_, true) => Palette.Ink,
            _ => Palette.InkSoft,
        });
    }

    private void PaintChosen(SKCanvas canvas, SKRect area)
    {
        var isOnPaper = Look == TabLook.PAPER;
        var corner = isOnPaper ? Radius.BUTTON : area.Height / 2;
        canvas.Shadow(area, corner, 6, 8, 0.4);
        if (isOnPaper) canvas.Round(area, corner, Palette.Velvet, Palette.Plum);
        else canvas.Round(area, corner, Palette.GoldLight, Palette.Gold, Palette.GoldShade);
        canvas.Outline(area, corner, 4, isOnPaper ? Palette.Gold : SKColors.White.Fade(0.8), Palette.GoldDeep);
    }

    private void PaintLine(SKCanvas canvas, SKRect area)
    {
        canvas.Round(new SKRect(area.Left, area.Bottom - 10, area.Right, area.Bottom - 7), 1, Palette.Sand);
        if (IsSelected)
            canvas.Round(new SKRect(area.Left + 60, area.Bottom - 13, area.Right - 60, area.Bottom - 4), 4, Palette.GoldShade, Palette.GoldDeep);
    }
}
