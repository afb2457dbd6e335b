/*
 * Runs the count as a routine: the plate pops in showing the old value, glints burst as the number
 * starts to run, and the new value is held before control returns. With the three durations this
 * takes about 0.95 seconds (0.2 + 0.5 + 0.25). The element starts hidden, and Count leaves it
 * active when it ends.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Shows the value of the jewel, counting up from what it was before a step.</summary>
public sealed class JewelWorth : Element
{
    private const float SecondsToAppear = 0.2f, SecondsToCount = 0.5f, SecondsToRead = 0.25f;

    private static readonly ParticleStyle Glints = new()
    {
        Burst = 30,
        Area = new(270, 90),
        Size = new(12, 44),
        Speed = new(10, 90),
        Life = new(0.5f, 1.2f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly Label m_Value = new() { Style = TypeScale.Title with { Size = 76 }, Color = Palette.GoldLight };
    private readonly ParticleElement m_Glints = new(Glints);

    public JewelWorth()
    {
        (Active, BlocksTouches) = (false, false);
        (Anchors, Width, Height) = (Anchors.Point(0.5f, 365 / Canvas.HEIGHT), 500, 130);
        Children = [new Plate { Children = [m_Value] }, m_Glints];
    }

    public IEnumerator Count(int from, int to)
    {
        Active = true;
        // Set before the fade, so that the text of an earlier count is not seen while the plate
        // appears.
        Show(from);
        yield return new Sequence(this)
            .Append(this.ScaleTo(1, SecondsToAppear).From(new Vector2(0.7f)).With(Ease.OUT_BACK))
            .Join(this.FadeTo(1, SecondsToAppear).From(0f));
        m_Glints.Particles.Play();
        yield return ValueTween.Number(this, from, to, SecondsToCount, Show).With(Ease.OUT_QUAD);
        yield return Wait.Seconds(SecondsToRead);

        // The tween passes fractions and the cast drops them: 119.9 is shown as 119.
        void Show(float value) => m_Value.Text = TextFormatter.FormatWealth((int)value, withIcon: true);
    }
}
