using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Where a <see cref="Fill"/> starts to grow: at the top and then around the centre, or at an edge.</summary>
public enum FillKind { RADIAL, FROM_LEFT, FROM_BOTTOM }

/// <summary>Shows only a part of its children, such as a ring that closes or a glass that fills.</summary>
public sealed class Fill : Element
{
    private SKPath? m_Shape;
    private (float Amount, bool IsClockwise, Vector2 Size) m_ShapedFor;

    public Fill() => Clip = true;

    public FillKind Kind { get; set; }

    /// <summary>0 shows nothing, 1 all.</summary>
    public float Amount { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    public bool IsClockwise { get; set; } = true;

    private protected override void ClipTo(SKCanvas canvas, SKRect area)
    {
        if (Kind == FillKind.FROM_LEFT) area.Right = area.Width * Amount;
        if (Kind == FillKind.FROM_BOTTOM) area.Top = area.Height * (1 - Amount);
        if (Kind != FillKind.RADIAL || Amount == 1) canvas.ClipRect(area);
        else canvas.ClipPath(SectorOf(area), antialias: true);
    }

    private SKPath SectorOf(SKRect area)
    {
        if (m_Shape != null && m_ShapedFor == (Amount, IsClockwise, SettledSize)) return m_Shape;
        m_ShapedFor = (Amount, IsClockwise, SettledSize);
        m_Shape?.Dispose();

        // The circle reaches the corners of the area.
        var reach = new Vector2(area.Width, area.Height).Length() / 2;
        using var sector = new SKPathBuilder();
        sector.MoveTo(area.MidX, area.MidY);
        sector.ArcTo(SKRect.Create(area.MidX - reach, area.MidY - reach, reach * 2, reach * 2), -90, Amount * (IsClockwise ? 360 : -360), false);
        sector.Close();
        return m_Shape = sector.Detach();
    }
}
