using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>The heading of a section on paper, between two thin lines. Without a text, it is a single line.</summary>
public sealed class SectionTitle : Label
{
    private const float LineInset = 12, Gap = 30;

    public SectionTitle() => (Style, Color) = (TypeScale.Body with { Weight = FontWeight.BOLD }, Palette.InkSoft);

    /// <summary>Whether the heading is on a tag, because the section is special.</summary>
    public bool IsTag
    {
        get;
        set
        {
            Repaint(ref field, value);
            Color = value ? SKColors.White : Palette.InkSoft;
        }
    }

    protected override Vector2 MeasureContent(Vector2 available) => new(available.X, 54);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var half = Text.Length == 0 ? 0 : Style.Measure(PlainText) / 2 + Gap;
        canvas.Round(new SKRect(area.Left + LineInset, area.MidY - 1.5f, area.MidX - half, area.MidY + 1.5f), 1, Palette.Sand);
        canvas.Round(new SKRect(area.MidX + half, area.MidY - 1.5f, area.Right - LineInset, area.MidY + 1.5f), 1, Palette.Sand);
        if (IsTag) canvas.TagBody(new SKRect(area.MidX - half, area.Top, area.MidX + half, area.Bottom), Palette.Craft);
        base.Paint(canvas, area);
    }
}
