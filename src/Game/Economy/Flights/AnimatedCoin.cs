using SkiaSharp;
using Starveil.Content;
using Starveil.LevelVisuals;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Economy;

/// <summary>One icon of a currency on its way across the screen. Coins turn in the air.</summary>
public sealed class AnimatedCoin : Element
{
    private const float PicturesPerSecond = 14;

    private double m_FirstPicture;

    public AnimatedCoin() => (Anchors, BlocksTouches) = (Anchors.TopLeft, false);

    public Currency m_CurrencyType { get; private set; }

    /// <summary>Resets the icon, so that it can fly again for any currency.</summary>
    public void PrepareForReuse(Currency currency, float size)
    {
        (m_CurrencyType, Width, Height, Alpha, Scale) = (currency, size, size, 1, System.Numerics.Vector2.One);
        m_FirstPicture = World!.Random.NextDouble();
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        if (m_CurrencyType != Currency.SOFT)
        {
            ItemPictures.Currencies[m_CurrencyType].Draw(canvas, area);
            return;
        }
        var picture = (int)((World!.Clock.Time + m_FirstPicture) * PicturesPerSecond);
        PieceAtlas.Current.Draw(canvas, Sprite.COIN, area.MidX, area.MidY, area.Height, frame: picture);
    }
}
