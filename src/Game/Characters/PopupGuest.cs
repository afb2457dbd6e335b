using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>
/// A character who stands behind the paper of a popup, in the light. They appear when they have been painted, so that the popup does not have to wait
/// for them.
/// </summary>
/// <param name="pose">One of <see cref="Cast.Poses"/>.</param>
public sealed class PopupGuest(string pose) : Element
{
    private const float Rise = 60, Seconds = 0.25f;

    private readonly Visitor m_Visitor = new();

    protected override void OnEnabled()
    {
        if (m_Visitor.Parent == null) Add(m_Visitor);
        m_Visitor.Alpha = 0;
        StartRoutine(ComeUp());
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Glow(area.MidX, area.MidY, 620, Palette.Plum);
        canvas.Glow(area.MidX, area.MidY, 560, Palette.Candle.Fade(0.7));
    }

    private IEnumerator ComeUp()
    {
        var figure = SpeakingFigure.Paint(pose)!;
        yield return Wait.Until(() => figure.IsCompleted);
        m_Visitor.Figure = figure.Result;
        m_Visitor.FadeTo(1, Seconds).From(0).InRealTime().Play();
        m_Visitor.MoveTo(Vector2.Zero, Seconds).From(new Vector2(0, Rise)).With(Ease.OUT_CUBIC).InRealTime().Play();
    }

    private sealed class Visitor : Element
    {
        public LivingFigure? Figure { get; set; }

        protected override void PaintFrame(SKCanvas canvas, SKRect area) => Figure?.Draw(canvas, area, (float)World!.Clock.RealTime);
    }
}
