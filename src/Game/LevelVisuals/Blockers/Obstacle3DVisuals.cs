using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>An obstacle that stands in place of a floor cell, lighter and darker by turns like the cells around it.</summary>
public sealed class Obstacle3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    private static readonly SKColor Dark = new(0xDE, 0xD2, 0xDC);

    public void SetColor(bool dark) => m_Picture.Tint = dark ? Dark : SKColors.White;

    /// <summary>It belongs to the ground: it makes way for what is lifted instead of being lifted itself.</summary>
    public override void Highlight(bool on) => m_Picture.Active = !on;
}
