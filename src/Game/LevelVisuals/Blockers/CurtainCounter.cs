/*
 * Draws the gem count of a curtain as a plate with a gem and up to three digits. The plate and a
 * strip of the ten digits are painted once into static pictures that the instances share. Setup
 * sets the gem and the starting amount, DecreaseAmount counts down, and both end in Show, which
 * points each digit sprite at its part of the strip.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>The plate on a curtain that shows which gems are still missing, and how many.</summary>
public sealed class CurtainCounter : Body
{
    // Sizes in cells. The pictures are painted once for all curtains.
    private const float Width = 1.56f, Height = 0.72f, DigitWidth = 0.25f, DigitHeight = 0.5f;
    private const int PixelsPerCell = 112;

    private static readonly SpritePicture Plate =
        Paint(Width, Height, canvas => canvas.Plate(SKRect.Create(8, 6, Width * PixelsPerCell - 16, Height * PixelsPerCell - 18), 32));
    private static readonly SpritePicture Digits = Paint(10 * DigitWidth, DigitHeight, DrawDigits);

    private readonly PieceSprite m_ColorPrefab = new(Sprite.RUBY) { Scale = new Vector3(0.58f), Position = new Vector3(-0.34f, 0, 0) };
    private readonly Body m_AmountText = new() { Position = new Vector3(0.32f, 0, 0) };
    private int m_Amount;

    public CurtainCounter()
    {
        Add(new SpriteBody { Picture = Plate, PixelsPerUnit = PixelsPerCell });
        Add(m_ColorPrefab);
        Add(m_AmountText);
        // Show reuses these three sprites for every number, so 999 is the largest amount that
        // appears whole.
        for (var i = 0; i < 3; i++) m_AmountText.Add(new SpriteBody { PixelsPerUnit = PixelsPerCell });
    }

    public void Setup(Piece.COLOR color, int amount)
    {
        m_ColorPrefab.Sprite = color.Gem();
        Show(m_Amount = amount);
    }

    /// <summary>
    /// Call Setup first, because the count starts at 0. Going from 1 to 0 switches the digits off,
    /// while plate and gem stay.
    /// </summary>
    public void DecreaseAmount() => Show(--m_Amount);

    /// <summary>Shows an amount; nothing if no gems are missing.</summary>
    private void Show(int amount)
    {
        var digits = amount < 1 ? "" : amount.ToString();
        for (var i = 0; i < m_AmountText.Children.Count; i++)
        {
            var digit = (SpriteBody)m_AmountText.Children[i];
            digit.Active = i < digits.Length;
            if (!digit.Active) continue;
            // Centres the row on the text body: two digits sit at -0.125 and 0.125, a single one
            // at 0.
            digit.Position = new Vector3((i - (digits.Length - 1) / 2f) * DigitWidth, 0, 0);
            var width = DigitWidth * PixelsPerCell;
            // Only the area differs between digits: a 7 starts at 7 * 28 = 196 pixels and is 28
            // wide.
            digit.Picture = Digits with { Area = SKRect.Create((digits[i] - '0') * width, 0, width, DigitHeight * PixelsPerCell) };
        }
    }

    private static void DrawDigits(SKCanvas canvas)
    {
        var (width, middle, style) = (DigitWidth * PixelsPerCell, DigitHeight * PixelsPerCell / 2, TypeScale.Heading with { Size = 44 });
        for (var digit = 0; digit < 10; digit++) canvas.Text(digit.ToString(), (digit + 0.5f) * width, middle, style, Palette.Ivory);
    }

    private static SpritePicture Paint(float width, float height, Action<SKCanvas> draw) =>
        SpritePicture.Paint((int)(width * PixelsPerCell), (int)(height * PixelsPerCell), draw) with
        {
            Area = SKRect.Create(width * PixelsPerCell, height * PixelsPerCell),
        };
}
