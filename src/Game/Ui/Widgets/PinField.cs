using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A field for a PIN, with a cell for each digit. A touch selects all digits, so that the player types the whole PIN again.</summary>
public sealed class PinField : TextFieldBase
{
    public const int LENGTH = 4;

    private const float Side = 124, Pitch = 144, DotRadius = 19;

    public PinField() => (Kind, Limit, Height) = (TextKind.PIN, LENGTH, 140);

    protected override void Take(PointerKind kind, PointerEvent pointer)
    {
        base.Take(kind, pointer);
        SelectAll();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        for (var i = 0; i < LENGTH; i++)
        {
            var cell = SKRect.Create(area.MidX + (i - LENGTH / 2f) * Pitch + (Pitch - Side) / 2, area.MidY - Side / 2, Side, Side);
            canvas.Inset(cell);
            if (HasFocus && i == Text.Length) canvas.Outline(cell, Radius.TILE, 5, Palette.Calm.Light, Palette.Calm.Base);
            if (i < Text.Length)
                canvas.Round(SKRect.Create(cell.MidX - DotRadius, cell.MidY - DotRadius, 2 * DotRadius, 2 * DotRadius),
                    DotRadius, Palette.Mauve, Palette.Plum);
        }
    }
}
