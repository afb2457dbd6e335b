using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// The buttons at the foot of a popup: side by side, the likelier answer on the right, or below each other when a text is too long for that.
/// </summary>
public sealed class PopupAnswers : Element
{
    private const float ButtonHeight = 132, WidthOfOne = 480, WidthOfTwo = 740;

    private List<Element> Shown => [.. Children.OfType<Element>().Where(button => button.Active)];

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var buttons = Shown;
        var rows = buttons.Count == 0 || FitBesideEachOther(buttons) ? Math.Min(buttons.Count, 1) : buttons.Count;
        return new Vector2(buttons.Count > 1 ? WidthOfTwo : WidthOfOne, rows * (ButtonHeight + Space.S) - (rows > 0 ? Space.S : 0));
    }

    protected override void ArrangeContent(SKRect room)
    {
        var buttons = Shown;
        if (buttons.Count == 0) return;
        var width = buttons.Count > 1 ? WidthOfTwo : WidthOfOne;
        var left = room.MidX - width / 2;
        if (FitBesideEachOther(buttons))
        {
            var share = (width + Space.S) / buttons.Count;
            foreach (var (i, button) in buttons.Index()) Place(button, SKRect.Create(left + i * share, room.Top, share - Space.S, ButtonHeight));
            return;
        }
        buttons.Reverse();
        foreach (var (i, button) in buttons.Index()) Place(button, SKRect.Create(left, room.Top + i * (ButtonHeight + Space.S), width, ButtonHeight));
    }

    // A button may shrink its text a little before it takes a row of its own.
    private static bool FitBesideEachOther(List<Element> buttons) => buttons.Count < 2 ||
        buttons.TrueForAll(button => button.Measure(new Vector2(float.PositiveInfinity)).X * 0.86f
            < (WidthOfTwo + Space.S) / buttons.Count - Space.S);
}
