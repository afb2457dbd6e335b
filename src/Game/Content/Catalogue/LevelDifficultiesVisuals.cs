using SkiaSharp;

namespace Starveil.Content;

/// <summary>The colours of hard and super hard levels.</summary>
public sealed class LevelDifficultiesVisuals
{
    public SKColor m_RibbonHardColor { get; init; }
    public SKColor m_RibbonSuperHardColor { get; init; }
    public SKColor m_FrameHardColor { get; init; }
    public SKColor m_FrameSuperHardColor { get; init; }
    public SKColor m_FillHardColor { get; init; }
    public SKColor m_FillSuperHardColor { get; init; }
}
