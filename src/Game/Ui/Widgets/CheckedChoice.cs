using System.Numerics;

namespace Starveil.Ui;

/// <summary>One of several pictures. The chosen one has a check mark on its corner.</summary>
public abstract class CheckedChoice : ChoiceBase
{
    /// <param name="mark">The middle of the mark, relative to the upper right corner.</param>
    protected CheckedChoice(Vector2 mark) =>
        Mark = new(Icons.Check, Palette.Go)
        {
            Anchors = Anchors.TopRight,
            Pivot = new Vector2(0.5f),
            Position = mark,
            BlocksTouches = false,
            Active = false,
        };

    /// <summary>The check mark. Add it last, in front of everything else that the choice shows.</summary>
    protected Sign Mark { get; }

    protected override void Clicked()
    {
        ClickFeedback.Give();
        base.Clicked();
    }

    protected override void SelectionChanged()
    {
        Mark.Active = IsSelected;
        base.SelectionChanged();
    }
}
