using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A small round button with a glyph: close, add, settings. However small it is, its touch area is large enough for a finger.</summary>
public class RoundButton : PressableButton
{
    private const float SmallestTouch = 88;

    public RoundButton(SKPath glyph, float diameter = 100)
    {
        Glyph = glyph;
        Width = Height = diameter;
        TouchMargin = Math.Max((SmallestTouch - diameter) / 2, 0);
    }

    public SKPath Glyph { get; set => Repaint(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (State == ButtonState.BUSY) canvas.Spinner(area.MidX, area.MidY, area.Height * 0.3f, SpinnerTurn, ShownTone.Light);
        else canvas.RoundButton(area.MidX, area.MidY, area.Height, Glyph, ShownTone, Sink);
    }
}
