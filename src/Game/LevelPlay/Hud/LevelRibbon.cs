using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>A ribbon that passes over the board and names the level, while everything around the board comes in.</summary>
public sealed class LevelRibbon : Element
{
    private readonly LevelTracker m_Number = new()
    {
        Style = TypeScale.Display with { Size = 184 },
        Finish = FestiveText.Gold,
        Position = new Vector2(0, 28),
        m_Gameplay = true,
    };

    public LevelRibbon()
    {
        (Height, BlocksTouches) = (300, false);
        Children = [new Label { Text = LevelTexts.Level, Style = TypeScale.Heading, Color = Palette.GoldLight, Position = new Vector2(0, -88) }, m_Number];
    }

    /// <summary>In from the left, a moment in the middle, out to the right.</summary>
    public Sequence Pass() => new Sequence(this)
        .AppendCall(m_Number.UpdateLevel)
        .Append(this.MoveTo(Vector2.Zero, 0.18f).From(new Vector2(-Canvas.WIDTH - 100, 0)).With(Ease.OUT_CUBIC))
        .AppendDelay(0.3f)
        .Append(this.MoveTo(new Vector2(Canvas.WIDTH + 100, 0), 0.16f).With(Ease.IN_CUBIC));

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, 0, 12, 24, 0.7);
        canvas.Round(area, 0, Palette.Velvet, Palette.Plum);
        canvas.Glow(area.MidX, area.MidY, 520, Palette.Rose.Fade(0.5), 0.26f);
        foreach (var edge in new[] { area.Top + 10, area.Bottom - 16 })
            canvas.Round(new SKRect(area.Left, edge, area.Right, edge + 6), 0, Palette.GoldLight, Palette.GoldDeep);
    }
}
