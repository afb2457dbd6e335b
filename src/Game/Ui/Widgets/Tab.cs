using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>One of several pages or values side by side, of which the chosen one is dark. Its group says who the others are.</summary>
public sealed class Tab : ChoiceBase
{
    private static readonly TextStyle Letters = TypeScale.Body with { Weight = FontWeight.BOLD };
    private static readonly TextFlow OneLine = new() { Wraps = false, Overflow = TextOverflow.SHRINK };

    private TextBlock? m_Words;

    public Tab() => (Height, Grow) = (98, 1);

    public string Text
    {
        get;
        set
        {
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
        if (IsSelected)
        {
            canvas.Round(area, Radius.BUTTON, Palette.Velvet, Palette.Plum);
            canvas.Outline(area, Radius.BUTTON, 4, Palette.Gold, Palette.GoldDeep);
        }
        else
        {
            canvas.Inset(area, Radius.BUTTON);
        }
        var words = Words.Within(new Vector2(area.Width - 2 * Space.S, area.Height));
        words.Draw(canvas, area.MidX - words.Size.X / 2, area.MidY - words.Size.Y / 2, IsSelected ? Palette.GoldLight : Palette.InkSoft);
    }
}
