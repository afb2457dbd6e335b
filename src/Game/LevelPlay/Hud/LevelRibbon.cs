using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>A ribbon with a few words that passes over the board, while the player has nothing to do there.</summary>
public sealed class LevelRibbon : Element
{
    private static readonly Vector2 Aside = new(Canvas.WIDTH + 100, 0);

    public LevelRibbon() => (Height, BlocksTouches, Position) = (300, false, -Aside);

    /// <summary>Builds the animation: in from the left, out to the right.</summary>
    /// <param name="stay">Seconds for which the ribbon rests in the middle.</param>
    public Sequence Pass(float stay) => new Sequence(this)
        .Append(this.MoveTo(Vector2.Zero, 0.18f).From(-Aside).With(Ease.OUT_CUBIC))
        .AppendDelay(stay)
        .Append(this.MoveTo(Aside, 0.16f).With(Ease.IN_CUBIC));

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, 0, 12, 24, 0.7);
        canvas.Round(area, 0, Palette.Velvet, Palette.Plum);
        canvas.Glow(area.MidX, area.MidY, 520, Palette.Rose.Fade(0.5), 0.26f);
        foreach (var edge in new[] { area.Top + 10, area.Bottom - 16 })
            canvas.Round(new SKRect(area.Left, edge, area.Right, edge + 6), 0, Palette.GoldLight, Palette.GoldDeep);
    }
}
