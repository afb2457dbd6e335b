using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A short notice that comes, stays for a moment and goes. It takes no touches.</summary>
public sealed class AlertMessage : Element
{
    private readonly Label m_MessageLabel = new() { Style = TypeScale.Body, Color = Palette.Ink };
    private readonly Sequence m_AlertMessageIntroAnimation, m_AlertMessageOutroAnimation;
    private Routine? m_ShowRoutine;

    public AlertMessage()
    {
        (Active, BlocksTouches) = (false, false);
        (Padding, MaxWidth) = (new Edges(Space.L + 8, Space.M), 960);
        Children = [m_MessageLabel];
        m_AlertMessageIntroAnimation = new Sequence(this)
            .Append(this.MoveTo(Vector2.Zero, 0.25f).From(new Vector2(0, 40)).With(Ease.OUT_BACK))
            .Insert(0, this.FadeTo(1, 0.2f).From(0));
        m_AlertMessageOutroAnimation = new Sequence(this).Append(this.FadeTo(0, 0.16f).From(1));
    }

    /// <summary>Takes the place of what is on.</summary>
    public void Show(string text, float seconds)
    {
        if (text.Length == 0) return;
        m_ShowRoutine?.Stop();
        m_MessageLabel.Text = text;
        Active = true;
        m_ShowRoutine = StartRoutine(Run(seconds));
    }

    public void Hide()
    {
        m_ShowRoutine?.Stop();
        Active = false;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area, area.Height / 2);

    private IEnumerator Run(float seconds)
    {
        m_AlertMessageOutroAnimation.Rewind();
        m_AlertMessageIntroAnimation.Rewind();
        yield return m_AlertMessageIntroAnimation;
        yield return Wait.Seconds(seconds);
        yield return m_AlertMessageOutroAnimation;
        Active = false;
    }
}
