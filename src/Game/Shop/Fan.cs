using SkiaSharp;
using Starveil.Content;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Shop;

/// <summary>Pictures of a currency as a fan of one, three or six pieces. Larger amounts have more pieces.</summary>
internal static class Fan
{
    /// <summary>Place, size and turn of each piece, in fractions of the picture and in degrees.</summary>
    private static readonly (float X, float Y, float Size, float Turn)[]
        One = [(0, 0, 1, -8)],
        Three = [(-0.27f, 0.05f, 0.68f, -20), (0.27f, 0.05f, 0.68f, 18), (0, -0.04f, 0.82f, 0)],
        Six =
        [
            (-0.36f, -0.14f, 0.52f, -30), (0.36f, -0.14f, 0.52f, 26), (-0.02f, -0.27f, 0.58f, 4),
            (-0.27f, 0.15f, 0.64f, -14), (0.28f, 0.16f, 0.64f, 16), (0, 0.04f, 0.76f, 0),
        ];

    public static IPicture? Of(Currency currency, int amount)
    {
        if (ItemPictures.Currencies.GetValueOrDefault(currency) is not { } piece) return null;
        // Lustre is sold in much larger numbers.
        var pieces = (currency == Currency.CUSTOMIZATION ? amount / 60 : amount) switch { <= 1 => One, <= 5 => Three, _ => Six };
        return new PaintedPicture((canvas, area) =>
        {
            foreach (var (x, y, size, turn) in pieces)
            {
                var edge = size * area.Height;
                canvas.Save();
                canvas.Translate(area.MidX + x * area.Height, area.MidY + y * area.Height);
                canvas.RotateDegrees(turn);
                piece.Draw(canvas, SKRect.Create(-edge / 2, -edge / 2, edge, edge));
                canvas.Restore();
            }
        });
    }
}
