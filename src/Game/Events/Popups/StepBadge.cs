using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The number of a step in an event. It turns dark and golden once the player has reached the step.</summary>
public sealed class StepBadge : Element
{
    private const float Diameter = 84, Rim = 6, SecondsToReach = 0.5f;

    private static readonly TextStyle Letters = TypeScale.Body with { Weight = FontWeight.BOLD };

    public StepBadge() => (Width, Height, AlignX, AlignY) = (Diameter, Diameter, Align.CENTER, Align.CENTER);

    public string Text
    {
        get;
        set
        {
            Width = MathF.Max(Diameter, Letters.Measure(value) + Space.L);
            Repaint(ref field, value);
        }
    } = "";

    /// <summary>Replaces the number if set.</summary>
    public SKPath? Glyph { get; set => Repaint(ref field, value); }

    /// <summary>From 0 for a step that is still ahead to 1 for one that has been reached.</summary>
    public float Reached { get; set => Repaint(ref field, Math.Clamp(value, 0, 1)); }

    public override string ShownText => Text;

    /// <summary>Animates the badge when the player has just reached the step.</summary>
    public Tween Reach() => new Sequence(this)
        .Append(ValueTween.Number(this, 0, 1, SecondsToReach, value => Reached = value))
        .Join(this.ScaleTo(1, SecondsToReach).From(new Vector2(1.3f)).With(Ease.OUT_BACK));

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, Diameter / 2, 5, 5, 0.35);
        if (Reached < 1) Paint(canvas, area, [Palette.Off.Light, Palette.Off.Base], [Palette.Cream, Palette.Sand], Palette.InkSoft);
        if (Reached <= 0) return;
        using var fade = new SKPaint { Color = SKColors.White.Scaled(Reached) };
        canvas.SaveLayer(area, fade);
        Paint(canvas, area, [Palette.GoldLight, Palette.Gold, Palette.GoldDeep], [Palette.Velvet, Palette.Plum], Palette.GoldLight);
        canvas.Restore();
    }

    private void Paint(SKCanvas canvas, SKRect area, SKColor[] rim, SKColor[] ground, SKColor ink)
    {
        canvas.Round(area, Diameter / 2, rim);
        area.Inflate(-Rim, -Rim);
        canvas.Round(area, Diameter / 2 - Rim, ground);
        if (Glyph != null) canvas.Icon(Glyph, area.MidX, area.MidY, 48, ink);
        else canvas.Text(Text, area.MidX, area.MidY, Letters, ink);
    }
}
