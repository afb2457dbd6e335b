using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// Makes the text of its label fade in and out again and again, in a deeper tone of its colour. Until it is started, the label is invisible.
/// </summary>
public sealed class BeatText : Component
{
    private SKColor? m_DeepColor;
    private bool m_IsBeating;
    private bool m_FadingOut;

    /// <summary>How much the opacity changes in a second.</summary>
    public float m_FadeSpeed { get; init; } = 1.5f;

    private Label Label => (Label)Owner;

    public void StartBeating() => Restart(isBeating: true);

    /// <summary>Stops, and leaves the text invisible.</summary>
    public void StopBeating() => Restart(isBeating: false);

    protected override void OnCreated() => Label.Alpha = 0;

    protected override void OnUpdate()
    {
        if (!m_IsBeating) return;
        var change = World.Clock.DeltaTime * m_FadeSpeed;
        Label.Alpha = Math.Clamp(Label.Alpha + (m_FadingOut ? -change : change), 0, 1);
        if (Label.Alpha is 0 or 1) m_FadingOut = Label.Alpha == 1;
    }

    private void Restart(bool isBeating)
    {
        (Label.Color, Label.Alpha) = (m_DeepColor ??= Deepen(Label.Color), 0);
        (m_IsBeating, m_FadingOut) = (isBeating, false);
    }

    private static SKColor Deepen(SKColor color)
    {
        return new SKColor(Deepen(color.Red), Deepen(color.Green), Deepen(color.Blue));

        static byte Deepen(byte channel) => (byte)(channel * channel / 255);
    }
}
