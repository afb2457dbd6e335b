using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>An obstacle that stands in place of a floor cell, lighter and darker by turns like the cells around it.</summary>
public sealed class Obstacle3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    private static readonly SKColor Dark = new(0xDE, 0xD2, 0xDC);

    public void SetColor(bool dark) => m_Picture.Tint = dark ? Dark : SKColors.White;

    /// <summary>Hides the obstacle while other pieces are lifted, because it is part of the floor.</summary>
    public override void Highlight(bool on) => m_Picture.Active = !on;
}
