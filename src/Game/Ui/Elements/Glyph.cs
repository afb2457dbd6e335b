/*
 * Two square elements that paint one picture in the middle of their area: a path in a single
 * colour, or a frame of a sprite from an atlas. The constructors set width and height to one size,
 * and Paint passes only the area's width on as the picture's size, so a different height moves the
 * picture's middle but does not scale it.
 */
using SkiaSharp;
using Starveil.LevelVisuals;

namespace Starveil.Ui;

/// <summary>A flat sign for an action.</summary>
public sealed class Glyph : Element
{
    public Glyph(SKPath path, float size)
    {
        Path = path;
        Width = Height = size;
    }

    public SKPath Path { get; set => Repaint(ref field, value); }
    public SKColor Color { get; set => Repaint(ref field, value); } = Palette.Ink;

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Icon(Path, area.MidX, area.MidY, area.Width, Color);
}

/// <summary>A piece, a currency or a reward as it looks on the board.</summary>
public sealed class PieceIcon : Element
{
    private readonly PieceAtlas m_Atlas;

    public PieceIcon(PieceAtlas atlas, Sprite sprite, float size)
    {
        m_Atlas = atlas;
        Sprite = sprite;
        Width = Height = size;
    }

    public Sprite Sprite { get; set => Repaint(ref field, value); }
    public int Frame { get; set => Repaint(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKRect area) => m_Atlas.Draw(canvas, Sprite, area.MidX, area.MidY, area.Width, frame: Frame);
}
