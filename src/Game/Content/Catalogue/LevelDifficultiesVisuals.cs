/*
 * Default colours for two difficulties: hard takes its shades from Palette.Craft and super hard
 * from Palette.Calm, with Base for ribbons, Deep for frames and Light for fills, unless an object
 * initialiser replaces them.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>The colours of hard and super hard levels.</summary>
public sealed class LevelDifficultiesVisuals
{
    public SKColor m_RibbonHardColor { get; init; } = Palette.Craft.Base;
    public SKColor m_RibbonSuperHardColor { get; init; } = Palette.Calm.Base;
    public SKColor m_FrameHardColor { get; init; } = Palette.Craft.Deep;
    public SKColor m_FrameSuperHardColor { get; init; } = Palette.Calm.Deep;
    public SKColor m_FillHardColor { get; init; } = Palette.Craft.Light;
    public SKColor m_FillSuperHardColor { get; init; } = Palette.Calm.Light;
}
