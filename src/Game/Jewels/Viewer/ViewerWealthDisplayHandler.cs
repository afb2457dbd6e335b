/*
 * Shows a jewel's value on a plate, next to the amount that a previewed look would add, and can
 * make the whole plate pop. SetWealthValue in ViewerUIHandler calls Show, then SetText, then
 * ShowExtraWealth. Show rewinds the pop, so calling it after an animated SetText would undo the
 * animation just started.
 */
using System.Numerics;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Shows the value of a jewel, and how much a previewed look would add.</summary>
public sealed class ViewerWealthDisplayHandler : Element
{
    private readonly Label m_TextWealth = new() { Style = TypeScale.Heading with { Size = 42 }, Color = Palette.GoldLight };
    private readonly Label m_TextExtraWealth = new() { Style = TypeScale.Heading with { Size = 42 }, Color = Palette.Go.Light, Active = false };
    private readonly Sequence m_AnimationGrow;

    public ViewerWealthDisplayHandler()
    {
        (Height, MinWidth) = (76, 300);
        Children =
        [
            new Plate(),
            new Row { Gap = 12, Justify = Justify.CENTER, Margin = new Edges(Space.S, 0), Children = [m_TextWealth, m_TextExtraWealth] },
        ];
        // Built once and replayed: 0.14 s up to 1.18 times the size, then 0.22 s back to 1.
        m_AnimationGrow = new Sequence(this)
            .Append(this.ScaleTo(1.18f, 0.14f).From(Vector2.One).With(Ease.OUT_QUAD))
            .Append(this.ScaleTo(1, 0.22f).With(Ease.OUT_BACK));
    }

    public void Show(bool show)
    {
        Active = show;
        m_AnimationGrow.Rewind();
    }

    public void SetText(int value, bool animate)
    {
        m_TextWealth.Text = TextFormatter.FormatWealth(value, withIcon: true);
        if (!animate) return;
        m_AnimationGrow.Rewind();
        m_AnimationGrow.Play();
    }

    public void ShowExtraWealth(bool show, int extra)
    {
        m_TextExtraWealth.Active = show;
        m_TextExtraWealth.Text = $"+{extra:N0}";
    }
}
