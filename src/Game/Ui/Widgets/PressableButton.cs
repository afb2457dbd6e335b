using SkiaSharp;

namespace Starveil.Ui;

/// <summary>The base of all buttons in the theme: a tone, and a face that sinks under the finger and springs back.</summary>
public abstract class PressableButton : ButtonBase
{
    private const float SecondsDown = 0.06f, SecondsUp = 0.12f;

    private ValueTween? m_Press;

    public Tone Tone { get; set => Repaint(ref field, value); } = Palette.Go;

    /// <summary>False for a button whose click has its own sound and vibration.</summary>
    public bool HasClickFeedback { get; set; } = true;

    /// <summary>How far the face is pressed in, 0 to 1.</summary>
    protected float Sink { get; private set => Repaint(ref field, value); }

    protected Tone ShownTone => State is ButtonState.DISABLED or ButtonState.LOOKS_DISABLED ? Palette.Off : Tone;

    /// <summary>The place of the spinner in its cycle, from 0 to 1.</summary>
    protected float SpinnerTurn => (float)(World!.Clock.RealTime % 1);

    protected override void Clicked()
    {
        if (HasClickFeedback) ClickFeedback.Give();
        base.Clicked();
    }

    protected override void PressChanged()
    {
        m_Press?.Kill();
        m_Press = IsPressed
            ? ValueTween.Number(this, Sink, 1, SecondsDown, sink => Sink = sink)
            : ValueTween.Number(this, Sink, 0, SecondsUp, sink => Sink = sink).With(Ease.OUT_BACK);
        m_Press.InRealTime().Play();
    }

    protected override void OnUpdate()
    {
        if (State == ButtonState.BUSY) Repaint();
    }

    /// <summary>The colours for text and glyphs on the face, and for the edge that sets them off.</summary>
    protected static (SKColor Color, SKColor Edge) InkOn(Tone tone) =>
        tone == Palette.Prize ? (Palette.Ink, SKColors.White.Fade(0.35)) : (SKColors.White, tone.Deep.Fade(0.75));
}
