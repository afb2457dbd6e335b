/*
 * Lays a strip over each end of a scroll view and sets their opacity on every update from the
 * list's offset, letting touches through to the list.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>Fades out the edges of a list on paper where more of it is hidden.</summary>
public sealed class EdgeFade : Element
{
    private readonly ScrollView m_List;
    private readonly Strip m_Above = new(Palette.Ivory, Palette.Ivory.WithAlpha(0)) { Height = 40, AlignY = Align.START };
    private readonly Strip m_Below = new(Palette.Cream.WithAlpha(0), Palette.Cream) { Height = 60, AlignY = Align.END };

    public EdgeFade(ScrollView list)
    {
        (m_List, Floating, BlocksTouches) = (list, true, false);
        Children = [m_Above, m_Below];
    }

    /// <summary>
    /// Each strip reaches full strength once its own height is hidden: 10 above gives 10 / 40 =
    /// 0.25, 30 below gives 30 / 60 = 0.5. A list that cannot scroll shows neither.
    /// </summary>
    protected override void OnUpdate()
    {
        var (offset, most) = (m_List.Offset.Y, m_List.MaxOffset.Y);
        (m_Above.Alpha, m_Below.Alpha) =
            (Math.Clamp(offset / m_Above.Height!.Value, 0, 1), Math.Clamp((most - offset) / m_Below.Height!.Value, 0, 1));
    }

    private sealed class Strip(SKColor top, SKColor bottom) : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, top, bottom);
    }
}
