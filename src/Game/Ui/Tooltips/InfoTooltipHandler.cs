using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A small box that explains something: light on velvet, dark on paper. It grows out of the tip of its arrow.</summary>
public sealed class InfoTooltipHandler : TooltipBase
{
    private const float Arrow = 32, HalfArrow = 30, LongestLine = 420, SmallestScale = 0.25f, SecondsToGrow = 0.2f;

    /// <summary>The distance from the side to the arrow, as a fraction of the width.</summary>
    private const float ArrowShare = 0.1875f;

    private readonly bool m_IsBlack;
    private readonly ValueTween m_Growth;

    public InfoTooltipHandler(bool isBlack)
    {
        m_IsBlack = isBlack;
        (MinWidth, ScreenMargin) = (300, 12);
        Add(m_TooltipText);
        m_TooltipText.Color = isBlack ? Palette.Ivory : Palette.Ink;
        m_Growth = this.ScaleTo(1, SecondsToGrow).From(new Vector2(SmallestScale)).With(Ease.OUT_BACK);
    }

    public Label m_TooltipText { get; } = new()
    {
        Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD },
        MaxWidth = LongestLine,
        AlignX = Align.CENTER,
    };

    /// <summary>Shows a text next to the element that it explains.</summary>
    public void SetUp(string text, InfoTooltipProvider provider)
    {
        m_TooltipText.Text = text;
        // The padding includes the arrow, so its side must be known before the box is measured.
        Padding = provider.ToTop() ? new Edges(32, 22, 32, 22 + Arrow) : new Edges(32, 22 + Arrow, 32, 22);
        ShowAt(provider.GetTooltipPosition(), provider.ToTop(), provider.ToRight() ? ArrowShare : 1 - ArrowShare);
        m_Growth.Rewind();
        m_Growth.Play();
    }

    public void DisableTooltip() => Hide();

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var body = IsAbove ? area with { Bottom = area.Bottom - Arrow } : area with { Top = area.Top + Arrow };
        var (edge, tip) = IsAbove ? (body.Bottom - 6, area.Bottom) : (body.Top + 6, area.Top);
        var x = Math.Clamp(ArrowX, Radius.TILE + HalfArrow, Math.Max(Radius.TILE + HalfArrow, area.Right - Radius.TILE - HalfArrow));
        using var box = new SKPathBuilder();
        box.AddRoundRect(body, Radius.TILE, Radius.TILE);
        using var arrow = new SKPathBuilder();
        arrow.AddPoly([new(x - HalfArrow, edge), new(x, tip), new(x + HalfArrow, edge)], close: true);
        using SKPath bodyPath = box.Detach(), arrowPath = arrow.Detach(), shape = bodyPath.Op(arrowPath, SKPathOp.Union);

        using var shadow = new SKPaint
        {
            Color = Palette.Night.Fade(0.55),
            IsAntialias = true,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 14),
        };
        canvas.Save();
        canvas.Translate(0, 12);
        canvas.DrawPath(shape, shadow);
        canvas.Restore();

        using var rim = Surfaces.Vertical(area, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        (rim.Style, rim.StrokeWidth, rim.StrokeJoin) = (SKPaintStyle.StrokeAndFill, 9, SKStrokeJoin.Round);
        canvas.DrawPath(shape, rim);
        using var fill = m_IsBlack ? Surfaces.Vertical(area, Palette.Velvet, Palette.Plum) : Surfaces.Vertical(area, SKColors.White, Palette.Ivory);
        canvas.DrawPath(shape, fill);
    }
}
