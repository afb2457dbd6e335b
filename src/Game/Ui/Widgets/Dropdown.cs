/*
 * Paints the closed field and makes the list of entries for its base class. A tapped entry passes
 * its index to Choose, and both the field and the entries read Selected when they paint, so no
 * second copy of the choice can go stale.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>One of several texts, chosen from a list that opens below.</summary>
public sealed class Dropdown : DropdownBase
{
    private const float Line = 88;

    public Dropdown() => Height = 96;

    protected override Element MakeList()
    {
        var entries = new Column { Children = [.. Options.Select((text, i) => new Entry(this, text, i))] };
        // Hangs by its top centre from the bottom of the field, as wide as the field is at this
        // moment.
        return new Card { Anchors = Anchors.Bottom, Pivot = new Vector2(0.5f, 0), Width = Size.X, Padding = Space.S / 2, Children = [entries] };
    }

    protected override void Clicked()
    {
        ClickFeedback.Give();
        base.Clicked();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area);
        // With no options, or an index past the end, the field shows no text.
        if (Selected < Options.Count)
        {
            canvas.Text(Options[Selected], area.Left + Space.M, area.MidY, TypeScale.Body, Palette.Ink, SKTextAlign.Left);
        }
        // Turned by 90 degrees the arrow points down, by -90 up.
        canvas.Icon(Icons.Play, area.Right - Line / 2, area.MidY, 34, Palette.InkSoft, degrees: IsOpen ? -90 : 90);
    }

    private sealed class Entry : ButtonBase
    {
        private readonly Dropdown m_List;
        private readonly string m_Text;
        private readonly int m_Index;

        public Entry(Dropdown list, string text, int index)
        {
            (m_List, m_Text, m_Index, Height) = (list, text, index, Line);
            OnClick = () =>
            {
                // Entry does not derive from PressableButton, so it gives the feedback itself.
                ClickFeedback.Give();
                list.Choose(index);
            };
        }

        public override string? ShownText => m_Text;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            if (IsPressed || m_List.Selected == m_Index) canvas.Round(area, Radius.CHIP, Palette.Cream);
            canvas.Text(m_Text, area.Left + Space.S, area.MidY, TypeScale.Body, Palette.Ink, SKTextAlign.Left);
        }
    }
}
